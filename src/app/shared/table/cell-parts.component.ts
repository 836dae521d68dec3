import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { safeLink } from '@core/values/page';
import { CellPart } from './cell';

/** A cell that is made of icons, links, buttons and texts. */
@Component({
  selector: 'tes-cell-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (part of parts(); track $index) {
      @if (part.action) {
        <button type="button" class="btn btn-link {{ part.class }}" [title]="part.title ?? ''" (click)="part.action()">
          @if (part.icon) {
            <i [class]="part.icon" aria-hidden="true"></i>
          }
          {{ part.text }}
        </button>
      } @else if (safeLink(part.link); as address) {
        <a [href]="address" target="_blank" rel="noopener" [class]="part.class" [title]="part.title ?? ''">
          @if (part.icon) {
            <i [class]="part.icon" aria-hidden="true"></i>
          }
          {{ part.text ?? part.title ?? address }}
        </a>
      } @else {
        <span [class]="part.class" [title]="part.title ?? ''">
          @if (part.icon) {
            <i [class]="part.icon" aria-hidden="true"></i>
            @if (part.title && !part.text) {
              <span class="visually-hidden">{{ part.title }}</span>
            }
          }
          {{ part.text }}
        </span>
      }
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    .btn-link {
      padding: 0;
      font: inherit;
      vertical-align: baseline;
    }
  `,
})
export class CellPartsComponent {
  readonly parts = input.required<readonly CellPart[]>();
  protected readonly safeLink = safeLink;
}
