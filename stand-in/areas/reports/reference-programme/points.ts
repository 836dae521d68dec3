import { customerById, customers, DAY, type Make, type Row, t, type Texts, userId } from '../../../area';

const [carla, omar, helena, renata] = ['carla', 'omar', 'helena', 'renata'].map(userId);

const MEMBERSHIP_DOCUMENT = 1000068;

function membership(index: number, keeper: number, more: Row = {}): Row {
  return {
    ZV_CRP_ID: 1000501 + index,
    C_BPartner_ID: customers[index].id,
    AD_User_ID: null,
    C_DocTypeTarget_ID: MEMBERSHIP_DOCUMENT,
    DocStatus: 'CO',
    ZV_IsAgree: true,
    Phone: null,
    /** Id of the employee who looks after this customer in the programme. */
    Keeper_ID: keeper,
    ...more,
  };
}

/** The members of the programme. The last one, whom Helena looks after, has earned nothing yet. */
export const memberships: readonly Row[] = [
  membership(0, helena, { AD_User_ID: carla, DocStatus: 'DR', ZV_IsAgree: false, Phone: '+5511987654321' }),
  membership(2, helena, { AD_User_ID: omar, Phone: '8133334444' }),
  membership(1, helena),
  membership(3, helena),
  membership(4, renata),
  ...[6, 7, 8].map((index) => membership(index, userId('admin'))),
  membership(5, helena),
];

export const partnerOf = (membershipId: unknown) =>
  customerById(memberships.find((each) => each['ZV_CRP_ID'] === Number(membershipId))?.['C_BPartner_ID']);

function type(id: number, movement: 'I' | 'R', points: number, name: Texts, description: Texts, more: Row = {}): Row {
  return {
    ZV_CRPActivityType_ID: id,
    Name: name,
    Description: description,
    Help: null,
    ZV_MovementType: movement,
    ZV_PartnerType: 'E',
    ZV_Points: points,
    IsActive: true,
    ...more,
  };
}

/**
 * The ways to earn and to spend points. An incentive (I) earns its points once, a rescue (R) costs them for each real or hour.
 */
export const activityTypes: readonly Row[] = [
  type(
    1000601,
    'I',
    200,
    t('Reference visit', 'Visita de referência', 'Visita de referencia'),
    t(
      'The customer receives a prospect.',
      'O cliente recebe um potencial cliente.',
      'El cliente recibe a un prospecto.',
    ),
  ),
  type(
    1000602,
    'I',
    500,
    t('Success story', 'Caso de sucesso', 'Caso de éxito'),
    t('A story that we may publish.', 'Um caso que podemos publicar.', 'Un caso que podemos publicar.'),
    {
      Help: t(
        'Attach the <b>signed</b> consent.',
        'Anexe a autorização <b>assinada</b>.',
        'Adjunte la autorización <b>firmada</b>.',
      ),
    },
  ),
  type(
    1000603,
    'I',
    300,
    t('Talk at an event', 'Palestra em evento', 'Charla en un evento'),
    t('The customer speaks for us.', 'O cliente palestra por nós.', 'El cliente habla por nosotros.'),
  ),
  type(
    1000604,
    'R',
    3,
    t('Discount on an invoice', 'Desconto em fatura', 'Descuento en factura'),
    t('Three points for each real.', 'Três pontos por real.', 'Tres puntos por cada real.'),
  ),
  type(
    1000605,
    'R',
    40,
    t('Consulting hours', 'Horas de consultoria', 'Horas de consultoría'),
    t('Forty points for each hour.', 'Quarenta pontos por hora.', 'Cuarenta puntos por cada hora.'),
  ),
  type(
    1000606,
    'I',
    50,
    t('Phone reference (ended)', 'Referência por telefone (encerrada)', 'Referencia telefónica (terminada)'),
    t('A call with a prospect.', 'Uma ligação com um potencial cliente.', 'Una llamada con un prospecto.'),
    { IsActive: false },
  ),
];

