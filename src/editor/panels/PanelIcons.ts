/*
 * Builds the SVG markup of the panel icons once, when the module loads. The results are `Html`
 * constants, so templates can insert them as often as needed without escaping.
 */
import type { Html } from './PanelHtml.ts';
import { html } from './PanelHtml.ts';

// Icons are drawn in a box of 24 by 24. Screen readers skip them, because the button around an icon has a label.

const icon = (paths: Html, style = ''): Html =>
  html`<svg class="icon ${style}" viewBox="0 0 24 24" aria-hidden="true">${paths}</svg>`;

export const copyIconSvg = icon(
  html`<rect x="9" y="9" width="11" height="11" rx="2.5"/><path d="M5.5 15A1.5 1.5 0 0 1 4 13.5v-7A2.5 2.5 0 0 1 6.5 4h7A1.5 1.5 0 0 1 15 5.5"/>`,
);
export const trashIconSvg = icon(
  html`<path d="M4 7h16M9 7V5.5A1.5 1.5 0 0 1 10.5 4h3A1.5 1.5 0 0 1 15 5.5V7M6 7l.8 11.2A2 2 0 0 0 8.8 20h6.4a2 2 0 0 0 2-1.8L18 7M10 11v5M14 11v5"/>`,
);
export const closeIconSvg = icon(html`<path d="m6 6 12 12M18 6 6 18"/>`);
export const sparkleIconSvg = icon(
  html`<path d="M10 6c.9 4.1 2.4 5.6 6.5 6.5-4.1.9-5.6 2.4-6.5 6.5-.9-4.1-2.4-5.6-6.5-6.5C7.6 11.6 9.1 10.1 10 6Z"/><path d="M18 3v4M16 5h4M19 17v4M17 19h4"/>`,
);
/**
 * The extra class tells this icon apart from the others in style sheets.
 */
export const spinnerIconSvg = icon(html`<path d="M20 12a8 8 0 1 1-2.6-5.9"/><path d="M20 3.5V8h-4.5"/>`, 'spinner');
/**
 * The spinner's arrow mirrored at x = 12: its arc starts at x 4 instead of 20 and runs the other
 * way round.
 */
export const revertIconSvg = icon(html`<path d="M4 12a8 8 0 1 0 2.6-5.9"/><path d="M4 3.5V8h4.5"/>`);
export const checkIconSvg = icon(html`<path d="m5 12.5 4.5 4.5L19 7.5"/>`);
