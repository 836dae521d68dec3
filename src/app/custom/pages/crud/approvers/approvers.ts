import { inject } from '@angular/core';
import { map } from 'rxjs';
import { HttpClientService } from '@core/backend/http-client.service';
import { filter, plain } from '@core/backend/query';
import { mapRead, Read, send } from '@core/backend/read';
import { CreateOnce } from '@core/screen/create-once';
import { SaveChanges } from '@core/screen/save-changes';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { onNewest } from '@core/values/on-newest';
import { Form } from '@forms/form';
import { Options } from '@forms/option-list';
import { ListDefinition } from '@lists/definition';
import { pageClauses, PageRecord } from '@lists/page';
import { collaborators } from '@lookups/timesheets';
import { hoursMask, isHours } from '@shared/mask/mask';

export interface Approver {
  Id: number;
  Name: string;
  /** Hours and minutes: "09:30". */
  TermApproval: string | null;
  Active: unknown;
}

export interface ApproverValues {
  employee: string | null;
  term: string | null;
  active: boolean;
}

type ApproverPage = PageRecord<'Approvers', Approver>;

const APPROVERS = 'CRUD.APPROVERS';
const ENTITY = 'ApproversService';
const zv = { system: 'zv' };

/** The list never shows more than the first page. */
const getApprovers = (hits = 100): Read<ApproverPage> => ({
  entity: ENTITY,
  query: filter(pageClauses({ hits, page: 1 })),
});

const findApprovers = (http: HttpClientService, isMeant: (approver: Approver) => boolean) =>
  send(
    http,
    mapRead(getApprovers(1000), ([record]) => (record?.Approvers ?? []).filter(isMeant)),
  );

const settingsOf = ({ active, term }: ApproverValues) => ({ Active: active, TermApproval: term?.padStart(5, '0') });

/** Creates approvers. One whose answer got lost is recognised by the collaborator's name. */
export const approverCreation = (screen: Screen, http: HttpClientService, people: ReturnType<typeof collaborators>) =>
  new CreateOnce<ApproverValues, Approver>(screen, {
    create: (values) => http.odataPost(ENTITY, { EmpId: Number(values.employee), ...settingsOf(values) }, zv),
    find: ({ employee }) => {
      const name = people.textOf(employee);
      return findApprovers(http, ({ Name }) => Name === name);
    },
    nameOf: ({ Name }) => [Name],
  });

/**
 * Saves what the user has changed in an approver, who is `known` as he opened him. `tried` is what an earlier attempt sent whose
 * answer got lost.
 */
export function updateApprover(
  http: HttpClientService,
  saveChanges: SaveChanges,
  known: Approver,
  values: ApproverValues,
  tried: ApproverValues | null,
) {
  const { Id } = known;
  const newest = findApprovers(http, (approver) => approver.Id === Id);
  return saveChanges(newest.pipe(map((answer) => ({ ...answer, value: answer.value?.[0] }))), (now) => {
    const [before, newer] = [known, now].map((approver) => settingsOf(valuesOf(approver)));
    const settings = onNewest(before, settingsOf(values), newer, { sent: settingsOf(tried ?? values) });
    return http.put(`${ENTITY}(${plain(Id)})`, { Id, ...settings }, zv);
  });
}

export const deleteApprover = (http: HttpClientService, { Id }: Approver) => http.delete(`${ENTITY}(${plain(Id)})`, zv);

export const valuesOf = ({ TermApproval, Active }: Approver): ApproverValues => ({
  employee: null,
  term: TermApproval,
  active: Active === true,
});

export function approverList(open: (row: Approver) => void): ListDefinition<object, Approver, ApproverPage> {
  const texts = inject(TextsService);
  return {
    panel: 'collapsed',
    start: {},
    runs: 'on open',
    request: () => getApprovers(),
    rows: ([record]) => record?.Approvers,
    messages: false,
    none: 'SYSTEM.NO_DATA',
    columns: [
      { caption: `${APPROVERS}.NAME`, field: 'Name' },
      { caption: `${APPROVERS}.TERM_APPROVAL`, field: 'TermApproval' },
      {
        caption: `${APPROVERS}.ACTIVE`,
        value: ({ Active }) => texts.translateLabel(`${APPROVERS}.${Active === true ? 'YES' : 'NO'}`),
      },
    ],
    rowKey: 'Id',
    pages: false,
    height: 80,
    open,
  };
}

/** The form for an approver. The collaborator can only be chosen for a new one. */
export const approverForm = (collaborators: Options, isNew: () => boolean) =>
  new Form<ApproverValues>({
    start: { employee: null, term: '', active: false },
    sections: [
      {
        legend: `${APPROVERS}.GENERAL`,
        fields: [
          {
            kind: 'single',
            of: 'employee',
            id: 'select-employee',
            label: `${APPROVERS}.MANAGER`,
            options: collaborators,
            required: true,
            shown: isNew,
          },
          {
            kind: 'text',
            of: 'term',
            id: 'term-approval',
            label: `${APPROVERS}.TERM_APPROVAL`,
            mask: (text) => (/^\d{5}/.test(text) ? text : hoursMask(text)),
            figures: true,
            required: true,
          },
          { kind: 'check', of: 'active', id: 'active', label: `${APPROVERS}.ACTIVE` },
        ],
      },
    ],
    rules: [
      // The backend takes terms of up to 99:59.
      ({ term }) => term && !(isHours(term) && term.length <= 5) && { at: 'term', message: 'APP.HOURS_INVALID' },
    ],
  });
