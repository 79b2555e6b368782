import type { Texture } from 'pixi.js';
import { Container, Graphics, Sprite } from 'pixi.js';
import { DESIGN_WIDTH, GAME_COLORS } from '../../../core/GameConstants.ts';
import type { Point } from '../../../core/Geometry.ts';
import { distanceBetween, rectCenter } from '../../../core/Geometry.ts';
import { clamp, clamp01 } from '../../../core/Numbers.ts';
import { getPicture } from '../../../engine/pictures/Pictures.ts';
import { BACKPACK_BOOSTER_CELLS, TIME_BOOSTER_SECONDS } from '../../../systems/Boosters.ts';
import { FlyoutTrail } from '../../../ui/effects/FlyoutTrail.ts';
import { setSpriteWidthKeepAspect } from '../../../ui/layout/SpriteFit.ts';
import type { ArcFlight } from '../../../ui/motion/ArcFlight.ts';
import { poseOnArc } from '../../../ui/motion/ArcFlight.ts';
import { MotionList } from '../../../ui/motion/MotionList.ts';
import { createGameText } from '../../../ui/widgets/GameText.ts';
import { boosterIconKey } from '../../../ui/widgets/HudAssetKeys.ts';
import type { RunBasics } from '../RunBasics.ts';
import { flyoutProgress, flyoutScale } from '../rules/FlyoutMotion.ts';

/** Boosts that fly to the HUD, named after the element that they fly to. */
export type HudBoostKind = 'backpack' | 'time';

interface FlightStyle {
  durationSeconds: number;
  /** Share of the duration after which the flyout fades out. */
  fadeStart: number;
  baseScale: number;
  /** Added to the scale at the middle of the flight. */
  popScale: number;
  /** How far the path of a boost bends to the side, and how far it rises above its higher end. */
  bow: number;
  lift: number;
  trailWidth: number;
  trailAlpha: number;
  dotRadius: number;
}

const START_BOOSTER: FlightStyle = {
  durationSeconds: 0.95,
  fadeStart: 0.88,
  baseScale: 0.82,
  popScale: 0.28,
  bow: 40,
  lift: 96,
  trailWidth: 34,
  trailAlpha: 0.44,
  dotRadius: 2.4,
};
const PICKUP: FlightStyle = {
  durationSeconds: 0.44,
  fadeStart: 0.9,
  baseScale: 0.9,
  popScale: 0.46,
  bow: 38,
  lift: 92,
  trailWidth: 28,
  trailAlpha: 0.4,
  dotRadius: 2.2,
};
const GNOME = {
  ...PICKUP,
  durationSeconds: 0.66,
  fadeStart: 0.96,
  baseScale: 0.92,
  popScale: 0.42,
  arrivalScale: 0.42,
};

/**
 * Look and path of each boost. `side` is the side to which the path bends. `landing` is the vertical position on the
 * HUD element as a share of its height, which keeps the backpack boost off the coins above the backpack.
 */
const BOOSTS = {
  backpack: {
    color: 0x59b6ff,
    side: 1,
    landing: 0.7,
    label: `+${BACKPACK_BOOSTER_CELLS}`,
    labelSize: 26,
    iconWidth: 34,
  },
  time: { color: 0xffd34d, side: -1, landing: 0.5, label: `+${TIME_BOOSTER_SECONDS}s`, labelSize: 24, iconWidth: 38 },
} satisfies Record<HudBoostKind, object>;

/** Minimum distance between the path of a gnome and the sides of the screen. */
const ARC_MARGIN = 24;

interface FlightPlan {
  root: Container;
  color: number;
  style: FlightStyle;
  from: Readonly<Point>;
  to: Readonly<Point>;
  bend: Readonly<Point>;
  /** Second bend of the path, which only gnomes have. */
  bendIn?: Readonly<Point>;
  onArrive?: () => void;
}

interface HudFlyout extends Pick<FlightPlan, 'root' | 'style' | 'onArrive'> {
  arc: ArcFlight;
  trail: FlyoutTrail;
  ageSeconds: number;
}

interface FoundGnome {
  spawnableId: string;
  color: number;
  from: Readonly<Point>;
}

/** Lets boosts and found gnomes fly from the field to the HUD. */
export class HudFlyouts {
  private readonly flights = new MotionList<HudFlyout>(advance, ({ trail, root, onArrive }) => {
    trail.destroy({ children: true });
    root.destroy({ children: true });
    onArrive?.();
  });
  /** Found gnomes whose event does not have its chip on the HUD yet. */
  private readonly waitingGnomes: FoundGnome[] = [];

  constructor(private readonly needs: Pick<RunBasics, 'worker' | 'layers' | 'hud' | 'camera'>) {}

  /** Lets a booster that was chosen before the run fly from the worker to the HUD. */
  startBoosterFlyout(kind: HudBoostKind, offsetX: number, onArrive: () => void): void {
    const { worker, camera } = this.needs;
    const { x, y } = camera.worldToScreen(worker);
    const from = { x: x + offsetX, y: y - 18 };
    this.launchBoost(kind, { root: createStartBoosterFlyout(kind), style: START_BOOSTER, from, onArrive });
  }

  startStreakBonusPickupFlyout(kind: HudBoostKind, place: Readonly<Point>, onArrive: () => void): void {
    const from = this.needs.camera.worldToScreen(place);
    this.launchBoost(kind, { root: createStreakBonusFlyoutVisual(kind), style: PICKUP, from, onArrive });
  }

