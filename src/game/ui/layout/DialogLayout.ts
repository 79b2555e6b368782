import type { Rect } from '../../core/Geometry.ts';
import type { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { attachDialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import type { NodeTable, UILayoutOptions, UnknownNodes } from './UILayout.ts';
import { UILayout } from './UILayout.ts';

/** A layout that pops in whenever it is shown, even if it was already visible. */
export class DialogLayout<Nodes extends NodeTable = UnknownNodes> extends UILayout<Nodes> {
  private readonly openAnimation: DialogOpenAnimation;

  constructor(options: UILayoutOptions) {
    super(options);
    this.openAnimation = attachDialogOpenAnimation(this, { panel: this.content });
  }

  override show(): void {
    // If the dialog was hidden, the change of its visibility starts the animation.
    if (this.visible) this.openAnimation.play();
    super.show();
  }

  /** Ends the animation first, because it scales the same container. */
  override resize(viewWidth: number, viewHeight: number, safeRect?: Readonly<Rect>): void {
    this.openAnimation.stop();
    super.resize(viewWidth, viewHeight, safeRect);
  }
}
