import { defineConfig } from '@playwright/test';
import './tools/today';

// A second --disable-features replaces Playwright's own list, so that list is repeated here.
const offInPlaywright =
  'AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,HttpsUpgrades,HttpsFirstBalancedModeAutoEnable,' +
  'LensOverlay,MediaRouter,PaintHolding,SuppressFullscreenFromUnfocusedView,ThirdPartyStoragePartitioning,' +
  'AvoidCorsURLLoaderRestartOnRedirect,TcpPortRandomizationWin,OptimizationHints,NetworkTimeServiceQuerying,AimEnabled,' +
  'PreconnectToSearch,msForceBrowserSignIn,msEdgeUpdateLaunchServicesPreferredVersion';
// The browser draws its own toolbar as pages, anew for each test: a third of the tests' time.
const toolbarPages =
  'WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup,InitialWebUI,WebUIReloadButton,PreloadTopChromeWebUI,' +
  'SpareRendererForSitePerProcess';

export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.e2e.ts',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // Each worker keeps about two cores busy: the browser's and that of the stand-in backend.
  workers: '50%',
  // Only a test that hangs meets these, also on a machine that is busy with other things.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  use: {
    // So that a step that hangs is named.
    actionTimeout: 60_000,
    viewport: { width: 1280, height: 800 },
    // Recording costs a quarter of the time, so it is done only when asked for: npm run e2e -- tickets --trace on
    trace: 'off',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env['PORTAL_BROWSER'] || undefined,
      // A test browser has nothing to ask the makers of Chromium.
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        '--no-first-run',
        `--disable-features=${offInPlaywright},${toolbarPages}`,
      ],
    },
  },
});
