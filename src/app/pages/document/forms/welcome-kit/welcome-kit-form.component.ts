import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { RowPanelComponent } from '../row-table/row-panel.component';
import { RowTableComponent } from '../row-table/row-table.component';
import { environmentColumns, userColumns } from './kit-rows';
import { RowEntryComponent } from './row-entry.component';
import { welcomeKit } from './welcome-kit';

@Component({
  selector: 'welcomekitform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent, RowEntryComponent, RowPanelComponent, RowTableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './welcome-kit-form.component.html',
})
export class WelcomeKitFormComponent {
  protected readonly document = new DocumentForm(welcomeKit);
  protected readonly form = this.document.form;
  protected readonly kit = this.document.definition;
  protected readonly environmentColumns = environmentColumns((code) => this.kit.environments.textOf(code));
  protected readonly userColumns = userColumns;
}
