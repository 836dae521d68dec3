import { PersonRecord } from '@shared/person/to-contact';

/** A request as it appears in lists. */
export interface RequestRow {
  R_Request_ID: number;
  DocumentNo: string;
  Request_Group: Pair<'Key'> | null;
  Request_Type: Pair<'Key'> | null;
  Priority: string;
  Summary: string;
  Sales_Representative: { Name: string } | null;
  Status: string;
  Created: string;
  Has_Attachment: boolean | string;
}

/** A single request with its history. */
export interface RequestDetails {
  R_Request_ID: number;
  DocumentNo: string;
  Request_Group: Pair<'ID'> | null;
  Request_Type: Pair<'ID'> | null;
  /** Table of the document that belongs to the request; `Record_ID` is the document's id there. */
  TableName: string | null;
  Record_ID: number | null;
  Priority: string;
  PriorityUser: string | null;
  Summary: string | null;
  Status: string | null;
  IsOpen: boolean;
  Created: string;
  Updated: string;
  CloseDate: string | null;
  CreatedBy: PersonRecord | null;
  UpdatedBy: PersonRecord | null;
  Updates: RequestUpdate[] | null;
  Attachment: { Attachment_Files: string[] | null } | null;
}

export interface RequestUpdate {
  Created: string;
  CreatedBy: PersonRecord | null;
  /** HTML. */
  Result: string | null;
}

type Pair<K extends string> = { [key in K]: number } & { Value: string };

/** A file for sending or downloading. Its content is in base64. */
export interface RequestFile {
  File_Name: string;
  File_Content: string;
}

export interface Group {
  R_Group_ID: number;
  Name: string;
  /** The role that handles the group's requests; 0 if there is none. */
  AD_Role_ID: number;
}

/** The link between a group and one of its request types. */
export interface TypeRow {
  R_RequestType_ID_Ex: {
    R_RequestType_ID: number;
    R_RequestType_UU: string;
    Name: string;
    ZV_RelatedTable_ID: number | null;
    ZV_RelatedTable_ID_Ex: { TableName: string } | null;
  };
}

export interface TypeInfo {
  ZV_RequestTypeInfo_ID: number;
  /** HTML. */
  ZV_RequestTypeInfo: string;
}

export interface RequestType {
  Id: number;
  name: string;
  uu?: string;
  /** The table that contains the documents for this type: its id and name. */
  related: { id: number | null; table: string | null };
}

export interface NewRequest {
  R_Group_ID: number;
  AD_Role_ID: number;
  R_RequestType_ID: number;
  Priority: string;
  Summary: string;
  AD_Table_ID?: number;
  Record_ID?: number | null;
  Files?: RequestFile[];
}

export interface RequestChange {
  Result: string;
  Files: RequestFile[];
  CloseRequest?: true;
}
