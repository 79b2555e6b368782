import type { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { attachDialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import type { UILayoutOptions } from './UILayout.ts';
import { UILayout } from './UILayout.ts';

/** A layout that pops in each time it is shown. */
export class DialogLayout extends UILayout {
  readonly openAnimation: DialogOpenAnimation;

  constructor(options: UILayoutOptions) {
    super(options);
    this.openAnimation = attachDialogOpenAnimation(this, { panel: this.content });
  }

  override show(): void {
    const wasVisible = this.visible;
    super.show();
    // Appearing plays it by itself.
    if (wasVisible) this.openAnimation.play();
  }
}
