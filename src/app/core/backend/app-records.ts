// Records of the framework's own entities, with the fields that the portal uses. Those of profile and menu are in
// `core/session/`.

export interface AppVersion {
  ZV_AppVersion_ID: number;
  ZV_AppVersion: string;
  IsActive: boolean;
  Created: string;
  /** Release notes as HTML. */
  Help: string | null;
}

export interface AppRecord {
  ZV_App_ID: number;
  ZV_AppVersion: string;
  Help: string | null;
  Versions?: AppVersion[];
}

export interface ResetChannel {
  ZV_NotificationMethod_ID: number;
  Name: string;
}

/**
 * A user's chat settings from the backend. The portal needs these fields; assets/chat.init.js passes the others on to the chat
 * widget.
 */
export interface ChatConfiguration {
  /** Null when the user has no chat. */
  ZV_ChatApp_ID: number | null;
  ZV_ChatApp_Value: string;
  ZV_ChatURL: string;
}

/** A favourite as the backend stores it. */
export interface AppUserFavourite {
  ZV_AppUserFavourite_ID: number;
  ZV_AppMenu_ID: number;
  SeqNo: number;
}

/** A panel of the user's home screen, as the backend stores it. */
export interface AppWidgetUser {
  ZV_AppWidgetUser_ID: number;
  /** "FAVOURITE", "CUSTOM", or another key that the backend defines. */
  Value: string;
  /** HTML from the server. If there is some, the panel shows it whatever `Value` says. */
  HTML: string | null;
  /** Width in twelfths of the row. */
  ZV_WidgetMaxColumn: number;
  SeqNo: number;
  Name: string;
  Description: string | null;
  Help: string | null;
  IsActive: boolean;
  IsCollapsible: boolean;
  IsCollapsedByDefault: boolean;
  ZV_IsObligatory: boolean;
  /** Height of the panel's body in lines; with 0 it is as high as its content. */
  ZV_WidgetMaxLine: number | null;
}

export interface Note {
  AD_Note_ID: number;
  /** The user for whom the note is. */
  AD_User_ID?: number;
  Reference: string;
  TextMsg: string;
  Created: string;
  Processed?: boolean;
  URL?: string | null;
  Image_URL?: string | null;
  /** Unread notes only tell whether there are attachments, not which. */
  HasAttachment?: boolean;
  Attachments?: AttachmentRecord[];
  /** The application that sent the note; the same holds for `AD_Message_Value`. */
  AD_Message_ID?: number;
  AD_Message_Value?: string;
}

/** A workflow activity: a document that waits for the user's decision, or that he has decided on. */
export interface WFActivity {
  AD_WF_Activity_ID: number;
  Document_No: string;
  Table_Description: string;
  Short_Description: string | null;
  Created: string;
  Updated: string;
  Processed: boolean;
  Status_Name: string;
  Created_By_Name: string | null;
  AD_User_Created: {
    Name: string;
    Description: string | null;
    Picture_ID: number;
    CellPhone: string | null;
    Email: string | null;
  } | null;
  /** The table that contains the document, and its id there. */
  AD_Table_Name: string | null;
  AD_Record_ID: number;
  /** The observation that was given with the decision. */
  Text_Msg: string | null;
}

export interface AttachmentRecord {
  AD_Attachment_ID: number;
  Attachment_Name: string;
}

/** The parts of `package.json` that the about page shows. */
export interface PackageDescription {
  version: string;
  dependencies: Record<string, string>;
  devDependencies: Record<string, string>;
}

export interface NotificationCell {
  /** 0 means that the user has no record for this notification, so there is nothing to switch on or off. */
  ZV_NotificationUserConfig_ID: number;
  ZV_NotificationMethod_Name: string;
  IsActive: boolean;
  IsRequired: boolean;
}

/** An application that sends notifications, with a cell for each type of notification and way of delivery. */
export interface NotificationUserConfiguration {
  AD_Message_ID: number;
  MsgText: string;
  Notification_Types:
    { ZV_NotificationType_ID: number; Name: string; Configurations: NotificationCell[] | null }[] | null;
}

/** A text that the backend keeps for the portal to show. */
export interface MessageRow {
  Value: string;
  MsgText: string;
  MsgTip: string;
}
