import type { Container, Text } from 'pixi.js';
import type { UIButton } from '../widgets/UIButton.ts';
import { findDescendantByLabel, findTextByLabel, requireFound } from './NodeLookup.ts';
import type { UILayout } from './UILayout.ts';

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
