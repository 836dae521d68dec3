import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { BackHeaderComponent } from '@lists/back-header.component';
import { FilterPanelComponent } from '@lists/filter-panel.component';
import { ListResultComponent } from '@lists/list-result.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { TableComponent } from '@shared/table/table.component';
import { BankOfHours, periodTable } from './bank-of-hours';
import { OverActivityFormComponent } from './over-activity-form.component';

@Component({
  selector: '[over-activity]',
  imports: [
    AlertPanelComponent,
    BackHeaderComponent,
    FilterPanelComponent,
    ListResultComponent,
    LoadingComponent,
    OverActivityFormComponent,
    PageTitleComponent,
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
