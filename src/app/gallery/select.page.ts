/*
 * Supplies the select page with its option lists and one signal for each choice. The lists are
 * fixed; the signals start with different kinds of value, from an id to null, an empty string and
 * arrays. Besides that, it plays the part of a screen that looks a city up by text: look() decides
 * between taking a match and opening the dialog, and take() finishes both ways.
 */
import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, signal, viewChild } from '@angular/core';
import { SelectComponent } from '@shared/select/select.component';
import { GalleryStateComponent } from './state.component';

const cities = ['Porto', 'Braga', 'Lisbon', 'São Paulo', 'Bogotá', 'Medellín', 'Recife', 'Novo Porto'].map(
  (name, i) => ({
    id: i + 1,
    name,
    country: i < 3 ? 'Portugal' : 'Americas',
  }),
);

@Component({
  imports: [GalleryStateComponent, JsonPipe, SelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './select.page.html',
})
export default class SelectPage {
  protected readonly cities = cities;
  /**
   * The number at the end keeps the 5,000 names apart, as first and last names repeat every 15
   * entries. Entry 7 is "Carla García 7".
   */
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
  protected readonly birthplace = signal<unknown>('');
  protected readonly several = signal<unknown>([1, 4]);
  protected readonly free = signal<unknown>([]);
  protected readonly suggested = signal<unknown>(null);
  protected readonly late = signal<unknown[]>([]);
  protected readonly town = signal<unknown>(null);
  protected readonly looked = signal<unknown>(null);

  /**
   * Can only be read once the view exists; before that a required query throws.
   */
  private readonly advanced = viewChild.required<SelectComponent>('advanced');

  /** As a screen does it: one match is taken, otherwise the dialog shows what there is. */
  protected look(text: string | false | undefined): void {
    if (text === false) return this.looked.set(null);
    // Case and accents count. "Braga" finds one city and is taken, "Porto" also finds "Novo Porto"
    // and opens the dialog, and an empty text matches nothing and opens it too.
    const found = cities.filter(({ name }) => text && name.includes(text));
    if (found.length === 1) this.take(found[0].name);
    else this.advanced().advancedModalToggle(true);
  }

  protected take(name: string): void {
    this.looked.set(name);
    this.advanced().restore();
    this.advanced().advancedModalToggle(false);
  }
}
