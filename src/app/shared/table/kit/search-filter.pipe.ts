import { Pipe, PipeTransform } from '@angular/core';
import { searchRows } from '../search';
import { TableRow } from '../table-column';

/** `rows() | searchFilter: text()` keeps the rows that contain the text in any field, ignoring case. */
@Pipe({ name: 'searchFilter' })
export class SearchFilterPipe implements PipeTransform {
  transform<R extends TableRow>(rows: readonly R[] | null | undefined, text: string | null | undefined): readonly R[] {
    return searchRows(rows, text);
  }
}
