/*
 * Shows button styles, each filled and as a disabled outline, then headings, text, a link and
 * small type.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [GalleryStateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Colours and type</h1>
    <gallery-state name="Buttons">
      @for (kind of kinds; track kind) {
        <button type="button" class="btn btn-{{ kind }} me-2 mb-2">{{ kind }}</button>
        <button type="button" class="btn btn-outline-{{ kind }} me-2 mb-2" disabled>{{ kind }}</button>
      }
    </gallery-state>
    <gallery-state name="Type">
      <h1>Heading of a page</h1>
      <h2>Heading of a panel</h2>
      <p>Text of a page, with <a href="#/gallery">a link</a> and <b>bold words</b>.</p>
      <p class="text-secondary small mb-0">A remark in small type</p>
    </gallery-state>
  `,
})
export default class LookPage {
  /**
   * Each entry completes two class names, such as btn-light and btn-outline-light. It is also the
   * label and the track key, so entries must differ.
   */
  protected readonly kinds = ['primary', 'secondary', 'success', 'danger', 'warning', 'light'];
}
