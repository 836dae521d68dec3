/*
 * Follows a push message from its delivery to what the user sees, in a browser and in a simulated
 * phone app, and ends with the offer to install that app on a phone. The browser tests hand
 * messages to the service worker over Chromium's debugging protocol. The phone app tests serve a
 * fake bridge as a script and pass messages to the callbacks that the portal registered there. The
 * results are read from dialogs, addresses, browser storage and the requests that the portal
 * helper records. Reading those requests also takes them off the record, so the order of the
 * checks matters.
 */
import type { BrowserContext, CDPSession, Locator, Page } from '@playwright/test';
import { ADDRESS } from '../../src/app/core/addresses';
import type { PhoneApp, PhoneMessage, PhonePush } from '../../src/app/core/platform/phone-bridge.service';
import { hold } from '../helpers/answers';
import { expect, phone, test, type Portal } from '../helpers/portal';
import { settled } from '../helpers/waiting';

const HOME = ADDRESS.home;
/** The id of Helena's newest note. */
const noteId = 100020300;

const dialog = (page: Page) => page.getByRole('dialog');

/** Changes values of environment.json for one test. */
const configure = (page: Page, values: object) =>
  page.route('**/environment.json', async (route) =>
    route.fulfill({ json: { ...(await (await route.fetch()).json()), ...values } }),
  );

/**
 * Collects what was written to notes since the record was last read. Requests other than PUT yield
 * an empty list, which flatMap drops. Two calls in a row therefore see different writes: the first
 * test gets Processed true from one call and Processed false from the next.
 */
const noteWrites = (portal: Portal) =>
  portal.requests('Notes').flatMap(({ method, body }) => (method === 'PUT' ? body : []));

