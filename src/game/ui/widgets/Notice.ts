import { setTextFittedToWidth } from '../layout/TextFit.ts';
import type { UILayout } from '../layout/UILayout.ts';
import { onPress } from './ButtonPress.ts';

// Sizes are in layout units.
const TEXT_MAX_WIDTH = 720;
const PLATE_HEIGHT = 120;
const PLATE_HEIGHT_WITH_BUTTON = 314;

type NoticeNodes = {
  notice: 'container';
  'notice-plate': 'nineSlice';
  'notice-text': 'text';
  'retry-button': 'button';
};

/** Explains why a dialog has nothing to show, and offers a retry button if that may help. */
export class Notice {
  constructor(
    private readonly screen: UILayout<NoticeNodes>,
    onRetry: () => void,
  ) {
    onPress(screen.get('retry-button'), onRetry);
  }

  show(words: string, { canRetry = false } = {}): void {
    setTextFittedToWidth(this.screen.get('notice-text'), words, TEXT_MAX_WIDTH);
    this.screen.get('notice-plate').height = canRetry ? PLATE_HEIGHT_WITH_BUTTON : PLATE_HEIGHT;
    this.screen.get('retry-button').visible = canRetry;
    this.screen.get('notice').visible = true;
  }

  hide(): void {
    this.screen.get('notice').visible = false;
  }
}
