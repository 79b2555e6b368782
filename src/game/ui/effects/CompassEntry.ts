/*
 * Draws one compass target as a pair of rings or an arrow, with a distance label. The caller first
 * fills `mark` with a place and direction, then calls `show`, which copies that geometry to the
 * display objects and makes the entry visible. Nothing here hides it again, so that is up to the
 * caller. Rings and arrow sit in an inner container, which keeps the label upright and at its own
 * size while they turn and pulse.
 */
import { Container, Graphics, GraphicsContext, Sprite } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { setSpriteWidthKeepAspect } from '../layout/SpriteFit.ts';
import { COMPASS_ARROW_HALF_SIZE, COMPASS_ARROW_SIZE, COMPASS_HIGHLIGHT_RADIUS, CompassMark } from './CompassMark.ts';
import { formatCompassDistance, toCompassMetres } from './CompassTargets.ts';
import { createWorldLabel } from './WorldLabel.ts';

const COMPASS_HIGHLIGHT_COLOR = 0xffe85c;

// All entries share these drawings.
const OUTER_RING = new GraphicsContext()
  .circle(0, 0, COMPASS_HIGHLIGHT_RADIUS)
  .stroke({ color: COMPASS_HIGHLIGHT_COLOR, width: 3 });
const INNER_RING = new GraphicsContext()
  .circle(0, 0, COMPASS_HIGHLIGHT_RADIUS - 4)
  .stroke({ color: 0xffffff, width: 1 });

/** Marks one target of the compass, with a ring around it or an arrow towards it, and shows its distance. */
export class CompassEntry extends Container {
  /** Must be set before each call of `show`. */
  readonly mark = new CompassMark();
  private readonly marks = new Container({ label: 'compass-arrow-scale' });
  private readonly rings: readonly [outer: Graphics, inner: Graphics] = [
    new Graphics({ context: OUTER_RING, label: 'compass-highlight-outer' }),
    new Graphics({ context: INNER_RING, label: 'compass-highlight-inner' }),
  ];
  /**
   * Points up once turned, with its centre half a size below the origin of `marks`. Its tip is
   * thus near the origin, so scaling and turning pivot about the tip.
   */
  private readonly arrow: Sprite;
  private readonly distanceLabel = createWorldLabel(13, { color: 0x101013, width: 3 });
  private metres: number | null = null;

  constructor(name: string) {
    super({ label: `compass-entry-${name}`, visible: false });
    // The arrow in the picture points down.
    this.arrow = new Sprite({
      texture: getPicture('extract_arrow'),
      label: 'compass-arrow-visual',
      anchor: 0.5,
      rotation: Math.PI,
      y: COMPASS_ARROW_HALF_SIZE,
    });
    setSpriteWidthKeepAspect(this.arrow, COMPASS_ARROW_SIZE);
    this.marks.addChild(...this.rings, this.arrow);
    this.addChild(this.marks, this.distanceLabel);
  }

  /** `distance` is in hundreds of world pixels. */
  show(distance: number, size: number, ringAlpha: number): void {
    const { mark, marks, rings, arrow, distanceLabel } = this;
    const { isRing, place, direction, labelY } = mark;
    const [outer, inner] = rings;
    this.visible = true;
    this.position.copyFrom(place);
    marks.scale.set(size);
    // Adds a quarter turn because the unrotated arrow points up: direction 0 (right) gives π/2,
    // and -π/2 (up) gives 0.
    marks.rotation = isRing ? 0 : direction + Math.PI / 2;
    arrow.visible = !isRing;
    outer.visible = inner.visible = isRing;
    outer.alpha = ringAlpha;
    inner.alpha = 0.6 * ringAlpha;
    distanceLabel.y = labelY;
    const metres = toCompassMetres(distance);
    // Sets the text when the rounded value changes, so 1.3 and 1.4 units both keep "3m". The
    // initial null forces the first write.
    if (metres !== this.metres) distanceLabel.text = formatCompassDistance(distance);
    this.metres = metres;
  }
}
