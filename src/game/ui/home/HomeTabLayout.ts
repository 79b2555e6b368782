import { DESIGN_WIDTH } from '../../core/GameConstants.ts';

export const HOME_TAB_COUNT = 5;
/** Width by which neighbouring tabs overlap. */
export const HOME_TAB_GAP = 3;

/** Size for which the pictures of the tabs are drawn. */
const HOME_TAB_ART_WIDTH = 224;
const HOME_TAB_ART_HEIGHT = 294;

/** In whole pixels, for the height and the icons. The tabs themselves fill the width of the bar exactly. */
const HOME_TAB_WIDTH = Math.floor((DESIGN_WIDTH + HOME_TAB_GAP * (HOME_TAB_COUNT - 1)) / HOME_TAB_COUNT);
export const HOME_TAB_CONTENT_SCALE = HOME_TAB_WIDTH / HOME_TAB_ART_WIDTH;
export const HOME_TAB_BAR_HEIGHT = Math.round(HOME_TAB_CONTENT_SCALE * HOME_TAB_ART_HEIGHT);
