/*
 * Supplies sample data for three tables: services bought from third parties, one month of a
 * contract's consumption, and the supplement that month points to. Only the services can be
 * written. Their create and update both pass the body through asShown before saving, so a time of
 * 2024-03-01T08:00:00-03:00 is stored as 2024-03-01T08:00:00Z. The consumption row and its
 * supplement are linked by the id 1000001 and must keep it in common.
 */
import { type Area, breaksRule, partners, type Row, t } from '../../area';
import { requestTypes } from './catalogue';

/** The documents that requests carry, and others that people decide in the inbox. */

/** Times come with the writer's offset and are kept as his clock showed them. */
const asShown = (body: Row): Row =>
  Object.fromEntries(
    Object.entries(body).map(([name, value]) => [
      name,
      typeof value === 'string' ? value.replace(/^(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d)[+-]\d\d:\d\d$/, '$1Z') : value,
    ]),
  );

/**
 * The request type must exist in the catalogue with samples, or loading this module throws. Rows
 * reuse its texts in turn when there are fewer than eight.
 */
const supplied = requestTypes.find(({ table }) => table === 'ZVX_ThirdPartyService')!.samples;

const noCost = t('A service has a cost.', 'Um serviço tem um custo.', 'Un servicio tiene un costo.');

export const area: Area = {
  zv: {
    ZVX_ThirdPartyService: {
      key: 'ZVX_ThirdPartyService_ID',
      // Where i % 3 is 2, the period is open: DateTo is null and Duration 0. The row with i = 2,
      // id 1000003, is the first of these.
      rows: ({ many, daysAhead, money }) =>
        many(8, (i) => ({
          ZVX_ThirdPartyService_ID: 1000001 + i,
          AD_Org_ID: 1000000 + (i % 3),
          ZV_BusinessUnit_ID: 1000301 + (i % 3),
          Description: supplied[i % supplied.length],
          ZVX_Specification: t(
            'Nobody here has done this before, and the customer needs it by the end of the quarter.',
            'Ninguém aqui fez isso antes, e o cliente precisa até o fim do trimestre.',
            'Nadie aquí lo ha hecho antes, y el cliente lo necesita antes de terminar el trimestre.',
          ),
          ZV_IsUndeterminedPeriod: i % 3 === 2,
          DateDoc: daysAhead(0, 9),
          DateFrom: daysAhead(10),
          DateTo: i % 3 === 2 ? null : daysAhead(40),
          ZVX_IsMonthlyCost: i % 2 === 0,
          Cost: money(900, 20000),
          Duration: i % 3 === 2 ? 0 : 30,
          ZVX_ServiceLocation: 'São Paulo',
          ZVX_BPIndication: partners[i % partners.length].name,
          IsActive: true,
        })),
      create: {
        required: ['AD_Org_ID', 'ZV_BusinessUnit_ID', 'ZVX_Specification', 'DateFrom'],
        run: ({ body }, save) => {
          // A missing, null, empty or zero cost is refused here with a rule message, as Cost isn't
          // among the required fields.
          if (!body['Cost']) throw breaksRule(noCost);
          // IsActive comes after the body, so a new service is active whatever was sent.
          return save({ ...asShown(body), IsActive: true });
        },
      },
      update: { run: ({ body }, save) => save(asShown(body)) },
    },

    ZV_ContractConsumption: {
      key: 'ZV_ContractConsumption_ID',
      rows: [
        {
          ZV_ContractConsumption_ID: 1000001,
          ZVX_ContractBaselineQty: 40,
          ZV_HoursBalance: 12.5,
          ZVX_MonthlyConsumption: 55.5,
          ZVX_ClosureValue: -3,
          ZV_ContractSupplement_ID: 1000001,
          CalendarYearMonth: '202403',
        },
      ],
    },
    ZV_ContractSupplement: {
      key: 'ZV_ContractSupplement_ID',
      rows: [
        {
          ZV_ContractSupplement_ID: 1000001,
          ZV_Contract_ID: partners[0].contracts[0].id,
          Description: t(
            'Support of the warehouse application on working days.\nHours above 40 are carried over for a month.',
            'Suporte à aplicação do depósito em dias úteis.\nHoras acima de 40 são transferidas por um mês.',
            'Soporte de la aplicación de la bodega en días hábiles.\nLas horas por encima de 40 se transfieren por un mes.',
          ),
        },
      ],
    },
  },
};
