import type { Container, Text } from 'pixi.js';
import { audioManager } from '../../engine/AudioManager.ts';
import { findDescendantByLabel, findTextByLabel, requireFound } from '../layout/NodeLookup.ts';
import type { UILayout } from '../layout/UILayout.ts';
import { makeTappable } from '../widgets/HitAreas.ts';
import { attachPressFeedback } from '../widgets/PressFeedback.ts';
import { UIButton } from '../widgets/UIButton.ts';

/** Finds the nodes that a dialog cannot do without. Errors name the dialog and the node. */
export class ScreenNodes {
  constructor(
    readonly screen: UILayout,
    /** As errors call it, such as "Pause dialog". */
    private readonly dialog: string,
  ) {}

  /** By id or name; with an ancestor's name, the first below that one. */
  get(name: string, ancestor?: string): Container {
    const node = ancestor ? findDescendantByLabel(this.get(ancestor), name) : this.screen.get(name);
    return requireFound(node, this.missing('node', name, ancestor));
  }

  getText(name: string, ancestor?: string): Text {
    const text = ancestor ? findTextByLabel(this.get(ancestor), name) : this.screen.getText(name);
    return requireFound(text, this.missing('text node', name, ancestor));
  }

  getButton(name: string): UIButton {
    return requireFound(this.screen.getButton(name), this.missing('button', name));
  }

  private missing(what: string, name: string, ancestor?: string): string {
    return `${this.dialog} Panelith ${what} missing: ${name}${ancestor ? ` in ${ancestor}` : ''}.`;
  }
}

/** Lets a node of any kind work as a button: it gives way under the finger, clicks and calls. */
export function onPress(node: Container, action: () => void, peakScale = 1.035): void {
  const press = () => {
    audioManager.play('button-click');
    action();
  };
  if (node instanceof UIButton) node.onClick(press);
  else makeTappable(node, press);
  attachPressFeedback(node, { peakScale });
}
