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
  IsCollapsible: boolean;
  IsCollapsedByDefault: boolean;
  ZV_IsObligatory: boolean;
  /** Height of the body in lines; 0 for as high as its content. */
  ZV_WidgetMaxLine: number | null;
}
