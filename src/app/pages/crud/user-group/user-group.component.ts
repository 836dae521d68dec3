/*
 * Shows the register of user groups with a form tab for the open record and, once a stored record
 * is being changed, a second tab that assigns users to the group. One register object feeds the
 * page, the form and the assignment, so all of them work on the same record. A tab reports its own
 * unsent input and tells its part when it is chosen.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RegisterFormComponent } from '@lists/register-form.component';
import { RegisterPageComponent } from '@lists/register-page.component';
import { TabComponent } from '@shared/tabs/tab.component';
import { TabsComponent } from '@shared/tabs/tabs.component';
import { assignmentTabs } from '../assignment/assignment-tabs';
import { AssignmentComponent } from '../assignment/assignment.component';
import { groupUsers } from '../assignment/kinds';
import { userGroupRegister } from './user-group';

@Component({
  selector: '[user-group]',
  imports: [AssignmentComponent, RegisterFormComponent, RegisterPageComponent, TabComponent, TabsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <register-page [register]="register">
      <ng-template #record>
        <tes-tabs hideSingle>
          <tes-tab
            name="group"
            label="CRUD.USER_GROUP.SHORT_TITLE"
            [unsaved]="register.form.unsent()"
            (chosen)="register.reveal()"
          >
            <register-form [register]="register" />
          </tes-tab>
          @if (register.purpose() === 'change') {
            <tes-tab name="users" label="CRUD.USER_GROUP.USERS" [unsaved]="members.unsaved()" (chosen)="members.show()">
              <assignment-lists [assignment]="members" />
            </tes-tab>
          }
        </tes-tabs>
      </ng-template>
    </register-page>
  `,
})
export class UserGroupComponent {
  protected readonly register = userGroupRegister();
  /**
   * Must stay below `register`, because class fields are initialised in the order in which they
   * are written. Only one kind is passed in, so the first entry is the one to take.
   */
  protected readonly members = assignmentTabs(this.register, [groupUsers(this.register.list.screen)])[0];
}
