import type { CapacitorConfig } from '@capacitor/cli';

// Where the app is loaded from while it is developed. Without it the phone carries the whole app.
const live = process.env['APP_LIVE_URL'];

const config: CapacitorConfig = {
  appId: 'com.zoltra.global',
  appName: 'Zoltra Global',
  webDir: 'dist/app',
  ...(live && { server: { url: live, cleartext: true } }),
  android: { adjustMarginsForEdgeToEdge: 'auto' },
  plugins: {
    // The app takes its splash screen away itself, once its first page is there.
    SplashScreen: { launchAutoHide: false },
    StatusBar: { overlaysWebView: false },
    // Newer Androids would lay it over the page, and over the button at its foot.
    Keyboard: { resizeOnFullScreen: true },
  },
};
export default config;