test.describe('push messages in a browser', () => {
  /** Delivers messages to the background script as the browser's push service does. */
  class PushService {
    /**
     * Private because the registration id can only be awaited, which a constructor can't do.
     * Instances come from the method below.
     */
    private constructor(
      private readonly client: CDPSession,
      private readonly target: { origin: string; registrationId: string },
    ) {}

    /**
     * Needs a page that already shows the portal: the origin is taken from its current address,
     * and the wait for the service worker doesn't end unless one is registered for that page.
     */
    static async of(context: BrowserContext, page: Page): Promise<PushService> {
      await page.evaluate(async () => void (await navigator.serviceWorker.ready));
      const client = await context.newCDPSession(page);
      // The listener is attached before the domain is enabled, because enabling it makes the
      // browser report the registrations that already exist. A report can have an empty list,
      // which is passed over. Later reports change nothing, as a promise is resolved only once.
      const registrationId = new Promise<string>((resolve) => {
        client.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => {
          if (first) resolve(first.registrationId);
        });
      });
      await client.send('ServiceWorker.enable');
      return new PushService(client, { origin: new URL(page.url()).origin, registrationId: await registrationId });
    }

    /**
     * Wraps the fields in an outer object before they are turned into text, so type Workflow with
     * id 17 arrives as {"data":{"type":"Workflow","id":"17"}}. The values have to be strings,
     * which is why numeric ids are converted by the callers.
     */
    async deliver(data: Record<string, string>): Promise<void> {
      await this.client.send('ServiceWorker.deliverPushMessage', { ...this.target, data: JSON.stringify({ data }) });
    }
  }

  // The changed configuration has to be in place before the portal is opened, since a page that
  // has already fetched environment.json would go on with the old values.
  test.beforeEach(async ({ context, page, portal }) => {
    await context.grantPermissions(['notifications']);
    await configure(page, { messaging_sender_id: '123456789012' });
    await portal.signIn('helena');
  });

  test('show the note when the portal is in front, and it can stay unread', async ({ portal, page, context }) => {
    // The message arrives while the page is still loading. The note that it is about arrives only after the navbar is drawn.
    const [openScreen, sendNote] = [await hold(page, '**/AppTransactions?*'), await hold(page, '**/Notes(*')];
    await portal.open(ADDRESS.aging);
    await expect(page.locator('#notificationBtn')).toBeAttached();
    const service = await PushService.of(context, page);
    // The wait begins before the delivery. Started afterwards, it could miss a quick request and
    // run into its timeout.
    const asked = page.waitForRequest('**/Notes(*');
    await service.deliver({ type: 'Notification', id: String(noteId), title: 'News', text: 'Something' });
    await asked;
    openScreen();
    await expect(page.getByRole('button', { name: 'Refresh' })).toBeVisible();
    sendNote();
    await expect(dialog(page)).toContainText('Notification');
    // Comparing the whole list also rules out a second write: showing the note marks it as read
    // exactly once.
    expect(noteWrites(portal)).toEqual([{ Processed: true }]);
    expect(await portal.barriers('push-messages')).toEqual([]);
    await dialog(page).getByRole('button', { name: 'Mark as Unread' }).click();
    await expect(dialog(page)).toBeHidden();
    expect(noteWrites(portal)).toEqual([{ Processed: false }]);
  });

  test('reach a tab that was opened by its address, and show once', async ({ portal, page, context }) => {
    // Session storage belongs to one tab, so emptying it puts this tab in the state of one that
    // was just opened by typing the address.
    await page.evaluate(() => sessionStorage.clear());
    await portal.open(HOME);
    const bell = page.locator('#notifications-dropdown-toggle');
    await expect(bell).toBeVisible();
    await (
      await PushService.of(context, page)
    ).deliver({ type: 'Workflow', id: '17', title: 'Approval', text: 'Trip' });
    await expect(dialog(page)).toContainText('Approval');
    // Session storage outlives a reload, so a message that was shown but not removed from it would
    // come up a second time here.
    await page.reload();
    // If the message still waited to be shown, that would happen as soon as the menu has loaded.
    await expect(page.locator('#sidebar [sidebar-entry]').first()).toBeVisible();
    await bell.click();
    await expect(dialog(page)).toBeHidden();
  });

  test('that come while nobody is signed in wait without their texts, for their own reader', async ({
    portal,
    page,
    context,
  }) => {
    // Ends only when the portal has settled. The callers then check that no dialog is there, and
    // such a check would pass at once on a page that is still loading.
    const enter = async (login: string) => {
      await page.locator('[name=username]').fill(login);
      await page.locator('[name=password]').fill(`${login}-2024`);
      await page.keyboard.press('Enter');
      await expect(user).toBeVisible();
      await settled(portal);
    };
    // Without the exact match, a button whose name merely contains this word would fit too.
    const user = page.getByRole('button', { name: 'User', exact: true });
    // Carla isn't allowed to read Helena's notes and activities. The browser reports these refusals as errors.
    portal.expectError(/404|403|HttpFailure|JSHandle/);
    await portal.open(HOME);
    const service = await PushService.of(context, page);
    // The last value is the number of dialogs and also of writes, because a note that is shown
    // gets marked as read. The second and third rounds use the same note and differ only in the
    // reader, so 0 against 1 comes from who signed in.
    for (const [message, next, seen] of [
      [{ type: 'Workflow', id: '17' }, 'carla', 0],
      [{ type: 'Notification', id: String(noteId) }, 'carla', 0],
      [{ type: 'Notification', id: String(noteId) }, 'helena', 1],
    ] as const) {
      // Each round begins by signing out, so somebody must be signed in at that point: Helena from
      // the setup in the first round, and after that the user who entered at the end of the round
      // before.
      await user.click();
      await page.getByRole('button', { name: 'Log Out' }).click();
      await expect(page.locator('[name=username]')).toBeVisible();
      await service.deliver({ ...message, title: 'Secret title', text: 'Secret text' });
      // The message is handled some time after its delivery. Looking for the secret texts earlier
      // would prove nothing, as the storage might not hold the message yet.
      await page.waitForFunction(() => sessionStorage['msgType']);
      expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('Secret');
      await enter(next);
      await expect(dialog(page)).toHaveCount(seen);
      expect(noteWrites(portal)).toHaveLength(seen);
    }
  });

  test('lead to the right place when the portal is in the background', async ({ portal, page, context }) => {
    // Listening starts before the portal is opened, or the worker could start unnoticed.
    const started = context.waitForEvent('serviceworker');
    await portal.open(HOME);
    // The push service is set up while the portal is still open, because it reads the origin from
    // the page's address. On the blank page that follows, it would get no usable one.
    const [worker, service] = [await started, await PushService.of(context, page)];
    await page.goto('about:blank');
    // Counts the windows that the worker knows as its own. Leaving the portal takes a moment, so
    // this is polled until it reaches 0 and the messages really meet a portal without an open
    // page.
    const pages = () => worker.evaluate(async () => (await (self as any).clients.matchAll()).length);
    await expect.poll(pages).toBe(0);
    // Chromium can lose a notification if the notifications are listed while it is being shown. So this counts the shown ones,
    // and lists them only afterwards.
    await worker.evaluate(() => {
      const scope = self as any;
      // Bound to the registration, because the browser's own method fails when it is called
      // without its object.
      const show = scope.registration.showNotification.bind(scope.registration);
      scope.shownCount = 0;
      scope.registration.showNotification = (...given: unknown[]) => show(...given).then(() => scope.shownCount++);
    });
    const notification = JSON.stringify({ title: 'Approval', body: 'Vacation' });
    // Here url is the text "null", not a missing value, and the message's own text is expected
    // below the body, as "Vacation", a line break and "Nuno, 3 days". The next message has a real
    // address and no text, so its body stays "Vacation".
    await service.deliver({ type: 'Workflow', id: '17', text: 'Nuno, 3 days', url: 'null', notification });
    await service.deliver({ type: 'Notification', url: 'https://news.example.com', image: 'a.png', notification });

    await expect.poll(() => worker.evaluate(() => (self as any).shownCount)).toBe(2);
    // A test can't tap a notification, and the browser opens a window only after a tap. So both are simulated.
    const tapped = await worker.evaluate(async () => {
      const scope = self as any;
      const opened: string[] = [];
      scope.clients.openWindow = async (url: string) => opened.push(url);
      const shown = await scope.registration.getNotifications();
      // Puts the longer body first, 21 characters against 8, so that the result doesn't depend on
      // the order in which the browser lists the notifications. The opened addresses follow the
      // same order: first that of the workflow message, then the news.
      shown.sort((one: any, other: any) => other.body.length - one.body.length);
      shown.forEach((notification: unknown) =>
        scope.dispatchEvent(new scope.NotificationEvent('notificationclick', { notification })),
      );
      return { opened, shown: shown.map(({ title, body }: any) => `${title}: ${body}`) };
    });
    expect(tapped.shown).toEqual(['Approval: Vacation\nNuno, 3 days', 'Approval: Vacation']);
    const [signIn, news] = tapped.opened;
    expect(news).toBe('https://news.example.com');

    // The message is kept during the sign-in. After that, the inbox opens with the message's activity.
    const Activities = [16, 17].map((id) => ({ AD_WF_Activity_ID: id, Document_No: `Trip ${id}` }));
    // Two activities are offered and 17 is the second, so the heading "Trip 17" shows that the
    // message's id chose it and not its place in the list.
    await page.route('**/WFActivities?*', (route) => route.fulfill({ json: { value: [{ Activities }] } }));
    await page.goto(signIn);
    await expect(page).toHaveURL((url) => url.hash === `#${ADDRESS.inbox}`);
    await expect(page.getByRole('main').getByRole('heading', { name: 'Trip 17' })).toBeVisible();
  });
});

