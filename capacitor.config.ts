import type { CapacitorConfig } from '@capacitor/cli';

// Where the app is loaded from while it is developed. Without it the phone carries the whole app.
const live = process.env['APP_LIVE_URL'];

const config: CapacitorConfig = {
  appId: 'com.zoltra.global',
  appName: 'Zoltra Global',
  webDir: 'dist/app',
  ...(live && { server: { url: live, cleartext: true } }),
  backgroundColor: '#ffffff',
  plugins: {
    // The app takes its splash screen away itself, once its first page is there.
    SplashScreen: { launchAutoHide: false },
    // The page reaches under both bars; what the phone writes on them is dark until a page wants it light.
    SystemBars: { insetsHandling: 'native', initialViewportFitValueHint: 'cover', style: 'LIGHT' },
    // What shows through at the corners of an iPhone's keyboard: the colour above, not black.
    Keyboard: { autoBackdropColor: 'auto' },
  },
};
export default config;
