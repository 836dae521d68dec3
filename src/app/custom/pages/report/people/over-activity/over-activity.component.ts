import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { BackHeaderComponent } from '@lists/back-header.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { TableComponent } from '@shared/table/table.component';
import { LIST_PARTS } from '@lists/list-parts';
import { BankOfHours, periodTable } from './bank-of-hours';
import { OverActivityFormComponent } from './over-activity-form.component';

@Component({
  selector: '[over-activity]',
  imports: [
    LIST_PARTS,
    BackHeaderComponent,
    LoadingComponent,
    OverActivityFormComponent,
    TableComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './over-activity.component.html',
})
export class OverActivityComponent {
  protected readonly bank = new BankOfHours();
  protected readonly periodTable = periodTable;
}
