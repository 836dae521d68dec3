/*
 * Serves resumes and the projects listed in them, and decides who may see and change them: the
 * owner, or a caller whose role is among the leaders. Reading, inserting and updating resumes are
 * separate entities that work on the same rows, those of ZVX_ResumeRead. The sample projects are
 * derived from these rows, so resumes have to exist first. Lists drop the rows that a caller may
 * not see, whereas a request that names somebody else's resume is refused with an error.
 */
import {
  ADDRESS,
  answer,
  type Area,
  breaksRule,
  type Call,
  clock,
  customers,
  leaders,
  type Make,
  noRight,
  notFound,
  people,
  type Row,
  staff,
  t,
  users,
} from '../../area';

/**
 * The sample texts are found by id minus 1, so ids 1 to 3 must match the order of the texts. The
 * inactive language has no texts and gets no sample resume, since the plans below take at most the
 * first three.
 */
const languages = [
  { ZVX_ResumeLanguage_ID: 1, Name: 'Português', Sequence: 10, IsActive: true },
  { ZVX_ResumeLanguage_ID: 2, Name: 'English', Sequence: 20, IsActive: true },
  { ZVX_ResumeLanguage_ID: 3, Name: 'Español', Sequence: 30, IsActive: true },
  { ZVX_ResumeLanguage_ID: 4, Name: 'Deutsch', Sequence: 5, IsActive: false },
];

/** Sample texts of resumes, in the order of the languages. */
const resumeTexts = {
  ZVX_WorkingExperience: [
    'Oito anos de consultoria em finanças e logística.',
    'Eight years of consulting in finance and logistics.',
    'Ocho años de consultoría en finanzas y logística.',
  ],
  ZVX_SoftwareExperience: ['ERP 6.0\nBancos de dados SQL', 'ERP 6.0\nSQL databases', 'ERP 6.0\nBases de datos SQL'],
  ZVX_AcademicBackground: ['Sistemas de Informação', 'Information Systems', 'Ingeniería de Sistemas'],
  ZVX_Languages: ['Português, inglês', 'Portuguese, English', 'Portugués, inglés'],
  ZVX_JobAssignment: ['Consultor', 'Consultant', 'Consultor'],
  ZVX_ProcessExperience: ['Compras\nFaturamento', 'Purchasing\nBilling', 'Compras\nFacturación'],
  ZVX_WorkField: ['Varejo', 'Retail', 'Comercio minorista'],
  ZVX_JobSkills: ['Coordenação de equipes', 'Team coordination', 'Coordinación de equipos'],
  ZVX_Certificates: ['Gestão de projetos', 'Project management', 'Gestión de proyectos'],
  ZVX_SAPCourses: ['Contabilidade financeira', 'Financial accounting', 'Contabilidad financiera'],
  ZVX_Courses: ['Métodos ágeis', 'Agile methods', 'Métodos ágiles'],
};
/**
 * A project's texts follow the same order of languages. The first two lists are shared with the
 * resumes, so a change to them shows in both.
 */
const projectTexts = {
  ZVX_WorkField: resumeTexts.ZVX_WorkField,
  ZVX_JobAssignment: resumeTexts.ZVX_JobAssignment,
  Description: ['Implantação do faturamento', 'Roll-out of billing', 'Implantación de la facturación'],
  ZVX_ProjectActivity: [
    'Levantamento de requisitos\nTestes e treinamento',
    'Gathering requirements\nTests and training',
    'Levantamiento de requisitos\nPruebas y capacitación',
  ],
};

/**
 * Picks one language from each list of texts and sets the fields from position "filled" onwards to
 * null. The order of the keys therefore matters: with 5, a resume has texts up to
 * ZVX_JobAssignment and null after it. With 0 all fields are null, and without the argument none
 * is cut.
 */
const written = (texts: Record<string, string[]>, language: number, filled = Infinity): Row =>
  Object.fromEntries(Object.entries(texts).map(([field, all], i) => [field, i < filled ? all[language - 1] : null]));

/**
 * The logins must exist among the people. A missing one makes this fail while the module loads.
 */
