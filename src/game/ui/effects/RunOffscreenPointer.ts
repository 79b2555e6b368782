import type { Text } from 'pixi.js';
import { Container, Sprite } from 'pixi.js';
import { GAME_COLORS } from '../../core/GameConstants.ts';
import type { Point, Rect } from '../../core/Geometry.ts';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { NumberLabel } from '../hud/HudDrawing.ts';
import { setSpriteWidthKeepAspect } from '../layout/SpriteFit.ts';
import { createGameText } from '../widgets/GameText.ts';
import type { OffscreenPointerInput, OffscreenPointerLayout } from './OffscreenPointerLayout.ts';
import { layoutOffscreenPointer } from './OffscreenPointerLayout.ts';

const OFFSCREEN_POINTER_ARROW_SIZE = 42;

/** Zoom and offset of the camera. A world position appears on the screen at position * zoom + offset. */
export interface PointerCamera extends Point {
  zoom: number;
}

/** A badge at the edge of the view with the name, direction and distance of a target outside the view. */
export class RunOffscreenPointer extends Container {
  private readonly arrow = new Container({ label: 'offscreen-pointer-arrow' });
  private readonly distance: NumberLabel;
  private readonly input: OffscreenPointerInput = {
    targetX: 0,
    targetY: 0,
    playerX: 0,
    playerY: 0,
    cameraZoom: 1,
    cameraX: 0,
    cameraY: 0,
    covered: [],
    pointsIntoView: false,
  };
  private readonly layoutResult: OffscreenPointerLayout = {
    visible: false,
    isTargetInView: false,
    x: 0,
    y: 0,
    graphicX: 0,
    graphicY: 0,
    rotation: 0,
    distanceMeters: 0,
  };

  /** A `lowerLine` takes the place of the distance, which then moves up and replaces the name. */
  constructor(targetName: string, lowerLine?: Text) {
    super({ label: `run-${targetName.toLowerCase()}-offscreen-pointer`, visible: false });
    const texture = getPicture('extract_arrow');
    // The arrow in the picture points down.
    const picture = new Sprite({ texture, anchor: 0.5, rotation: Math.PI });
    setSpriteWidthKeepAspect(picture, OFFSCREEN_POINTER_ARROW_SIZE);
    this.arrow.addChild(picture);
    const upperLine = createPointerLabel(lowerLine ? '' : targetName, 12, -8);
    const distanceLine = lowerLine ? upperLine : createPointerLabel('', 15, 8);
    this.distance = new NumberLabel(distanceLine, (meters) => `${meters}m`);
    this.addChild(this.arrow, upperLine, lowerLine ?? distanceLine);
  }

  /** Whether the target was in view at the last update. */
  get isTargetInView(): boolean {
    return this.layoutResult.isTargetInView;
  }

  /** Makes the pointer show even while the target is in view. */
  set pointsIntoView(isForced: boolean) {
    this.input.pointsIntoView = isForced;
  }

  /** `covered` lists the areas that the HUD covers, ordered from top to bottom. */
  updateFromWorldTarget(
    target: Readonly<Point>,
    player: Readonly<Point>,
    camera: Readonly<PointerCamera>,
    covered: readonly Readonly<Rect>[],
  ): void {
    const { input, layoutResult: layout } = this;
    input.targetX = target.x;
    input.targetY = target.y;
    input.playerX = player.x;
    input.playerY = player.y;
    input.cameraZoom = camera.zoom;
    input.cameraX = camera.x;
    input.cameraY = camera.y;
    input.covered = covered;
    this.visible = layoutOffscreenPointer(input, layout).visible;
    if (!this.visible) return;
    this.position.set(layout.x, layout.y);
    this.arrow.position.set(layout.graphicX, layout.graphicY);
    this.arrow.rotation = layout.rotation;
    this.distance.show(layout.distanceMeters);
  }
}

/** Creates a centred label. `y` is its offset below the middle of the pointer. */
export function createPointerLabel(text: string, size: number, y: number): Text {
  const outline = { color: 0x121713, width: 3 };
  const label = createGameText(text, { size, fill: GAME_COLORS.text, fontWeight: '700', outline, anchor: 0.5 });
  label.y = y;
  return label;
}
