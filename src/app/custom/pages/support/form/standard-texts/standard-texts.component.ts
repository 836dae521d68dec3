/*
 * Lets the user pick a stored standard text in one dialog and write a new one in another. Both
 * dialogs work on the same form: picking a row fills its three language fields, `use` emits one of
 * them to the parent, and the creator shows the same values as the start of a new text. The title
 * is left out of this, so picking a row doesn't change what was typed there. A new text is stored
 * through `creation`, and the dialog closes only if the outcome is 'stored'.
 */
import { ChangeDetectionStrategy, Component, computed, inject, output, signal, viewChild } from '@angular/core';
import { of } from 'rxjs';
import { HttpClientService } from '@core/backend/http-client.service';
import { mapRead, send } from '@core/backend/read';
import { CreateOnce } from '@core/screen/create-once';
import { injectScreen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatDateFilterCurrentTime } from '@core/values/dates';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { OptionList } from '@forms/option-list';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FieldComponent } from '@shared/field/field.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { SelectComponent } from '@shared/select/select.component';
import { getStandardTexts, StandardText, SupportService } from '../../support.service';

type TextField = 'ZVX_Text' | 'ZVX_Text_es_co' | 'ZVX_Text_en_us';

/**
 * The fields that decide whether two texts are the same. One that is missing here would be ignored
 * when a sent text is looked for among the stored ones.
 */
const keys = ['Description', 'ZVX_Text', 'ZVX_Text_es_co', 'ZVX_Text_en_us'] as const;

const nothing: StandardText = { Description: '', ZVX_Text: '', ZVX_Text_es_co: '', ZVX_Text_en_us: '' };

/**
 * Blanks around a value don't count, and a stored null equals an empty text. So 'Hello ' matches
 * 'Hello', but 'hello' doesn't.
 */
const isSame = (stored: StandardText, sent: StandardText) =>
  keys.every((key) => (stored[key] ?? '').trim() === sent[key].trim());

const languages: { of: TextField; label: TextKey; add: TextKey }[] = [
  { of: 'ZVX_Text', label: 'SUPPORT_BRISVALE.TEXT_PT', add: 'SUPPORT_BRISVALE.ADD_TEXT_PT' },
  { of: 'ZVX_Text_es_co', label: 'SUPPORT_BRISVALE.TEXT_ES', add: 'SUPPORT_BRISVALE.ADD_TEXT_ES' },
  { of: 'ZVX_Text_en_us', label: 'SUPPORT_BRISVALE.TEXT_EN', add: 'SUPPORT_BRISVALE.ADD_TEXT_EN' },
];

/**
 * Two buttons beside a text field. One adds a standard text to it, of which there are versions in three languages; the other
 * stores a new standard text.
 */
@Component({
  selector: 'standard-texts',
  imports: [
    AlertPanelComponent,
    FieldComponent,
    FormFieldsComponent,
    HoldEntriesDirective,
    ModalComponent,
    SelectComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './standard-texts.component.html',
  styles: `
    :host {
      display: flex;
      gap: var(--zv-space-2);
    }
  `,
})
export class StandardTextsComponent {
  private readonly http = inject(HttpClientService);
  private readonly service = inject(SupportService);
  /**
   * A required query throws if it is read before the view exists, so both dialogs are read only in
   * handlers.
   */
  private readonly chooser = viewChild.required<ModalComponent>('chooser');
  private readonly creator = viewChild.required<ModalComponent>('creator');

  /**
   * Has to stand above the fields that use it, because initialisers run from top to bottom.
   */
  protected readonly screen = injectScreen();
  /** Emits the text that the user has chosen for the field. */
  readonly chosen = output<string>();

  protected readonly languages = languages;
  protected readonly texts = new OptionList(this.screen, getStandardTexts, {
    id: 'Description',
    text: 'Description',
    messages: true,
  }).load();
  /** The new text. It starts from the text that was chosen last. */
  protected readonly form = new Form<StandardText>({
    start: nothing,
    fields: [
      {
        kind: 'text',
        of: 'Description',
        id: 'text-title',
        label: 'SUPPORT_BRISVALE.TITLE',
        required: true,
        wide: true,
      },
      ...languages.map(
        ({ of, label }) =>
          ({ kind: 'area', of, id: `new-${of}`, label, required: true, rows: 3, max: 1000, wide: true }) as const,
      ),
    ],
  });
  protected readonly selected = signal<StandardText | null>(null);
  protected readonly saving = computed(() => this.screen.sending('save'));
  private readonly creation = new CreateOnce<StandardText, StandardText>(this.screen, {
    // The date is added only when the request is built, so it isn't part of what `find` compares.
    create: (text) => this.service.insertText({ ...text, DateDoc: formatDateFilterCurrentTime() }),
    // Reads the list again instead of using `texts`, which may have been loaded before the new
    // text was sent.
    find: (sent) =>
      send(
        this.http,
        mapRead(getStandardTexts(), (texts) => texts.filter((text) => isSame(text, sent))),
      ),
    nameOf: ({ Description }) => [Description],
    // The same text isn't stored again, whoever has stored it.
    isCertain: () => true,
  });

  /**
   * Starts without a selection. As the form is shared, this also empties the three texts that the
   * creator would show.
   */
  protected openChooser(): void {
    this.screen.retryFailed();
    this.screen.clear();
    this.select(null);
    this.chooser().show();
  }

  /**
   * Null and a plain string both count as no row. `nothing` is spread first so that no text of the
   * last row lingers, and the title last so that the row's own title doesn't replace the typed
   * one.
   */
  protected select(text: StandardText | string | null): void {
    const row = text && typeof text === 'object' ? text : null;
    this.selected.set(row);
    this.form.fill({ ...nothing, ...row, Description: this.form.values().Description });
  }

  /**
   * Takes the text from the form, where `select` has put it, and not from the selected row.
   */
  protected use(language: TextField): void {
    this.chosen.emit(this.form.values()[language]);
    this.chooser().hide();
  }

  protected openCreator(): void {
    this.screen.clear();
    this.creator().show();
  }

  protected save(): void {
    if (!this.form.check()) return;
    // Only these four fields are passed on, whatever else the form's values may hold.
    const { ZVX_Text, ZVX_Text_es_co, ZVX_Text_en_us, Description } = this.form.values();
    this.creation.save(of({ ZVX_Text, ZVX_Text_es_co, ZVX_Text_en_us, Description }), (outcome) => {
      // After another outcome the dialog stays open with what was entered.
      if (outcome !== 'stored') return;
      this.form.saved();
      this.creator().hide();
    });
  }
}
