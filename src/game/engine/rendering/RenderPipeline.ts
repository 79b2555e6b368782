import type { Application, RenderOptions, ShaderFromResources } from 'pixi.js';
import {
  AlphaFilter,
  Color,
  Container,
  Graphics,
  Mesh,
  MeshGeometry,
  RenderTexture,
  Shader,
  Sprite,
  Texture,
  UniformGroup,
  UPDATE_PRIORITY,
  WebGLRenderer,
} from 'pixi.js';
import { DESIGN_HEIGHT, DESIGN_WIDTH, GAME_COLORS } from '../../core/GameConstants.ts';
import { beginRenderPass, endRenderPass, endSectionTimer, startSectionTimer } from '../../core/ProfilerHooks.ts';
import { FigureMask } from './FigureMask.ts';
import {
  POST_PROCESS_FRAGMENT_SHADER,
  POST_PROCESS_VERTEX_SHADER,
  WORLD_COPY_FRAGMENT_SHADER,
} from './PostProcessShaders.ts';
import type { PostProcessState } from './PostProcessState.ts';
import { createDefaultPostProcessState, leavesColorsAlone, resetPostProcessStateValues } from './PostProcessState.ts';

export const UI_ROOT_LABEL = 'burrowlark-render-ui-root';

interface RenderPass {
  label: string;
  timerLabel: string;
  options: RenderOptions;
}

/**
 * Draws each frame in four passes: the world and its lights into textures, both combined and graded onto the screen,
 * and the UI on top. Anything on the stage outside these roots is not drawn.
 */
export class RenderPipeline {
  readonly worldRoot = createPassRoot('world');
  readonly lightRoot = createPassRoot('light');
  /** Parent of the screens and dialogs, sorted by `zIndex`. */
  readonly uiRoot = new Container({ label: UI_ROOT_LABEL, sortableChildren: true });
  readonly postProcessState: PostProcessState = createDefaultPostProcessState();

  private readonly postRoot = createPassRoot('post');
  private readonly worldTexture: RenderTexture;
  private readonly figures: FigureMask;
  private readonly lightTexture: RenderTexture;
  private readonly postUniforms = createPostUniforms();
  private readonly gradeShader: Shader;
  private readonly copyShader: Shader;
  private readonly postMesh: Mesh<MeshGeometry, Shader>;
  private readonly passes: readonly [world: RenderPass, light: RenderPass, post: RenderPass, ui: RenderPass];
  private installed = false;

  constructor(private readonly application: Application) {
    const { renderer } = application;
    if (!(renderer instanceof WebGLRenderer))
      throw new Error(`Burrowlark render pipeline requires the WebGL renderer, got "${renderer.name}".`);

    const size = { width: DESIGN_WIDTH, height: DESIGN_HEIGHT, resolution: renderer.resolution, dynamic: true };
    this.worldTexture = RenderTexture.create(size);
    this.figures = new FigureMask(renderer, this.worldTexture);
    // Light is soft: half the resolution looks the same for a quarter of the work.
    this.lightTexture = RenderTexture.create({ ...size, resolution: renderer.resolution / 2 });
    this.copyShader = createShader('burrowlark-world-copy', WORLD_COPY_FRAGMENT_SHADER, {
      uWorldTexture: this.worldTexture.source,
    });
    this.gradeShader = createShader('burrowlark-postprocess', POST_PROCESS_FRAGMENT_SHADER, {
      uWorldTexture: this.worldTexture.source,
      uFigureTexture: this.figures.texture.source,
      uLightTexture: this.lightTexture.source,
      postUniforms: this.postUniforms,
    });
    this.postMesh = createPostMesh(this.gradeShader);
    this.postRoot.addChild(this.postMesh);

    const canvasColor = new Color(GAME_COLORS.canvas).toArray();
    this.passes = [
      createPass('world', {
        container: this.worldRoot,
        target: this.worldTexture,
        clear: true,
        clearColor: canvasColor,
      }),
      createPass('light', {
        container: this.lightRoot,
        target: this.lightTexture,
        clear: true,
        clearColor: [0, 0, 0, 0],
      }),
      createPass('post', { container: this.postRoot, clear: true, clearColor: canvasColor }),
      // The renderer hit-tests whatever was drawn to the screen last, so this pass must stay last.
      createPass('ui', { container: this.uiRoot, clear: false }),
    ];
  }

  /** Replaces the application's own rendering. */
  install(): void {
    if (this.installed) throw new Error('Burrowlark render pipeline is already installed.');
    this.installed = true;
    const { stage, ticker } = this.application;
    ticker.remove(this.application.render, this.application);
    stage.addChild(this.worldRoot, this.lightRoot, this.postRoot, this.uiRoot);
    ticker.add(this.render, undefined, UPDATE_PRIORITY.LOW);
    this.application.renderer.on('resize', this.matchScreen);
  }

  /**
   * Draws these pictures once, in all ways that are new in a run. Otherwise, its first frame would wait until shaders are
   * compiled and the graphics card has the pictures.
   */
  prepareRun(pictures: readonly Texture[]): void {
    // The plants on the ground and the garden beds are not drawn in batches, and need shaders of their own.
    const geometry = new MeshGeometry({});
    const beds = new Graphics().rect(0, 0, 1, 1).fill();
    for (const unbatched of [geometry, beds.context]) unbatched.batchMode = 'no-batch';
    const drawn = [
      new Mesh({ geometry, texture: Texture.WHITE }),
      beds,
      new Sprite({ filters: [new AlphaFilter()] }),
      ...pictures.map((picture) => new Sprite(picture)),
    ];
    const lamp = new Sprite(Texture.WHITE);
    this.worldRoot.addChild(...drawn);
    this.lightRoot.addChild(lamp);
    this.render();
    for (const one of [...drawn, lamp]) one.destroy();
  }

