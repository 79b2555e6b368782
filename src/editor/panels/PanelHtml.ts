/** HTML that can be inserted into the page without escaping. Only `html` creates it. */
export class Html {
  constructor(readonly text: string) {}
}

type HtmlValue = Html | string | number | boolean | null | undefined | readonly Html[];

/** Template tag for HTML. Escapes all values except other `Html`. */
export function html(parts: TemplateStringsArray, ...values: HtmlValue[]): Html {
  return new Html(String.raw({ raw: parts }, ...values.map(htmlText)));
}

export function escapeHtml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');
}

/** Missing values and booleans become empty text, so that `condition && html...` works. */
function htmlText(value: HtmlValue): string {
  if (value instanceof Html) return value.text;
  if (Array.isArray(value)) return value.map(htmlText).join('');
  return value === null || value === undefined || typeof value === 'boolean' ? '' : escapeHtml(String(value));
}
