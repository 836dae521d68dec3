/*
 * Checks toggleList() of SidebarState together with the real SidebarMenu, moving a fake clock past
 * the 600 ms in which a click leaves an open list alone.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { MenuItem } from './menu-tree';
import { SidebarMenu } from './sidebar-menu.service';
import { SidebarState } from './sidebar-state.service';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('a quick click on an icon leaves the list open that pointing there has revealed; a later one closes it', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  // hover() returns early where the sidebar doesn't follow the pointer, so every media query
  // matches here.
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(), SidebarMenu, SidebarState] });
  const [menu, state] = [TestBed.inject(SidebarMenu), TestBed.inject(SidebarState)];
  // listsAround() reads nothing but the parent, so toggle() needs no more than this.
  const list = { parent: null } as MenuItem;
  menu.toggle(list);
  state.hover(true);
  state.toggleList(list);
  expect(menu.isOpen(list)).toBe(true);
  vi.advanceTimersByTime(1000);
  state.toggleList(list);
  expect(menu.isOpen(list)).toBe(false);
});
