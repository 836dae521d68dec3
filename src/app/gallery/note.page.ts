/*
 * Shows two notes with the same picture. The first has markup, a creation time, a link and a
 * button placed inside it; the second has plain text and no creation time.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoteViewComponent } from '@shared/note-view/note-view.component';
import { GalleryStateComponent } from './state.component';

/**
 * The SVG must be encoded, because the # of its fill colour would otherwise end the data and begin
 * a fragment.
 */
const picture = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="640" height="200"><rect width="640" height="200" fill="#1d5fa6"/></svg>',
)}`;

@Component({
  imports: [GalleryStateComponent, NoteViewComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Note</h1>
    <gallery-state name="With a control and a picture that leads somewhere">
      <note-view title="Maintenance on Sunday" [created]="now" [text]="markup" [picture]="picture" [link]="link">
        <button type="button" class="btn btn-outline-primary btn-sm">Mark as Unread</button>
      </note-view>
    </gallery-state>
    <gallery-state name="Plain text with line breaks, a picture alone">
      <note-view title="Your request was decided" [text]="text" [picture]="picture" link="javascript:alert(1)" />
    </gallery-state>
  `,
})
export default class NotePage {
  /**
   * Taken once, when the page is created, and kept as ISO text.
   */
  protected readonly now = new Date().toISOString();
  protected readonly link = 'https://news.example.com';
  protected readonly picture = picture;
  protected readonly markup = '<p>The portal is away <b>from 6:00 to 8:00</b>.</p><script>alert(1)</script>';
  protected readonly text = 'First line\nSecond line';
}
