import { inject, Injectable } from '@angular/core';
import { concatMap, from, Observable } from 'rxjs';
import {
  AppRecord,
  AppUserFavourite,
  AppWidgetUser,
  AttachmentRecord,
  ChatConfiguration,
  MessageRow,
  Note,
  PackageDescription,
  ResetChannel,
  WFActivity,
  NotificationUserConfiguration,
} from './app-records';
import { sendEach } from '../screen/send-each';
import type { AppTransaction, MenuRow } from '../session/menu';
import type { AppParameter, BasicProfile, CountRow } from '../session/user-profile.service';
import type { InitialConfiguration } from '../startup/initial-configurations';
import { currentUserId, local, session } from '../storage/storage';
import { AccessEndpoint, TokenResponse } from './access-endpoint';
import { Answer } from './answer';
import { orGone } from './failure';
import { HttpClientService } from './http-client.service';
import { anyOf, bare, filter, given, orderBy, plain, quoted, text, top } from './query';

/** Identifies this portal among the backend's apps. */
const APP_VALUE = 'APP1';

export interface Feedback {
  type: string;
  content: string;
  attachments?: unknown[];
}

export interface ActivityFilter {
  processed?: boolean | string | null;
  maxHits?: number | string | null;
  createdFrom?: string | null;
  createdTo?: string | null;
  states?: readonly string[] | null;
  /** Names of the tables whose documents are wanted. */
  types?: readonly string[] | null;
}

export const activityQuery = (asked: ActivityFilter): string[] => [
  ...top(asked.maxHits),
  ...filter(
    bare('Processed', asked.processed),
    bare('Created_From', asked.createdFrom, given),
    bare('Created_To', asked.createdTo, given),
    anyOf('WF_State', asked.states),
    anyOf('AD_Table_Name', asked.types),
  ),
];

/** The portal's id for use in a key or condition. If it is missing, the text "null" is sent. */
const appId = (): string => plain(local.get('ZV_App_ID'));
const whole = (value: unknown): number => Number.parseInt(String(value), 10);
const wholeOrNull = (value: unknown): number | null => (Number.isNaN(whole(value)) ? null : whole(value));

/**
 * All requests for the framework's own entities. The service has no state; each request reads the stored session when it is
 * made.
 */
@Injectable({ providedIn: 'root' })
export class AppService {
  private readonly http = inject(HttpClientService);
  private readonly access = inject(AccessEndpoint);

  // Sign-in and passwords

  login(user: string, password: string, language: string): Observable<TokenResponse> {
    return this.access.signIn(user, password, language);
  }

  revokeToken(accessToken: string | null, refreshToken: string | null, language: string): Observable<unknown> {
    return this.access.revoke(accessToken, refreshToken, language);
  }

  getAppInitialConfigurations(): Observable<Answer<InitialConfiguration[]>> {
    return this.http.odataNoAuth('AppInitialConfigurations', { query: filter(text('ZV_App_Value', APP_VALUE)) });
  }

  changePassword(user: string, oldPassword: string, newPassword: string): Observable<Answer> {
    return this.http.putNoAuth(`Passwords(${quoted(user)})`, { Old_Password: oldPassword, New_Password: newPassword });
  }

  getNotificationChannels(user: string): Observable<Answer<ResetChannel[]>> {
    return this.http.odata('ForgotPasswordNotificationTypes', {
      query: filter(
        text('App_Value', APP_VALUE),
        text('User', user, () => true),
      ),
    });
  }

  sendResetCode(channelId: string | number, user: string): Observable<Answer> {
    return this.http.odataPost('UserTempPasswords', { ZV_NotificationMethod_ID: whole(channelId), User: user });
  }

  resetPassword(code: string, user: string): Observable<Answer<{ User?: string; Code?: string } | null>> {
    return this.http.odataPost('ResetPasswords', { Code: code, User: user });
  }

  /** Reads the configuration file beside the pages. */
  getEnvironmentConfig(): Observable<Record<string, string>> {
    return this.http.get('environment.json');
  }

  /** Reads name, version and packages of the build, for the about page. */
  getPackage(): Observable<PackageDescription> {
    return this.http.get('assets/package.json');
  }

  // The app, the profile, menu, parameters and texts

  getApps(): Observable<Answer<AppRecord[]>> {
    return this.http.odata('Apps', {
      query: [`$filter=Value eq '${APP_VALUE}'`, '$select=ZV_App_ID,ZV_AppVersion,Versions,Description,Help'],
    });
  }

  getUserProfile(): Observable<Answer<BasicProfile>> {
    return this.http.odata(`UserBasicProfiles(${plain(currentUserId())})`, { withRole: false });
  }