export const typeOf = (activity: Row) =>
  activityTypes.find((each) => each['ZV_CRPActivityType_ID'] === Number(activity['ZV_CRPActivityType_ID']));

/** The points that an activity earns the customer. They are negative if it costs him points. */
export function pointsOf(activity: Row): number {
  const { ZV_MovementType, ZV_Points = 0 } = typeOf(activity) ?? {};
  return ZV_MovementType === 'R' ? -ZV_Points * Number(activity['Qty'] ?? 0) : ZV_Points;
}

/** Creates 200 activities of the last 600 days, oldest first. No rescue costs more points than the customer has. */
export function sampleActivities({ many, pick, int, subject, daysAgo }: Make): Row[] {
  const earning = memberships.slice(1, -1);
  const balances = new Map<Row, number>();
  return many(200, (i) => {
    const member = earning[i % earning.length];
    const balance = balances.get(member) ?? 0;
    const kind = pick(activityTypes.filter((each) => each['ZV_MovementType'] === 'I' || balance >= 600));
    const [text, date] = [subject(), daysAgo(600 - i * 3, 12)];
    const activity = {
      ZV_CRPActivity_ID: 1000701 + i,
      DocumentNo: `CRP-${1001 + i}`,
      DateDoc: date,
      Created: date,
      Description: text,
      DetailInfo: text,
      DocStatus: i < 170 ? pick(['CO', 'CO', 'CO', 'CL']) : pick(['DR', 'IP', 'IP', 'CO']),
      ZV_CRPActivityType_ID: kind['ZV_CRPActivityType_ID'],
      ZV_CRP_ID: member['ZV_CRP_ID'],
      SalesRep_ID: partnerOf(member['ZV_CRP_ID'])!.representative,
      AD_User_ID: member['Keeper_ID'],
      Qty: kind['ZV_MovementType'] === 'R' ? int(1, Math.floor(600 / kind['ZV_Points'])) : null,
      IsActive: true,
    };
    balances.set(member, balance + pointsOf(activity));
    return activity;
  });
}

const YEAR = 365 * DAY;

/**
 * Creates the statement, in which each activity has its points and the balances after it. The representative earns and spends a
 * tenth of his customer's points. Points are valid for a year. Activities that were withdrawn or rejected are left out.
 */
export function statement(activities: readonly Row[], today: Date): Row[] {
  const balances = new Map<string, number>();
  const add = (owner: string, points: number) => balances.set(owner, (balances.get(owner) ?? 0) + points).get(owner);
  const created = (activity: Row) => Date.parse(activity['Created'] ?? activity['DateDoc']);
  return activities
    .filter(({ IsActive, DocStatus }) => IsActive !== false && DocStatus !== 'NA')
    .sort((a, b) => created(a) - created(b))
    .map((activity) => {
      const { ZV_CRPActivity_ID, DocumentNo, DocStatus, DateDoc, ZV_CRP_ID, ZV_CRPActivityType_ID, SalesRep_ID } =
        activity;
      const points = pointsOf(activity);
      const share = Math.trunc(points / 10);
      const valid = today.getTime() - created(activity) < YEAR;
      return {
        ZV_CRPActivity_ID,
        DocumentNo: DocumentNo ?? `CRP-${ZV_CRPActivity_ID}`,
        DocStatus,
        DateDoc,
        Created: activity['Created'] ?? DateDoc,
        ZV_CRP_ID,
        ZV_CRPActivityType_ID,
        SalesRep_ID,
        ZV_IncentivePoints: Math.max(points, 0),
        ZV_RescuedPoints: Math.max(-points, 0),
        validpoints: valid ? Math.max(points, 0) : 0,
        Balance: add(`customer ${ZV_CRP_ID}`, points),
        ZV_AEIncentivePoints: Math.max(share, 0),
        ZV_AERescuedPoints: Math.max(-share, 0),
        aevalidpoints: valid ? Math.max(share, 0) : 0,
        ZV_AEBalance: add(`representative ${SalesRep_ID}`, share),
      };
    });
}
