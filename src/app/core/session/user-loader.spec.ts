/*
 * Checks when UserLoader asks the backend and when it answers from a shared request or from
 * memory. A stub counts the requests; parameters are answered by hand through a Subject, the
 * profile at once.
 */
import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppService } from '../backend/app.service';
import { local } from '../storage/storage';
import { UserLoader } from './user-loader.service';
import { UserProfileService } from './user-profile.service';

/**
 * Without AD_Image_ID no picture is requested, so the stub needs no getImage().
 */
const profile = { AD_User_ID: 7, Name: 'Ana Lima', Clients: [] };

describe('UserLoader', () => {
  const asked = { parameters: 0, profile: 0 };
  let parameters: Subject<unknown>;

  beforeEach(() => {
    localStorage.clear();
    Object.assign(asked, { parameters: 0, profile: 0 });
    parameters = new Subject();
    const app = {
      getAppParameters: () => (asked.parameters++, parameters),
      getUserProfile: () => (asked.profile++, of({ value: profile })),
      getUserNotificationCounts: () => of({ value: { Counts: [] } }),
    };
    TestBed.configureTestingModule({ providers: [{ provide: AppService, useValue: app }] });
  });

  it('asks once for all who miss the parameters, and again after an answer with errors', () => {
    const loader = TestBed.inject(UserLoader);
    const answers: unknown[] = [];
    const ask = (times: number) => {
      for (let i = 0; i < times; i++) loader.parameters().subscribe((answer) => answers.push(answer));
    };
    // The Subject is replaced first, because a completed one would give later requests no value.
    const answer = (value: object) => {
      const request = parameters;
      parameters = new Subject();
      request.next(value);
      request.complete();
    };

    ask(2);
    answer({ errors: [{ message: 'No' }] });
    expect([asked.parameters, answers.length]).toEqual([1, 2]);
    // The answer with errors was not stored, so these two share a second request. The last call is
    // served from memory: 2 requests, 2 + 2 + 1 = 5 answers.
    ask(2);
    answer({ value: [{ Value: 'SHOWHELP', DefaultValue: 'Y' }] });
    ask(1);
    expect([asked.parameters, answers.length]).toEqual([2, 5]);
  });

  it('builds the profile only for a signed-in user who is not known', () => {
    const loader = TestBed.inject(UserLoader);
    loader.profile().subscribe();
    expect(asked.profile).toBe(0);
    local.set('access_token', 'token');
    loader.profile().subscribe();
    // The first answer arrived synchronously, so id and name are known by now and this call
    // completes without a request.
    loader.profile().subscribe();
    expect(asked.profile).toBe(1);
    expect(TestBed.inject(UserProfileService).user().name).toBe('Ana Lima');
  });
});