  setRole(roleId: number | string): Observable<Answer> {
    return this.http.put(
      `UserBasicProfiles(${plain(currentUserId())})`,
      { Default_Role_ID: roleId },
      { withRole: false },
    );
  }

  getImage(imageId: number | string, height: number): Observable<Answer<{ Content: string }>> {
    return this.http.odata(`Images(AD_Image_ID=${plain(imageId)},Height=${height})`);
  }

  changePicture(userId: number | string, content: string): Observable<Answer> {
    return this.http.odataPost('ChangeProfilePictures', { User_ID: userId, Image_Content: content });
  }

  getMenu(): Observable<Answer<MenuRow[]>> {
    return this.http.odata('AppMenus', { query: [`$filter=ZV_App_ID eq ${appId()}`] });
  }

  getAppParameters(): Observable<Answer<AppParameter[]>> {
    return this.http.odata('AppParameters', {
      query: [`$filter=ZV_App_ID eq ${appId()} and IsActive eq true`, '$select=Value,Name,DefaultValue,IsActive'],
    });
  }

  getAppTranslation(): Observable<Answer<{ result?: string }>> {
    return this.http.odata(`AppTranslations(${appId()})`);
  }

  getAppCustomTranslation(): Observable<Answer<{ result?: string }>> {
    return this.http.odata(`AppCustomTranslations(${appId()})`);
  }

  getMessage(id: string): Observable<Answer<MessageRow[]>> {
    return this.http.odata('Messages', {
      query: [`$filter=Value eq ${quoted(id)} and IsActive eq true`, '$select=Value,MsgText,MsgTip,MsgType'],
    });
  }

  getDefaultValue(channel: string): Observable<Answer<{ Value: string }[]>> {
    return this.http.odata('AppDefaultValues', { query: filter(text('Channel_Value', channel)) });
  }

  getTransactionByUrl(url: string): Observable<Answer<Pick<AppTransaction, 'ZV_AppTrx_ID'>[]>> {
    return this.http.odata('AppTransactions', { query: ['$select=ZV_AppTrx_ID', `$filter=URL eq ${quoted(url)}`] });
  }

  getTransactionByUrlAll(url: string): Observable<Answer<AppTransaction[]>> {
    return this.http.odata('AppTransactions', { query: [`$filter=URL eq ${quoted(url)}`] });
  }

  getChatConfig(userId: number | string, chatApp: string): Observable<Answer<ChatConfiguration | null>> {
    return this.http.odata(`ChatConfigurations(AD_User_ID=${plain(userId)},ZV_ChatApp_Value=${quoted(chatApp)})`);
  }

  // Notifications and workflow

  getUserNotificationCounts(): Observable<Answer<{ Counts: CountRow[] }>> {
    return this.http.odata(`UserNotificationCounts(${plain(currentUserId())})`);
  }

  getUnreadNotifications(userId: number | string, skipped: number): Observable<Answer<Note[]>> {
    const page = ['$top=10', ...(skipped > 0 ? [`$skip=${skipped}`] : [])];
    return this.http.odata('UnreadNotes', { query: [`$filter=AD_User_ID eq ${plain(userId)}`, ...page] });
  }

  getAllNotifications(
    userId: number | string,
    rows: number,
    app: { code: string | number } | null = null,
  ): Observable<Answer<Note[]>> {
    return this.http.odata('Notes', {
      query: [...top(rows), ...filter(bare('AD_User_ID', userId), app && bare('AD_Message_ID', app.code))],
    });
  }

  getNotification(noteId: number | string): Observable<Answer<Note>> {
    return this.http.odata(`Notes(${plain(noteId)})`);
  }

  setNotificationRead(noteId: number): Observable<Answer> {
    session.remove('msg', 'msgId');
    return this.http.put(`Notes(${noteId})`, { Processed: true });
  }

  setNotificationUnread(noteId: number): Observable<Answer> {
    return this.http.put(`Notes(${noteId})`, { Processed: false });
  }

  /** Marks each note as read by a request of its own, so that one that fails doesn't affect the others. */
  readAllNotifications(notes: readonly Note[]): ReturnType<typeof sendEach<Note>> {
    return sendEach(notes, (note) => this.http.put(`Notes(${note.AD_Note_ID})`, { Processed: true }));
  }

  getNotificationConfig(userId: number | string): Observable<Answer<NotificationUserConfiguration[]>> {
    return this.http.odata('NotificationUserConfigurations', { query: [`$filter=AD_User_ID eq ${plain(userId)}`] });
  }

  updateNotificationConfig(id: number, active: boolean): Observable<Answer> {
    return this.http.put(`NotificationUserConfigurations(${id})`, { IsActive: active });
  }

