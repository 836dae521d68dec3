/*
 * Reports which languages each user has a resume in, and turns a single resume into a PDF. The
 * report is computed from the call's store in the list step, so no rows are declared for it, while
 * the download filters the stored resumes and passes the first match on. Both the report and the
 * list of people get their filters from one function, which differs only by a prefix.
 */
import {
  ADDRESS,
  type Area,
  byEmployee,
  type Call,
  type Employee,
  employeeById,
  from,
  ignored,
  leaders,
  modules,
  notFound,
  type Row,
  t,
  until,
  users,
} from '../../../area';
import { pdfFile } from '../../../files';
import { peopleReport } from './personnel';

const languagesOf = ({ store }: Call) => store.rows('ZVX_ResumeLanguage').filter(({ IsActive }) => IsActive);

/**
 * Creates an employee's row of the report. It is worked out for each request, so that it shows what has been saved in the
 * editor.
 */
function reportRow({ id, name, status }: Employee, call: Call): Row {
  // The latest change is found by sorting the dates as text. An employee without a resume gets
  // null, which keeps him out of a date range.
  const own = call.store.rows('ZVX_ResumeRead').filter(({ AD_User_ID }) => AD_User_ID === id);
  return {
    UserId: id,
    EmpId: id,
    Consultant: name,
    Status: status.name,
    Updated:
      own
        .map(({ Updated }) => Updated)
        .sort()
        .at(-1) ?? null,
    Language: languagesOf(call).map(({ ZVX_ResumeLanguage_ID: Id, Name }) => ({
      Id,
      Name,
      HasLanguage: own.some(({ ZVX_ResumeLanguage_ID }) => ZVX_ResumeLanguage_ID === Id),
    })),
  };
}

function resumeFile(resume: Row | undefined, call: Call): Row {
  // The download passes undefined when no resume matches, so this has to come before any field is
  // read.
  if (!resume) throw notFound(t('This resume', 'Este currículo', 'Este currículum'));
  const { name } = employeeById(resume['AD_User_ID'])!;
  const language = languagesOf(call).find((row) => row['ZVX_ResumeLanguage_ID'] === resume['ZVX_ResumeLanguage_ID'])?.[
    'Name'
  ];
  // Keeps filled fields whose name has only letters after the first underscore. This leaves out
  // ids such as ZVX_ResumeLanguage_ID, which have a second one.
  const written = Object.keys(resume).filter((field) => /^ZVX_[A-Za-z]+$/.test(field) && resume[field]);
  return pdfFile(`${name} (${language})`, [name, language, ...written.map((field) => resume[field])], call.language);
}

/** Creates the parameters that the report and its list of people share. One of the two uses a prefix. */
const placed = (prefix: string) =>
  byEmployee('EmpId', {
    // Gives Status for the report and Filter_Status for the list of people.
    [`${prefix}Status`]: ({ status }) => status.id,
    [`${prefix}Module`]: ({ module }) => module.code,
    [`${prefix}BusinessUnit`]: ({ unit }) => unit.code,
  });

export const area: Area = {
  zv: {
    ResumeService: {
      read: leaders,
      // Sorts a copy, because sort works in place and users is shared with other reports.
      list: (_, call) => [...users].sort((a, b) => a.name.localeCompare(b.name)).map((user) => reportRow(user, call)),
      params: { ...placed(''), CardCode: 'EmpId', DateFrom: from('Updated'), DateTo: until('Updated') },
    },
    ResumeDownloadService: {
      rowsOf: 'ZVX_ResumeRead',
      read: leaders,
      params: { UserId: 'AD_User_ID', LanguageId: 'ZVX_ResumeLanguage_ID', File_Type: ignored },
      value: ({ all }, call) => [resumeFile(all[0], call)],
    },
    ConsultantBusinessOneService: {
      read: leaders,
      rows: () => users.map(({ id, name }) => ({ EmpId: id, Name: name })),
      params: placed('Filter_'),
    },
    ModuleService: { read: leaders, rows: modules.map(({ code, name }) => ({ Value: code, Name: name })) },
  },
  menu: peopleReport(t('Resumes', 'Currículos', 'Currículums'), ADDRESS.resumes, 'fas fa-address-card'),
};
