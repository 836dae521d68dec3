import { catchError, defer, map, Observable, of, OperatorFunction, switchMap, tap, throwError } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { isGone, mayHaveHappened } from '@core/backend/failure';
import { SaveChanges } from '@core/screen/save-changes';
import { isDone, sendEach } from '@core/screen/send-each';
import { onNewest } from '@core/values/on-newest';
import { ProfessionalProfileService } from './professional-profile.service';
import { onTop, ProjectList } from './projects/project-list';
import { Project, projectBody, resumeBody, ResumeRecord, ResumeTexts } from './resume';

/** The outcome of a save. `failures` are the failed requests for single projects. */
export type Saved = Partial<Answer> & { failures?: Failure[] };

export const isWhole = (saved: Saved): boolean => !hasErrors(saved) && !saved.failures?.length;

const nothing = of<Saved>({});

/** Continues an action with its next step, unless the last one was refused. */
const then = (next: (answer: Saved) => Observable<Saved>): OperatorFunction<Saved, Saved> =>
  switchMap((answer) => (hasErrors(answer) ? of(answer) : next(answer)));

/**
 * Writes one person's resume in one language, and keeps track of what is stored, so that nothing is created twice. Each action
 * is a single observable, so that it is completed even if the user leaves the screen.
 */
export class StoredResume {
  /** The key of the resume; undefined while it isn't stored. */
  id: number | undefined;
  /** The texts as they were read or saved last. */
  private known: ResumeTexts = {};
  /** The texts that were sent since, but whose answers got lost. */
  private tried: readonly ResumeTexts[] = [];

  constructor(
    private readonly service: ProfessionalProfileService,
    private readonly saveChanges: SaveChanges,
    private readonly projects: ProjectList,
    private readonly user: number,
    readonly language: number,
  ) {}

  /** Notes what was read. */
  take(resume: ResumeRecord | undefined): void {
    this.id = resume?.ZVX_Resume_ID;
    this.known = resume ?? {};
  }

  /** Saves the resume, then all listed projects. `textsStored` is called as soon as the resume's own texts are stored. */
  save(texts: ResumeTexts, textsStored: () => void): Observable<Saved> {
    return this.findResume().pipe(
      then(() => this.catchUp()),
      then(() => this.saveResume(texts)),
      then((saved) => {
        textsStored();
        return this.findResume().pipe(
          then(() => this.saveProjects()),
          // The message "Saved" is left out if a project couldn't be stored.
          map((outcome) => ({
            ...outcome,
            messages: saved.messages?.filter(({ type }) => type !== 'S' || isWhole(outcome)),
          })),
        );
      }),
    );
  }

  deleteProject(mark: symbol): Observable<Saved> {
    const remove = () => {
      const key = this.projects.find(mark)?.project.ZVX_ProfessionalProject_ID;
      return key ? this.service.deleteProject(key) : nothing;
    };
    return this.catchUp().pipe(
      then(remove),
      tap({
        next: (answer) => hasErrors(answer) || this.projects.remove(mark),
        error: (failure) => mayHaveHappened(failure) && this.projects.givenUp(mark),
      }),
    );
  }

  /**
   * Reads what the responses to the last writes haven't told, such as the keys of new projects. Usually there is nothing to
   * read.
   */
  catchUp(): Observable<Saved> {
    return defer(() => {
      if (!this.projects.outdated || !this.id) return nothing;
      const compare = (answer: Answer<Project[] | null>) =>
        hasErrors(answer) || this.projects.compare(answer.value ?? []);
      return this.service.getProjects(this.id).pipe(tap(compare));
    });
  }

  /** Looks for a resume whose key isn't known: its answer got lost, or it was created in another window. */
  private findResume(): Observable<Saved> {
    return defer(() => {
      if (this.id) return nothing;
      const resume = this.service.getResume(this.user, this.language);
      return resume.pipe(tap(({ value }) => (this.id = value?.[0]?.ZVX_Resume_ID)));
    });
  }

  private saveResume(texts: ResumeTexts): Observable<Saved> {
    const send = (newest: ResumeTexts) => {
      const merged = onNewest(this.known, texts, newest, { sent: this.tried });
      return this.service.saveResume(resumeBody(this.user, this.language, merged, this.id));
    };
    const read = this.service.getResume(this.user, this.language);
    const newest = read.pipe(map((answer) => ({ ...answer, value: answer.value?.[0] })));
    const request: Observable<Answer> = this.id ? this.saveChanges(newest, send) : send(texts);
    return request.pipe(
      tap((answer) => {
        if (hasErrors(answer)) return;
        this.id = (answer.value as Partial<ResumeRecord> | null)?.ZVX_Resume_ID ?? this.id;
        [this.known, this.tried] = [texts, []];
      }),
      catchError((failure) => {
        if (mayHaveHappened(failure)) this.tried = [...this.tried, texts];
        return throwError(() => failure);
      }),
    );
  }

  private saveProjects(): Observable<Saved> {
    const [resume, entries] = [this.id, this.projects.entries()];
    if (!entries.length) return nothing;
    if (!resume) return throwError(() => new Error('The backend has not told the key of the resume'));
    const send = (newest: readonly Project[]) => {
      const left = this.projects.entries();
      return sendEach(left, (entry) => this.service.saveProject(projectBody(onTop(entry, newest), resume))).pipe(
        tap(({ value }) => {
          for (const outcome of value) {
            const lost = !!outcome.failure && mayHaveHappened(outcome.failure);
            if (isDone(outcome) || lost) this.projects.written(outcome.item, !lost);
            else this.projects.outdated ||= isGone(outcome.failure);
          }
        }),
      );
    };
    if (!entries.some(({ stored }) => stored)) return send([]);
    const sendLeft = (newest: readonly Project[]) => {
      this.projects.compare(newest);
      return send(newest);
    };
    return this.service.getProjects(resume).pipe(then(({ value }) => sendLeft((value as Project[] | null) ?? [])));
  }
}
