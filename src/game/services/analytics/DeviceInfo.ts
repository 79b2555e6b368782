/** Device details that some browsers offer besides the user agent. */
interface ClientHints {
  userAgentData?: { model?: string };
}

const UNKNOWN = 'unknown';

/** Parts of an Android user agent that do not name the device. */
const NOISE_PATTERN = /^(linux|u|wv|mobile|[a-z]{2}([-_][a-z]{2})?)$/i;

const OS_PATTERNS: readonly (readonly [name: string, pattern: RegExp])[] = [
  ['Android', /Android ([^;)]+)/],
  ['iOS', /CPU (?:iPhone )?OS ([\d_]+)/],
  ['iOS', /iPhone OS ([\d_]+)/],
  ['macOS', /Mac OS X ([\d_]+)/],
  ['Windows NT', /Windows NT ([\d.]+)/],
];

/** Returns a name such as "Pixel 8" or "iPhone", or "unknown". */
export function detectDeviceModel(navigator: (Partial<Navigator> & ClientHints) | undefined = globalThis.navigator) {
  if (!navigator) return UNKNOWN;
  const { userAgent = '', platform } = navigator;
  const appleDevice = ['iPad', 'iPhone'].find((name) => userAgent.includes(name));
  return (
    cleanDeviceModel(navigator.userAgentData?.model) ||
    cleanDeviceModel(androidModelFromUserAgent(userAgent)) ||
    appleDevice ||
    cleanDeviceModel(platform) ||
    UNKNOWN
  );
}

/** Returns a name such as "Android 14" or "iOS 17.4", or "unknown". */
export function detectOsVersion(userAgent: string = globalThis.navigator?.userAgent ?? ''): string {
  for (const [name, pattern] of OS_PATTERNS) {
    const version = pattern.exec(userAgent)?.[1];
    if (version) return `${name} ${version.trim().replaceAll('_', '.')}`;
  }
  return UNKNOWN;
}

/** Returns the region of the first of the player's languages that has one, such as "US" for "en-US", or "unknown". */
export function countryFromLocales(languages: readonly string[] = readLanguages()): string {
  for (const language of languages) {
    const region = localeRegion(language);
    if (region) return region;
  }
  return UNKNOWN;
}

export function readLocale(): string {
  return globalThis.navigator?.language || UNKNOWN;
}

function readLanguages(): readonly string[] {
  const { languages, language } = globalThis.navigator ?? {};
  return languages?.length ? languages : [language ?? ''];
}

/** Stops at the first part of one letter, which starts an extension of the language tag. */
function localeRegion(locale: string): string | undefined {
  const parts = locale.trim().replaceAll('_', '-').split('-').slice(1);
  const end = parts.findIndex((part) => part.length === 1);
  const region = (end < 0 ? parts : parts.slice(0, end)).find((part) => /^([a-z]{2}|\d{3})$/i.test(part));
  return region?.toUpperCase();
}

/** Finds the device after the system in a user agent such as "(Linux; Android 14; Pixel 8 Build/AP1A)". */
function androidModelFromUserAgent(userAgent: string): string | undefined {
  const details = /\(([^)]*Android[^)]*)\)/.exec(userAgent)?.[1] ?? '';
  const parts = details.split(';').map((part) => part.trim());
  const system = parts.findIndex((part) => part.includes('Android'));
  const model = parts.slice(system + 1).find((part) => part !== '' && !NOISE_PATTERN.test(part));
  return model?.replace(/\s+Build\/.*$/, '');
}

function cleanDeviceModel(model: string | undefined): string {
  const name = model?.trim() ?? '';
  return /^(web|android)$/i.test(name) ? '' : name;
}
