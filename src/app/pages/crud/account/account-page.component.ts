/*
 * Arranges an account as tabs inside a register page and works only on the register and the two
 * assignments that its parent passes in. The form is always present, while groups and roles appear
 * only when the register's purpose is "change". Choosing the form's tab calls `reveal()` on the
 * register; choosing another calls `show()` on its assignment. Each tab takes its unsaved mark
 * from its own source, so changes in one don't mark the others.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Register } from '@lists/register';
import { RegisterFormComponent } from '@lists/register-form.component';
import { RegisterPageComponent } from '@lists/register-page.component';
import { TabComponent } from '@shared/tabs/tab.component';
import { TabsComponent } from '@shared/tabs/tabs.component';
import { Assignment } from '../assignment/assignment';
import { AssignmentComponent } from '../assignment/assignment.component';

/** A screen for user accounts. Stored accounts have additional tabs for their groups and roles. */
@Component({
  selector: 'account-page',
  imports: [AssignmentComponent, RegisterFormComponent, RegisterPageComponent, TabComponent, TabsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <register-page [register]="register()">
      <ng-template #record>
        <tes-tabs hideSingle>
          <tes-tab
            name="user"
            id="user"
            label="CRUD.INTERNAL_USER.TITLE"
            [unsaved]="register().form.unsent()"
            (chosen)="register().reveal()"
          >
            <register-form [register]="register()" />
          </tes-tab>
          @if (register().purpose() === 'change') {
            <tes-tab
              name="groups"
              id="groups"
              label="CRUD.INTERNAL_USER.GROUPS.TITLE"
              [unsaved]="groups().unsaved()"
              (chosen)="groups().show()"
            >
              <assignment-lists [assignment]="groups()" />
            </tes-tab>
            <tes-tab
              name="roles"
              id="roles"
              label="CRUD.INTERNAL_USER.ACCESS_ROLES.TITLE"
              [unsaved]="roles().unsaved()"
              (chosen)="roles().show()"
            >
              <assignment-lists [assignment]="roles()" />
            </tes-tab>
          }
        </tes-tabs>
      </ng-template>
    </register-page>
  `,
})
export class AccountPageComponent<F extends object, R extends object, E extends object> {
  /**
   * Its `purpose()` decides whether the assignment tabs exist at all, so a register that switches
   * to "change" makes them appear without a new page.
   */
  readonly register = input.required<Register<F, R, E>>();
  /**
   * Required for a new account too, although its tab isn't rendered then: Angular demands the
   * input whatever the purpose is.
   */
  readonly groups = input.required<Assignment>();
  readonly roles = input.required<Assignment>();
}
