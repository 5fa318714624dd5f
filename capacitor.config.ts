import type { CapacitorConfig } from '@capacitor/cli';

// During development the phone loads the app from this address. Without it, the installed app contains all files.
const localUrl = process.env['APP_LOCAL_URL'];

const config: CapacitorConfig = {
  appId: 'com.zoltra.global',
  appName: 'Zoltra Global',
  webDir: 'dist/app',
  ...(localUrl && { server: { url: localUrl, cleartext: true } }),
  backgroundColor: '#ffffff',
  plugins: {
    // The app hides its splash screen itself once its first page shows.
    SplashScreen: { launchAutoHide: false },
    // The page extends behind both system bars. Their text is dark until a page asks for light text.
    SystemBars: { insetsHandling: 'native', initialViewportFitValueHint: 'cover', style: 'LIGHT' },
    // The corners of an iPhone's keyboard show the colour above them, not black.
    Keyboard: { autoBackdropColor: 'auto' },
  },
};
export default config;
