/*
 * A small chat in place of the real chat service. The portal stores the start options in
 * `chatWidget._globals` before this script runs, and talks to it through `chatCommand(name, argument)`.
 */
(() => {
  // Without stored options the script ends here, so no launcher is added and `chatCommand` isn't
  // defined by it.
  const options = window.chatWidget?._globals;
  if (!options) return;

  const users = [
    { userId: '1000203', userName: 'Helena Castañeda Ruiz' },
    { userId: '1000202', userName: 'Nuno Figueiredo' },
  ];
  // Holds one list of texts for each user, under the id as a string. Its keys also decide which
  // ids `loadTab` accepts.
  const messages = new Map(users.map(({ userId }) => [userId, []]));
  const labels = options.labels ?? {};
  let events = {};
  // The id of the user whose conversation is shown, or null for the list of users. `loadTab` sets
  // it and `draw` reads it.
  let open = null;

  // Appends at the end of `parent`, so the order of the calls is the order on the page.
  // `textContent` makes markup in a message show as plain text.
  function element(tag, id, parent, text = '') {
    const created = document.createElement(tag);
    created.id = id;
    created.textContent = text;
    parent.append(created);
    return created;
  }

  const style = element('style', 'mck-style', document.head);
  // The launcher floats over every screen, so it is no larger than a finger needs. Its text is for screen readers.
  style.textContent = `
    #mck-sidebox-launcher { position: fixed; right: 0.5rem; bottom: 0.5rem; z-index: 1000; width: 2.75rem; height: 2.75rem;
      padding: 0; border: 2px solid #fff; border-radius: 50%; background: var(--zv-primary); color: #fff; font-size: 0;
      box-shadow: var(--zv-shadow-raised); }
    #mck-icon { font-size: 1.125rem; }
    #mck-sidebox { position: fixed; right: 0.5rem; bottom: 3.75rem; z-index: 1000; width: min(20rem, 90vw); padding: 0.75rem;
      background: #fff; border: 1px solid var(--zv-line); border-radius: 0.625rem; box-shadow: var(--zv-shadow-raised); }
    #mck-sidebox > button { padding: 0.5rem 0.75rem; border: 0; border-radius: var(--zv-radius); background: none; }
    #mck-sidebox > button:hover { background: var(--zv-primary-soft); }
    #mck-sidebox > [id^='mck-user'] { display: block; width: 100%; text-align: start; }
    #mck-messages { min-height: 4rem; max-height: 12rem; margin-block: 0.5rem; overflow: auto; }
    #mck-form { display: flex; gap: 0.5rem; }
    #mck-msg-sbmt { flex: none; }`;

  const launcher = element('button', 'mck-sidebox-launcher', document.body, labels['conversations.title'] ?? 'Chat');
  launcher.title = launcher.textContent;
  Object.assign(element('i', 'mck-icon', launcher), { className: 'fas fa-comments', ariaHidden: 'true' });
  const box = element('section', 'mck-sidebox', document.body);
  box.hidden = true;
  launcher.addEventListener('click', () => {
    box.hidden = !box.hidden;
    draw();
  });

  // Rebuilds the whole box, so anything that has to outlast a redraw belongs in `open` or
  // `messages`, not in the elements.
  function draw() {
    box.replaceChildren();
    if (open) return drawConversation(open);
    for (const { userId, userName } of users) {
      element('button', `mck-user-${userId}`, box, userName).addEventListener('click', () => loadTab(userId));
    }
  }

  // The id must be one of `users`, because the title reads a property of the user found. `loadTab`
  // ensures that before it draws.
  function drawConversation(userId) {
    element('button', 'mck-back', box, '‹').addEventListener('click', () => loadTab(null));
    element('strong', 'mck-title', box, users.find((user) => user.userId === userId).userName);
    const list = element('div', 'mck-messages', box);
    messages.get(userId).forEach((text, index) => element('p', `mck-message-${index}`, list, text));
    const form = element('form', 'mck-form', box);
    const input = element('input', 'mck-text-box', form);
    input.setAttribute('aria-label', labels['send.message'] ?? 'Message');
    input.className = 'form-control';
    element('button', 'mck-msg-sbmt', form, labels['send'] ?? 'Send').className = 'btn btn-primary';
    form.addEventListener('submit', (event) => {
      event.preventDefault();
      if (!input.value.trim()) return;
      messages.get(userId).push(input.value);
      receive({ from: userId, text: `“${input.value}”: I'll look into it.` });
    });
  }

  // Takes the id as a number or a string: 1000203 and '1000203' open the same conversation. Null
  // or an unknown id leads back to the list of users. The box is shown even if it was closed.
  function loadTab(userId) {
    open = messages.has(String(userId)) ? String(userId) : null;
    box.hidden = false;
    draw();
  }

  // The callback runs last, when the message is already stored and drawn. A sender who isn't in
  // `messages` adds no text, but the callback is still told.
  function receive({ from, text }) {
    messages.get(String(from))?.push(text);
    draw();
    events.onMessageReceived?.({ message: { from } });
  }

  const commands = {
    subscribeToEvents: (callbacks) => (events = callbacks),
    getUserDetail: ({ callback }) => callback({ status: 'success', data: { users } }),
    loadTab,
    // For tests: a message as if somebody had written it.
    receive,
    logout: () => (events = {}),
  };
  // A name that isn't in `commands` does nothing and returns undefined.
  window.chatCommand = (name, argument) => commands[name]?.(argument);
  // This comes last, so that the callback can already use `chatCommand`.
  options.onInit?.('success');
})();
