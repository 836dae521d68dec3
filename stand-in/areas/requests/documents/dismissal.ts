/*
 * Describes dismissal requests: the document itself, its rows of reasons, the lists to choose
 * from, and what is known of each employee. The number nth of a sample decides whom it is about,
 * its type, its notice and its reasons, so these values vary together. The document and its reason
 * rows get their access and draft rules from the shared builders, and the reasons belong to the
 * document through its id.
 */
import { type Area, personById, reference, staff, t, users } from '../../../area';
import { summaryOf } from '../samples';
import { documentEntity, listEntity, rowsEntity } from './document';

/** The employee whom a sample request is about. The approved request is about somebody who has left. */
export const subjectOf = (nth: number) =>
  nth === 1 ? users.find(({ active }) => !active)! : users.filter(({ active }) => active).at(-1 - nth)!;

/**
 * Ids follow from the position, 1 to 8, and the sample rows refer to them. Add new reasons at the
 * end, or existing ids change their meaning.
 */
const reasons = [
  t('Performance', 'Desempenho', 'Desempeño'),
  t('Conduct', 'Conduta', 'Conducta'),
  t('End of the project', 'Fim do projeto', 'Fin del proyecto'),
  t('Reorganization', 'Reestruturação', 'Reestructuración'),
  t('A better offer', 'Proposta melhor', 'Mejor oferta'),
  t('Moving to another city', 'Mudança de cidade', 'Traslado a otra ciudad'),
  t('Studies', 'Estudos', 'Estudios'),
  t('Retirement', 'Aposentadoria', 'Jubilación'),
];

export const area: Area = {
  zv: {
    ZVX_DismissalRequest: documentEntity({
      table: 'ZVX_DismissalRequest',
      // Made for nth from 0 to 2, as there are three types and three notice values. Dates count
      // from the document's day: the dismissal is 20 days after it, the final notice 50. For a
      // request 5 days old, daysAgo gets -15, which is a day still to come.
      sample: (sample, { daysAgo }) => ({
        AD_User_ID: subjectOf(sample.nth).id,
        Description: summaryOf(sample),
        Comments: t(
          'We have talked it over twice.',
          'Conversamos duas vezes a respeito.',
          'Lo hemos hablado dos veces.',
        ),
        ZVX_DismissalDate: daysAgo(sample.age - 20),
        ZVX_DismissalType_ID: sample.nth + 1,
        ZVX_PriorNoticeType: ['P', 'I', null][sample.nth],
        ZVX_FinalNoticeDate: sample.nth ? null : daysAgo(sample.age - 50),
        ZVX_IsFutureReadmission: sample.nth === 0,
        ZVX_IsSpecialCondition: false,
      }),
      required: ['AD_User_ID', 'Comments', 'ZVX_DismissalDate', 'ZVX_DismissalType_ID'],
    }),
    ZVX_DismissalRequestReason: rowsEntity({
      entity: 'ZVX_DismissalRequestReason',
      of: 'ZVX_DismissalRequest',
      // Each request gets two neighbouring reasons: nth 0 has 3 and 4, nth 2 has 5 and 6.
      sample: ({ nth }) => [3, 4].map((id) => ({ ZVX_DismissalReason_ID: id + nth })),
      required: ['ZVX_DismissalReason_ID'],
    }),
    ZVX_DismissalReason: listEntity(
      'ZVX_DismissalReason_ID',
      reasons.map((Name) => ({ Name })),
    ),
    ZVX_DismissalType: listEntity('ZVX_DismissalType_ID', [
      {
        Name: t('By the firm', 'Por iniciativa da empresa', 'Por decisión de la empresa'),
        ZVX_DismissalInitiative: 'C',
      },
      { Name: t('Resignation', 'Pedido de demissão', 'Renuncia'), ZVX_DismissalInitiative: 'E' },
      { Name: t('End of the contract', 'Término de contrato', 'Fin del contrato'), ZVX_DismissalInitiative: 'T' },
    ]),
    DismissalEmployeeInformation: {
      key: 'AD_User_ID',
      read: staff,
      // Covers all users, even inactive ones, because the request with nth 1 is about somebody who
      // has left. Manager is null if no person is found for the id.
      rows: ({ daysAgo }) =>
        users.map((user) => {
          const { id, position, profile, unit, organization, department, manager, code, hired } = user;
          return {
            AD_User_ID: id,
            Job: position.name,
            Position: profile.name,
            BusinessUnit: unit.name,
            Office: organization.city,
            Department: department.name,
            Manager: personById(manager)?.name ?? null,
            Registration: code,
            AdmissionDate: daysAgo(hired),
          };
        }),
    },
  },
  adds: {
    CReferenceLists: reference('ZVX_DismissalRequest', 'ZVX_PriorNoticeType', {
      P: t('Worked', 'Trabalhado', 'Trabajado'),
      I: t('Paid out', 'Indenizado', 'Indemnizado'),
      D: t('Waived', 'Dispensado', 'Eximido'),
    }),
  },
};
