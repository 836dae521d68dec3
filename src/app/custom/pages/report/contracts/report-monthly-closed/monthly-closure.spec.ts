/*
 * Checks the rights per role, the signs of the figures, the merging of own adjustments with what
 * is stored by now, and the whole screen against a fake backend. The merging tests call pure
 * functions and compare the body that would be sent. The screen tests create a MonthlyClosure,
 * call its methods and answer its requests one after the other, so the order of the answers in a
 * test is also the order in which the code must ask. Where a test expects no waiting request, it
 * proves that nothing more was sent.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { fakeBackend } from '@core/backend/testing-backend';
import { UnsentForms } from '@core/screen/unsent';
import { local } from '@core/storage/storage';
import { TextsService } from '@core/texts/texts.service';
import { valueOf } from '@shared/table/table-column';
import { changed, Entry, inserted, onTopOf, removed, storedEntry, toBody } from './adjustments';
import { closureColumns } from './closure-columns';
import { Closure } from './closure-requests';
import { rightsOf } from './closure-rights';
import { MonthlyClosure } from './monthly-closure';

/**
 * The other ids follow from the first: closure 55 has supplement 155 and contract 255, which the
 * expected bodies below repeat. The adjustment of 4 equals the value of `old` and the figure in
 * `record`, so by default the balance lacks nothing.
 */
const closure = (id: number, Closure_Status: string) =>
  ({
    ZVX_ContractClosureProcess_ID: id,
    Reference: String(id),
    C_Period_ID: 12,
    ZV_ContractSupplement_ID: id + 100,
    ZV_Contract_ID: id + 200,
    Closure_Status,
    Qty_Adjustment: 4,
  }) as Closure;
const old = { ID: 1, Value: 4, Type: 'A', Name: 'Credit' };
const late = { Value: -2.5, Name: 'Late ticket' };
/**
 * What `late` looks like once the backend has stored it: the same value and reason, but with an ID
 * of its own.
 */
const arrived = { ID: 2, Type: 'M', ...late };
/**
 * Holds a success message beside the error, so that a test can prove that the message is
 * suppressed.
 */
const refused = { errors: [{ message: 'No.' }], messages: [{ type: 'S', text: 'Done.' }] };

it.each([
  ['1000042', 'BU', 'confirms refuses'],
  ['1000042', 'DM', ''],
  ['1000027', 'DM', ''],
  ['1000058', 'DM', 'adjusts confirms'],
  ['1000074', 'DM', 'adjusts confirms'],
  ['1000074', 'BU', 'adjusts'],
  ['1000000', 'DM', 'adjusts'],
])('role %s at %s: %s', (role, status, expected) => {
  // The names come out in the order in which rightsOf lists them, so an expected text must read
  // 'adjusts confirms' and not the other way round.
  const rights = Object.entries(rightsOf(role, status)).filter(([, has]) => has);
  expect(rights.map(([name]) => name).join(' ')).toBe(expected);
});

// The consumption of -8 must appear as 8, while the balances -1 and -13 keep their sign. The 4 in
// the expected list is the Qty_Adjustment that `closure` fills in.
it('shows what was consumed without its minus, and balances with theirs', () => {
  const balances = { Qty_Previous_Balance: -1, Baseline: 20, Qty_Consumption: -8, Qty_Bank_Hour: 2, Qty_Result: -13 };
  const { statement } = closureColumns({ translateLabel: String } as unknown as TextsService);
  const figures = statement.filter(({ type }) => type === 'number');
  expect(figures.map((column) => valueOf(column, { ...closure(55, 'DM'), ...balances }))).toEqual([
    -1, 20, 8, 2, 4, -13,
  ]);
});

