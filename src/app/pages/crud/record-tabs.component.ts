/*
 * Shows a register in which a record's form and its assignments are tabs side by side. The route
 * supplies the definition, from which the component creates the register first and then one
 * `Assignment` for each further tab. They all share the screen of the register's list and follow
 * the record that the register has open. The assignment tabs appear only while a stored record is
 * being changed. After an assignment is saved, the register decides with the state of the form and
 * the other tabs whether the record may be closed.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Screen } from '@core/screen/screen';
import { TextKey } from '@core/texts/dictionaries';
import { Register } from '@lists/register';
import { RegisterFormComponent } from '@lists/register-form.component';
import { RegisterPageComponent } from '@lists/register-page.component';
import { TabComponent } from '@shared/tabs/tab.component';
import { TabsComponent } from '@shared/tabs/tabs.component';
import { Assignment, AssignmentKind } from './assignment/assignment';
import { AssignmentComponent } from './assignment/assignment.component';

interface Tab {
  id: string;
  label: TextKey;
}

/** A register whose stored records have a tab for their form, and others for what is assigned to them. */
export interface TabbedRegister<F extends object, R extends object, E extends object> {
  /**
   * A function, so that each screen gets a register of its own; `kind` below likewise receives the
   * screen of that register.
   */
  create: () => Register<F, R, E>;
  form: Tab;
  assignments: readonly (Tab & { kind: (screen: Screen) => AssignmentKind })[];
}

/** The screen of the `TabbedRegister` that its route names. */
@Component({
  selector: 'record-tabs',
  imports: [AssignmentComponent, RegisterFormComponent, RegisterPageComponent, TabComponent, TabsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <register-page [register]="register">
      <ng-template #record>
        <tes-tabs hideSingle>
          <tes-tab
            [id]="definition.form.id"
            [name]="definition.form.id"
            [label]="definition.form.label"
            [unsaved]="register.form.unsent()"
            (chosen)="register.reveal()"
          >
            <register-form [register]="register" />
          </tes-tab>
          @if (register.purpose() === 'change') {
            @for (tab of tabs; track tab) {
              <tes-tab
                [id]="tab.id"
                [name]="tab.id"
                [label]="tab.label"
                [unsaved]="tab.assignment.unsaved()"
                (chosen)="tab.assignment.show()"
              >
                <assignment-lists [assignment]="tab.assignment" />
              </tes-tab>
            }
          }
        </tes-tabs>
      </ng-template>
    </register-page>
  `,
})
export class RecordTabsComponent<F extends object, R extends object, E extends object> {
  /**
   * The route data holds a function that returns the definition. It is read once from the
   * snapshot, so later changes of the route data have no effect on this instance.
   */
  protected readonly definition: TabbedRegister<F, R, E> = inject(ActivatedRoute).snapshot.data['definition']();
  protected readonly register = this.definition.create();
  /**
   * Has to stay below `register`: fields are initialized in their order, and `assign` already uses
   * the register.
   */
  protected readonly tabs = this.definition.assignments.map((tab) => ({ ...tab, assignment: this.assign(tab.kind) }));

  constructor() {
    this.register.tabs.set(this.tabs.map(({ assignment }) => assignment));
  }

  /** Saving an assignment closes the form, unless the form or another tab holds unsaved work. */
  private assign(kind: (screen: Screen) => AssignmentKind): Assignment {
    const { register } = this;
    const { screen } = register.list;
    // The callbacks below get the opening back from `Assignment` and cast it to this type. That
    // holds because the register's own `opening` is what was handed over.
    type Opening = NonNullable<ReturnType<typeof register.opening>>;
    return new Assignment(kind(screen), {
      screen,
      opening: register.opening,
      // The id of the open record, to which the assignments belong. Without a row the result is
      // NaN, not 0, so it can't be confused with the id of any record.
      owner: (opening) => Number((opening as Opening).row?.[register.definition.key]),
      // The second argument is true if there is unsaved work, in the form or in a tab, and then
      // keeps the record open.
      saved: (opening) => register.finish(opening as Opening, register.edited() || register.holdsUnsavedTab()),
      gone: (opening) => register.verify(opening as Opening),
    });
  }
}
