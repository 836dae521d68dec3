import { FilterPanelComponent } from '@lists/filter-panel.component';
import { ListResultComponent } from '@lists/list-result.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';

/** The four components of a list screen, for templates that put something of their own between them. */
export const LIST_PARTS = [AlertPanelComponent, FilterPanelComponent, ListResultComponent, PageTitleComponent] as const;
