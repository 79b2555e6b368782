import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

export interface IconButton {
  action: string;
  title: string;
  /** Name for screen readers, if it needs more words than the title. */
  label?: string;
  icon: Html;
  style?: string;
  /** Further data attributes for the action. */
  data?: Html;
  isDisabled?: boolean;
}

export function iconButton({
  action,
  title,
  label = title,
  icon,
  style = '',
  data,
  isDisabled = false,
}: IconButton): Html {
  return html`<button class="icon-button ${style}" data-action="${action}" title="${title}" aria-label="${label}"${data}${disabledIf(isDisabled)}>${icon}</button>`;
}

export function disabledIf(condition: boolean): Html | false {
  return condition && html` disabled`;
}
