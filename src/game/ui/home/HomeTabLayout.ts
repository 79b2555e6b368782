import { DESIGN_WIDTH } from '../../core/GameConstants.ts';

const HOME_TAB_COUNT = 5;
/** Neighbouring tabs overlap by this much. */
export const HOME_TAB_GAP = 3;

/** The size the tabs' pictures were drawn for. */
const HOME_TAB_ART_WIDTH = 224;
const HOME_TAB_ART_HEIGHT = 294;

/** Together the tabs fill the width exactly. Heights and icons go by the whole pixels of it. */
export const HOME_TAB_WIDTH = (DESIGN_WIDTH + HOME_TAB_GAP * (HOME_TAB_COUNT - 1)) / HOME_TAB_COUNT;
export const HOME_TAB_CONTENT_SCALE = Math.floor(HOME_TAB_WIDTH) / HOME_TAB_ART_WIDTH;
export const HOME_TAB_BAR_HEIGHT = Math.round(HOME_TAB_CONTENT_SCALE * HOME_TAB_ART_HEIGHT);