describe('adjustments', () => {
  // One stored adjustment and one that is new. In a body, a stored entry goes out with Action 'A'
  // whether changed or not, a new one with 'I', and a removed stored one with 'E'.
  const entries = inserted([storedEntry(old)], closure(55, 'DM'), late);
  const [first, second] = entries;
  const fresh = {
    ...late,
    Type: 'M',
    Action: 'I',
    Process_ID: 55,
    Period_ID: 12,
    Supplement_ID: 155,
    Contract_ID: 255,
  };
  const other = { Value: 9, Name: 'Other' };
  // The stored entry stays in this list although it is removed, because the backend has to be
  // told. The same list serves below as the save whose answer got lost.
  const sent = removed(entries, first);

  // A new entry that is removed leaves no trace in the body, since the backend has never known it.
  // The third case makes sure that a change hits the right entry while a removed one still stands
  // before it.
  it.each<[string, Entry[], object[]]>([
    ['inserted', entries, [{ ...old, Action: 'A' }, fresh]],
    ['a stored one changed', changed(entries, first, other), [{ ...old, ...other, Action: 'A' }, fresh]],
    [
      'one changed behind a removed one',
      changed(sent, second, other),
      [
        { ...old, Action: 'E' },
        { ...fresh, ...other },
      ],
    ],
    ['a new one removed', removed(entries, second), [{ ...old, Action: 'A' }]],
  ])('%s', (_, result, body) => expect(toBody(result)).toEqual(body));

  // Two rival changes of `old`, whose value is 4: `credit` is the colleague's 40, `rise` is the
  // user's own 9.
  const [credit, rise] = [
    { ...old, Value: 40 },
    { Value: 9, Name: 'Credit' },
  ];
  // The arguments are what is stored now, the user's entries, the closure, and optionally the
  // entries of a save whose outcome is unknown. A clash arises if both sides have touched the same
  // adjustment with different results. In 'a lost change that arrived, and was taken back since',
  // the stored 40 was the user's own, so going back to 4 is no clash. In the last case 9 was sent
  // but 40 is stored, so the 40 is somebody else's and stays.
  it.each<[string, Parameters<typeof onTopOf>, object[], clashes?: object[]]>([
    ['only theirs', [[credit], entries, closure(55, 'DM')], [{ ...credit, Action: 'A' }, fresh]],
    ['only mine', [[old], changed(entries, first, rise), closure(55, 'DM')], [{ ...old, ...rise, Action: 'A' }, fresh]],
    [
      'both',
      [[credit], changed(entries, first, rise), closure(55, 'DM')],
      [{ ...old, ...rise, Action: 'A' }, fresh],
      [{ before: old, now: credit }],
    ],
    ['both alike', [[credit], changed(entries, first, credit), closure(55, 'DM')], [{ ...credit, Action: 'A' }, fresh]],
    ['changed by them, removed by me', [[credit], sent, closure(55, 'DM')], [{ ID: 1, Action: 'E' }, fresh], [{}]],
    ['deleted by them', [[], entries, closure(55, 'DM')], [fresh]],
    ['deleted by both', [[], sent, closure(55, 'DM')], [fresh]],
    [
      'deleted by them, changed by me',
      [[], changed(entries, first, rise), closure(55, 'DM')],
      [{ ...fresh, ...rise }, fresh],
      [{ before: old }],
    ],
    ['inserted by them', [[old, arrived], [storedEntry(old)], closure(55, 'DM')], [old, arrived]],
    ['a lost save that did not arrive', [[old], sent, closure(55, 'DM'), sent], [{ ...old, Action: 'E' }, fresh]],
    ['a lost save that arrived', [[arrived], sent, closure(55, 'DM'), sent], [{ ...arrived, Action: 'A' }]],
    [
      '… and was changed since',
      [[arrived], changed(sent, second, other), closure(55, 'DM'), sent],
      [{ ...arrived, ...other, Action: 'A' }],
    ],
    [
      '… and was removed since',
      [[arrived], removed(sent, second), closure(55, 'DM'), sent],
      [{ ...arrived, Action: 'E' }],
    ],
    [
      'a lost change that arrived, and was taken back since',
      [[credit], entries, closure(55, 'DM'), changed(entries, first, credit)],
      [{ ...old, Action: 'A' }, fresh],
    ],
    [
      'a lost change that did not arrive, was taken back, and theirs since',
      [[credit], entries, closure(55, 'DM'), changed(entries, first, rise)],
      [{ ...credit, Action: 'A' }, fresh],
    ],
  ])('on top of what is stored now: %s', (_, given, body, clashes = []) => {
    const result = onTopOf(...given);
    // The comparison is partial: { ID: 1, Action: 'E' } leaves the value of a removed entry open,
    // and [{}] among the clashes demands exactly one without saying which.
    expect(toBody(result.entries)).toMatchObject(body);
    expect(result.entries.length).toBe(body.length);
    expect(result.clashes).toMatchObject(clashes);
  });

  // The stored entry with ID 2 was already known when the save was sent, so it cannot be the new
  // one, even with equal value and reason. The new one therefore still goes out with 'I'.
  it('does not take an older adjustment that reads the same for the one that was sent', () => {
    const twice = inserted([storedEntry(arrived)], closure(55, 'DM'), late);
    const { entries } = onTopOf([arrived], twice, closure(55, 'DM'), twice);
    expect(toBody(entries).map(({ Action }) => Action)).toEqual(['A', 'I']);
  });

  // The reverse case: the known entry had ID 1 and was removed, and what is stored now has ID 2.
  // That must be the new one after all, so a single entry remains and nothing is inserted twice.
  it('knows a new adjustment that reads like the one it replaces', () => {
    const stored = storedEntry({ ...arrived, ID: 1 } as typeof arrived);
    const replaced = removed(inserted([stored], closure(55, 'DM'), late), stored);
    const { entries } = onTopOf([arrived], replaced, closure(55, 'DM'), replaced);
    expect(toBody(entries)).toEqual([{ ...arrived, Action: 'A' }]);
  });
});

