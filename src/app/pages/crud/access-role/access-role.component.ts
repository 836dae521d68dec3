/*
 * Shows a list of access roles that the server filters, sorts and pages, and the user assignment
 * of the role that is opened. Opening puts a copy of the row into `list.opened` and then shows the
 * assignment, which takes its role from there. A save closes that role and reloads the list. While
 * the assignment is busy, the filter and the way back are held.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { BackHeaderComponent } from '@lists/back-header.component';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { PAGE_SIZES } from '@shared/table/table-settings';
import { Assignment } from '../assignment/assignment';
import { AssignmentComponent } from '../assignment/assignment.component';
import { roleUsers } from '../assignment/kinds';
import { activeColumn, activeFilter, nameFilter, pagedList } from '../common-parts';
import { getRoles, Role } from '../data/roles';

/**
 * The cast widens the type that `typeof start` passes on to the list; without it, `active` could
 * hold nothing but null.
 */
const start = { name: '', description: '', active: null as string | null };

/** Assigns users to access roles. The roles themselves are maintained in the backend. */
@Component({
  selector: '[access-role]',
  imports: [LIST_PARTS, AssignmentComponent, BackHeaderComponent, HoldEntriesDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" [holdEntries]="users.busy()" />
    <list-result [list]="list">
      <ng-template #opened let-role>
        <back-header [held]="users.busy()" (back)="back()">
          <ng-container ngProjectAs="[title]">{{ 'CRUD.CHANGING' | translate }} {{ role.Name }}</ng-container>
        </back-header>
        <section class="panel">
          <assignment-lists [assignment]="users" />
        </section>
      </ng-template>
    </list-result>
  `,
})
export class AccessRoleComponent {
  protected readonly list: List<typeof start, Role> = new List<typeof start, Role>(() => ({
    ...pagedList,
    start,
    fields: [
      nameFilter,
      { kind: 'text', of: 'description', id: 'description-filter', label: 'CRUD.DESCRIPTION' },
      activeFilter(),
    ],
    request: getRoles,
    columns: [
      { caption: 'CRUD.NAME', field: 'Name' },
      { caption: 'CRUD.DESCRIPTION', field: 'Description' },
      activeColumn,
    ],
    rowKey: 'AD_Role_ID',
    sort: { by: 'server', field: 'Name', order: 'asc' },
    pages: { by: 'server', hits: 5, sizes: [5, ...PAGE_SIZES] },
    open: (role) => this.open(role),
  }));

  /**
   * Must stay below `list`: field initializers run in order, and this one reads `list.screen` and
   * `list.opened` at once.
   */
  protected readonly users = new Assignment(roleUsers(this.list.screen), {
    screen: this.list.screen,
    opening: this.list.opened,
    owner: (role) => (role as Role).AD_Role_ID,
    saved: (role) => {
      // Compares objects, not ids. If role 7 is saved, closed and opened again before the save
      // ends, the new copy differs from the saved one and stays open. The reload happens either
      // way.
      if (role === this.list.opened()) this.list.opened.set(null);
      this.list.reload();
    },
  });

  private open(role: Role): void {
    // A copy, because each opening needs an object of its own: a save from an earlier opening must not affect this one.
    this.list.opened.set({ ...role });
    // Comes after `opened` is set, because the assignment finds its role through that.
    this.users.show();
  }

  protected back(): void {
    this.list.screen.clear();
    this.list.opened.set(null);
  }
}
