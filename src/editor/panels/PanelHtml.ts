/** Text that may go into the page as it stands. Only `html` makes it. */
export class Html {
  constructor(readonly text: string) {}
}

type HtmlValue = Html | string | number | boolean | null | undefined | readonly Html[];

/** Writes a piece of the page. All that is put into it is escaped, but for pieces made the same way. */
export function html(parts: TemplateStringsArray, ...values: HtmlValue[]): Html {
  return new Html(String.raw({ raw: parts }, ...values.map(htmlText)));
}

function escapeHtml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');
}

/** What is not there leaves nothing behind, so that `condition && html...` works. */
function htmlText(value: HtmlValue): string {
  if (value instanceof Html) return value.text;
  if (Array.isArray(value)) return value.map(htmlText).join('');
  return value === null || value === undefined || typeof value === 'boolean' ? '' : escapeHtml(String(value));
}
