// Services are compiled in the test itself, so the compiler has to be there, and a test bed without zone.js.
import '@angular/compiler';
import '@angular/localize/init';
import { getTestBed } from '@angular/core/testing';
import { BrowserTestingModule, platformBrowserTesting } from '@angular/platform-browser/testing';
import { afterEach } from 'vitest';

// A single worker, as on a machine with two cores, runs all files in one context.
if (!getTestBed().platform) getTestBed().initTestEnvironment(BrowserTestingModule, platformBrowserTesting());
// The simulated page keeps no list of its requests.
performance.clearResourceTimings ??= () => undefined;
afterEach(() => getTestBed().resetTestingModule());
