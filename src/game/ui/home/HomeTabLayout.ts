import { DESIGN_WIDTH } from '../../core/GameConstants.ts';

const HOME_TAB_COUNT = 5;
/** Width by which neighbouring tabs overlap. */
export const HOME_TAB_GAP = 3;

/** Size for which the pictures of the tabs are drawn. */
const HOME_TAB_ART_WIDTH = 224;
const HOME_TAB_ART_HEIGHT = 294;

/** Fractional, so that the tabs fill the screen exactly. Heights and icons are based on whole pixels. */
export const HOME_TAB_WIDTH = (DESIGN_WIDTH + HOME_TAB_GAP * (HOME_TAB_COUNT - 1)) / HOME_TAB_COUNT;
export const HOME_TAB_CONTENT_SCALE = Math.floor(HOME_TAB_WIDTH) / HOME_TAB_ART_WIDTH;
export const HOME_TAB_BAR_HEIGHT = Math.round(HOME_TAB_CONTENT_SCALE * HOME_TAB_ART_HEIGHT);
