/*
 * Shows the account page for internal users and gives it their register and the two assignments,
 * groups and roles, that work on the same register.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AccountPageComponent } from '../account/account-page.component';
import { assignmentTabs } from '../assignment/assignment-tabs';
import { userGroups, userRoles } from '../assignment/kinds';
import { internalUserRegister } from './user';

@Component({
  selector: '[user]',
  imports: [AccountPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<account-page [register]="register" [groups]="tabs[0]" [roles]="tabs[1]" />',
})
export class UserComponent {
  protected readonly register = internalUserRegister();
  /**
   * The template picks the tabs by position, so groups must stay first and roles second.
   */
  protected readonly tabs = assignmentTabs(this.register, [userGroups, userRoles]);
}
