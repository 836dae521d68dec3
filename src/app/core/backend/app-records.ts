// What the framework's own entities answer, with the fields in use. Profile and menu stand with the session.

export interface AppVersion {
  ZV_AppVersion_ID: number;
  ZV_AppVersion: string;
  IsActive: boolean;
  Created: string;
  /** Release notes in markup. */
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

/** What the backend tells of a user's chat; assets/chat.init.js hands the rest of it to the widget. */
export interface ChatConfiguration {
  /** Null for a user without a chat. */
  ZV_ChatApp_ID: number | null;
  ZV_ChatApp_Value: string;
  ZV_ChatURL: string;
}

/** A favourite as the backend keeps it. */
export interface AppUserFavourite {
  ZV_AppUserFavourite_ID: number;
  ZV_AppMenu_ID: number;
  SeqNo: number;
}

/** One panel of a user's home screen, as the backend keeps it. */
export interface AppWidgetUser {
  ZV_AppWidgetUser_ID: number;
  /** "FAVOURITE", "CUSTOM" or a key of the server's own. */
  Value: string;
  /** Content from the server. With it the panel shows this, whatever its key. */
  HTML: string | null;
  /** Twelfths of the row. */
  ZV_WidgetMaxColumn: number;
  SeqNo: number;
  Name: string;
  Description: string | null;
  Help: string | null;
  IsActive: boolean;
  IsCollapsible: boolean;
  IsCollapsedByDefault: boolean;
  ZV_IsObligatory: boolean;
  /** Height of the body in lines; 0 for as high as its content. */
  ZV_WidgetMaxLine: number | null;
}

export interface Note {
  AD_Note_ID: number;
  /** Its reader. */
  AD_User_ID?: number;
  Reference: string;
  TextMsg: string;
  Created: string;
  Processed?: boolean;
  URL?: string | null;
  Image_URL?: string | null;
  /** Rows of unread notes tell only that there are attachments. */
  HasAttachment?: boolean;
  Attachments?: AttachmentRecord[];
  /** The application that sent the note. */
  AD_Message_ID?: number;
  AD_Message_Value?: string;
}

/** A document that waits for the user's decision, or has got it. */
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
  /** The table that holds the document, and the document's id there. */
  AD_Table_Name: string | null;
  AD_Record_ID: number;
  /** What was said with the decision. */
  Text_Msg: string | null;
}

export interface AttachmentRecord {
  AD_Attachment_ID: number;
  Attachment_Name: string;
}

/** What `package.json` tells of the build. */
export interface PackageDescription {
  version: string;
  dependencies: Record<string, string>;
  devDependencies: Record<string, string>;
}

export interface NotificationCell {
  /** 0: the user has no record here, so there is nothing to switch. */
  ZV_NotificationUserConfig_ID: number;
  ZV_NotificationMethod_Name: string;
  IsActive: boolean;
  IsRequired: boolean;
}

/** An application that notifies, with a cell for each of its types of notification and each way of delivery. */
export interface NotificationUserConfiguration {
  AD_Message_ID: number;
  MsgText: string;
  Notification_Types:
    { ZV_NotificationType_ID: number; Name: string; Configurations: NotificationCell[] | null }[] | null;
}

/** A text that the backend keeps for the portal. */
export interface MessageRow {
  Value: string;
  MsgText: string;
  MsgTip: string;
}
