import { isPhoneApp } from '@core/platform/device';
import { getConfiguration, InitialConfiguration } from '@core/startup/initial-configurations';
import { safeLink } from '@core/values/page';

/**
 * What the sign-in screen offers, according to the backend's initial configurations. If they are missing, it only has the basic
 * form.
 */
export function loginSettings(rows: readonly InitialConfiguration[] | null) {
  const value = (name: string) => getConfiguration(rows, name);
  const text = (name: string) => (typeof value(name) === 'string' ? (value(name) as string) : '');
  const store = (name: string) => (isPhoneApp() ? null : safeLink(text(name)));
  return {
    /** Addresses of the app in the stores; null in the phone app itself. */
    googleStore: store('APPURLANDROID'),
    appleStore: store('APPURLIOS'),
    forgotPassword: !!value('ALLOWFORGOTPASSWORD'),
    /** Address of an external page for resetting passwords. */
    changePasswordUrl: safeLink(text('CHANGEPASSWORDURL')),
    help: !!value('SHOWHELP'),
    selectRole: !!value('ALLOWSELECTROLE'),
    keepSigned: !!value('ALLOWKEEPMESIGNEDIN'),
    keepSignedAtFirst: value('DEFAULTKEEPMESIGNEDIN') === true,
    chooseLanguage: !!value('ALLOWCHOOSELANGUAGE'),
    language: text('DEFAULTLANGUAGE'),
    message: text('LOGINMESSAGE'),
    recommendChrome: !!value('SHOWCHROMEMESSAGE') && !isPhoneApp() && !isChrome(),
  };
}

const isChrome = (): boolean => /Chrome|CriOS/.test(navigator.userAgent) || 'chrome' in window;
