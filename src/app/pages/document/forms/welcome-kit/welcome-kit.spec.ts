import { expect, it } from 'vitest';
import { documentTester } from '../testing';
import { Environment } from './kit-rows';
import { welcomeKit } from './welcome-kit';

const { open } = documentTester();

it.each<[string, Partial<Environment>, string[]]>([
  ['a system that was typed but not added', { ZVX_SysID: 'PRD' }, ['environments: NOT_ADDED']],
  ['a key whose field is hidden again', { ZVX_AbapKey: '123' }, []],
])('judges %s', async (_, typed, faults) => {
  const { document, judge } = await open(welcomeKit);
  document.definition.entries.environments.set(typed);
  expect(judge({ environments: [{} as Environment] }).faults).toEqual(faults);
});
