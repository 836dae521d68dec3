import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  ElementRef,
  input,
  model,
  viewChildren,
} from '@angular/core';
import { TranslateAnyPipe, TranslatePipe } from '@core/texts/translate.pipe';
import { TabComponent, TabStrip } from './tab.component';

/**
 * Tabs with their panes:
 *
 *     <tes-tabs [(active)]="tab">
 *       <tes-tab name="group" label="CRUD.USER_GROUP.SHORT_TITLE">…</tes-tab>
 *       <tes-tab name="users" label="CRUD.USER_GROUP.USERS" (chosen)="loadUsers()">…</tes-tab>
 *     </tes-tabs>
 */
@Component({
  selector: 'tes-tabs',
  imports: [TranslateAnyPipe, TranslatePipe],
  providers: [{ provide: TabStrip, useExisting: TabsComponent }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (hasStrip()) {
      <div class="nav nav-tabs mb-3" role="tablist">
        @for (tab of tabs(); track tab) {
          <button
            #button
            type="button"
            role="tab"
            class="nav-link"
            [id]="tab.id() + '-tab'"
            [class.active]="tab === shown()"
            [tabindex]="tab === shown() ? 0 : -1"
            [attr.aria-selected]="tab === shown()"
            [attr.aria-controls]="tab.id()"
            [attr.title]="tab.unsaved() ? ('APP.UNSAVED' | translate) : null"
            (click)="choose(tab)"
            (keydown)="moveFocus($event, $index)"
          >
            {{ tab.label() | translateAny }}
            @if (tab.unsaved()) {
              <i class="fas fa-circle" aria-hidden="true"></i>
            }
          </button>
        }
      </div>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: block;
    }

    .nav-link.active {
      background: var(--zv-surface);
      border-bottom-color: var(--zv-surface);
      box-shadow: inset 0 2px var(--zv-primary);
    }

    i {
      color: var(--zv-warning);
      font-size: 0.5rem;
      vertical-align: middle;
    }

    .nav-link:focus-visible {
      outline: 2px solid var(--zv-primary);
      outline-offset: -2px;
    }

    @media (forced-colors: active) {
      .nav-link.active {
        background: Highlight;
        color: HighlightText;
        forced-color-adjust: none;
      }
    }
  `,
})
export class TabsComponent implements TabStrip {
  /** Name of the shown tab. If no tab has this name, the first one is shown. */
  readonly active = model<string | null>(null);
  /** Hides the row of tabs if there is only one. A new record, for example, gets its other tabs when it has been stored. */
  readonly hideSingle = input(false, { transform: booleanAttribute });

  protected readonly tabs = contentChildren(TabComponent);
  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');
  readonly hasStrip = computed(() => this.tabs().length > (this.hideSingle() ? 1 : 0));
  readonly shown = computed(() => this.tabs().find((tab) => tab.name() === this.active()) ?? this.tabs()[0]);

  protected choose(tab: TabComponent): void {
    this.active.set(tab.name());
    tab.chosen.emit();
  }

  /** The arrow keys only move the focus; Enter or Space selects a tab. That's because selecting one may send requests. */
  protected moveFocus(event: KeyboardEvent, from: number): void {
    const buttons = this.buttons();
    const places: Record<string, number> = { ArrowRight: from + 1, ArrowLeft: from - 1, Home: 0, End: -1 };
    if (!(event.key in places) || event.altKey) return;
    event.preventDefault();
    buttons.at(places[event.key] % buttons.length)?.nativeElement.focus();
  }
}
