/*
 * Tests paths through a small category tree of three levels: restoring, offering, choosing and
 * ending on a loop. The length of an id is its level, and the id without its last letter is its
 * parent.
 */
import { expect, it } from 'vitest';
import { Category } from '@lookups/ticket-categories';
import { choose, deepest, NOWHERE, offers, offersOnly, pathTo } from './category-path';

/** "A1B" stands below "A1", which stands below "A". */
const tree = ['A', 'B', 'A1', 'A2', 'B1', 'A1X', 'A1Y'].map((id): Category => ({
  id,
  level: id.length,
  description: id,
  aspId: '',
  guid: `guid ${id}`,
  parent: id.length > 1 ? `guid ${id.slice(0, -1)}` : null,
}));
const find = (id: string) => tree.find((category) => category.id === id)!;
/**
 * Joins the ids of each level, so that a level without categories reads as ''.
 */
const ids = (levels: readonly (readonly Category[])[]) => levels.map((level) => level.map(({ id }) => id).join());

// For A1, `offers` reaches one level further, to A1X and A1Y, while `offersOnly` stops at A1
// itself.
it('restores the way to a category, with its siblings and what stands below it', () => {
  const path = pathTo(tree, 'A1');
  expect(path.map((category) => category?.id ?? '')).toEqual(['A', 'A1', '', '', '', '', '']);
  expect(ids(offers(tree, path))).toEqual(['A,B', 'A1,A2', 'A1X,A1Y', '', '', '', '']);
  expect(ids(offersOnly(tree, path))).toEqual(['A,B', 'A1', '', '', '', '', '']);
  expect(pathTo(tree, 'gone')).toEqual(NOWHERE);
});

it('drops what was chosen below another choice', () => {
  const path = pathTo(tree, 'A1X');
  expect(deepest(path)?.id).toBe('A1X');
  expect(choose(path, 1, find('B'))).toEqual([find('B'), ...NOWHERE.slice(1)]);
  expect(deepest(choose(path, 3, null))?.id).toBe('A1');
  expect(deepest(choose(path, 1, null))).toBeNull();
});

it('ends on a tree whose branches go in a circle', () => {
  // The walk fills level 2 with A1 and level 1 with A, then returns to A1 and stops because level
  // 2 is taken.
  const circle = [{ ...find('A'), parent: 'guid A1' }, find('A1')];
  expect(deepest(pathTo(circle, 'A1'))?.id).toBe('A1');
});
