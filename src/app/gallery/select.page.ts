import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, signal, viewChild } from '@angular/core';
import { SelectComponent } from '@shared/select/select.component';
import { GalleryStateComponent } from './state.component';

const cities = ['Porto', 'Braga', 'Lisbon', 'São Paulo', 'Bogotá', 'Medellín', 'Recife'].map((name, i) => ({
  id: i + 1,
  name,
  country: i < 3 ? 'Portugal' : 'Americas',
}));

@Component({
  selector: 'gallery-select',
  imports: [GalleryStateComponent, JsonPipe, SelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './select.page.html',
})
export default class SelectPage {
  protected readonly cities = cities;
  protected readonly people = Array.from({ length: 5000 }, (_, i) => ({
    id: i,
    name: `${['Ana', 'Bruno', 'Carla', 'Diego', 'Elena'][i % 5]} ${['da Silva', 'García', 'Müller'][i % 3]} ${i}`,
  }));
  protected readonly long = [
    { id: 1, name: 'Consulting and support for the northern business units, with travel and a much longer name' },
    { id: 2, name: 'Short' },
  ];

  protected readonly city = signal<unknown>(2);
  protected readonly person = signal<unknown>('');
  protected readonly several = signal<unknown>([1, 4]);
  protected readonly free = signal<unknown>([]);
  protected readonly suggested = signal<unknown>(null);
  protected readonly looked = signal<unknown>(null);
  protected readonly reports = signal(0);

  private readonly advanced = viewChild.required<SelectComponent>('advanced');

  /** As a screen does it: one match is taken, otherwise the dialog shows what there is. */
  protected look(text: unknown): void {
    this.looked.set(text);
    if (text) this.advanced().advancedModalToggle(true);
  }

  protected take(name: string): void {
    this.looked.set(name);
  }
}