const idOfLogin = (login: string) => people.find((person) => person.login === login)!.id;
const [nuno, helena, tiago] = ['nuno', 'helena', 'tiago'].map(idOfLogin);

function resumes({ int, daysAgo }: Make): Row[] {
  // Every third user is left out, as are the three people named above, so some users have no
  // resume. Two of the three get fixed plans below; the last one stays without.
  const others = users.filter(({ id }, i) => i % 3 !== 2 && ![nuno, helena, tiago].includes(id));
  // Fixed counts and ages give known cases next to the random ones. The first of the others is 241
  // days old, one day more than the first plan.
  const plans = [
    { id: nuno, count: 1, filled: 5, age: 240 },
    { id: helena, count: 3, filled: Infinity, age: 12 },
    ...others.map(({ id }, i) => ({ id, count: int(1, 3), filled: int(3, 11), age: i ? int(2, 480) : 241 })),
  ];
  // The id combines the place of the plan with the language: the second plan (i = 1) in language 3
  // gets 1,000,013. Languages below 10 keep the ids of two people apart.
  return plans.flatMap(({ id, count, filled, age }, i) =>
    languages.slice(0, count).map(({ ZVX_ResumeLanguage_ID: language }) => ({
      ZVX_Resume_ID: 1_000_000 + i * 10 + language,
      AD_User_ID: id,
      ZVX_ResumeLanguage_ID: language,
      ...written(resumeTexts, language, filled),
      Updated: daysAgo(age, 12),
    })),
  );
}

function projects({ rows, int, many, pick, daysAgo }: Make): Row[] {
  // Reads the stored resumes rather than making them anew, so the projects refer to resumes that
  // exist, inserted ones included.
  return rows('ZVX_ResumeRead').flatMap(
    ({ ZVX_Resume_ID: resume, AD_User_ID: owner, ZVX_ResumeLanguage_ID: language }) =>
      many({ [nuno]: 1, [helena]: 3 }[owner as number] ?? int(0, 8), (i) => {
        // Only the first project of this one owner is still running. It has no end date, and the
        // flag for an actual project is set from the same value.
        const current = i === 0 && owner === nuno;
        // Resume 1,000,013 gives project ids from 1,000,130, with room for ten per resume before
        // they would collide. The dates step back by 300 days: project 0 runs from 300 to 30 days
        // ago, project 1 from 600 to 330, so they don't overlap.
        return {
          ZVX_ProfessionalProject_ID: (resume - 900_000) * 10 + i,
          ZVX_Resume_ID: resume,
          ZVX_ClientName: pick(customers).name.slice(0, 60),
          StartDate: daysAgo(300 + i * 300),
          EndDate: current ? null : daysAgo(30 + i * 300),
          ZVX_ActualProject: current,
          ...written(projectTexts, language),
        };
      }),
  );
}

const mayEditOthers = ({ role }: Call) => leaders.includes(role.name);

/**
 * Leaves out other people's resumes without an error, which suits a list that names no owner.
 */
const permitted = (all: Row[], call: Call) =>
  mayEditOthers(call) ? all : all.filter((resume) => resume['AD_User_ID'] === call.user.id);

/**
 * Throws instead of filtering. The owner may arrive as text from a query, hence the conversion; a
 * missing owner becomes NaN, equals no id and is refused unless the caller is a leader.
 */
function requireRight(owner: unknown, call: Call) {
  if (Number(owner) !== call.user.id && !mayEditOthers(call)) throw noRight("use somebody else's resume");
}

/**
 * Looks for the resume before it checks the right, so an unknown id is reported as not found to
 * everybody. Callers can rely on getting a row that the user may use.
 */
function resumeWith(id: unknown, call: Call): Row {
  const resume = call.store.rows('ZVX_ResumeRead').find((row) => row['ZVX_Resume_ID'] === Number(id));
  if (!resume) throw notFound(`Resume ${id}`);
  requireRight(resume['AD_User_ID'], call);
  return resume;
}

/**
 * Serves both creating and updating. The resume named in the body is checked first, and save runs
 * only if the client's name has at most 60 characters; exactly 60 still pass.
 */
