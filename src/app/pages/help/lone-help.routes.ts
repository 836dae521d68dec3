/*
 * Nests the shared help routes under a pathless parent, whose component supplies a lone page and
 * the outlet. The empty path adds nothing to the addresses, so the pages keep those from
 * `help.routes`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterOutlet, Routes } from '@angular/router';
import { LonePageComponent } from '@shared/lone-page/lone-page.component';
import { routes as pages } from './help.routes';

@Component({
  selector: 'lone-help',
  imports: [LonePageComponent, RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <lone-page>
      <div><router-outlet /></div>
    </lone-page>
  `,
  styles: `
    div {
      width: min(60rem, 100%);
    }
  `,
})
class LoneHelpComponent {}

/** The help pages without the layout around them. */
export const routes: Routes = [{ path: '', component: LoneHelpComponent, children: pages }];
