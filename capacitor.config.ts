import type { CapacitorConfig } from '@capacitor/cli';

// The native shell around the phone build; see docs/phone-shell.md.
const config: CapacitorConfig = {
  // Replace it with the id of your store listing before you add a platform.
  appId: 'example.vellani.app',
  appName: 'Vellani',
  webDir: 'dist/phone',
  plugins: {
    // The app hides the splash screen itself, once its first page is open.
    SplashScreen: { launchAutoHide: false },
  },
};

export default config;
