/*
 * Builds the requests with which the resume editor reads and writes languages, resumes, projects
 * and user names. It keeps no state: the caller passes the ids and subscribes to the answers.
 * Reads are narrowed by id conditions, and writes choose between update and insert by the key in
 * the body.
 */
import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { Answer } from '@core/backend/answer';
import { orGone } from '@core/backend/failure';
import { HttpClientService } from '@core/backend/http-client.service';
import { ACTIVE, bare, filter, orderBy, plain } from '@core/backend/query';
import { Project, ResumeRecord } from './resume';

export interface ResumeLanguage {
  ZVX_ResumeLanguage_ID: number;
  Name: string;
}

type Rows<T> = Observable<Answer<T[] | null>>;

const zv = { system: 'zv' } as const;
// A missing id must not drop its condition: the answer would be somebody else's resume.
const is = (name: string, id: number) => bare(name, id, () => true);

/** The requests of the resume editor. */
@Injectable({ providedIn: 'root' })
export class ProfessionalProfileService {
  private readonly http = inject(HttpClientService);

  /** Whether the signed-in user may edit other people's resumes. */
  getAccess(): Rows<{ IsAllowed: boolean }> {
    // The editor asks this only for a colleague's resume, and takes an answer without rows as a
    // refusal.
    return this.http.odata('ValidateAccessToUpdateResume', zv);
  }

  getLanguage(): Rows<ResumeLanguage> {
    // The order matters beyond the list on screen: the editor opens the first language of the
    // answer.
    const query = [...orderBy('Sequence'), ...filter(ACTIVE)];
    return this.http.odata('ZVX_ResumeLanguage', { ...zv, query });
  }

  /**
   * No row means that nothing is stored in this language yet, and the editor then starts empty.
   */
  getResume(user: number, language: number): Rows<ResumeRecord> {
    const query = filter(is('AD_User_ID', user), is('ZVX_ResumeLanguage_ID', language));
    return this.http.odata('ZVX_ResumeRead', { ...zv, query });
  }

  getUserName(user: number): Rows<{ Description: string | null }> {
    return this.http.odata('AD_User', { ...zv, query: ['$select=Description', ...filter(is('AD_User_ID', user))] });
  }

  getProjects(resume: number): Rows<Project> {
    return this.http.odata('ZVX_ProfessionalProject', { ...zv, query: filter(is('ZVX_Resume_ID', resume)) });
  }

  saveResume(body: ResumeRecord): Observable<Answer<Partial<ResumeRecord> | null>> {
    // The key decides: 7 updates ZVX_ResumeUpdate(7), while a missing key or 0 inserts. Saving
    // again without the key of an earlier insert sends a second insert.
    const id = body.ZVX_Resume_ID;
    return id
      ? this.http.put(`ZVX_ResumeUpdate(${plain(id)})`, body, zv)
      : this.http.odataPost('ZVX_ResumeInsert', body, zv);
  }

  saveProject(body: Project): Observable<Answer> {
    // ProjectList.compare relies on this: it removes the key of a project that somebody else has
    // deleted, so that the next save posts it as a new one.
    const id = body.ZVX_ProfessionalProject_ID;
    return id
      ? this.http.put(`ZVX_ProfessionalProject(${plain(id)})`, body, zv)
      : this.http.odataPost('ZVX_ProfessionalProject', body, zv);
  }

  /** One that was already deleted in another window counts as deleted. */
  deleteProject(id: number): Observable<Answer> {
    return orGone(this.http.delete(`ZVX_ProfessionalProject(${plain(id)})`, zv));
  }
}
