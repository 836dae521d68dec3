import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** One state of a widget on its gallery page. Tests find it by its name, the label of its region. */
@Component({
  selector: 'gallery-state',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section [attr.aria-label]="name()">
      <h2>{{ name() }}</h2>
      <ng-content />
    </section>
  `,
  styles: `
    section {
      margin-bottom: var(--zv-space-4);
      padding: var(--zv-space-4);
      background: var(--zv-surface);
      border: 1px solid var(--zv-line);
      border-radius: var(--zv-radius);
    }

    h2 {
      margin-bottom: var(--zv-space-3);
      color: var(--zv-text-soft);
      font-size: var(--zv-text-small);
    }
  `,
})
export class GalleryStateComponent {
  readonly name = input.required<string>();
}
