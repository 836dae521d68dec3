import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { say } from '@forms/field-texts';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { RowPanelComponent } from '../row-table/row-panel.component';
import { RowTableComponent } from '../row-table/row-table.component';
import { environmentColumns, KitRows, userColumns } from './kit-rows';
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
  private readonly texts = inject(TextsService);

  protected readonly document = new DocumentForm(welcomeKit);
  protected readonly form = this.document.form;
  protected readonly kit = this.document.definition;
  protected readonly environmentColumns = environmentColumns((code) => this.kit.environments.textOf(code));
  protected readonly userColumns = userColumns;

  /** The error message about a panel's rows. */
  protected message(rows: keyof KitRows): string {
    return say(this.form.message(rows), this.texts);
  }
}
