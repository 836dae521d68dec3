/*
 * Shows tabs and switches whose events write into three signals, which the template reads back.
 * One group counts how often a tab is chosen, another adds a tab while a switch is on, and the
 * last lets switches ask for a change that the page doesn't grant.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { SwitchComponent } from '@shared/switch/switch.component';
import { TabComponent } from '@shared/tabs/tab.component';
import { TabsComponent } from '@shared/tabs/tabs.component';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [GalleryStateComponent, SwitchComponent, TabComponent, TabsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Tabs and switch</h1>
    <gallery-state name="Three tabs">
      <tes-tabs>
        <tes-tab name="account" label="Account"><input class="form-control" aria-label="Name" /></tes-tab>
        <tes-tab name="groups" label="Groups" (chosen)="reads.set(reads() + 1)">Groups read: {{ reads() }}</tes-tab>
        <tes-tab name="roles" label="Roles">No roles.</tes-tab>
      </tes-tabs>
    </gallery-state>
    <gallery-state name="Tabs for a stored record only">
      <tes-tabs hideSingle>
        <tes-tab name="group" [label]="stored() ? 'Group' : 'New group'">
          <label for="stored" class="me-2">Stored</label>
          <tes-switch id="stored" label="Stored" [checked]="stored()" (switched)="stored.set($event)" />
        </tes-tab>
        @if (stored()) {
          <tes-tab name="users" label="Users">No users.</tes-tab>
        }
      </tes-tabs>
    </gallery-state>
    <gallery-state name="Switches: refused, locked on, locked off">
      <tes-switch class="me-3" label="Refused" checked (switched)="asked.set('Asked for ' + $event)" />
      <tes-switch class="me-3" label="Locked on" checked locked (switched)="asked.set('A locked one asked')" />
      <tes-switch label="Locked off" locked />
      <output class="d-block">{{ asked() }}</output>
    </gallery-state>
  `,
})
export default class TabsPage {
  /**
   * Goes up with each chosen event of the Groups tab, so a tab that reports twice would show here.
   */
  protected readonly reads = signal(0);
  /**
   * Drives three things at once: the switch, the label of the first tab and whether the Users tab
   * exists. Starting with false leaves a single tab, the case for hideSingle.
   */
  protected readonly stored = signal(false);
  /**
   * The refused switch writes its wish here, but its checked value is fixed in the template and
   * never follows.
   */
  protected readonly asked = signal('');
}
