/*
 * Checks how the two inputs are validated and sent, and how a row of the answer is read.
 * `hintsFor` and `getMetric` run on the same values, so each accepted input is also seen as a
 * query.
 */
import { expect, it } from 'vitest';
import { textOf } from '@core/backend/testing';
import { getMetric, hintsFor, METRIC, outcomeOf } from './metric';

it.each([
  ["4'7", '12,5', "'4''7' and Entrada eq '12.5'"],
  ['  ', '12', "'  ' and Entrada eq '12'"],
  ['null', '12,50', "'null' and Entrada eq '12.50'"],
])('sends %j and %j as typed', (ticket, entry, sent) => {
  expect(hintsFor({ ticket, entry })).toEqual({});
  expect(textOf(getMetric(100, { ticket, entry }))).toBe(
    `MetricColaborator?$filter=Usuario eq 100 and Num_Chamado eq ${sent}`,
  );
});

it.each(['12.5', '1,234', ',5', '12,', '-1', ' 12', '12 '])('refuses %j, and tells of a missing ticket too', (entry) =>
  expect(hintsFor({ ticket: '', entry })).toEqual({ ticket: 'APP.FIELD_REQUIRED', entry: `${METRIC}.FORMAT_ERROR` }),
);

// Zero hours are a result. A success without hours gives null, and so does a kind other than the
// two known ones, even with a message.
it.each([
  [{ Tipo_Mensagem_Retorno: 'Sucesso', Saida: 0 }, { hours: 0 }],
  [{ Tipo_Mensagem_Retorno: 'Sucesso' }, null],
  [{ Tipo_Mensagem_Retorno: 'Exceção', Saida: 3, Mensagem_Retorno: 'No' }, { message: 'No' }],
  [{ Tipo_Mensagem_Retorno: 'Erro', Saida: 3, Mensagem_Retorno: 'No' }, null],
])('reads %o as %o', (row, outcome) => expect(outcomeOf(row)).toEqual(outcome));
