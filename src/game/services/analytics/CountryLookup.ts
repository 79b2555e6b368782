/*
 * Holds a country that is readable at once, taken from the browser's languages, and replaces it if
 * a web lookup gives a valid code.
 */
import { isPlainObject } from '../../core/FieldChecks.ts';
import { loadOnce } from '../../core/LoadOnce.ts';
import type { Logger } from '../../core/Logger.ts';
import { sendHttpRequest } from '../platform/HttpRequest.ts';
import type { RuntimeConfig } from '../RuntimeConfig.ts';
import { countryFromLocales } from './DeviceInfo.ts';

/** Finds the player's country once: by their IP address, or else by their language. */
export class CountryLookup {
  country = countryFromLocales();

  constructor(
    private readonly config: RuntimeConfig['integrations']['analytics'],
    private readonly logger: Logger,
  ) {}

  /** Never rejects. */
  readonly resolveGeoCountry = loadOnce(async () => {
    const { geoLookupEnabled, geoCountryUrl: url, geoLookupTimeoutMs: timeoutMs } = this.config;
    // With the lookup turned off, this resolves without a request and the locale's country stays.
    if (!geoLookupEnabled) return;
    try {
      const headers = { accept: 'application/json' };
      const { ok, data } = await sendHttpRequest({ url, method: 'GET', headers, timeoutMs });
      // A failed answer gives false and an unusable code gives an empty string, so both fall
      // through to the present country.
      this.country = (ok && readCountryCode(data)) || this.country;
    } catch (error) {
      this.logger.warn('Geo country lookup failed; using locale fallback.', error);
    }
  });
}

/**
 * The code is expected one level down: `{ data: { countryCode: ' de ' } }` gives "DE", while "DEU"
 * gives an empty string.
 */
function readCountryCode(answer: unknown): string {
  const data = isPlainObject(answer) && isPlainObject(answer.data) ? answer.data : {};
  const code = typeof data.countryCode === 'string' ? data.countryCode.trim().toUpperCase() : '';
  return /^[A-Z]{2}$/.test(code) ? code : '';
}
