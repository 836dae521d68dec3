/*
 * Ties the resume editor to its template: it creates the state object, starts the loading and
 * turns the current entries into progress bars. Requests, saving and the language in use are left
 * to that object. The bars are worked out from the form's values and the project list, so they
 * count entries that aren't saved yet.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { EntryDirective } from '@forms/entry.directive';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { ActionsComponent } from '@shared/actions/actions.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { SelectComponent } from '@shared/select/select.component';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { OpenedResume } from './opened-resume';
import { ResumeProjectsComponent } from './projects/resume-projects.component';
import { completeness, experiences } from './resume';

/** The editor of the user's own resume, or of a colleague's. */
@Component({
  selector: '[professional-profile]',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    EntryDirective,
    FormFieldsComponent,
    LoadingComponent,
    PageTitleComponent,
    ProgressBarComponent,
    ResumeProjectsComponent,
    SelectComponent,
    TranslatePipe,
    WidgetDirective,
    WidgetHeaderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './professional-profile.component.html',
  styleUrl: './professional-profile.component.scss',
})
export class ProfessionalProfileComponent {
  private readonly texts = inject(TextsService);

  /**
   * Has to be created while the component is being constructed, because OpenedResume calls
   * inject() in its own fields and constructor.
   */
  protected readonly resume = new OpenedResume();
  protected readonly sections = experiences.map(({ field, key }) => ({
    field,
    title: `RESUME.${key}` as const,
    help: `RESUME.HELP.${key}`,
  }));
  /**
   * A section's bar knows only 100 or 0, while the first and last bars show shares. With three
   * section texts, one project and four academic fields they stand at 57.14 and 80.
   */
  protected readonly bars = computed(() => {
    const values = this.resume.form.values();
    const { resume, academic } = completeness(values, this.resume.projects.entries().length);
    return [
      { label: this.texts.translateLabel('RESUME.RESUME'), value: resume },
      ...this.sections.map(({ field, title }) => ({
        label: `${this.texts.translateLabel(title)} %`,
        value: values[field] ? 100 : 0,
      })),
      { label: `${this.texts.translateLabel('RESUME.ACEDEMIC_BACKGROUND')} %`, value: academic },
    ];
  });

  constructor() {
    this.resume.load();
  }

  /**
   * The select already shows the new language when this runs. If the user prefers to keep unsaved
   * entries, change() gives false and the select goes back to the language that is still open.
   */
  protected async changeLanguage(id: unknown, field: SelectComponent): Promise<void> {
    if (!(await this.resume.change(Number(id)))) field.restore();
  }
}
