// The unit tests run Angular's services without building them first, so they need its compiler. They also need a test bed that
// works without zone.js.
import '@angular/compiler';
import '@angular/localize/init';
import { getTestBed } from '@angular/core/testing';
import { BrowserTestingModule, platformBrowserTesting } from '@angular/platform-browser/testing';
import { afterEach } from 'vitest';

// On a machine with two cores there is only one worker. It runs all files in the same context, where the test bed may exist
// already.
if (!getTestBed().platform) getTestBed().initTestEnvironment(BrowserTestingModule, platformBrowserTesting());
// The simulated browser lacks this function, because it keeps no list of its requests.
performance.clearResourceTimings ??= () => undefined;
afterEach(() => getTestBed().resetTestingModule());
