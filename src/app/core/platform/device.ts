import { local } from '../storage/storage';

/** The phone app's user agent contains this text. */
const APP_AGENT = 'zvapp';

const agent = () => navigator.userAgent.toLowerCase();

/** Whether the portal runs in the phone app's web view. */
export const isPhoneApp = (): boolean => agent().includes(APP_AGENT);
export const isIos = (): boolean => /iphone|ipod|ipad/.test(agent());
export const isAndroid = (): boolean => agent().includes('android');

/** Whether the device is a phone or tablet, whatever the window's width. Such devices request fewer rows. */
export const isHandheld = (): boolean => ['S', 'T'].includes(local.get('UserDeviceType') ?? '');

/** Whether there is a pointer that can rest on something without pressing it. A finger can't. */
export const canHover = (): boolean => matchMedia('(hover: hover)').matches;

/** Stores what kind of device this is, for the backend and for the default page sizes. */
export function recordDevice(): void {
  const { userAgent, platform } = navigator;
  local.set('UserIsBrowser', !isPhoneApp());
  local.set('DevicePlatform', isPhoneApp() ? phonePlatform() : platformOf(platform, userAgent));
  local.set('UserDeviceType', isPhoneApp() ? 'S' : deviceType(userAgent));
}

const phonePlatform = () => (isAndroid() ? 'Android' : isIos() ? 'iOS' : 'Unknown');

/** Type of device: "S" phone, "T" tablet, "C" computer. Tablets that don't call themselves mobile count as computers. */
export function deviceType(userAgent: string): 'S' | 'T' | 'C' {
  if (!/CriOS|Mobile/.test(userAgent)) return 'C';
  return /tablet|ipad|playbook|silk|android(?!.*mobile)/i.test(userAgent) ? 'T' : 'S';
}

export function platformOf(platform: string, userAgent: string): string {
  if (['Macintosh', 'MacIntel', 'MacPPC', 'Mac68K'].includes(platform)) return 'Mac OS';
  if (['iPhone', 'iPad', 'iPod'].includes(platform)) return 'iOS';
  if (['Win32', 'Win64', 'Windows', 'WinCE'].includes(platform)) return 'Windows';
  if (userAgent.includes('Android')) return 'Android';
  return platform.includes('Linux') ? 'Linux' : 'Unknown';
}
