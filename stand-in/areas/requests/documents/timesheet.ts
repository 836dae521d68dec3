/*
 * Supplies timesheet adjustments, the reasons to choose from, and the small services around them:
 * a supervisor's people, holidays and the history of requests. The same rule about who may act for
 * whom, collaboratorsOf, feeds both the list of people offered and the check of a filed
 * adjustment, so the two stay in step. The history is not stored; it is worked out from the
 * requests that requestsFor returns for the caller. One entity object is registered through
 * underThreeNames.
 */
import { type Area, asked, breaksRule, ignored, personById, type Row, staff, t, users, weekday } from '../../../area';
import { requestsFor, requestStates } from '../life';
import { summaryOf } from '../samples';
import { documentEntity, listEntity, personIn, requireCaller, underThreeNames } from './document';

/**
 * Each entry holds a name, whether a justification is required and whether a schedule is
 * suggested. The map turns these positions into fields, so their order matters.
 */
const reasons = [
  [t('Forgot to clock in or out', 'Esqueci de bater o ponto', 'Olvidé marcar'), false, false],
  [t('Work at the customer', 'Trabalho no cliente', 'Trabajo donde el cliente'), false, true],
  [
    t('The time clock was out of order', 'O relógio de ponto estava com defeito', 'El reloj no funcionaba'),
    false,
    false,
  ],
  [t('Training', 'Treinamento', 'Capacitación'), true, true],
  [t('Another reason', 'Outro motivo', 'Otro motivo'), true, false],
].map(([Name, ZVX_RequireJustification, ZVX_SuggestSchedule]) => ({
  Name,
  ZVX_RequireJustification,
  ZVX_SuggestSchedule,
}));

/**
 * Month and day only, without a year; ValidateHolidayService puts the year in front.
 */
export const holidays = ['01-01', '04-21', '05-01', '09-07', '10-12', '11-02', '11-15', '12-25'];

/** The people for whom a user may request an adjustment: himself and those whom he supervises. */
const collaboratorsOf = (manager: number) =>
  users.filter((user) => user.active && [user.id, user.manager].includes(manager));

const adjustments = documentEntity({
  table: 'ZVX_TimesheetAdjustment',
  workflow: true,
  sample: (sample, { daysAgo }) => {
    // A date that falls on a Sunday, weekday 0, moves two days further back to the Friday: an age
    // of 10 becomes 12. DateDoc and both hours use the moved day, so they stay on one date.
    const day = sample.age + (weekday(daysAgo(sample.age)) ? 0 : 2);
    return {
      AD_User_ID: sample.author,
      ZVX_Manager_ID: personById(sample.author)!.manager,
      Description: summaryOf(sample),
      DateDoc: daysAgo(day, 23),
      ZVX_TimesheetReason_ID: sample.nth ? sample.nth : 4,
      ZVX_Justification: sample.nth
        ? null
        : t(
            'A course on the new tax rules',
            'Curso sobre as novas regras fiscais',
            'Curso sobre las nuevas normas fiscales',
          ),
      ZVX_EntryHour: daysAgo(day, 8),
      ZVX_ExitHour: sample.nth === 2 ? null : daysAgo(day, 17.5),
      Comments: null,
    };
  },
  required: ['AD_User_ID', 'DateDoc', 'ZVX_Manager_ID', 'ZVX_TimesheetReason_ID', 'DocStatus'],
  alwaysOpen: ['Comments', 'ZVX_EntryHour', 'ZVX_ExitHour'],
  // The person must be the caller or somebody he supervises, both active; for anybody else
  // requireCaller decides. One hour is enough, as when only the exit was forgotten, so the second
  // may stay empty.
  check: ({ AD_User_ID, ZVX_EntryHour, ZVX_ExitHour }, call) => {
    if (!collaboratorsOf(call.user.id).some(({ id }) => id === AD_User_ID)) requireCaller(AD_User_ID, call);
    if (!ZVX_EntryHour && !ZVX_ExitHour)
      throw breaksRule(t('Name at least one hour.', 'Informe ao menos um horário.', 'Indique al menos una hora.'));
  },
  links: { AD_User_ID_Ex: personIn('AD_User_ID'), ZVX_TimesheetReason_ID_Ex: 'ZVX_TimesheetReason' },
});

/** Returns the steps of a request: its author filed it and, unless it is still open, somebody ended it. */
function stepsOf({ DocumentNo, CreatedAt, CloseDate, State, AD_User_ID, Line }: Row): Row[] {
  // The first step has the state IP and the date of filing, whatever the present State is. An
  // approver who is not found shows as null.
  const step = (Date: string, state: keyof typeof requestStates, by: number) => ({
    DocumentNo,
    Date,
    Status: requestStates[state],
    Approver: personById(by)?.name ?? null,
  });
  // In state CL the author ended the request himself. Any other end is credited to the last id in
  // Line: with Line [12, 7] the step names person 7.
  const ender = State === 'CL' ? AD_User_ID : Line.at(-1);
  return [step(CreatedAt, 'IP', AD_User_ID), ...(CloseDate ? [step(CloseDate, State, ender)] : [])];
}

const message = (Value: string, MsgText: unknown): Row => ({
  Value,
  MsgText,
  MsgTip: null,
  MsgType: 'I',
  IsActive: true,
});

export const area: Area = {
  zv: {
    ...underThreeNames('ZVX_TimesheetAdjustment', adjustments),
    ZVX_TimesheetReason: listEntity('ZVX_TimesheetReason_ID', reasons),
    UsersFromManagerService: {
      read: staff,
      params: { ManagerId: ignored },
      // ManagerId serves only for the check; the list itself is built from the caller's own id and
      // includes him.
      list: (_, call) => {
        requireCaller(asked(call, 'ManagerId'), call);
        return collaboratorsOf(call.user.id).map(({ id, name }) => ({ UserId: id, Description: name }));
      },
    },
    HolidayService: { rows: [{ Days: 3 }] },
    ValidateHolidayService: {
      params: { Year: ignored },
      // For the year 2024 the first row is 2024-01-01T00:00:00Z.
      list: (_, { named }) => holidays.map((day) => ({ Date: `${named['Year']?.[0]}-${day}T00:00:00Z` })),
    },
    RequestHistoryService: { list: (_, call) => requestsFor(call).flatMap(stepsOf) },
  },
  adds: {
    Messages: [
      message(
        'ZVX_TimesheetAdjustment_Reason',
        t(
          'For a <b>medical certificate</b> ask the people team; it needs no adjustment.',
          'Para <b>atestado médico</b> procure a equipe de pessoas; ele dispensa o ajuste.',
          'Para una <b>incapacidad médica</b> consulte al equipo de personas; no requiere ajuste.',
        ),
      ),
      message(
        'ZVX_TimesheetAdjustment_Limit',
        t(
          'A working day has at most <b>10 hours</b>.',
          'A jornada tem no máximo <b>10 horas</b>.',
          'La jornada tiene como máximo <b>10 horas</b>.',
        ),
      ),
    ],
  },
};
