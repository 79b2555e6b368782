import { inTime } from '../core/TimeLimit.ts';

/**
 * A release replaces the files of the one before, so a page that was open meanwhile finds no more levels. Called when a
 * file is missing: loads the page anew if the server has a newer one and `mayReload` then agrees. Never fails.
 */
export async function reloadOutdatedPage(mayReload: () => boolean): Promise<void> {
  const isOutdated = await inTime(isPageOutdated(), false);
  if (isOutdated && mayReload()) window.location.reload();
}

/** The page of each release names another script. Hotspots like to answer with pages of their own. */
async function isPageOutdated(): Promise<boolean> {
  try {
    const script = document.querySelector('script[type=module]')?.getAttribute('src');
    const response = await fetch(window.location.pathname, { cache: 'reload' });
    const page = await response.text();
    return response.ok && page.includes('id="app"') && !page.includes(`src="${script}"`);
  } catch {
    return false;
  }
}
