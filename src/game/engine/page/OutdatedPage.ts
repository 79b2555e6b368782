import { inTime } from '../../core/TimeLimit.ts';

/**
 * Reloads the page if the server has a newer release and `mayReload` agrees. Called when a file is missing, because
 * each release replaces the files of the one before. Never rejects.
 */
export async function reloadOutdatedPage(mayReload: () => boolean): Promise<void> {
  const isOutdated = await inTime(isPageOutdated(), false);
  if (isOutdated && mayReload()) window.location.reload();
}

/**
 * Each release has a script with another name. The check for `app` rules out the pages that public hotspots answer
 * with.
 */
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