  resetPostProcessState(): void {
    resetPostProcessStateValues(this.postProcessState);
  }

  readonly render = (): void => {
    this.syncPostUniforms();
    const [world, light, post, ui] = this.passes;
    // Only the night needs the mask of figures, and drawing the colours alone is faster.
    world.options.target = this.postProcessState.figureColors > 0 ? this.figures.target : this.worldTexture;
    this.renderPass(world);
    this.renderPass(light);
    const isPlain = isEmpty(this.lightRoot) && leavesColorsAlone(this.postProcessState);
    this.postMesh.shader = isPlain ? this.copyShader : this.gradeShader;
    // An empty world without grading looks like the cleared screen.
    this.postMesh.visible = !isPlain || !isEmpty(this.worldRoot);
    this.renderPass(post);
    this.renderPass(ui);
  };

  destroy(): void {
    if (this.installed) {
      this.application.ticker.remove(this.render);
      this.application.renderer.off('resize', this.matchScreen);
      for (const { options } of this.passes) options.container.removeFromParent();
      this.installed = false;
    }
    for (const root of [this.worldRoot, this.lightRoot, this.uiRoot]) root.removeChildren();
    this.postRoot.destroy({ children: true });
    this.gradeShader.destroy();
    this.copyShader.destroy();
    this.figures.destroy();
    this.worldTexture.destroy(true);
    this.lightTexture.destroy(true);
  }

  /** Keeps the textures at the screen's resolution, which may have changed. */
  private readonly matchScreen = (): void => {
    const { resolution } = this.application.renderer;
    this.worldTexture.resize(DESIGN_WIDTH, DESIGN_HEIGHT, resolution);
    this.lightTexture.resize(DESIGN_WIDTH, DESIGN_HEIGHT, resolution / 2);
  };

  private renderPass({ label, timerLabel, options }: RenderPass): void {
    const start = startSectionTimer();
    beginRenderPass(label);
    try {
      this.application.renderer.render(options);
    } finally {
      endRenderPass(label);
      endSectionTimer(timerLabel, start);
    }
  }

  private syncPostUniforms(): void {
    const state = this.postProcessState;
    const { uniforms } = this.postUniforms;
    uniforms.uSaturation = state.saturation;
    uniforms.uBrightness = state.brightness;
    uniforms.uContrast = state.contrast;
    uniforms.uColorBalance[0] = state.colorBalanceRed;
    uniforms.uColorBalance[1] = state.colorBalanceGreen;
    uniforms.uColorBalance[2] = state.colorBalanceBlue;
    uniforms.uOverlayColor[0] = state.overlayRed;
    uniforms.uOverlayColor[1] = state.overlayGreen;
    uniforms.uOverlayColor[2] = state.overlayBlue;
    uniforms.uOverlayAlpha = state.overlayAlpha;
    uniforms.uVignetteAlpha = state.vignetteAlpha;
    uniforms.uNightStrength = state.nightStrength;
    uniforms.uFigureColors = state.figureColors;
    uniforms.uLightCancelStrength = state.lightCancelStrength;
    uniforms.uLightGlowStrength = state.lightGlowStrength;
    uniforms.uLightWarmth = state.lightWarmth;
  }
}

function createShader(name: string, fragment: string, resources: ShaderFromResources['resources']): Shader {
  return Shader.from({ gl: { name, vertex: POST_PROCESS_VERTEX_SHADER, fragment }, resources });
}

function createPostMesh(shader: Shader): Mesh<MeshGeometry, Shader> {
  const [width, height] = [DESIGN_WIDTH, DESIGN_HEIGHT];
  const geometry = new MeshGeometry({
    positions: new Float32Array([0, 0, width, 0, width, height, 0, height]),
    uvs: new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]),
    indices: new Uint32Array([0, 1, 2, 0, 2, 3]),
    shrinkBuffersToFit: true,
  });
  return new Mesh({
    label: 'burrowlark-postprocess-mesh',
    texture: Texture.WHITE,
    geometry,
    shader,
    eventMode: 'none',
  });
}

function createPassRoot(pass: string): Container {
  return new Container({ label: `burrowlark-render-${pass}-root`, eventMode: 'none', isRenderGroup: true });
}

/** Returns whether the root's pass of this frame had nothing to draw. */
function isEmpty(root: Container): boolean {
  return root.renderGroup.instructionSet.instructionSize === 0;
}

function createPass(label: string, options: RenderOptions): RenderPass {
  return { label, timerLabel: `render-${label}`, options };
}

function createPostUniforms() {
  return new UniformGroup({
    uSaturation: { value: 1, type: 'f32' },
    uBrightness: { value: 1, type: 'f32' },
    uContrast: { value: 1, type: 'f32' },
    uColorBalance: { value: new Float32Array([1, 1, 1]), type: 'vec3<f32>' },
    uOverlayColor: { value: new Float32Array([1, 1, 1]), type: 'vec3<f32>' },
    uOverlayAlpha: { value: 0, type: 'f32' },
    uVignetteAlpha: { value: 0, type: 'f32' },
    uNightStrength: { value: 0, type: 'f32' },
    uFigureColors: { value: 0, type: 'f32' },
    uLightCancelStrength: { value: 0.64, type: 'f32' },
    uLightGlowStrength: { value: 0.14, type: 'f32' },
    uLightWarmth: { value: 0.24, type: 'f32' },
  });
}