test.describe('the phone app', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Mobile/15E148 zvapp' });

  /** The simulated phone app: it records what the portal asks of it, and can deliver push messages. */
  interface Phone {
    /**
     * One array for each call: a name, followed by the arguments if there were any.
     */
    calls: unknown[];
    /**
     * Stays null until the portal starts push, so a test has to wait for it before it sends a
     * message.
     */
    push: PhonePush;
  }

  // The function's source text becomes the script's body and is called there. The event is sent
  // right after it, when the bridge is already on the window for whoever listens.
  test.beforeEach(({ page }) =>
    page.route('**/phone-app.js', (route) =>
      route.fulfill({
        contentType: 'text/javascript',
        body: `(${bringPhoneApp})(); document.dispatchEvent(new Event('deviceready'));`,
      }),
    ),
  );

  // Runs in the page and not in the test, because only its text is sent there. It can't use
  // constants, helpers or imported values from outside its body. The types do no harm, since they
  // are gone at run time.
  function bringPhoneApp() {
    const phone: Phone = { calls: [], push: null! };
    const note = (...call: unknown[]) => void phone.calls.push(call);
    const phoneApp: PhoneApp = {
      hideSplashScreen: () => note('hide splash screen'),
      showStatusBar: (look) => note('status bar', look),
      createShortcut: (title) => note('shortcut', title),
      // The callbacks are kept apart from the recorded calls. The tests copy that record out of
      // the page and compare it as plain data, which functions wouldn't survive.
      startPush: (settings, push) => {
        note('push', settings);
        phone.push = push;
      },
      documentsFolder: 'documents/',
      storageFolder: 'storage/',
      writeFile: async (folder, name) => note('file', folder + name),
    };
    Object.assign(window, { phoneApp, phone });
  }

  const receive = (page: Page, message: Partial<PhoneMessage>) =>
    page.evaluate((sent) => (window as any).phone.push.received(sent), message);
  // Merges both storages into one object. If a key is in both, the value from the session storage
  // wins.
  const stored = (page: Page): Promise<Record<string, string>> =>
    page.evaluate(() => ({ ...localStorage, ...sessionStorage }));

  test('prepares itself, and takes a reset code that is pushed', async ({ portal, page }) => {
    await portal.open('/login?ChangePassword=1');
    await page.waitForFunction(() => (window as any).phone?.push);
    // The comparison covers the whole list, so it also fixes the order of the calls and fails on
    // an additional one.
    expect(await page.evaluate(() => (window as any).phone.calls)).toEqual([
      ['hide splash screen'],
      ['status bar', { textColor: 'dark', background: '#fff' }],
      ['shortcut', 'ZV App | by ZV Company'],
      ['push', { badge: true }],
    ]);
    expect(await stored(page)).toMatchObject({
      filePath: 'documents/',
      DevicePlatform: 'iOS',
      UserDeviceType: 'S',
      UserIsBrowser: 'false',
    });

    await page.getByLabel('Inform your username').fill('nuno');
    await page.keyboard.press('Enter');
    await page.getByRole('radio', { name: /SMS/ }).check();
    await page.getByRole('button', { name: 'Send' }).click();
    await expect(page.getByLabel('Inform the received reset code')).toBeVisible();
    // Nobody types the code in this test. The request that is checked below can have it only from
    // this message.
    await receive(page, { type: 'ForgotPassword', id: '000000', foreground: true });
    await expect(page.getByRole('alert')).toContainText('This code is wrong.');
    expect((await portal.nextRequest('ResetPasswords')).body).toEqual({ Code: '000000', User: 'nuno' });
  });

  test('opens what a tapped message is about', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(HOME);
    await page.waitForFunction(() => (window as any).phone?.push);
    await expect(page.locator('#sidebar .icon-ios').first()).toBeAttached();
    await receive(page, { type: 'Notification', id: String(noteId), message: 'Something', foreground: false });
    await expect(dialog(page)).toContainText('Notification');
    await page.keyboard.press('Escape');
    await receive(page, { type: 'Workflow', id: '17', message: 'Vacation', foreground: false });
    // Looks only for the inbox route within the address, so anything that follows the route is
    // accepted.
    await expect(page).toHaveURL((url) => url.hash.includes(ADDRESS.inbox));
    await settled(portal);
    // Empties the record, so that the check for notes below sees only what the reload asked for.
    portal.requests();
    // Nothing of the message may be left in the storage. After a reload, its number would be taken for that of a note.
    await page.reload();
    await settled(portal);
    expect(portal.requests('Notes')).toEqual([]);
    expect(Object.keys(await stored(page)).filter((key) => key.startsWith('msg'))).toEqual([]);
  });
});

