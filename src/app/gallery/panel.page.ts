import { ChangeDetectionStrategy, Component } from '@angular/core';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';

@Component({
  selector: 'gallery-panel',
  imports: [WidgetDirective, WidgetHeaderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Panel</h1>
    <div class="content">
      <div class="row">
        <div class="col-md-6">
          <section widget aria-label="Open">
            <tes-header />
            <div class="widget-body">The panel of a screen's filters.</div>
          </section>
          <section widget collapsed aria-label="Folded">
            <tes-header title="SYSTEM.GENERAL" help="SYSTEM.DOWNLOAD.XLS" close />
            <div class="widget-body">What the header hides at first.</div>
          </section>
        </div>
        <div class="col-md-6">
          <section widget aria-label="Alone in its column">
            <tes-header title="A title that is so long that a phone has to break it into several lines" close />
            <div class="widget-body">Closing it takes the column away.</div>
          </section>
        </div>
      </div>
    </div>
  `,
})
export default class PanelPage {}
