/*
 * Supplies the request document for a change in somebody's job: a promotion, a raise on merit or a
 * transfer. The area adds two parts that have to agree: the entity built by documentEntity, and
 * the reference lists that give names to the one-letter codes stored in it. Its samples take the
 * person and his organization from subjectOf, which the dismissal module provides, and not from
 * the author of the request.
 */
import { type Area, businessUnits, positions, reference, t } from '../../../area';
import { summaryOf } from '../samples';
import { subjectOf } from './dismissal';
import { documentEntity } from './document';

/**
 * The entity key, its table and the owner of all three reference lists use this one spelling. A
 * second literal could drift from it and leave the codes without names.
 */
const TABLE = 'ZVX_EmployeeMoviment';

export const area: Area = {
  zv: {
    [TABLE]: documentEntity({
      table: TABLE,
      // The sample with nth 1 is a transfer (T) and moves to office 2; the others are promotions
      // (P) and keep a null office. A code used here needs an entry in the lists under adds.
      sample: (sample, { money }) => {
        const { id, organization } = subjectOf(sample.nth);
        return {
          AD_Org_ID: organization.id,
          AD_User_ID: id,
          Description: summaryOf(sample),
          ZVX_EmployeeMovimentType: sample.nth === 1 ? 'T' : 'P',
          ZVX_EmployeeMovimentForm: 'D',
          ZVX_Justification: t(
            'Has led the last two projects.',
            'Liderou os dois últimos projetos.',
            'Dirigió los dos últimos proyectos.',
          ),
          ZVX_NewSalary: money(9000, 14000),
          ZV_Seniority: 'SR',
          ZVX_Benefits: t(
            'Health plan for the family',
            'Plano de saúde para a família',
            'Plan de salud para la familia',
          ),
          ZVX_ProfitSharing: 12000,
          ZVX_Bonus: '',
          ZVX_Daily: 0,
          ZVX_NewBusinessUnit_ID: businessUnits[1].id,
          ZVX_NewModule_ID: null,
          ZVX_NewOffice_ID: sample.nth === 1 ? 2 : null,
          ZVX_NewWorkGroup_ID: null,
          ZVX_NewDepartment_ID: null,
          ZVX_NewJobAssignment_ID: positions[4].id,
          ZVX_NewContract: null,
        };
      },
      required: [
        'AD_Org_ID',
        'AD_User_ID',
        'ZVX_EmployeeMovimentType',
        'ZVX_EmployeeMovimentForm',
        'ZVX_Justification',
      ],
    }),
  },
  adds: {
    CReferenceLists: [
      ...reference(TABLE, 'ZVX_EmployeeMovimentType', {
        P: t('Promotion', 'Promoção', 'Ascenso'),
        M: t('Raise on merit', 'Mérito', 'Aumento por mérito'),
        T: t('Transfer', 'Transferência', 'Traslado'),
      }),
      ...reference(TABLE, 'ZVX_EmployeeMovimentForm', {
        D: t('Permanent', 'Definitiva', 'Definitiva'),
        T: t('Temporary', 'Temporária', 'Temporal'),
      }),
      ...reference(TABLE, 'ZVX_NewContract', {
        E: t('Employee', 'Efetivo', 'De planta'),
        F: t('Freelancer', 'Autônomo', 'Independiente'),
        T: t('Trainee', 'Estagiário', 'Practicante'),
      }),
    ],
  },
};
