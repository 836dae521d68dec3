import { ChangeDetectionStrategy, Component, computed, inject, output, signal, viewChild } from '@angular/core';
import { map, of } from 'rxjs';
import { CreateOnce } from '@core/screen/create-once';
import { injectScreen } from '@core/screen/screen';
import { Answer } from '@core/backend/answer';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { formatDateFilterCurrentTime } from '@core/values/dates';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { FieldComponent } from '@shared/field/field.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { SelectComponent } from '@shared/select/select.component';
import { StandardText, SupportService } from '../../support.service';

type TextField = 'ZVX_Text' | 'ZVX_Text_es_co' | 'ZVX_Text_en_us';

const keys = ['Description', 'ZVX_Text', 'ZVX_Text_es_co', 'ZVX_Text_en_us'] as const;

const nothing: StandardText = { Description: '', ZVX_Text: '', ZVX_Text_es_co: '', ZVX_Text_en_us: '' };

const alike = (stored: StandardText[] | null, sent: StandardText) =>
  (stored ?? []).filter((text) => keys.every((key) => (text[key] ?? '').trim() === sent[key].trim()));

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
  imports: [AlertPanelComponent, FieldComponent, HoldEntriesDirective, ModalComponent, SelectComponent, TranslatePipe],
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
  private readonly service = inject(SupportService);
  private readonly chooser = viewChild.required<ModalComponent>('chooser');
  private readonly creator = viewChild.required<ModalComponent>('creator');

  protected readonly screen = injectScreen();
  /** Emits the text that the user has chosen for the field. */
  readonly chosen = output<string>();

  protected readonly languages = languages;
  protected readonly texts = signal<readonly StandardText[]>([]);
  /** The text that was chosen last. The dialog for a new text starts from it. */
  protected readonly draft = signal(nothing);
  protected readonly selected = signal<StandardText | null>(null);
  private readonly checked = signal(false);
  protected readonly saving = computed(() => this.screen.sending('save'));
  private readonly creation = new CreateOnce<StandardText, StandardText>(this.screen, {
    create: (text) => this.service.insertText({ ...text, DateDoc: formatDateFilterCurrentTime() }),
    find: (sent) =>
      this.service.getStandardTexts().pipe(map((answer) => ({ ...answer, value: alike(answer.value, sent) }))),
    nameOf: ({ Description }) => [Description],
    // The same text isn't stored again, whoever has stored it.
    isCertain: () => true,
  });

  constructor() {
    this.loadTexts();
  }

  private loadTexts(): void {
    const use = ({ value }: Answer<StandardText[]>) => this.texts.set(value ?? []);
    this.screen.run('standard texts', this.service.getStandardTexts(), use, {
      quiet: true,
      retry: () => this.loadTexts(),
    });
  }

  protected openChooser(): void {
    this.screen.retryFailed();
    this.screen.clear();
    this.select(null);
    this.chooser().show();
  }

  protected select(text: StandardText | string | null): void {
    const row = text && typeof text === 'object' ? text : null;
    this.selected.set(row);
    this.draft.update(({ Description }) => ({ ...nothing, ...row, Description }));
  }

  protected use(language: TextField): void {
    this.chosen.emit(this.draft()[language]);
    this.chooser().hide();
  }

  protected openCreator(): void {
    this.checked.set(false);
    this.screen.clear();
    this.creator().show();
  }

  protected write(field: keyof StandardText, text: string): void {
    this.draft.update((draft) => ({ ...draft, [field]: text }));
  }

  protected isMissing(field: keyof StandardText): boolean {
    return this.checked() && !this.draft()[field];
  }

  protected save(): void {
    this.checked.set(true);
    const { ZVX_Text, ZVX_Text_es_co, ZVX_Text_en_us, Description } = this.draft();
    const text = { ZVX_Text, ZVX_Text_es_co, ZVX_Text_en_us, Description };
    if (!Object.values(text).every(Boolean)) return;
    this.creation.save(of(text), (outcome) => outcome === 'stored' && this.creator().hide());
  }
}