  /** The gnome flies to the chip of its event, which appears on the HUD with the first find. */
  startTimedEventHudFlyout(spawnableId: string, color: number, place: Readonly<Point>): void {
    this.waitingGnomes.push({ spawnableId, color, from: this.needs.camera.worldToScreen(place) });
  }

  update(dt: number): void {
    const { hud } = this.needs;
    for (const [index, gnome] of this.waitingGnomes.entries()) {
      const chip = hud.getTimedEventChipScreenBounds(gnome.spawnableId);
      if (!chip) continue;
      this.waitingGnomes.splice(index, 1);
      this.launchGnome(gnome, rectCenter(chip));
      break;
    }
    this.flights.update(dt);
  }

  private launchGnome({ color, from }: FoundGnome, to: Readonly<Point>): void {
    const heading = to.x >= from.x ? 1 : -1;
    const distance = distanceBetween(from, to);
    const inset = clamp(Math.abs(to.x - from.x) * 0.38 + 40, 62, 116);
    this.launch({
      root: createTimedEventHudFlyoutVisual(color),
      color,
      style: GNOME,
      from,
      // The gnome first rises slightly backwards and then flies in an arc to the chip.
      bend: { x: clampToScreen(from.x - heading * 28), y: from.y - clamp(distance * 0.16, 44, 72) },
      bendIn: {
        x: clampToScreen(to.x - heading * inset),
        y: Math.min(from.y, to.y) - clamp(distance * 0.32, 96, 150),
      },
      to,
    });
  }

  private launchBoost(
    kind: HudBoostKind,
    plan: Pick<FlightPlan, 'root' | 'style' | 'from'> & { onArrive(): void },
  ): void {
    const { hud } = this.needs;
    const target = kind === 'time' ? hud.getTimerPanelScreenBounds() : hud.getBackpackButtonScreenBounds();
    if (!target) {
      // A tutorial hides this element of the HUD, so the boost takes effect without a flight.
      plan.root.destroy({ children: true });
      plan.onArrive();
      return;
    }
    const { from, style } = plan;
    const { color, side, landing } = BOOSTS[kind];
    const to = { x: target.x + target.width / 2, y: target.y + target.height * landing };
    const bend = { x: (from.x + to.x) / 2 + side * style.bow, y: Math.min(from.y, to.y) - style.lift };
    this.launch({ ...plan, color, bend, to });
  }

  private launch({ root, color, style, onArrive, ...way }: FlightPlan): void {
    const { baseScale, popScale } = style;
    const ease = way.bendIn && flyoutProgress;
    const arc = { ...way, ease, startScale: baseScale, endScale: baseScale, peakScale: popScale };
    const trail = new FlyoutTrail({
      color,
      width: style.trailWidth,
      alpha: style.trailAlpha,
      particleRadius: style.dotRadius,
      particleAlpha: 0.16,
      followRate: 22,
    });
    trail.reset(way.from);
    root.position.copyFrom(way.from);
    this.needs.layers.flyouts.addChild(trail, root);
    this.flights.add({ root, style, onArrive, arc, trail, ageSeconds: 0 });
  }
}

/** Returns whether the flight is over. */
function advance(flight: HudFlyout, dt: number): boolean {
  const { root, trail, style, arc } = flight;
  flight.ageSeconds += dt;
  const t = Math.min(1, flight.ageSeconds / style.durationSeconds);
  poseOnArc(root, arc, t);
  if (style === GNOME) {
    const heading = arc.to.x >= arc.from.x ? 1 : -1;
    root.rotation = heading * (7.128 * flyoutProgress(t) - 0.32) + Math.sin(3 * Math.PI * t) * 0.14 * (1 - t);
    root.scale.set(flyoutScale(t, GNOME));
  }
  root.alpha = clamp01((1 - t) / (1 - style.fadeStart));
  trail.updateTrail(root, dt, root.alpha);
  return t === 1;
}

function createStartBoosterFlyout(kind: HudBoostKind): Container {
  const { color, label, labelSize } = BOOSTS[kind];
  const text = createGameText(label, {
    size: labelSize,
    outline: { color: 0x1b130e, width: 5 },
    anchor: 0.5,
  });
  return createView(new Graphics().circle(0, 0, 30).fill({ color, alpha: 0.28 }), text);
}

function createStreakBonusFlyoutVisual(kind: HudBoostKind): Container {
  const plate = new Graphics()
    .circle(0, 0, 22)
    .fill({ color: 0x1d241d, alpha: 0.74 })
    .stroke({ color: GAME_COLORS.text, width: 3, alpha: 0.58 });
  return createView(plate, createIcon(getPicture(boosterIconKey(kind)), BOOSTS[kind].iconWidth));
}

function createTimedEventHudFlyoutVisual(color: number): Container {
  const glow = new Graphics().circle(0, 0, 27).fill({ color, alpha: 0.24 });
  return createView(glow, createIcon(getPicture('timed-events/gnome-item'), 38));
}

function createIcon(texture: Texture, width: number): Sprite {
  const icon = new Sprite({ texture, anchor: 0.5 });
  setSpriteWidthKeepAspect(icon, width);
  return icon;
}

function createView(...parts: Container[]): Container {
  return new Container({ label: 'hud-flyout', children: parts });
}

function clampToScreen(x: number): number {
  return clamp(x, ARC_MARGIN, DESIGN_WIDTH - ARC_MARGIN);
}
