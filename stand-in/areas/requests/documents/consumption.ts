import { type Area } from '../../../area';

/** A month of a contract. Unlike other documents, it is decided in the inbox without a request. */
export const area: Area = {
  zv: {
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
  },
};
