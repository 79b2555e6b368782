import { resolveConfig } from 'vite';
import { afterEach, describe, expect, it, vi } from 'vitest';
import {
  createRuntimeConfig,
  isConfiguredValue,
  parseBooleanSetting,
  parsePositiveInteger,
  readDebugQueryFlag,
} from '../../../src/game/services/RuntimeConfig.ts';
import { openPhone } from './PhoneStandIn.ts';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

describe('runtime configuration', () => {
  it.each([
    ['0000000000', true],
    ['  ', false],
    ['fake_key', false],
    ['my-replace_me-key', false],
    [undefined, false],
  ])('%s counts as configured: %s', (value, expected) => expect(isConfiguredValue(value)).toBe(expected));

  it('reads switches, numbers and the debug flag leniently', () => {
    expect([' Yes ', 'off', 'maybe'].map((text) => parseBooleanSetting(text, true))).toEqual([true, false, true]);
    expect(['007', '12.9', '240min', '0', '-4', 'x'].map((text) => parsePositiveInteger(text, 5))).toEqual([
      7, 12, 240, 5, 5, 5,
    ]);
    expect(['?a=1', '?debug', '?debug=0', '?debug=OFF'].map(readDebugQueryFlag)).toEqual([null, true, false, true]);
  });

  it('lets only a browser do without services', () => {
    vi.stubEnv('GLENVARROW_APP_API_URL', '  ');
    expect(createRuntimeConfig().backend.appApiBaseUrl).toBeNull();

    openPhone('android');
    for (const setting of ['GLENVARROW_APP_API_URL', 'GLENVARROW_EVENT_BUS_URL', 'GLENVARROW_TRUSTED_TIME_URL']) {
      expect(createRuntimeConfig).toThrow(`${setting} is required for native mobile builds.`);
      vi.stubEnv(setting, 'https://api.example');
    }
    expect(createRuntimeConfig().backend.appApiBaseUrl).toBe('https://api.example');
  });

  it.each(['build', 'serve'] as const)(
    'comes into the program without the rest of the environment (%s)',
    async (command) => {
      const settings = [
        'FIREBASE_API_KEY',
        'EVENT_BUS_INTERNAL_TOKEN',
        'FIREBASE_API_KEY_FILE',
        'FIREBASE_TOKEN',
        'VITE_KEY',
      ];
      for (const name of settings) vi.stubEnv(name, `<${name}>`);
      const { define, env } = await resolveConfig({ configFile: 'vite.config.ts' }, command);
      const inProgram = JSON.stringify([define, env]).match(/<\w+>/g);
      const known = ['<EVENT_BUS_INTERNAL_TOKEN>', '<FIREBASE_API_KEY>'];
      expect(inProgram?.sort()).toEqual(command === 'build' ? known.slice(1) : known);
    },
  );

  it('refuses a build whose versions contradict each other', () => {
    vi.stubEnv('GLENVARROW_CLIENT_VERSION', '99.0.0');
    expect(createRuntimeConfig).toThrow('99.0.0');
  });
});