describe('the screen', () => {
  const backend = fakeBackend();
  const [LIST, ADJUSTMENTS] = ['ContractClosureProcess', 'ContractClosureAdjustment'];
  // Answers the reading of a single closure, whose fields have other names than those in the list.
  // A status or adjustment that differs from the list's row makes the statement read the list
  // again, as later tests show.
  const record = (id: number, ZVX_ClosureStatus: string) =>
    backend.answer(`ZVXContractClosureProcess(${id})`, {
      value: { ZVX_ContractClosureProcess_ID: id, ZVX_ClosureStatus, ZVX_QtyAdjustment: 4 },
    });
  // The method must be given, because adjustments are read and saved under the same entity name.
  const adjustments = (...Adjustments: object[]) => backend.answer(ADJUSTMENTS, { value: [{ Adjustments }] }, 'GET');
  // Returns the body of the request, not the answer, so that a test can check what was sent.
  const posted = async (entity: string, answer: object = {}) =>
    JSON.parse((await backend.answer(entity, answer, 'POST')).body);
  // Reduces a save to its actions in the order sent, such as ['E', 'I'].
  const saved = async (answer: object = {}) =>
    (await posted(ADJUSTMENTS, answer)).Adjustments.map(({ Action }: { Action: string }) => Action);

  /** Answers what is read before a decision on closure 55. */
  async function looked(status: string, figures: Partial<Closure> = {}) {
    await record(55, status);
    await backend.answer(LIST, { value: [{ Closures: [{ ...closure(55, status), ...figures }] }] });
  }

  // Brings the screen to a found list of two closures in period 12. The role has to be stored
  // before MonthlyClosure is created, which reads it once on construction.
  async function listed(role: string, status: string) {
    local.set('roleID', role);
    const screen = backend.create(() => new MonthlyClosure());
    await backend.answer('C_Year', { value: [] });
    await backend.answer('ReportContracts', { value: [] });
    screen.list.searchFor({ year: '9', period: '12', contract: null });
    // Closure 56 comes first on purpose of the sorting: the list orders by Reference, so open(0)
    // is 55 and open(1) is 56.
    await backend.answer('ContractClosureProcess', {
      value: [{ Closures: [closure(56, status), closure(55, status)] }],
    });
    const open = (at: number) => {
      screen.list.open(screen.list.found()!.rows[at]);
      return screen.statement()!;
    };
    return { screen, open };
  }

  // Leaves closure 55 with `old` removed, `late` inserted and the save of both still unanswered. A
  // test that uses this must answer or fail that save next.
  async function adjusted() {
    const { screen, open } = await listed('1000058', 'DM');
    const statement = open(0);
    await record(55, 'DM');
    expect(statement.canEdit()).toBe(false);
    await adjustments(old);
    statement.adjustments.remove(statement.adjustments.shown()[0]);
    statement.adjustments.keep(late, null);
    statement.reprocess();
    // The second call must not start a second run. Only one request is waiting afterwards, the
    // reading of what is stored now, which comes before the save.
    statement.reprocess();
    expect(backend.waiting()).toEqual([ADJUSTMENTS]);
    await adjustments(old);
    return { screen, open, statement };
  }

  it('keeps the entries of a refused save, and tells its errors alone', async () => {
    const { screen, statement } = await adjusted();
    // Neither Back nor Search can close the statement before the outcome is known.
    screen.list.form.fill({ year: '9', period: '12', contract: null });
    // The panel is ready only with a year and a period in its form, so these are filled in first.
    // Otherwise it would be unready for the wrong reason.
    const isHeld = () => statement.sending() && !screen.list.panel.ready();
    expect(isHeld()).toBe(true);
    await saved(refused);
    expect([isHeld(), screen.list.panel.ready()]).toEqual([false, true]);
    // The refusal leaves nothing running, shows no success message, and keeps the entries as
    // unsent changes.
    expect([backend.waiting(), screen.screen.msgs(), statement.adjustments.isChanged()]).toEqual([[], null, true]);
    statement.reprocess();
    await adjustments(old);
    expect(await saved()).toEqual(['E', 'I']);
  });

  it('looks what has arrived after a save without an answer', async () => {
    const { statement } = await adjusted();
    // A 504 does not tell whether the save has worked. The next reading finds ID 2 in place of ID
    // 1, which shows that it has, so neither the removal nor the insertion is repeated.
    await backend.fail(ADJUSTMENTS, 504);
    statement.reprocess();
    await adjustments(arrived);
    expect(await saved()).toEqual(['A']);
  });

  it('sends nothing twice when neither the reprocessing nor the next reading works', async () => {
    const { statement } = await adjusted();
    await saved();
    await backend.answer('ReprocessContractClosure', refused);
    await record(55, 'DM');
    await backend.fail(ADJUSTMENTS, 500);
    // The save itself was accepted, so its entries no longer count as changes. With the stored
    // ones unread there is nothing to edit on, yet reprocessing stays possible and reads them
    // first.
    expect([statement.adjustments.isChanged(), statement.canEdit()]).toEqual([false, false]);
    statement.reprocess();
    await adjustments(arrived);
    expect(await saved()).toEqual(['A']);
  });

  it('reprocesses the closure on which it began, and leaves the next one alone', async () => {
    const { screen, open } = await adjusted();
    await saved();
    expect((await backend.answer('ReprocessContractClosure', {})).url).toMatch(/55$/);
    // From here on Back works, while the statement is still being read again.
    screen.leave();
    // Closure 56 is opened while 55 is still being read. Late results for 55 must neither reach
    // this statement nor wipe its new entry, and no request for 55 may remain.
    const next = open(1);
    await record(56, 'DM');
    await adjustments();
    next.adjustments.keep(late, null);
    expect(TestBed.inject(UnsentForms).holding()).toBe(true);
    expect([backend.waiting(), next.adjustments.isChanged(), next.adjustments.shown().length]).toEqual([[], true, 1]);
  });

  it('does not send the entries of before from a statement that was opened after their save', async () => {
    const { screen, open } = await adjusted();
    await saved();
    await backend.answer('ReprocessContractClosure', refused);
    screen.leave();
    const again = open(0);
    await record(55, 'DM');
    await adjustments(arrived);
    // This is a new Statement for the same closure. The failed reprocessing is remembered by the
    // screen, in its list of unprocessed ids, whereas the entries of the earlier statement are
    // gone.
    expect([again.lacksAdjustments(), again.adjustments.isChanged()]).toEqual([true, false]);
    again.reprocess();
    await adjustments(arrived);
    expect((await posted(ADJUSTMENTS)).Adjustments).toEqual([{ ...arrived, Action: 'A' }]);
  });

  it('waits with the decision until the balance holds all adjustments, and reads it again after a reprocessing', async () => {
    const { screen, open, statement } = await adjusted();
    await saved();
    await backend.answer('ReprocessContractClosure', refused);
    await record(55, 'DM');
    await adjustments(arrived);
    // The right to confirm is there, but the balance still lacks an adjustment, so the call has to
    // end without any request.
    statement.decide('C');
    expect([statement.rights().confirms, statement.lacksAdjustments(), backend.waiting()]).toEqual([true, true, []]);
    statement.reprocess();
    await adjustments(arrived);
    await saved();
    await backend.answer('ReprocessContractClosure', {});
    await record(55, 'RP');
    screen.leave();

    const again = open(0);
    await record(55, 'DM');
    // The list last knew the closure as 'RP' and the record says 'DM', so the figures are out of
    // date. The statement stays busy until they are read again, and the new result of 7 must reach
    // both the statement and the row in the list.
    expect(again.busy()).toBe(true);
    await backend.answer(LIST, { value: [{ Closures: [{ ...closure(55, 'DM'), Qty_Result: 7 }] }] });
    expect([again.closure().Qty_Result, screen.list.found()!.rows[0].Qty_Result]).toEqual([7, 7]);
    await adjustments(arrived);
    expect([again.rights().confirms, again.lacksAdjustments()]).toEqual([true, false]);
  });

  // The status tells what became of the lost request. With 'RP' the reprocessing is under way, so
  // no error is shown; with 'DM' it has not begun, so the error appears and the balance still
  // lacks the adjustments.
  it.each([
    ['RP', 0, false],
    ['DM', 1, true],
  ])('looks for a reprocessing whose answer got lost: %s', async (status, failures, lacks) => {
    const { screen, statement } = await adjusted();
    await saved();
    await backend.fail('ReprocessContractClosure', 504);
    await record(55, status);
    await adjustments(arrived);
    expect([screen.screen.httpErrors().length, statement.lacksAdjustments()]).toEqual([failures, lacks]);
    expect(statement.closure().Closure_Status).toBe(status);
  });

  it('offers a refused decision again, and an accepted one no more', async () => {
    const statement = (await listed('1000042', 'BU')).open(0);
    await record(55, 'BU');
    await adjustments();
    statement.decide('R');
    await looked('BU');
    await backend.answer('WorkflowContractClosure', refused);
    await record(55, 'BU');
    await adjustments();
    // After a refusal by the backend the status is still 'BU', so the user may try again.
    expect(statement.rights().refuses).toBe(true);
    statement.decide('R');
    await looked('BU');
    expect(await posted('WorkflowContractClosure')).toEqual({ Closure_ID: '55', Action: 'R' });
    // The backend may take a while to change the status, and reports the old one until then.
    await record(55, 'BU');
    // Status and role would still allow both decisions here. They are withheld because one has
    // been accepted, or the user could decide twice.
    expect([statement.rights().refuses, statement.rights().confirms]).toEqual([false, false]);
  });

  it('decides on nothing that the user has not seen', async () => {
    const { screen, open } = await listed('1000042', 'BU');
    const statement = open(0);
    await record(55, 'BU');
    await adjustments();
    statement.decide('C');
    // Without a look at the current state no decision may go out, so the failed reading ends the
    // step.
    await backend.fail('ZVXContractClosureProcess(55)');
    expect([backend.waiting(), screen.screen.errors()?.length]).toEqual([[], 1]);

    statement.decide('C');
    await looked('BU', { Qty_Result: 108.5 });
    // The result of 108.5 was not on the screen when the user decided. The decision is dropped
    // with an error and the new figure is shown; the user has to decide again after seeing it.
    expect([screen.screen.errors()?.length, statement.closure().Qty_Result]).toEqual([1, 108.5]);
    await record(55, 'BU');
    await adjustments();
    statement.decide('C');
    // No statement shows this.
    await looked('BU', { Qty_Result: 108.5, Contract: 'Renamed' });
    expect(await posted('WorkflowContractClosure')).toEqual({ Closure_ID: '55', Action: 'C' });
  });

  it('does not take a confirmation that has arrived for the refusal that follows it', async () => {
    const { screen, open } = await listed('1000042', 'BU');
    const statement = open(0);
    await record(55, 'BU');
    await adjustments();
    statement.decide('C');
    await looked('BU');
    await backend.fail('WorkflowContractClosure', 504);
    await backend.fail('ZVXContractClosureProcess(55)', 504);
    statement.decide('R');
    // The closure has left 'BU' because of the confirmation. Taking any change of status as
    // success would report a refusal that never happened.
    await looked('BP');
    expect([screen.screen.errors()?.length, screen.screen.msgs()]).toEqual([1, null]);
    expect(statement.closure().Closure_Status).toBe('BP');
  });

  it('stores only own changes, and tells if somebody else has changed the same', async () => {
    const { screen, open } = await listed('1000058', 'DM');
    const statement = open(0);
    await record(55, 'DM');
    await adjustments(old, arrived);
    const [first] = statement.adjustments.shown();
    statement.adjustments.keep({ Value: 5, Name: 'Credit' }, first);
    statement.reprocess();
    // The first adjustment clashes, as 4 became 5 here and 40 there, so nothing is sent. The
    // second was not touched by the user, so its new value of 30 is simply taken over.
    await adjustments({ ...old, Value: 40 }, { ...arrived, Value: 30 });
    expect([backend.waiting(), screen.screen.errors()?.length]).toEqual([[], 1]);
    const values = () => statement.adjustments.shown().map(({ adjustment }) => adjustment.Value);
    expect(values()).toEqual([5, 30]);
    statement.reprocess();
    await adjustments({ ...old, Value: 40 });
    // The 40 has been reported once and does not clash again, so the user's 5 goes out. The second
    // adjustment, deleted by somebody else meanwhile, is not sent back.
    expect((await posted(ADJUSTMENTS)).Adjustments).toEqual([{ ...old, Value: 5, Action: 'A' }]);
  });

  it('holds nothing for unsent that was inserted and removed again', async () => {
    const statement = (await listed('1000058', 'DM')).open(0);
    await record(55, 'DM');
    await adjustments(old);
    statement.adjustments.keep(late, null);
    expect(statement.mustReprocess()).toBe(true);
    TestBed.inject(UnsentForms).leave(() => undefined);
    // There is a question because MonthlyClosure holds unsent changes while the open statement has
    // some and is not sending.
    const [question] = TestBed.inject(UnsentForms).question()!.losses();
    expect(question).toMatch(/WARN_MESSAGE_EXIT$/);
    statement.adjustments.remove(statement.adjustments.shown()[1]);
    // Both must compare with what is stored instead of remembering that something was once edited.
    expect([statement.mustReprocess(), statement.adjustments.isChanged()]).toEqual([false, false]);
  });

  it('unticks what a colleague has closed, so that the rest can be closed', async () => {
    const { screen } = await listed('1000000', 'BP');
    screen.list.ticked.set(screen.list.found()!.rows);
    screen.closePeriod();
    await backend.answer('CloseContractsPeriod', refused);
    // After the refusal the list is read again: 55 is no longer 'BP' and loses its tick, so the
    // next attempt names 56 alone.
    await backend.answer(LIST, { value: [{ Closures: [closure(55, 'PD'), closure(56, 'BP')] }] });
    expect(screen.screen.errors()?.length).toBe(1);
    screen.closePeriod();
    expect((await posted('CloseContractsPeriod')).Contracts).toEqual([{ Contract_Closure_ID: '56' }]);
  });

  it('closes the ticked rows that are still due, for the search whose rows are shown', async () => {
    const { screen, open } = await listed('1000000', 'BP');
    const { list } = screen;
    // This search fails, so the rows of period 12 stay on the screen. The closing must go by the
    // search that found them, not by the period 13 and the contract in the failed one.
    list.searchFor({ year: '9', period: '13', contract: '007' });
    await backend.fail('ContractClosureProcess', 500);
    list.ticked.set(list.found()!.rows);
    for (const [at, status] of ['BP', 'DM'].entries()) {
      open(at);
      await record(55 + at, status);
      // Closure 55 keeps 'BP' and needs no further reading. Closure 56 turns from 'BP' to 'DM',
      // which refreshes its row and makes it no longer due, although it was ticked.
      if (status === 'DM') await backend.answer(LIST, { value: [{ Closures: [closure(56, 'DM')] }] });
      screen.leave();
    }
    screen.closePeriod();
    expect(await posted('CloseContractsPeriod')).toEqual({
      Period: '12',
      Contracts: [{ Contract_Closure_ID: '55' }],
    });
    // The end of the pattern matters: neither period 13 nor a contract may appear in the filter of
    // the reload.
    expect(decodeURIComponent((await backend.answer('ContractClosureProcess', { value: [] })).url)).toMatch(
      /\?\$filter=C_Period_ID eq 12$/,
    );
  });

  it.each([
    ['unticked', (list: MonthlyClosure['list']) => list.untick()],
    [
      'hidden by another search',
      (list: MonthlyClosure['list']) => list.searchFor({ ...list.form.start(), period: '13' }),
    ],
  ])('does not say that closures are closed that were only %s while the answer got lost', async (_, meanwhile) => {
    const { screen } = await listed('1000000', 'BP');
    const { list } = screen;
    list.ticked.set(list.found()!.rows);
    screen.closePeriod();
    // The closures being closed are remembered apart from the ticks and rows. If success were
    // judged by those, an empty selection would pass for a finished closing.
    meanwhile(list);
    if (backend.waiting().includes(LIST)) await backend.answer(LIST, { value: [{ Closures: [closure(57, 'BP')] }] });
    await backend.fail('CloseContractsPeriod', 504);
    await backend.answer(LIST, { value: [{ Closures: [closure(55, 'PD'), closure(56, 'BP')] }] });
    // Closure 56 is still 'BP', so the step counts as failed: no success message, and the lost
    // answer is shown as an error.
    expect([screen.screen.msgs(), screen.screen.httpErrors().length]).toEqual([null, 1]);
  });

  it('closes only what is still due when it tries again', async () => {
    const { screen } = await listed('1000000', 'BP');
    screen.list.ticked.set(screen.list.found()!.rows);
    screen.closePeriod();
    await backend.fail('CloseContractsPeriod', 504);
    await backend.answer(LIST, { value: [{ Closures: [closure(55, 'BP'), closure(56, 'BP')] }] });
    // After a lost answer the second attempt looks before it sends. The body is built only then,
    // so 55, closed in between, is left out.
    screen.closePeriod();
    // The backend was still at work.
    await backend.answer(LIST, { value: [{ Closures: [closure(55, 'PD'), closure(56, 'BP')] }] });
    expect((await posted('CloseContractsPeriod')).Contracts).toEqual([{ Contract_Closure_ID: '56' }]);
  });

  // Here no reprocessing has failed in this visit, so the screen's list of ids is empty. The gap
  // shows in the figures: the record has adjustments of 11, and the list still says 4 after being
  // read again.
  it('knows a balance that lacks stored adjustments also in a later visit', async () => {
    const statement = (await listed('1000058', 'DM')).open(0);
    await backend.answer('ZVXContractClosureProcess(55)', {
      value: { ZVX_ContractClosureProcess_ID: 55, ZVX_ClosureStatus: 'DM', ZVX_QtyAdjustment: 11 },
    });
    await backend.answer(LIST, { value: [{ Closures: [closure(55, 'DM')] }] });
    await adjustments(old);
    expect(statement.lacksAdjustments()).toBe(true);
  });
});
