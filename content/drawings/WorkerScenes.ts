import { bake, emoji } from '../art/Raster.ts';
import { blur, box, clay, ellipse, group, halo, linear, path, place } from '../art/Svg.ts';
import { arm, backpack, brows, EYES, feather, hat, head, leg, MOUTHS, scarfEnd, torso } from './Worker.ts';

/** Pictures of the worker for dialogs about a failed run, and the hearts of the energy dialog. */

interface Pose {
  nearLeg: number;
  farLeg: number;
  nearArm: number;
  farArm: number;
  headTurn: number;
  hatTurn: number;
  eyes: string;
  mouth: string;
}

/** Draws the worker in a pose; the origin is the middle of his hips. */
function worker(pose: Pose): Promise<string> {
  return bake(assembled(pose), { x: -85, y: -175, w: 170, h: 225 }, 2.4);
}

function assembled({ nearLeg, farLeg, nearArm, farArm, headTurn, hatTurn, eyes, mouth }: Pose): string {
  const face =
    head() +
    place(-19, -31, eyes) +
    place(-19, -46, brows()) +
    place(-18, -9, mouth) +
    place(0, -58, hat() + place(27, -9, feather()), { rotate: hatTurn });
  return (
    place(10, 2, leg(), { rotate: farLeg }) +
    place(-10, 2, leg(), { rotate: nearLeg }) +
    place(-17, -34, arm(true), { rotate: farArm }) +
    place(17, -22, backpack()) +
    torso() +
    place(-14, -43, scarfEnd()) +
    place(-2, -48, face, { rotate: headTurn }) +
    place(15, -33, arm(), { rotate: nearArm })
  );
}

export async function knockedOutWorker(): Promise<string> {
  const star = group(halo(2, 0.4, '#2A1430'), await emoji('2b50', 26));
  const orbit = (from: number, to: number): string =>
    Array.from({ length: to - from }, (_, index) => {
      const angle = ((from + index) / 6) * 2 * Math.PI + 0.35;
      const depth = 0.85 + 0.25 * Math.sin(angle);
      return place(-4 + Math.cos(angle) * 78, -128 + Math.sin(angle) * 20, star, { scale: depth, rotate: index * 23 });
    }).join('');
  const ring = `cx="-4" cy="-128" rx="78" ry="20" fill="none" stroke="#FFE9A0" stroke-width="2.5" stroke-dasharray="2 9" stroke-linecap="round" opacity=".7"`;
  return (
    ellipse(-8, 33, 84, 13, '#16202A', `opacity=".45" filter="${blur(4)}"`) +
    orbit(3, 6) +
    place(
      0,
      14,
      await worker({
        nearLeg: 78,
        farLeg: 64,
        nearArm: -22,
        farArm: 24,
        headTurn: -8,
        hatTurn: 9,
        eyes: EYES.hurt,
        mouth: MOUTHS.gasp,
      }),
      { rotate: 6 },
    ) +
    `<ellipse ${ring}/>` +
    orbit(0, 3)
  );
}

export async function lateWorker(): Promise<string> {
  const clock = group(halo(3, 0.4, '#2A1430'), await emoji('23f0', 138));
  return (
    ellipse(-10, 37, 50, 9, '#3A2A14', `opacity=".45" filter="${blur(3)}"`) +
    ellipse(62, 37, 54, 9, '#3A2A14', `opacity=".45" filter="${blur(3)}"`) +
    place(64, -34, clock, { rotate: 9 }) +
    place(
      -14,
      0,
      await worker({
        nearLeg: 8,
        farLeg: -10,
        nearArm: 152,
        farArm: 138,
        headTurn: -4,
        hatTurn: -12,
        eyes: EYES.open,
        mouth: MOUTHS.gasp,
      }),
    )
  );
}

export async function eagerWorker(): Promise<string> {
  const strip = group(clay(1.6), box(-11, -4, 22, 8, 4, linear(['#FFF1DC', '#F6D3A8', '#D99F74'])));
  const plaster = place(0, 0, strip, { rotate: 38 }) + place(0, 0, strip, { rotate: -42 });
  return (
    ellipse(-4, 40, 54, 10, '#23300F', `opacity=".4" filter="${blur(3)}"`) +
    (await worker({
      nearLeg: 16,
      farLeg: -18,
      nearArm: -34,
      farArm: 112,
      headTurn: 5,
      hatTurn: -7,
      eyes: EYES.open,
      mouth: MOUTHS.smile,
    })) +
    place(4, -64, plaster, { scale: 0.8 })
  );
}

export async function threeHearts(): Promise<string> {
  const heart = group(halo(3, 0.4, '#2B1310'), await emoji('2764', 150));
  return (
    place(-56, 26, heart, { scale: 0.5, rotate: -14 }) +
    place(56, 26, heart, { scale: 0.5, rotate: 14 }) +
    place(0, -10, heart, { scale: 0.95 }) +
    sparkle(-84, -62, 12) +
    sparkle(88, -62, 10) +
    sparkle(-70, 60, 9)
  );
}

const sparkle = (x: number, y: number, size: number): string => {
  const waist = size * 0.16;
  return path(
    `M${x} ${y - size} Q${x + waist} ${y - waist} ${x + size} ${y} Q${x + waist} ${y + waist} ${x} ${y + size} Q${x - waist} ${y + waist} ${x - size} ${y} Q${x - waist} ${y - waist} ${x} ${y - size}Z`,
    '#FFFDE8',
  );
};
