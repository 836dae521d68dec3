/*
 * Shows the connections found as markers on a map and as rows in a list below it. Both are
 * computed from the same found rows, so they change together with each search. The map is loaded
 * separately and appears only when there are rows, while the list also appears during a search.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { MissingPartComponent } from '@shared/missing-part/missing-part.component';
import { MapViewComponent } from './map-view.component';
import { formatAccuracy, HISTORY, marked, userHistory } from './user-history';

/** The connection history: from where people connected, and with which devices. */
@Component({
  selector: 'user-history',
  imports: [LIST_PARTS, LoadingComponent, MapViewComponent, MissingPartComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    @if (rows().length) {
      <div class="map" [class.opacity-50]="list.changing()">
        @defer (on immediate) {
          <map-view [markers]="markers()" />
        } @placeholder {
          <tes-loading />
        } @error {
          <missing-part />
        }
      </div>
    }
    @if (rows().length || list.changing()) {
      <list-result [list]="list" />
    }
  `,
  styles: `
    .map {
      height: 600px;
      margin-bottom: var(--zv-space-4);

      // A finger on the map moves the map: there has to be room beside it to scroll the page.
      @media (width < 36rem) {
        max-height: 60vh;
      }
    }
  `,
})
export class UserHistoryComponent {
  private readonly texts = inject(TextsService);
  private readonly dates = inject(DateFormatPipe);

  protected readonly list = new List(userHistory);
  /**
   * Empty until something has been found, which also keeps the map hidden.
   */
  protected readonly rows = computed(() => this.list.found()?.rows ?? []);
  /**
   * Fewer markers than rows are usual, as only a user's first position can have one, and only with
   * both coordinates.
   */
  protected readonly markers = computed(() =>
    marked(this.rows()).map(({ row, lat, lng }) => {
      // An empty text when the accuracy is missing, 0 or negative. The line below then stays empty
      // too, instead of showing a label without a value.
      const accuracy = formatAccuracy(row.ZVX_Accuracy);
      const lines = [
        { text: row.name },
        { text: row.ZVX_IPLocation ?? '', bold: true },
        { text: this.dates.transform(row.Created, 'dayTime', { relative: false }) },
        { text: accuracy && `${this.texts.translateLabel(`${HISTORY}.ACCURACY`)}: ${accuracy}` },
      ];
      // Leaves out empty lines, so a position without an address or accuracy gets a shorter popup.
      return { lat, lng, name: row.name, lines: lines.filter(({ text }) => text) };
    }),
  );
}
