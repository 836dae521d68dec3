import { TextKey } from '@core/texts/dictionaries';

/** Texts with a section of their own. `key` is the name of their caption and their help in the dictionary. */
export const experiences = [
  { field: 'ZVX_WorkingExperience', key: 'PROFESSIONAL_EXPERIENCE' },
  { field: 'ZVX_SoftwareExperience', key: 'SOFTWARE' },
  { field: 'ZVX_ProcessExperience', key: 'PROCESS' },
  { field: 'ZVX_WorkField', key: 'WORK_FIELD' },
  { field: 'ZVX_JobSkills', key: 'JOB_SKILLS' },
] as const;

export const academics = [
  { field: 'ZVX_AcademicBackground', label: 'RESUME.ACADEMIC' },
  { field: 'ZVX_Certificates', label: 'RESUME.CERTIFICATES' },
  { field: 'ZVX_SAPCourses', label: 'RESUME.SAP_COURSES' },
  { field: 'ZVX_Courses', label: 'RESUME.COURSES' },
  { field: 'ZVX_Languages', label: 'RESUME.LANGUAGES' },
] as const satisfies { field: string; label: TextKey }[];

export const textFields = [...experiences, ...academics].map(({ field }) => field);

/** The texts of a resume. `ZVX_JobAssignment` has no field in the form and is sent back as it was read. */
export type ResumeTexts = Partial<Record<(typeof textFields)[number] | 'ZVX_JobAssignment', string | null>>;

export interface ResumeRecord extends ResumeTexts {
  ZVX_Resume_ID?: number;
  AD_User_ID: number;
  ZVX_ResumeLanguage_ID: number;
}

export interface Project {
  ZVX_ProfessionalProject_ID?: number | null;
  ZVX_ClientName: string | null;
  StartDate: string | null;
  EndDate: string | null;
  /** True if the project is still running. */
  ZVX_ActualProject: boolean;
  ZVX_WorkField: string | null;
  ZVX_JobAssignment: string | null;
  Description: string | null;
  ZVX_ProjectActivity: string | null;
}

export const resumeBody = (user: number, language: number, texts: ResumeTexts, id?: number): ResumeRecord => ({
  AD_User_ID: user,
  ZVX_ResumeLanguage_ID: language,
  ZVX_WorkingExperience: texts.ZVX_WorkingExperience,
  ZVX_SoftwareExperience: texts.ZVX_SoftwareExperience,
  ZVX_ProcessExperience: texts.ZVX_ProcessExperience,
  ZVX_WorkField: texts.ZVX_WorkField,
  ZVX_JobAssignment: texts.ZVX_JobAssignment,
  ZVX_AcademicBackground: texts.ZVX_AcademicBackground,
  ZVX_Certificates: texts.ZVX_Certificates,
  ZVX_SAPCourses: texts.ZVX_SAPCourses,
  ZVX_Courses: texts.ZVX_Courses,
  ZVX_JobSkills: texts.ZVX_JobSkills,
  ZVX_Languages: texts.ZVX_Languages,
  ZVX_Resume_ID: id,
});

export const projectBody = (project: Project, resume: number): Project & { ZVX_Resume_ID: number } => ({
  Description: project.Description,
  EndDate: project.EndDate,
  ZVX_ActualProject: project.ZVX_ActualProject,
  ZVX_ClientName: project.ZVX_ClientName,
  ZVX_JobAssignment: project.ZVX_JobAssignment,
  ZVX_Resume_ID: resume,
  ZVX_ProjectActivity: project.ZVX_ProjectActivity,
  ZVX_ProfessionalProject_ID: project.ZVX_ProfessionalProject_ID ?? undefined,
  ZVX_WorkField: project.ZVX_WorkField,
  StartDate: project.StartDate,
});

/**
 * How complete the resume and its academic section are, in per cent. Each section counts as one of seven parts, and so do the
 * projects. The academic section counts only once it is complete.
 */
export function completeness(texts: ResumeTexts, projects: number): { resume: number; academic: number } {
  const filled = (fields: readonly { field: keyof ResumeTexts }[]) => fields.filter(({ field }) => texts[field]).length;
  const academic = filled(academics) / academics.length;
  const points = filled(experiences) + Number(projects > 0) + Number(academic === 1);
  return { resume: Math.round((points / 7) * 10_000) / 100, academic: Math.round(academic * 100) };
}
