/*
 * Shows the fields of a list's filter and writes what the user enters back to the list. The
 * visible fields, their rules and their messages are read from the list's definition and form on
 * each evaluation, so one changed value can show, disable or require another field. Input of the
 * different kinds is first brought into the shape that the form holds and then goes through one
 * common method. Apart from whether the panel is folded, the component keeps no state of its own.
 */
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
} from '@angular/core';
import { chosen } from '@core/backend/query';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { DateFieldsComponent } from '@shared/date-fields/date-fields.component';
import { FieldComponent } from '@shared/field/field.component';
import { SelectComponent } from '@shared/select/select.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { DatesField, Field, SelectField, TextField } from './definition';
import { isRequired } from './form-rules';
import { List } from './list';

/** The filter panel of a list. What a screen puts inside stands behind the fields. */
@Component({
  selector: 'list-panel',
  imports: [
    DateFieldsComponent,
    FieldComponent,
    SelectComponent,
    TranslatePipe,
    WidgetDirective,
    WidgetHeaderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './list-panel.component.html',
  styleUrl: './list-panel.component.scss',
})
export class ListPanelComponent<F extends object> {
  private readonly texts = inject(TextsService);
  /**
   * `afterNextRender` is called from an event handler, outside an injection context, so it has to
   * be given this injector.
   */
  private readonly injector = inject(Injector);

  readonly list = input.required<List<F, any>>();
  protected readonly fields = computed(() => {
    const { definition, form } = this.list();
    return definition.fields.filter(({ shown }) => shown?.(form()) ?? true);
  });
  /** A message unfolds the panel; nobody would see it otherwise. */
  protected readonly folded = linkedSignal<boolean, boolean>({
    source: () => Object.keys(this.list().messages()).length > 0,
    // The definition decides only the first time, when there is no earlier value. After that the
    // last state counts: a collapsed panel that a message has unfolded stays open when the message
    // goes away.
    computation: (wrong, before) => !wrong && (before?.value ?? this.list().definition.panel === 'collapsed'),
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // It has to run after rendering, because the element with the message isn't in the page
    // before. Reading the messages here makes it run again when they change.
    afterRenderEffect(() => {
      // On a phone the field may be far from the button that was pressed.
      const refused = Object.keys(this.list().messages()).length > 0;
      if (refused) host.querySelector(':has(> .field-error)')?.scrollIntoView({ block: 'nearest' });
    });
  }

  protected search(actions: HTMLElement): void {
    const list = this.list();
    // The search comes first, because the condition below asks whether one is now under way. If
    // none has started, the page doesn't jump.
    list.search();
    // On a phone the result begins below a long panel, out of sight.
    if (list.searching() && list.screen.isMobile())
      afterNextRender(() => actions.scrollIntoView(), { injector: this.injector });
  }

  protected required(field: Field<F>): boolean {
    return isRequired(field, this.list().form());
  }

  protected disabled({ disabled }: Field<F>): boolean {
    return disabled?.(this.list().form()) ?? false;
  }

  protected message(field: Field<F>): string {
    // A field of dates has two keys in the form; its message is looked up under `from`.
    const key = this.list().messages()[field.kind === 'dates' ? field.from : field.of];
    return key ? this.texts.translateLabel(key) : '';
  }

  protected label({ label, suffix = '' }: SelectField<F>): string {
    return this.texts.translateLabel(label) + suffix;
  }

  /** The rows on offer; a row that the form holds is offered also while its list isn't there. */
  protected rows({ of, options, whole }: SelectField<F>): readonly any[] {
    const rows = options.rows();
    const held = whole ? (this.list().form()[of] as any) : null;
    // With `whole` the form holds the row itself, not its id. If it holds { id: 7, name: 'North' }
    // and no rows have arrived, that row is the only one on offer; once a row with id 7 is there,
    // the rows are returned unchanged. A held row without a text is left out.
    const missing = held?.[options.text] && !rows.some((row) => row[options.id] === held[options.id]);
    return missing ? [...rows, held] : rows;
  }

  /**
   * The counterpart of `select`: the select element works with ids, even where the form holds a
   * whole row.
   */
  protected value({ of, options, whole }: SelectField<F>): unknown {
    const value = this.list().form()[of] as any;
    return whole ? value?.[options.id] : value;
  }

  protected select(field: SelectField<F>, value: any): void {
    const { of, options, kind, whole } = field;
    // An emptied select says "null", "" or nothing at all.
    const id = kind === 'multiple' ? (value ?? []) : chosen(value) ? value : null;
    // A native select hands over "7" for the id 7, so both sides are compared as text. Searching
    // in `rows` also finds a held row that its list lacks.
    const row = () => this.rows(field).find((each) => String(each[options.id]) === String(id)) ?? null;
    this.choose(field, { [of]: whole && id !== null ? row() : id } as Partial<F>);
  }

  protected type(field: TextField<F>, { target }: Event): void {
    this.choose(field, { [field.of]: (target as HTMLInputElement).value } as Partial<F>);
  }

  protected date(field: DatesField<F>, end: 'from' | 'to', value: Date | null): void {
    this.choose(field, { [field[end]]: value } as Partial<F>);
  }

  /**
   * The new values are stored first, so that the field's `changed` rule sees the form with them.
   * What the rule returns is a second change, and no `changed` rule is called for that one here,
   * so two fields can't set each other off endlessly.
   */
  private choose(field: Field<F>, values: Partial<F>): void {
    const list = this.list();
    list.change(values);
    const more = field.changed?.(list.form());
    if (more) list.change(more);
  }
}
