/*
 * Shows the loading sign twice, once without a size and once with size 20; the class itself holds
 * nothing.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LoadingComponent } from '@shared/loading/loading.component';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [GalleryStateComponent, LoadingComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Loading sign</h1>
    <gallery-state name="Of a page"><tes-loading /></gallery-state>
    <gallery-state name="20 pixels"><tes-loading [size]="20" /></gallery-state>
  `,
})
export default class LoadingPage {}
