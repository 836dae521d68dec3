/*
 * Lays two native range inputs over each other, one for each end of the range. Dragging a handle
 * runs `move`, which limits the value and stores it in `low` or `high`, from where the numbers at
 * the sides are shown. The pair is emitted on the later `change` event, so a parent doesn't hear
 * of the steps in between.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';

/** A slider with two handles for a range. Emits the range when the user releases a handle. */
@Component({
  selector: 'tes-range-slider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <output>{{ low() }}</output>
    <div>
      @for (end of ends; track end) {
        <input
          #handle
          type="range"
          step="1"
          [attr.aria-label]="end === low ? 'Min' : 'Max'"
          [min]="min()"
          [max]="max()"
          [value]="end()"
          (input)="move(end, handle)"
          (change)="range.emit([low(), high()])"
        />
      }
    </div>
    <output>{{ high() }}</output>
  `,
  styles: `
    :host {
      --handle: var(--zv-primary);
      display: flex;
      justify-content: center;
      align-items: center;
      gap: var(--zv-space-2);
      font-size: var(--zv-text-small);
    }

    div {
      position: relative;
      width: min(16rem, 60%);
      height: 1.5rem;
      background: linear-gradient(var(--zv-field-line), var(--zv-field-line)) center / 100% 2px no-repeat;
      forced-color-adjust: none;
    }

    // In forced-colors mode, the browser only draws the system's colours.
    @media (forced-colors: active) {
      :host {
        --handle: ButtonText;
      }
    }

    // Two inputs lie on top of each other, so only their handles may react to the pointer.
    input {
      position: absolute;
      width: 100%;
      height: 100%;
      margin: 0;
      appearance: none;
      background: none;
      pointer-events: none;
    }

    input::-webkit-slider-thumb {
      width: 1.1rem;
      height: 1.1rem;
      appearance: none;
      background: var(--handle);
      border-radius: 50%;
      pointer-events: auto;
    }

    input::-moz-range-thumb {
      width: 1.1rem;
      height: 1.1rem;
      background: var(--handle);
      border: 0;
      border-radius: 50%;
      pointer-events: auto;
    }
  `,
})
export class RangeSliderComponent {
  readonly min = input(0);
  readonly max = input(100);
  readonly range = output<readonly [number, number]>();

  /**
   * Returns to the bound when `min` changes, as `high` does for `max`. Such a reset isn't emitted.
   */
  protected readonly low = linkedSignal(() => this.min());
  protected readonly high = linkedSignal(() => this.max());
  /**
   * Holds the signals themselves, not their values, so the template can track them, compare them
   * with `low` and pass them to `move`.
   */
  protected readonly ends = [this.low, this.high];

  /** Prevents the handles from passing each other. */
  protected move(end: typeof this.low, handle: HTMLInputElement): void {
    const value = Number(handle.value);
    // With a range of 20 to 60, dragging the lower handle to 75 stores 60. The handles may meet on
    // the same value.
    end.set(end === this.low ? Math.min(value, this.high()) : Math.max(value, this.low()));
    // Needed when the limited value equals the stored one: the signal then doesn't change, the
    // binding doesn't update, and the handle would stay where it was dragged.
    handle.value = String(end());
  }
}
