import { place } from '../../art/Svg.ts';
import { lark } from '../../drawings/Icons.ts';
import { title } from '../../drawings/Title.ts';
import { uiPicture } from '../UiPicture.ts';

/** The game's name for the home screen, with a lark on the last letter. */
export const GAME_TITLE = uiPicture(
  'main-menu/title',
  [1060, 360],
  () => place(191.4, 93, title(66)) + place(337.6, 33.6, lark(), { scale: 0.43 }),
);
