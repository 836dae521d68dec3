/*
 * Shows progress bars in several sizes and values, an upload that can be started by hand, and two
 * download buttons. The upload goes through the screen object, which sends the request, gives the
 * loading flag that disables the button and holds the messages for the alert. The download buttons
 * only change a counter, so a click is visible without any real file.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { UploadService } from '@core/backend/upload.service';
import { injectScreen } from '@core/screen/screen';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { DownloadComponent } from '@shared/download/download.component';
import { ProgressBarComponent } from '@shared/progress-bar/progress-bar.component';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [AlertPanelComponent, DownloadComponent, GalleryStateComponent, ProgressBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Progress bar and download button</h1>
    <gallery-state name="Sizes">
      <tes-progress-bar class="d-block mb-3" type="small" [value]="45" showLabel />
      <tes-progress-bar class="d-block mb-3" type="medium" value="33.5" showLabel color="#1a7a48" />
      <tes-progress-bar
        class="d-block"
        type="large"
        [value]="130"
        showLabel
        color="#b3261e"
        popoverText="More than was planned"
      />
    </gallery-state>
    <gallery-state name="Nothing yet"><tes-progress-bar type="medium" [value]="null" /></gallery-state>
    <gallery-state name="Upload">
      <tes-alert [screen]="screen" />
      <tes-progress-bar />
      <button type="button" class="btn btn-primary" [disabled]="screen.loading()" (click)="upload()">Send 10 MB</button>
    </gallery-state>
    <gallery-state name="Download">
      <tes-download (download)="count.set(count() + 1)" />
      <tes-download class="ms-2" label="APP.MORE" [popover]="'A PDF for printing'" (download)="count.set(0)" />
      <output class="d-block mt-2">{{ count() }}</output>
    </gallery-state>
  `,
})
export default class ProgressPage {
  private readonly uploads = inject(UploadService);
  protected readonly screen = injectScreen();
  /**
   * The first download button adds one and the second sets it back to 0.
   */
  protected readonly count = signal(0);

  /**
   * Builds the content at the click, not with the page. Base64 turns 3 bytes into 4 characters, so
   * 7,500,000 letters become 10,000,000 characters without padding, the 10 MB of the button.
   */
  protected upload(): void {
    const file = { Attachment_Name: 'big.txt', Attachment_Data: btoa('x'.repeat(7_500_000)) };
    const request = this.uploads.sendAttachments('POST', 'Attachments', file);
    // The callback replaces the list of messages instead of adding to it, so repeated uploads
    // leave one message.
    this.screen.send('upload', request, () => this.screen.msgs.set([{ type: 'I', text: 'Stored.' }]));
  }
}
