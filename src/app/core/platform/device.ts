import { local } from '../storage/storage';

const agent = () => navigator.userAgent.toLowerCase();

/** Running inside the phone app's web view. */
export const isPhoneApp = (): boolean => agent().includes('zvapp');
export const isIos = (): boolean => /iphone|ipod|ipad/.test(agent());
export const isAndroid = (): boolean => agent().includes('android');

/** A phone or tablet by its kind, whatever the window's width: such devices ask for fewer rows. */
export const isHandheld = (): boolean => ['S', 'T'].includes(local.get('UserDeviceType') ?? '');
