import type { Batch, HighShaderBit, WebGLRenderer } from 'pixi.js';
import {
  colorBitGl,
  compileHighShaderGl,
  DefaultBatcher,
  fragmentGlTemplate,
  GlProgram,
  generateTextureBatchBitGl,
  getBatchSamplersUniformGroup,
  globalUniformsBitGl,
  RenderTarget,
  RenderTexture,
  roundPixelsBitGl,
  Shader,
  vertexGlTemplate,
} from 'pixi.js';

const SHADER_VERSION = '#version 300 es\n';
const ONE_OUTPUT = 'out vec4 finalColor;';
const TWO_OUTPUTS = `
layout(location = 0) out vec4 finalColor;
layout(location = 1) out vec4 figureMask;
`;

/** `aTextureIdAndRound.x` is 1 for everything drawn with `roundPixels`. */
const figureBit: HighShaderBit = {
  name: 'figure-bit',
  vertex: {
    header: 'out float vFigure;',
    end: 'vFigure = 1.0 - aTextureIdAndRound.x;',
  },
  fragment: {
    header: 'in float vFigure;',
    end: 'figureMask = vec4(vFigure * finalColor.a, 0.0, 0.0, finalColor.a);',
  },
};

/**
 * A mask that is red where a figure is visible, so that figures can keep their colours at night. It is drawn together
 * with the world, without extra draw calls. Scenery has `roundPixels`; everything without it counts as a figure.
 */
export class FigureMask {
  readonly texture: RenderTexture;
  /** Render target for the world and the mask. Without WebGL 2 it is the world alone, and the mask stays empty. */
  readonly target: RenderTarget | RenderTexture;

  constructor(renderer: WebGLRenderer, world: RenderTexture) {
    const { width, height, source } = world;
    this.texture = RenderTexture.create({ width, height, resolution: source.resolution, format: 'r8unorm' });
    this.target = world;
    if (renderer.context.webGLVersion < 2) return;
    drawFigures(renderer);
    this.target = new RenderTarget({
      colorAttachments: [{ texture: source }, { texture: this.texture.source, clearValue: [0, 0, 0, 0] }],
    });
  }

  destroy(): void {
    if (this.target instanceof RenderTarget) this.target.destroy();
    this.texture.destroy(true);
  }
}

/** From now on, everything that is drawn in batches, such as sprites and skeletons, also fills the mask. */
function drawFigures({ renderPipes, limits }: WebGLRenderer): void {
  const { batch } = renderPipes;
  const shader = createBatchShader(limits.maxBatchableTextures);
  const execute = batch.execute.bind(batch);
  batch.execute = (part: Batch) => {
    if (part.batcher.name === DefaultBatcher.extension.name) part.batcher.shader = shader;
    execute(part);
  };
}

/** Returns the renderer's own batch shader with the mask as a second output. */
function createBatchShader(maxTextures: number): Shader {
  const { vertex, fragment } = compileHighShaderGl({
    template: { vertex: vertexGlTemplate, fragment: fragmentGlTemplate.replace(ONE_OUTPUT, TWO_OUTPUTS) },
    bits: [globalUniformsBitGl, colorBitGl, generateTextureBatchBitGl(maxTextures), roundPixelsBitGl, figureBit],
  });
  return new Shader({
    glProgram: new GlProgram({
      name: 'burrowlark-batch',
      vertex: SHADER_VERSION + vertex,
      fragment: SHADER_VERSION + fragment,
    }),
    resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
  });
}
