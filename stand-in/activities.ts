import type { Row } from './engine/entity';
import { idOf } from './engine/make';
import type { Texts } from './engine/texts';
import { personById } from './firm';

export interface NewActivity {
  /** Id of the user who decides. */
  to: number;
  /** Id of the user who asked for the decision. */
  from: number;
  /** Name of the document's table, such as ZV_JobVacancy; `record` is the document's id. */
  table: string | null;
  record: number;
  /** The kind of document, as users know it. */
  kind: unknown;
  documentNo: string;
  text: string | Texts;
  created: string;
}

/** Creates a row for `WFActivities`: a document that waits in somebody's inbox for a decision. */
export function activity({ to, from, table, record, kind, documentNo, text, created }: NewActivity): Row {
  const sender = personById(from);
  return {
    AD_WF_Activity_ID: idOf(`activity ${documentNo} ${table} ${record} ${to}`),
    AD_User_ID: to,
    Document_No: documentNo,
    Table_Description: kind,
    Short_Description: text,
    Processed: false,
    WF_State: 'OS',
    Created_By_Name: sender?.name ?? null,
    Created: created,
    Updated: created,
    AD_Table_Name: table,
    AD_Record_ID: record,
    Text_Msg: null,
    AD_User_Created: sender && {
      Name: sender.name,
      Description: sender.description,
      Picture_ID: sender.id,
      CellPhone: sender.phone2,
      Email: sender.email,
    },
  };
}
