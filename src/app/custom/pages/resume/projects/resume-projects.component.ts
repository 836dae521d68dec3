import { ChangeDetectionStrategy, Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { ServiceMessage } from '@core/backend/answer';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { joined } from '@core/values/lists';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { ConfirmationComponent } from '@shared/confirmation/confirmation.component';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { OpenedResume } from '../opened-resume';
import { Project } from '../resume';
import { projectForm, projectOf, valuesOf } from './project-form';
import { Entry } from './project-list';

/** The projects of a resume, and the dialog for them. What is added or changed here is only stored by the resume's Save. */
@Component({
  selector: 'resume-projects',
  imports: [
    AlertPanelComponent,
    ConfirmationComponent,
    FactsComponent,
    FormFieldsComponent,
    LoadingComponent,
    ModalComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './resume-projects.component.html',
  styles: `
    .heading,
    .buttons {
      display: flex;
      align-items: center;
      gap: var(--zv-space-2);
    }

    article {
      display: grid;
      gap: var(--zv-space-3);
      margin-top: var(--zv-space-3);
      padding-top: var(--zv-space-3);
      border-top: 1px solid var(--zv-line);
    }
  `,
})
export class ResumeProjectsComponent {
  private readonly texts = inject(TextsService);
  private readonly dates = inject(DateFormatPipe);
  private readonly dialog = viewChild.required(ModalComponent);

  readonly resume = input.required<OpenedResume>();

  protected readonly form = new Form(projectForm);
  /** The project that the dialog changes; null for a new one. */
  protected readonly edited = signal<Entry | null>(null);
  protected readonly toDelete = signal<Entry | null>(null);
  /** True once the dialog was applied. It takes a moment to close, during which Enter must not apply it again. */
  private applied = false;

  protected readonly listed = computed(() =>
    this.resume()
      .projects.entries()
      .map((entry) => ({ entry, facts: this.factsOf(entry.project) })),
  );
  private readonly changes = signal(0);
  /**
   * The reminder to save the resume. It comes back with each project that is added or changed, even after the user has closed
   * it.
   */
  protected readonly reminder = computed((): ServiceMessage[] | null => {
    this.changes();
    if (!this.resume().projects.unsaved()) return null;
    return [{ type: 'I', text: this.texts.translateLabel('RESUME.MSG.SAVE_PROJECT') }];
  });

  protected open(entry: Entry | null): void {
    this.edited.set(entry);
    this.form.reset(valuesOf(entry?.project));
    this.applied = false;
    this.dialog().show();
  }

  protected apply(): void {
    if (this.applied || !this.form.check()) return;
    this.applied = true;
    const [{ projects }, entry] = [this.resume(), this.edited()];
    const typed = projectOf(this.form.values(), entry?.project);
    // A date that was put back is written as it is stored.
    const project = projectOf(valuesOf(typed), entry?.stored);
    if (entry) projects.edit(entry.mark, project);
    else projects.add(project);
    this.changes.update((count) => count + 1);
    this.dialog().hide();
  }

  private factsOf(project: Project): Fact[] {
    const day = (text: string | null) => this.dates.transform(text, 'date');
    const end = project.ZVX_ActualProject ? this.texts.translateLabel('RESUME.CURRENTLY') : day(project.EndDate);
    return [
      { label: 'RESUME.CLIENT', text: project.ZVX_ClientName },
      { label: 'RESUME.DURATION', text: joined(' - ', day(project.StartDate), end) },
      { label: 'RESUME.PROJECT_WORK_FIELD', text: project.ZVX_WorkField },
      { label: 'RESUME.JOB_ASSIGNMENT', text: project.ZVX_JobAssignment },
      { label: 'RESUME.PROJECT_DESCRIPTION', text: project.Description, long: true },
      { label: 'RESUME.ACTIVITY', text: project.ZVX_ProjectActivity, long: true },
    ];
  }
}
