/*
 * Connects the register of partner users with the page for accounts and adds the tabs for groups
 * and roles.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AccountPageComponent } from '../account/account-page.component';
import { assignmentTabs } from '../assignment/assignment-tabs';
import { userGroups, userRoles } from '../assignment/kinds';
import { partnerUserRegister } from './business-partner-user';

@Component({
  selector: '[business-partner-user]',
  imports: [AccountPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<account-page [register]="register" [groups]="tabs[0]" [roles]="tabs[1]" />',
})
export class BusinessPartnerUserComponent {
  protected readonly register = partnerUserRegister();
  /**
   * `register` has to be initialized first. The template takes the tabs by position, so the kinds
   * must stay in this order: groups, then roles.
   */
  protected readonly tabs = assignmentTabs(this.register, [userGroups, userRoles]);
}
