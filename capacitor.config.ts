import { existsSync } from 'node:fs';

if (existsSync('.env')) process.loadEnvFile('.env');

/** Configuration of the phone app, read by the `cap` command. Untyped, because its type comes with that command. */
const config = {
  appId: 'com.vantorel.glenvarrow',
  appName: 'Burrowlark',
  webDir: 'dist',
  backgroundColor: '#0d1512',
  plugins: {
    LiveUpdate: { appId: process.env.LIVE_UPDATE_APP_ID, readyTimeout: 10_000, autoDeleteBundles: true },
    FirebaseAuthentication: { providers: ['google.com'], skipNativeAuth: true },
  },
  experimental: {
    ios: {
      spm: {
        swiftToolsVersion: '6.1',
        // Without this trait the plugin includes Facebook's SDK, which collects data by itself.
        packageTraits: { '@capacitor-firebase/authentication': ['Google'] },
        // Swift identifies packages by folder name. This plugin's is a common one, so a symlink avoids a clash.
        packageOptions: { '@capacitor-firebase/authentication': { symlink: true } },
      },
    },
  },
};

export default config;
