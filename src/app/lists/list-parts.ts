import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { FilterPanelComponent } from './filter-panel.component';
import { ListResultComponent } from './list-result.component';

/** The four components of a list screen, for templates that put something of their own between them. */
export const LIST_PARTS = [AlertPanelComponent, FilterPanelComponent, ListResultComponent, PageTitleComponent] as const;

// Where this file is imported by its short path, Angular looks for the components themselves in it.
export { AlertPanelComponent, FilterPanelComponent, ListResultComponent, PageTitleComponent };