test.describe('a phone’s browser', () => {
  // The user agent comes after the phone's settings and so replaces one that they may contain.
  test.use({
    ...phone,
    userAgent: 'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/120.0 Mobile Safari/537.36',
  });

  const offer = (page: Page) => page.getByRole('complementary');

  test.beforeEach(({ page }) =>
    page.route('**/AppInitialConfigurations?*', (route) =>
      route.fulfill({
        json: { value: [{ Value: 'APPURLANDROID', DefaultValue: 'https://apps.example.com/android' }] },
      }),
    ),
  );

  test('is offered the app until that is declined', async ({ portal, page }) => {
    await portal.open('/login');
    await expect(offer(page).getByRole('link', { name: 'Download' })).toHaveAttribute(
      'href',
      'https://apps.example.com/android',
    );
    await offer(page).getByRole('button', { name: 'Close' }).click();
    await page.reload();
    // Waits for the form first, because on a page that is still empty the offer would count as
    // hidden even if it came later.
    await expect(page.locator('[name=username]')).toBeVisible();
    await expect(offer(page)).toBeHidden();
  });

  test('keeps its buttons, the end of its page and that of the menu above that offer', async ({ portal, page }) => {
    await portal.signIn('helena');
    await portal.open(ADDRESS.inbox);
    await page.locator('tes-table tbody').getByRole('row').first().click();
    // Positions are measured from the top of the visible area and grow downwards. Something at 600
    // with a height of 40 ends at 640 and is clear of an offer that starts at 640 or lower. An
    // element that isn't visible has no box, and the test then fails here.
    const top = async () => (await offer(page).boundingBox())!.y;
    const bottom = async (what: Locator) => {
      const { y, height } = (await what.boundingBox())!;
      return y + height;
    };
    const decision = page.locator('.decision');
    await expect(decision.getByRole('button', { name: 'Approve' })).toBeVisible();
    expect(await bottom(decision)).toBeLessThanOrEqual(await top());

    await page.evaluate(() => window.scrollTo(0, document.documentElement.scrollHeight));
    // The window scrolls only by whole pixels, so up to one pixel can be missing.
    expect(Math.floor(await bottom(page.locator('main')))).toBeLessThanOrEqual(await top());

    await page.getByRole('button', { name: 'Menu' }).tap();
    const last = page.locator('#sidebar [sidebar-entry]').last();
    await last.scrollIntoViewIfNeeded();
    expect(await bottom(last)).toBeLessThanOrEqual(await top());
  });
});
