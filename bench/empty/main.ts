// The least that an Angular page can be: what the portal's start-up is compared with.
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';

@Component({
  selector: 'app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<form><input type="password" aria-label="Password" /></form>',
})
class EmptyComponent {}

bootstrapApplication(EmptyComponent);
