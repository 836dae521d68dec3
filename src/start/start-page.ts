import type { EnvironmentValues } from '@core/environment/app-env.service';
import { startAnalytics } from '@core/platform/analytics';
import { isPhoneApp } from '@core/platform/device';
import { local } from '@core/storage/storage';
import { APP_VERSION } from '@core/environment/version';
import { messageOf, store } from './messages';
import { followMovedPresses } from './moved-presses';
import { initializePhone } from './phone';
import { openListsByClick } from './pressed-lists';
import { holdStrayClicks } from './stray-clicks';
import { initializeWebPush } from './web-push';

/** The phone app serves this script beside the pages; it brings `window.phoneApp` and signals "deviceready". */
const PHONE_SCRIPT = 'phone-app.js';

/** What the page does by itself, before the framework starts and beside it. Neither waits for the other. */
export function startPage(): void {
  holdStrayClicks();
  followMovedPresses();
  openListsByClick();
  // At once: signing in leaves the address that names it.
  const message = messageOf(location.href);
  if (message) store(message);
  if (!isPhoneApp()) {
    getConfigs();
    return;
  }
  document.addEventListener('deviceready', getConfigs, { once: true });
  const script = document.createElement('script');
  script.src = PHONE_SCRIPT;
  script.onerror = getConfigs;
  document.head.append(script);
}

async function getConfigs(): Promise<void> {
  const values = await readEnvironment();
  // The framework reads the file too, and reports its failure and missing keys.
  if (!values) return;
  local.set('AppVersion', APP_VERSION);
  initializeWebPush(values);
  if (values['analytics_id']) startAnalytics(values['analytics_id']);
  initializePhone(values);
  document.querySelector('meta[name=description]')?.setAttribute('content', values['description'] ?? '');
}

async function readEnvironment(): Promise<EnvironmentValues | null> {
  try {
    return await (await fetch('environment.json')).json();
  } catch {
    return null;
  }
}
