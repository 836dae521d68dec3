import { isPhoneApp } from '@core/platform/device';
import { getConfiguration, InitialConfiguration } from '@core/startup/initial-configurations';
import { safeLink } from '@core/values/page';

/** What the sign-in screen offers, by the backend's initial configurations. Without them it offers the bare form. */
export function loginSettings(rows: readonly InitialConfiguration[] | null) {
  const value = (name: string) => getConfiguration(rows, name);
  const text = (name: string) => (typeof value(name) === 'string' ? (value(name) as string) : '');
  const store = (name: string) => (isPhoneApp() ? null : safeLink(text(name)));
  return {
    /** Links of the badges; the phone app needs none. */
    googleStore: store('APPURLANDROID'),
    appleStore: store('APPURLIOS'),
    forgotPassword: !!value('ALLOWFORGOTPASSWORD'),
    /** Passwords are reset elsewhere, at this address. */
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
