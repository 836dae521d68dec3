/*
 * Supplies the request for a vacancy together with its two lists of linked rows, skills and
 * requirements. The lists share one builder, linksOf, and differ only in a word in their names and
 * in their ids. In the vacancy itself the names in linked produce both the required id fields and
 * the links to the records behind them.
 */
import {
  type Area,
  businessUnits,
  departments,
  modules,
  organizations,
  personById,
  phrase,
  positions,
  t,
  users,
} from '../../../area';
import { summaryOf } from '../samples';
import { documentEntity, personIn, rowsEntity } from './document';

const linksOf = (kind: 'Skill' | 'Requirement', ids: number[]) =>
  rowsEntity({
    entity: `ZV_JobVacancy${kind}`,
    of: 'ZV_JobVacancy',
    // Adding nth gives each vacancy other links: the skills 1, 11 and 23 become 2, 12 and 24 for
    // nth 1.
    sample: ({ nth }) => ids.map((id) => ({ [`ZV_Job${kind}_ID`]: id + nth })),
    required: [`ZV_Job${kind}_ID`],
    links: { [`ZV_Job${kind}_ID_Ex`]: `ZV_Job${kind}` },
  });

/**
 * Each name works twice: ZV_Office makes ZV_Office_ID required and ZV_Office_ID_Ex a link to
 * ZV_Office. A name added here therefore also becomes a mandatory field.
 */
const linked = ['AD_Org', 'ZV_BusinessUnit', 'ZV_Department', 'ZV_Office', 'ZV_JobAssignment', 'ZV_Module'];

export const area: Area = {
  zv: {
    ZV_JobVacancy: documentEntity({
      table: 'ZV_JobVacancy',
      workflow: true,
      // nth is used as an index without wrapping round, so organizations, units, departments,
      // positions and modules each need more entries than the highest nth. The sample with nth 0
      // replaces somebody, and for that users must contain an inactive person.
      sample: (sample) => {
        const { nth, author } = sample;
        return {
          Comments: summaryOf(sample),
          Description: phrase`${t('Vacancy Request', 'Solicitação de Vaga', 'Solicitud de Vacante')}: ${personById(author)!.name}`,
          ZVX_Requirements: t(
            'Has looked after a system in operation.',
            'Já cuidou de um sistema em produção.',
            'Ya atendió un sistema en producción.',
          ),
          ZVX_IsSecretive: nth === 1,
          ZVX_IsEnglishMandatory: nth === 0,
          ZVX_EnglishLevel: nth === 0 ? 'I' : null,
          ZV_IsAllocable: true,
          AD_Org_ID: organizations[nth].id,
          ZV_BusinessUnit_ID: businessUnits[nth].id,
          ZV_Department_ID: departments[nth].id,
          ZV_Office_ID: nth + 1,
          ZV_JobAssignment_ID: positions[nth].id,
          ZV_Module_ID: modules[nth].id,
          ZV_Seniority: 'PL',
          ZV_HRWorkGroup: 'FIN',
          ZV_AppointmentGroup: 'MO',
          ZV_RecrutmentReason: nth ? 'GR' : 'RE',
          ZV_ReplacedEmployee_ID: nth ? null : users.find(({ active }) => !active)!.id,
        };
      },
      required: [
        ...linked.map((entity) => `${entity}_ID`),
        'ZV_Seniority',
        'ZV_HRWorkGroup',
        'ZV_AppointmentGroup',
        'ZV_RecrutmentReason',
        'DocStatus',
      ],
      links: {
        ...Object.fromEntries(linked.map((entity) => [`${entity}_ID_Ex`, entity])),
        C_Job_ID_Ex: () => null,
        ZV_ReplacedEmployee_ID_Ex: personIn('ZV_ReplacedEmployee_ID'),
      },
    }),
    ZV_JobVacancySkill: linksOf('Skill', [1, 11, 23]),
    ZV_JobVacancyRequirement: linksOf('Requirement', [1, 5]),
  },
};
