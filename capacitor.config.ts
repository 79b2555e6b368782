import { existsSync } from 'node:fs';

if (existsSync('.env')) process.loadEnvFile('.env');

/** Makes a phone app of the built game. Read by the command "cap", which brings the type that this follows. */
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
        // Else the plugin brings Facebook's kit along, which collects data by itself.
        packageTraits: { '@capacitor-firebase/authentication': ['Google'] },
        // Swift tells packages apart by the names of their folders, and this plugin's is too common.
        packageOptions: { '@capacitor-firebase/authentication': { symlink: true } },
      },
    },
  },
};

export default config;
