import { computed, DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { Answer, hasErrors } from '@core/backend/answer';
import { injectSaveChanges } from '@core/screen/save-changes';
import { injectScreen } from '@core/screen/screen';
import { holdUnsent, UnsentForms } from '@core/screen/unsent';
import { currentUserId, session } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { Form } from '@forms/form';
import { ProfessionalProfileService, ResumeLanguage } from './professional-profile.service';
import { ProjectList } from './projects/project-list';
import { academics, Project, ResumeTexts, textFields } from './resume';
import { isWhole, Saved, StoredResume } from './stored-resume';

/** The state of the editor: whose resume it shows in which language, and what was typed. */
export class OpenedResume {
  private readonly service = inject(ProfessionalProfileService);
  private readonly saveChanges = injectSaveChanges();
  private readonly texts = inject(TextsService);
  private readonly unsent = inject(UnsentForms);
  /**
   * Id of the colleague whose resume was opened from the report of resumes. It is used once: the next visit opens the user's
   * own resume.
   */
  private readonly colleague = session.get('Resume_AD_User_ID') && session.take('Resume_AD_User_ID');
  private readonly user = Number(this.colleague || currentUserId());
  /** Null until languages, resume and projects are read. A save before that could store any of them a second time. */
  private readonly stored = signal<StoredResume | null>(null);

  readonly screen = injectScreen();
  readonly projects = new ProjectList();
  readonly languages = signal<readonly ResumeLanguage[]>([]);
  readonly language = signal<number | null>(null);
  readonly userName = signal('');
  /** True if there is nothing to edit; a message says why. */
  readonly closed = signal(false);
  readonly busy = computed(() => this.screen.sending('load') || this.screen.sending('save'));
  readonly deleting = computed(() => this.screen.sending('delete'));
  readonly isRead = computed(() => !!this.stored());
  readonly editable = computed(() => this.isRead() && !this.deleting());

  readonly form = new Form<ResumeTexts>({
    start: {},
    fields: academics.map(({ field, label }) => ({
      kind: field === 'ZVX_AcademicBackground' ? 'text' : 'area',
      of: field,
      id: field,
      label,
      rows: 5,
      wide: true,
      placeholder: 'RESUME.PLACEHOLDER',
      locked: () => !this.isRead(),
    })),
  });

  constructor() {
    holdUnsent(() => !this.screen.sending('save') && (this.projects.unsaved() || this.form.unsent()));
    if (!this.colleague) return;
    const router = inject(Router);
    // After a reload the editor shows the same resume again, and not the user's own.
    const keep = () => !this.closed() && session.set('Resume_AD_User_ID', this.colleague);
    window.addEventListener('pagehide', keep);
    inject(DestroyRef).onDestroy(() => {
      window.removeEventListener('pagehide', keep);
      if (router.url.startsWith(ADDRESS.reload)) keep();
    });
  }

  /** Loads everything, or continues where a failure has stopped it. */
  load(): void {
    const language = this.language();
    this.screen.clear();
    if (language !== null) this.open(language);
    else if (this.colleague) this.loadAccess();
    else this.loadLanguages();
  }

  /** Shows the resume in another language. Returns false if the user keeps what he hasn't saved. */
  async change(language: number): Promise<boolean> {
    const agreed = await this.unsent.agrees();
    if (agreed) this.open(language);
    return agreed;
  }

  private open(language: number): void {
    this.screen.clear();
    this.language.set(language);
    this.stored.set(null);
    this.show({}, []);
    this.loadResume(language);
  }

  /** Empties only the form: stored projects come back when the resume is loaded again. */
  clear(): void {
    this.form.reset(Object.fromEntries(textFields.map((field) => [field, null])));
    this.projects.clear();
  }

  save(): void {
    const [stored, texts] = [this.stored(), this.form.values()];
    if (!stored || this.deleting()) return;
    const ended = (answer: Saved) => {
      answer.failures?.forEach((failure) => this.screen.buildHttpError(failure));
      // The resume is loaded again only if everything was stored, because this removes projects that weren't.
      if (isWhole(answer)) this.loadResume(stored.language);
      else this.catchUp(stored);
    };
    const request = stored.save(texts, () => this.form.saved());
    this.screen.send('save', request, ended, {
      failed: (reason) => hasErrors(reason as Answer) && ended(reason as Saved),
    });
  }

  deleteProject(mark: symbol): void {
    const stored = this.stored();
    if (!stored) return;
    this.screen.send('delete', stored.deleteProject(mark), () => undefined, { failed: () => this.catchUp(stored) });
  }

  private catchUp(stored: StoredResume): void {
    if (this.projects.outdated) this.screen.run('load', stored.catchUp(), () => undefined, { messages: false });
  }

  private loadAccess(): void {
    this.screen.run('load', this.service.getAccess(), ({ value }) =>
      value?.[0]?.IsAllowed ? this.loadLanguages() : this.close('E', 'RESUME.MSG.UNAUTHORIZED_USER'),
    );
  }

  private loadLanguages(): void {
    const use = ({ value }: Answer<ResumeLanguage[] | null>) => {
      if (!value?.length) return this.close('I', 'APP.MESSAGES.ERROR_NO_DATA');
      this.languages.set(value);
      this.open(value[0].ZVX_ResumeLanguage_ID);
    };
    this.screen.run('load', this.service.getLanguage(), use, { messages: false });
  }

  /** Loads the resume and its projects. What the form holds stays until both are there. */
  private loadResume(language: number): void {
    const stored = new StoredResume(this.service, this.saveChanges, this.projects, this.user, language);
    const read = (texts: ResumeTexts, projects: Project[]) => {
      this.show(texts, projects);
      this.stored.set(stored);
      this.loadUserName();
    };
    this.screen.run(
      'load',
      this.service.getResume(this.user, language),
      ({ value }) => {
        const resume = value?.[0];
        stored.take(resume);
        if (!resume || !stored.id) return read({}, []);
        if (!this.isRead()) this.show(resume, []);
        this.screen.run('load', this.service.getProjects(stored.id), ({ value }) => read(resume, value ?? []));
      },
      { messages: false },
    );
  }

  private loadUserName(): void {
    this.screen.run('load', this.service.getUserName(this.user), ({ value }) => {
      if (value?.[0]) this.userName.set(value[0].Description ?? '');
      else this.close('E', 'RESUME.MSG.USER_NOT_FOUND');
    });
  }

  private show(texts: ResumeTexts, projects: Project[]): void {
    this.form.fill(texts);
    this.projects.fill(projects);
  }

  private close(type: 'E' | 'I', why: TextKey): void {
    this.closed.set(true);
    this.screen.msgs.set([{ type, text: this.texts.translateLabel(why) }]);
  }
}
