/** Keys in local storage that belong to the session. Signing out removes them; all others belong to the device. */
export const sessionKeys = [
  'ZV_App_ID',
  'login',
  'roleID',
  'userID',
  'userName',
  'user_id',
  'access_token',
  'refresh_token',
  'token_type',
  'expires_in',
  'keepSignedIn',
  'language',
  'user_menu',
  'imageID',
  'nav-static',
  'syncDate',
  'transaction',
  'transactionDescription',
  'transactionHelp',
  'transactionParameters',
  'transactionMaintenance',
  'access_url',
  'access_source',
  'access_token_type',
  'access_show_title',
  'notificationConfig',
  'viewAct',
] as const;

export type LocalKey =
  | (typeof sessionKeys)[number]
  | 'AppVersion'
  | 'DevicePlatform'
  | 'UserDeviceType'
  | 'UserIsBrowser'
  | 'ZV_AppVersion'
  | 'clientID'
  | 'expireBannerDate'
  | 'fcmToken'
  | 'filePath'
  | 'firstParameterError'
  | 'resConfigurations'
  | 'resConfigurationsError'
  | 'resConfigurationsErrorCustom'
  | 'showMissingParameterMessage'
  | 'showNotificationPermissionMessage'
  | 'unauthorized_logout'
  /** Whether a user has hidden the quick filter of the list at an address. */
  | `${string}@#@${string}`;

/**
 * Keys in session storage: data that one screen or the start page leaves for another. They are removed when the window is
 * closed and at sign-out.
 */
export type SessionKey =
  | 'ApproverId'
  | 'B1PeriodId'
  | 'Description'
  | 'DocumentNo'
  | 'Resume_AD_User_ID'
  | 'UserDeviceRes'
  | 'bankHourContract'
  | 'businessUnitID'
  | 'catDescription'
  | 'changePassword'
  | 'chatError'
  | 'consumptionFilters'
  | 'currentGuid'
  | 'currentId'
  | 'customUrlPageTitle'
  | 'docId'
  | 'editGuid'
  | 'editId'
  | 'filters'
  | 'guardTimeout'
  | 'logged'
  | 'loginUrl'
  | 'maintenanceText'
  | 'menuError'
  | 'msg'
  | 'msgId'
  | 'msgTitle'
  | 'msgType'
  | 'msgWorkflowId'
  | 'previousPage'
  | 'processType'
  | 'processorId'
  | 'processor2'
  | 'processor3'
  | 'processor4'
  | 'processor5'
  | 'referenceObject'
  | 'reloadPreviousUrl'
  | 'showUpdateMessage'
  | 'startedAnew'
  | 'ticketEvaluate'
  | 'ticketNumber';

/**
 * Typed access to one of the browser's storages. Values are stored as text: null becomes "null", which other code that reads
 * the keys expects.
 */
class Store<K extends string> {
  constructor(private readonly area: () => Storage) {}

  get(key: K): string | null {
    return this.area().getItem(key);
  }

  /** The text under a key; null if it is missing, empty, "null" or "undefined". */
  text(key: K): string | null {
    const value = this.get(key);
    return value === '' || value === 'null' || value === 'undefined' ? null : value;
  }

  set(key: K, value: unknown): void {
    this.area().setItem(key, String(value));
  }

  /** The value that was stored with `setJson`; null if there is none or it can't be read. */
  json<T>(key: K): T | null {
    try {
      return JSON.parse(this.get(key) ?? 'null') as T | null;
    } catch {
      return null;
    }
  }

  setJson(key: K, value: unknown): void {
    this.set(key, JSON.stringify(value));
  }

  /** Reads a value and removes it, so that it is only used once. */
  take(key: K): string | null {
    const value = this.get(key);
    this.remove(key);
    return value;
  }

  remove(...keys: K[]): void {
    keys.forEach((key) => this.area().removeItem(key));
  }

  /** Removes everything except the values under these keys. */
  clear(...kept: K[]): void {
    const values = kept.map((key) => [key, this.get(key)] as const);
    this.area().clear();
    values.forEach(([key, value]) => value !== null && this.set(key, value));
  }
}

export const local = new Store<LocalKey>(() => localStorage);
export const session = new Store<SessionKey>(() => sessionStorage);

/**
 * Id of the signed-in user, from the sign-in to the end of the session. Null if another system has opened the portal, because
 * then there is no user id. The key `userID` holds the same id, but only after the profile was loaded.
 */
export const currentUserId = (): string | null => local.get('user_id');

/** Marks reads whose token had expired, by their entity. The alert panel ignores one time-out of such a read. */
export const refreshedReads = new Store<string>(() => sessionStorage);
