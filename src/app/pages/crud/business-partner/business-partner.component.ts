/*
 * Shows the register of business partners and adds an editor for addresses to its form. The form's
 * values hold both the list of addresses and the fields of the one being edited. Opening an
 * address fills these fields, keeping it puts them back into the list, and cancelling closes them.
 * All three end in `change`, which sets the values and then moves the focus. The buttons for this
 * change the form and don't send the partner to the backend.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, Injector } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { focusField } from '@core/values/page';
import { OwnFieldDirective } from '@forms/own-field.directive';
import { Register } from '@lists/register';
import { RegisterPageComponent } from '@lists/register-page.component';
import { TableSettings } from '@shared/table/table-settings';
import { TableComponent } from '@shared/table/table.component';
import { AddressFields } from '../address/address-fields';
import { PartnerLocation } from '../data/places';
import { partner, partners, Partners } from './business-partner';
import { closeAddress, keepAddress, openAddress, PartnerForm } from './partner-record';

const ADDRESS = 'CRUD.BUSINESS_PARTNER.ADDRESS';

/**
 * Empty lines are left out: 'Main St 1', null and 'Floor 2' give 'Main St 1 Floor 2'. A row
 * without a location gives an empty text.
 */
const summary = ({ C_Location: at }: PartnerLocation): string =>
  [at?.Address1, at?.Address2, at?.Address3, at?.Address4].filter(Boolean).join(' ');

@Component({
  selector: '[business-partner]',
  imports: [OwnFieldDirective, RegisterPageComponent, TableComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <register-page [register]="register" />
    <ng-template ownField="address-list" [form]="form">
      <tes-table [data]="locations()" [settings]="table" (clickFunction)="open(locations().indexOf($event))">
        <button
          type="button"
          id="address-create"
          class="btn btn-outline-primary btn-sm"
          (click)="open(locations().length)"
        >
          {{ 'APP.CREATE' | translate }}
        </button>
      </tes-table>
    </ng-template>
    <ng-template ownField="address-buttons" [form]="form">
      <div id="address-buttons" role="group" [attr.aria-label]="'CRUD.BUSINESS_PARTNER.ADDRESS.TITLE' | translate">
        <button type="button" class="btn btn-outline-primary btn-sm" (click)="keep()">
          {{ 'APP.SAVE' | translate }}
        </button>
        <button type="button" class="btn btn-secondary btn-sm" (click)="cancel()">
          {{ 'APP.CANCEL' | translate }}
        </button>
      </div>
    </ng-template>
  `,
  styles: `
    #address-buttons {
      display: flex;
      gap: var(--zv-space-2);
      padding-bottom: var(--zv-space-4);
      border-bottom: 1px solid var(--zv-line);
    }
  `,
})
export class BusinessPartnerComponent {
  private readonly injector = inject(Injector);
  /**
   * Set by the `record` callback below, hence the `!`. The table and `open` read it, so they
   * depend on the register having called `record` before.
   */
  private address!: AddressFields;

  protected readonly register: Partners = new Register((list) => ({
    ...partners(list),
    record: (register) => {
      // Form and purpose are passed as functions, so that the address fields read the current ones
      // when they need them, not those at the time of creation.
      this.address = new AddressFields(
        list.screen,
        () => register.form,
        () => register.purpose() === 'create',
      );
      return partner(register, this.address);
    },
  }));
  protected readonly form = this.register.form;
  protected readonly locations = computed(() => this.form.values().C_BPartner_Locations);
  /**
   * The country is looked up when a row is drawn, since the address itself contains only its id.
   */
  protected readonly table: TableSettings<PartnerLocation> = {
    columns: [
      { caption: `${ADDRESS}.TITLE`, value: summary },
      { caption: `${ADDRESS}.ZIPCODE`, value: (row) => row.C_Location?.Postal },
      { caption: `${ADDRESS}.COUNTRY`, value: (row) => this.address.countries.textOf(row.C_Location?.C_Country_ID) },
    ],
    pages: false,
    search: false,
  };

  /**
   * `place` is an index in the list of addresses. The button for a new one passes the length: with
   * two addresses that is 2, one past the last. A clicked row is found by `indexOf`, so the table
   * has to hand back the same object that it was given.
   */
  protected open(place: number): void {
    // The address can't be filled in without the list of countries, so this loads it again.
    if (this.address.countries.failed()) this.register.reveal();
    this.change(openAddress(this.form.values(), place, this.address.usualCountry()), 'bpartner-address-country');
  }

  protected keep(): void {
    // Separates the changed list from the values that close the fields: the list is entered into
    // the form, the others are set by `change`.
    const { C_BPartner_Locations: locations, ...closed } = keepAddress(this.form.values());
    this.form.enter('C_BPartner_Locations', locations);
    this.change(closed, 'address-create');
  }

  /**
   * The list isn't touched here, so an address that was being edited keeps its former values and a
   * new one isn't added.
   */
  protected cancel(): void {
    this.change(closeAddress(), 'address-create');
  }

  /**
   * The list of addresses and the fields replace each other, which removes the focused element. So the focus is set to the
   * given field.
   */
  private change(values: Partial<PartnerForm>, focus: string): void {
    this.form.goOn();
    this.form.set(values);
    // The field to focus appears only once the new values are drawn. The injector is passed
    // because this runs in an event handler, outside an injection context.
    afterNextRender(() => focusField(focus), { injector: this.injector });
  }
}
