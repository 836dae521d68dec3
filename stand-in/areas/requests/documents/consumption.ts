import { type Area, partners, t } from '../../../area';

/** A contract's month, which people decide in the inbox without a request. */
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
