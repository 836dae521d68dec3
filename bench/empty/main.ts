// The smallest possible Angular page. The portal's start-up is compared with it.
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';

@Component({
  selector: 'app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form><input type="password" aria-label="Password" /></form>',
})
class EmptyComponent {}

bootstrapApplication(EmptyComponent);
