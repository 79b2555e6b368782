import { box, clayPath, linear, path, stroke } from '../../art/Svg.ts';
import { uiPicture } from '../UiPicture.ts';

/** Bubbles: dark ones for tooltips, bright ones for speech. */

const BODY = '#5A352B';
const RIM = '#F6C285';
const RIM_WIDTH = 2;

// The tooltip is an export of the design tool, which names these two pictures by their paths.
uiPicture(
  'tooltip/bubble',
  [280, 207],
  (w, h) => box(0, 0, w, h, 15, RIM) + box(RIM_WIDTH, RIM_WIDTH, w - 2 * RIM_WIDTH, h - 2 * RIM_WIDTH, 13, BODY),
  [44, 44, 44, 44],
);

/** The pointer of a tooltip. Its upper part covers the bubble's rim, and its own rim continues that rim. */
uiPicture('tooltip/notch', [101, 39], (w, h) => {
  const rimMiddle = 10 / 2.77 - RIM_WIDTH / 2;
  const point = `C${w * 0.3} ${rimMiddle} ${w * 0.42} ${h - RIM_WIDTH} ${w / 2} ${h - RIM_WIDTH} S${w * 0.7} ${rimMiddle} ${w - 4} ${rimMiddle}`;
  return path(`M4 0 V${rimMiddle} ${point} V0Z`, BODY) + stroke(`M4 ${rimMiddle} ${point}`, RIM, RIM_WIDTH);
});

const bubble = (outline: string): string =>
  clayPath(outline, linear(['#FFFFFF', '#FFF3DC', '#F6DDB8'], 'down'), 2.4, { halo: 0.35 });

/** A bubble for two icons, one above the other, whose tail points down at a chest. */
export const REWARD_BUBBLE = uiPicture('streak-info/bubble', [280, 330], (w, h) => {
  const [x, bottom] = [w / 2, h - 10];
  return bubble(
    `M17 1 H${w - 17} Q${w - 1} 1 ${w - 1} 17 V${bottom - 16} Q${w - 1} ${bottom} ${w - 17} ${bottom} H${x + 9} L${x} ${h - 1.5} L${x - 9} ${bottom} H17 Q1 ${bottom} 1 ${bottom - 16} V17 Q1 1 17 1Z`,
  );
});

/** A speech bubble with its tail on the right. */
export const CRY_BUBBLE = uiPicture('knocked-out/bubble', [352, 311], (w, h) => {
  const [right, top, bottom] = [w * 0.77, h * 0.2, h * 0.85];
  return bubble(
    `M22 ${top} H${right - 22} Q${right} ${top} ${right} ${top + 22} L${w - 2} ${h * 0.44} L${right} ${h * 0.6} V${bottom - 22} Q${right} ${bottom} ${right - 22} ${bottom} H22 Q1 ${bottom} 1 ${bottom - 22} V${top + 22} Q1 ${top} 22 ${top}Z`,
  );
});
