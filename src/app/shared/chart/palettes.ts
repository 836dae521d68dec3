// The colours of charts and bars. Each list has the order of the series or slices that use it.

/** The ratings of a ticket, in the order of `RATING_COLOURS`; 0 means "not rated". */
export const STARS = [5, 4, 3, 2, 1, 0] as const;
export const RATING_COLOURS = ['#22b14c', '#00a2e8', '#ffae02', '#f9e512', '#fe1600', '#c3c3c3'] as const;

/** Colours for the types of a customer's tickets. The first four are also used for times and statuses. */
export const TICKET_TYPE_COLOURS = [
  '#FF8C00',
  '#FF0000',
  '#B0E0E6',
  '#4292c5',
  '#5000ff',
  '#f900ff',
  '#f3f700',
  '#4af700',
  '#00ffbf',
  '#033dff',
  '#4a3854',
  '#000000',
  '#a32121',
  '#ffbaea',
] as const;

export const KPI_COLOURS = {
  obligations: [
    '#5D8CAE',
    '#22A7F0',
    '#19B5FE',
    '#59ABE3',
    '#48929B',
    '#317589',
    '#89C4F4',
    '#4B77BE',
    '#1F4788',
    '#003171',
  ],
  clients: [
    '#8F1D21',
    '#D24D57',
    '#F08F90',
    '#F47983',
    '#DB5A6B',
    '#C93756',
    '#FCC9B9',
    '#FFB3A7',
    '#F62459',
    '#F58F84',
  ],
  developmentsAndIncidents: ['#5D8CAE', '#22A7F0'],
} as const;

export const CAPACITY_AND_DEMAND_COLOURS = { fills: ['#dceaf7', '#b8d7f0'], outlines: ['#74b9e6', '#35637f'] } as const;

/** Colours for bars that show how well a goal was met. */
export const VERDICT_COLOURS = { bad: '#cc0000', fair: '#f1bc32', good: '#00af52', none: '#5d8fc2' } as const;

export const SALES_COLOURS = {
  units: ['#b30000', '#cc0000', '#e60000', '#ff0000', '#ff1a1a', '#ff3333', '#ff4d4d'],
  services: '#5dc4bf',
  software: '#f0b518',
  outsourcing: '#dd5826',
  representative: '#64bd63',
} as const;

/** Three scales of ten blues, from light to dark. */
export const COST_COLOURS = {
  types: ['#9ecae1', '#74b2d8', '#4f9bcb', '#3182bd', '#1f6eb1', '#125da4', '#084d94', '#08407f', '#08336b', '#062651'],
  sellers: [
    '#8fd3f4',
    '#3fa0dc',
    '#1668b3',
    '#135c9f',
    '#10508c',
    '#0d4579',
    '#0a3a66',
    '#082f54',
    '#062542',
    '#041b31',
  ],
  others: [
    '#a6c8ff',
    '#6ea6f7',
    '#3f83e8',
    '#2468d4',
    '#1a56b8',
    '#14479c',
    '#103a81',
    '#0c2e68',
    '#092350',
    '#06193a',
  ],
} as const;

/** Colours for the actual, budgeted and previous year's figures. */
export const STATEMENT_COLOURS = ['#69E3E8', '#69BEE8', '#697AE8'] as const;

/** Five colours that are easy to tell apart, for types of tickets or projects. */
export const KIND_COLOURS = ['#FF8C00', '#FF0000', '#B0E0E6', '#4292c5', '#698B69'] as const;

export const SUPPORT_COLOURS = {
  closedAndNew: ['#b2ce94', '#f1e38a'],
  /** From low to very high. */
  priorities: ['#f9e512', '#ffae02', '#f36424', '#fe1600'],
  openAndConfirmed: ['#f9e512', '#3399ff'],
  statuses: ['#ffae02', '#f9e512', '#3399ff', '#0000CD'],
  consumption: ['#3399ff', '#ff1a1a'],
} as const;

export const CONSULTANT_COLOURS = {
  kindsAndGoal: ['#072f6a', '#07519c', '#2172b4', '#4292c5', '#6bafd6', '#FF0000'],
  consumption: ['#3399ff', '#FF0000'],
  goalAndValues: ['#FF0000', '#3399ff'],
} as const;
