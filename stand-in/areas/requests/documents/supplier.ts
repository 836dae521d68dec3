/*
 * Supplies the request for a service bought from a third party, with samples that rotate through
 * organizations, units and partners and a check that refuses a service without a cost.
 */
import { type Area, breaksRule, businessUnits, organizations, partners, t } from '../../../area';
import { summaryOf } from '../samples';
import { documentEntity } from './document';

export const area: Area = {
  zv: {
    ZVX_ThirdPartyService: documentEntity({
      table: 'ZVX_ThirdPartyService',
      sample: (sample, { daysAgo, money }) => {
        const { nth, age } = sample;
        // Samples with nth 2, 5 and so on have no end, so DateTo is null and Duration 0. The
        // others span 30 days: an age of 10 starts 20 days ahead and ends 50 days ahead.
        const open = nth % 3 === 2;
        return {
          AD_Org_ID: organizations[nth % 3].id,
          ZV_BusinessUnit_ID: businessUnits[nth % 3].id,
          Description: summaryOf(sample),
          ZVX_Specification: t(
            'Nobody here has done this before, and the customer needs it by the end of the quarter.',
            'Ninguém aqui fez isso antes, e o cliente precisa até o fim do trimestre.',
            'Nadie aquí lo ha hecho antes, y el cliente lo necesita antes de terminar el trimestre.',
          ),
          ZV_IsUndeterminedPeriod: open,
          DateFrom: daysAgo(age - 30),
          DateTo: open ? null : daysAgo(age - 60),
          ZVX_IsMonthlyCost: nth % 2 === 0,
          Cost: money(900, 20000),
          Duration: open ? 0 : 30,
          ZVX_ServiceLocation: 'São Paulo',
          ZVX_BPIndication: partners[nth % partners.length].name,
        };
      },
      required: ['AD_Org_ID', 'ZV_BusinessUnit_ID', 'ZVX_Specification', 'DateFrom'],
      // Cost is not among the required fields, so this check is what refuses a null, missing or
      // zero one.
      check: ({ Cost }) => {
        if (!Cost)
          throw breaksRule(t('A service has a cost.', 'Um serviço tem um custo.', 'Un servicio tiene un costo.'));
      },
    }),
  },
};