  getActivity(asked: ActivityFilter): Observable<Answer<{ Activities: WFActivity[] }[]>> {
    return this.http.odata('WFActivities', { query: activityQuery(asked) });
  }

  /** Sends the user's decision on a workflow activity. */
  sendWFActivityUserChoice(activityId: number, approve: boolean, message: string): Observable<Answer> {
    return this.http.put(`WFActivityUserChoices(${activityId})`, {
      User_Choice: approve ? 'Y' : 'N',
      AD_User_ID: whole(currentUserId()),
      Display_Type: 20,
      Text_Msg: message,
    });
  }

  getWfExternal(id: number | string): Observable<Answer<{ ZV_DocumentDetailXML: string | null } | null>> {
    return this.http.odata(`WFExternals(${plain(id)})`);
  }

  // Attachments

  getFile({ AD_Attachment_ID, Attachment_Name }: AttachmentRecord): Observable<Answer> {
    return this.http.odata(
      `Attachments(AD_Attachment_ID=${plain(AD_Attachment_ID)},Attachment_Name=${quoted(Attachment_Name)})`,
    );
  }

  /** Uploads files one after the other. Emits an answer for each, in their order; a failure stops the rest. */
  sendFiles<T>(
    tableId: number,
    recordId: number,
    files: readonly T[],
    nameField: keyof T,
    dataField: keyof T,
  ): Observable<Answer> {
    return from(files).pipe(
      concatMap((file) =>
        this.http.odataPost('Attachments', {
          Attachment_Name: file[nameField],
          Attachment_Data: file[dataField],
          AD_Table_ID: tableId,
          Record_ID: recordId,
        }),
      ),
    );
  }

  // Favourites, home widgets, the device and feedback

  getUserFavourites(): Observable<Answer<AppUserFavourite[]>> {
    return this.http.odata('AppUserFavourites');
  }

  getUserFavourite(menuId: number): Observable<Answer<AppUserFavourite[]>> {
    return this.http.odata('AppUserFavourites', { query: [`$filter=ZV_AppMenu_ID eq ${menuId}`] });
  }

  setUserFavourite(menuId: number): Observable<Answer<AppUserFavourite | null>> {
    return this.http.odataPost('AppUserFavourites', { ZV_AppMenu_ID: menuId, SeqNo: 9999 });
  }

  updateUserFavourite(id: number, sequence: number): Observable<Answer> {
    return this.http.put(`AppUserFavourites(${id})`, { IsActive: true, SeqNo: sequence });
  }

  /** Removes a favourite. One that was already removed in another tab counts as removed. */
  deleteUserFavourite(id: number): Observable<Answer<AppUserFavourite | null>> {
    return orGone(this.http.delete<AppUserFavourite | null>(`AppUserFavourites(${id})`));
  }

  getUserWidgets({ alsoInactive = false } = {}): Observable<Answer<AppWidgetUser[]>> {
    const active = alsoInactive ? '' : ' and IsActive eq true';
    return this.http.odata('AppWidgetUsers', {
      query: [`$filter=ZV_App_ID eq ${appId()}${active}`, ...orderBy('SeqNo')],
    });
  }

  setCollapsedByDefault(widgetId: number, value: boolean): Observable<Answer> {
    return this.updateWidget(widgetId, { IsCollapsedByDefault: value });
  }

  setActiveWidget(widgetId: number, active: boolean): Observable<Answer> {
    return this.updateWidget(widgetId, { IsActive: active });
  }

  setWidgetUserSeqNo(widgetId: number, sequence: number): Observable<Answer> {
    return this.updateWidget(widgetId, { SeqNo: sequence });
  }

  private updateWidget(widgetId: number, change: object): Observable<Answer> {
    return this.http.put(`AppWidgetUsers(ZV_App_ID=${appId()},ZV_AppWidgetUser_ID=${widgetId})`, change);
  }

  sendUserDevice(): Observable<Answer> {
    return this.http.odataPost('AppUserDevices', {
      ZV_AppPlatform: local.get('DevicePlatform'),
      ZV_AppVersion: local.get('AppVersion'),
      ZV_UserDeviceToken: local.get('fcmToken'),
      ZV_AppUserDeviceType: local.get('UserDeviceType'),
      ZV_IsBrowser: local.get('UserIsBrowser') === 'true',
      ZV_App_ID: wholeOrNull(local.get('ZV_App_ID')),
    });
  }

  sendFeedback(userId: number | string, appId: number | string | null, feedback: Feedback): Observable<Answer> {
    return this.http.odataPost('AppFeedbacks', {
      AD_User_ID: userId,
      ZV_App_ID: appId,
      ZV_AppFeedbackType: feedback.type,
      Help: feedback.content,
      Attachments: feedback.attachments,
    });
  }
}
