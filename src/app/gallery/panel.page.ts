/*
 * Shows the widget panel in its variants, without any state or logic of its own. Each section
 * carries the widget attribute and holds a tes-header and a body; what folding and closing do is
 * left to the two imported parts. The first group sits in ordinary columns, the second in a
 * panel-grid where two halves share a row.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';

/**
 * Attributes such as collapsed and close are written bare, so they are fixed in the template and
 * the class stays empty. The second column holds a single panel, which makes it the place to see
 * what closing does to a column. In the grid, the halves carry the class half and the last panel
 * carries none.
 */
@Component({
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
    <h2>A dashboard's grid</h2>
    <div class="panel-grid">
      <section widget class="half" aria-label="Left half">
        <tes-header title="Left half" helpLink="https://example.com/help" close />
        <div class="widget-body">Its help mark is a link.</div>
      </section>
      <section widget class="half" aria-label="Right half">
        <tes-header title="Right half" close>
          <img beforeTitle src="assets/img/avatar.png" alt="" height="40" />
          <div>A line below the title</div>
        </tes-header>
        <div class="widget-body">It takes the room of a neighbour that is closed.</div>
      </section>
      <section widget aria-label="Whole row">
        <tes-header title="Whole row" close />
        <div class="widget-body">Panels take a whole row unless they say otherwise.</div>
      </section>
    </div>
  `,
})
export default class PanelPage {}
