import type { BackdropDialogOptions } from './BackdropDialog.ts';
import { BackdropDialog } from './BackdropDialog.ts';
import type { LayoutName } from './Layouts.ts';

export interface SelfClosingDialogOptions extends BackdropDialogOptions {
  /** Called when the dialog has closed. */
  onClose?: () => void;
}

/** Base class of dialogs that hide themselves when the player closes them, and then tell their owner. */
export abstract class SelfClosingDialog<Name extends LayoutName> extends BackdropDialog<Name> {
  private readonly onClosed: (() => void) | undefined;

  constructor(name: Name, options: SelfClosingDialogOptions = {}) {
    super(name, options);
    this.onClosed = options.onClose;
  }

  /** Without `notify`, the owner is not told. */
  override close(notify = true): void {
    super.close();
    if (notify) this.onClosed?.();
  }
}
