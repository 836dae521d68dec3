import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import {
  formatDateFilterCurrentTimeWithZone,
  formatDateFilterWithZone,
  formatDateFromService,
  isValidDate,
  lateFrom,
} from '@core/values/dates';
import { OptionList } from '@forms/option-list';
import { FormSpec } from '../form-spec';

/** A service that an outside supplier is to render. */
interface ThirdPartyService {
  ZVX_ThirdPartyService_ID: number;
  AD_Org_ID: number;
  ZV_BusinessUnit_ID: number;
  ZVX_Specification: string;
  ZV_IsUndeterminedPeriod: boolean;
  DateFrom: string | null;
  DateTo: string | null;
  ZVX_IsMonthlyCost: boolean;
  Cost: number;
  Duration: number;
  ZVX_ServiceLocation: string | null;
  ZVX_BPIndication: string | null;
}

const start = {
  org: null as string | null,
  unit: null as string | null,
  justification: '',
  from: null as Date | null,
  to: null as Date | null,
  /** Without an end date. */
  open: false,
  days: 0,
  monthly: false,
  cost: 0 as number | null,
  place: '',
  partner: '',
};
type Values = typeof start;

const DAY = 86_400_000;

/** Calendar days between the two dates, whichever comes first. */
const duration = ({ open, from, to }: Values): Partial<Values> => ({
  days: !open && isValidDate(from) && isValidDate(to) ? Math.round(Math.abs(+to - +from) / DAY) : 0,
});

const zoned = (date: Date | null): string | null => date && formatDateFilterWithZone(date);

const ofTheFirm = (entity: string) => (): Read<any[]> => ({
  entity,
  query: [
    `$select=${entity}_ID,Name`,
    ...filter(bare('IsActive', true), bare('AD_Client_ID', 1000000)),
    '$orderby=Name asc',
  ],
});

export function thirdParty(screen: Screen): FormSpec<Values, ThirdPartyService> {
  const orgs = new OptionList<any>(screen, ofTheFirm('AD_Org'), { id: 'AD_Org_ID', text: 'Name' });
  const units = new OptionList<any>(screen, ofTheFirm('ZV_BusinessUnit'), { id: 'ZV_BusinessUnit_ID', text: 'Name' });
  return {
    start,
    lists: [orgs, units],
    sections: [
      {
        legend: 'REQUEST.INNER.THIRD_PARTY.DESCRIPTION',
        fields: [
          {
            kind: 'single',
            id: 'org',
            name: 'select-org',
            label: 'REQUEST.INNER.THIRD_PARTY.ORG',
            of: 'org',
            options: orgs,
            required: true,
          },
          {
            kind: 'single',
            id: 'bu',
            name: 'select-bu',
            label: 'REQUEST.INNER.THIRD_PARTY.BUSINESS_UNIT',
            of: 'unit',
            options: units,
            required: true,
          },
          {
            kind: 'area',
            id: 'justification',
            label: 'REQUEST.INNER.THIRD_PARTY.JUSTIFICATION',
            of: 'justification',
            max: 255,
            rows: 5,
            required: true,
          },
          {
            kind: 'date',
            id: 'dateFrom',
            label: 'REQUEST.INNER.THIRD_PARTY.DATE_FROM',
            of: 'from',
            required: true,
            changed: duration,
          },
          {
            kind: 'check',
            id: 'undetermined-period',
            label: 'REQUEST.INNER.THIRD_PARTY.UNDETERMINED_PERIOD',
            of: 'open',
            changed: ({ open }) => (open ? { to: null, days: 0 } : {}),
          },
          {
            kind: 'date',
            id: 'dateTo',
            label: 'REQUEST.INNER.THIRD_PARTY.DATE_TO',
            of: 'to',
            required: true,
            shown: ({ open }) => !open,
            changed: duration,
          },
          {
            kind: 'number',
            id: 'duration',
            label: 'REQUEST.INNER.THIRD_PARTY.DURATION',
            of: 'days',
            locked: true,
          },
          {
            kind: 'check',
            id: 'isMonthlyCost',
            label: 'REQUEST.INNER.THIRD_PARTY.IS_MONTHLY_COST',
            of: 'monthly',
          },
          {
            kind: 'number',
            id: 'cost',
            label: 'REQUEST.INNER.THIRD_PARTY.COST',
            of: 'cost',
            min: 0,
            step: 0.01,
            required: true,
          },
          {
            kind: 'text',
            id: 'serviceLocation',
            label: 'REQUEST.INNER.THIRD_PARTY.SERVICE_LOCATION',
            of: 'place',
            max: 120,
          },
          {
            kind: 'area',
            id: 'bpIndication',
            label: 'REQUEST.INNER.THIRD_PARTY.BPIDICATION',
            of: 'partner',
            max: 255,
            rows: 5,
          },
        ],
      },
    ],
    rules: [
      ({ cost }) => cost === 0 && { at: 'cost', message: 'APP.FIELD_REQUIRED' },
      ({ open, from, to }) =>
        !open && lateFrom(from, to) && { at: 'dateFrom', message: 'SYSTEM.FROM_DATE_TO_DATE', focus: 'dateTo' },
    ],
    focus: ['org', 'bu', 'justification', 'dateTo', 'dateFrom', 'cost'],
    store: {
      entity: 'ZVX_ThirdPartyService',
      key: 'ZVX_ThirdPartyService_ID',
      workflow: false,
      body: (values, description) => ({
        AD_Org_ID: Number(values.org),
        ZV_BusinessUnit_ID: Number(values.unit),
        Description: description,
        ZVX_Specification: values.justification,
        ZV_IsUndeterminedPeriod: values.open,
        DateDoc: formatDateFilterCurrentTimeWithZone(),
        DateFrom: zoned(values.from),
        DateTo: zoned(values.to),
        ZVX_IsMonthlyCost: values.monthly,
        Cost: values.cost,
        Duration: values.days,
        ZVX_ServiceLocation: values.place,
        ZVX_BPIndication: values.partner,
      }),
      fill: (record) => ({
        org: String(record.AD_Org_ID),
        unit: String(record.ZV_BusinessUnit_ID),
        justification: record.ZVX_Specification,
        open: record.ZV_IsUndeterminedPeriod,
        from: formatDateFromService(record.DateFrom),
        to: formatDateFromService(record.DateTo),
        monthly: record.ZVX_IsMonthlyCost,
        cost: record.Cost,
        days: record.Duration,
        place: record.ZVX_ServiceLocation ?? '',
        partner: record.ZVX_BPIndication ?? '',
      }),
    },
  };
}
