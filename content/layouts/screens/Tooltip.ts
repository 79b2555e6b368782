import { image, layout } from '../Layout.ts';
import { TOOLTIP_BUBBLE, TOOLTIP_NOTCH } from '../pictures/SpeechPictures.ts';

/** A tooltip with the name of an item. Code fits the bubble to its text and places the notch on either side. */
export const tooltip = layout(
  { kind: 'part', size: [280, 236] },
  image('tooltip-bg', [0, 0, 280, 207], TOOLTIP_BUBBLE),
  image('tooltip-notch', [-90, 197, 101, 39], TOOLTIP_NOTCH),
);
