/*
 * Lists the pages of the gallery as lazy routes in four groups. The gallery routes flatten the
 * groups into siblings, and the gallery component reads the same groups, so a page added here
 * reaches both. The import runs when its route is first opened, and the router takes the default
 * export of the module.
 */
import { Routes } from '@angular/router';

/** One line for each page. A page is the default export of its file; its title is its name in the list. */
const messagesAndDialogs: Routes = [
  { path: 'alert', title: 'Alert panel and toasts', loadComponent: () => import('./alert.page') },
  { path: 'hint', title: 'Help text', loadComponent: () => import('./hint.page') },
  { path: 'modal', title: 'Dialog', loadComponent: () => import('./modal.page') },
  { path: 'confirmation', title: 'Confirmation', loadComponent: () => import('./confirmation.page') },
  { path: 'page-title', title: 'Page title', loadComponent: () => import('./page-title.page') },
  { path: 'panel', title: 'Panel', loadComponent: () => import('./panel.page') },
  { path: 'loading', title: 'Loading sign', loadComponent: () => import('./loading.page') },
  { path: 'progress', title: 'Progress and download', loadComponent: () => import('./progress.page') },
  { path: 'wizard', title: 'Wizard', loadComponent: () => import('./wizard.page') },
  { path: 'tabs', title: 'Tabs and switch', loadComponent: () => import('./tabs.page') },
  { path: 'look', title: 'Colours and type', loadComponent: () => import('./look.page') },
  { path: 'note', title: 'Note', loadComponent: () => import('./note.page') },
];

/**
 * A path must be unique across all four arrays, not only within its own. The first match wins, so
 * a second 'form' in a later group would not be reached.
 */
const formFields: Routes = [
  { path: 'field', title: 'Field and label', loadComponent: () => import('./field.page') },
  { path: 'form', title: 'Form from a definition', loadComponent: () => import('./form.page') },
  { path: 'date-fields', title: 'Date fields', loadComponent: () => import('./date-fields.page') },
  { path: 'file-upload', title: 'File upload', loadComponent: () => import('./file-upload.page') },
  { path: 'mask', title: 'Input mask', loadComponent: () => import('./mask.page') },
  { path: 'select', title: 'Select box', loadComponent: () => import('./select.page') },
];

/**
 * The import paths stay literal strings, because the bundler needs them to split off a chunk for
 * each page.
 */
const listsAndCharts: Routes = [
  { path: 'table', title: 'Table', loadComponent: () => import('./table.page') },
  { path: 'list', title: 'List', loadComponent: () => import('./list.page') },
  { path: 'figures', title: 'Table of figures', loadComponent: () => import('./figures.page') },
  { path: 'history', title: 'History, people and actions', loadComponent: () => import('./history.page') },
  { path: 'own-table', title: 'Table of its own', loadComponent: () => import('./own-table.page') },
  { path: 'chart', title: 'Chart', loadComponent: () => import('./chart.page') },
  { path: 'speed', title: 'Large lists', loadComponent: () => import('./speed.page') },
  { path: 'quick-filter', title: 'Quick filter', loadComponent: () => import('./quick-filter.page') },
];

/**
 * Both pages deal with spreadsheets, one for each direction.
 */
const files: Routes = [
  { path: 'export', title: 'Spreadsheet and PDF', loadComponent: () => import('./export.page') },
  { path: 'import', title: 'Spreadsheet import', loadComponent: () => import('./import.page') },
];

/**
 * The name is a heading and no part of an address: 'Files' does not occur in the path of 'export'.
 * A group without pages may stand here, as the gallery component leaves it out and flattening adds
 * nothing for it.
 */
export const groups: readonly { name: string; pages: Routes }[] = [
  { name: 'Messages and dialogs', pages: messagesAndDialogs },
  { name: 'Form fields', pages: formFields },
  { name: 'Lists and charts', pages: listsAndCharts },
  { name: 'Files', pages: files },
];
