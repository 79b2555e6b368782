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
};

export default config;