function saveProject(call: Call, save: () => Row): Row {
  resumeWith(call.body['ZVX_Resume_ID'], call);
  if (call.body['ZVX_ClientName'].length <= 60) return save();
  throw breaksRule(
    t(
      'The name of a client may have 60 characters.',
      'O nome de um cliente pode ter até 60 caracteres.',
      'El nombre de un cliente puede tener hasta 60 caracteres.',
    ),
  );
}

const saved = t('Resume saved.', 'Currículo salvo.', 'Currículum guardado.');
const projectFields = ['ZVX_Resume_ID', 'ZVX_ClientName', 'StartDate'];

export const area: Area = {
  zv: {
    ValidateAccessToUpdateResume: { read: staff, list: (_, call) => [{ IsAllowed: mayEditOthers(call) }] },
    ZVX_ResumeLanguage: { key: 'ZVX_ResumeLanguage_ID', read: staff, rows: languages },

    /** The resumes, with a row for each person and language. The report of resumes shows these too. */
    ZVX_ResumeRead: {
      key: 'ZVX_Resume_ID',
      read: staff,
      rows: resumes,
      // Asking for an owner by id is refused if the right is missing, while a query without an
      // owner just returns the rows that the caller may see.
      list: (rows, call) => {
        call.named['AD_User_ID']?.forEach((owner) => requireRight(owner, call));
        return permitted(rows, call);
      },
    },

    ZVX_ResumeInsert: {
      rowsOf: 'ZVX_ResumeRead',
      read: staff,
      list: () => [],
      create: {
        required: ['AD_User_ID', 'ZVX_ResumeLanguage_ID'],
        // The right is checked before the search for a duplicate, so a caller without it doesn't
        // learn whether such a resume exists.
        run: (call, save) => {
          const { body, store } = call;
          requireRight(body['AD_User_ID'], call);
          const same = (row: Row) => ['AD_User_ID', 'ZVX_ResumeLanguage_ID'].every((name) => row[name] === body[name]);
          if (store.rows('ZVX_ResumeRead').some(same))
            throw breaksRule(
              t(
                'There is a resume in this language already.',
                'Já existe um currículo neste idioma.',
                'Ya existe un currículum en este idioma.',
              ),
            );
          // The sample projects are created on first use, for all resumes that exist by then. This does it before the new one
          // is saved, which should start without any.
          store.rows('ZVX_ProfessionalProject');
          // The order of the spreads matters: texts that the body lacks become null, those it has
          // replace the null, and the time of the update comes last so that the body can't set it.
          return answer(save({ ...written(resumeTexts, 1, 0), ...body, Updated: clock() }), saved);
        },
      },
    },

    ZVX_ResumeUpdate: {
      rowsOf: 'ZVX_ResumeRead',
      read: staff,
      list: permitted,
      update: {
        // The owner and language handed to save are those of the stored resume, not those of the
        // body.
        run: (call, save) => {
          const { AD_User_ID, ZVX_ResumeLanguage_ID } = resumeWith(call.key['ZVX_Resume_ID'], call);
          return answer(save({ AD_User_ID, ZVX_ResumeLanguage_ID, Updated: clock() }), saved);
        },
      },
    },

    ZVX_ProfessionalProject: {
      key: 'ZVX_ProfessionalProject_ID',
      read: staff,
      rows: projects,
      // A resume named in the query must exist and be open to the caller. The rows are then
      // limited to the projects of permitted resumes, since a project itself holds no owner.
      list: (rows, call) => {
        call.named['ZVX_Resume_ID']?.forEach((id) => resumeWith(id, call));
        const ids = new Set(
          permitted(call.store.rows('ZVX_ResumeRead'), call).map((resume) => resume['ZVX_Resume_ID']),
        );
        return rows.filter((row) => ids.has(row['ZVX_Resume_ID']));
      },
      create: { required: projectFields, run: saveProject },
      update: { required: projectFields, run: saveProject },
      remove: {},
    },
  },
  menu: [
    {
      folder: 'People',
      title: t('My resume', 'Meu currículo', 'Mi currículum'),
      route: ADDRESS.resume,
      icon: 'fas fa-id-card',
      roles: staff,
    },
  ],
};
