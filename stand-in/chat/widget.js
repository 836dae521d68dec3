/*
 * A small chat in place of the real chat service. The portal stores the start options in
 * `chatWidget._globals` before this script runs, and talks to it through `chatCommand(name, argument)`.
 */
(() => {
  const options = window.chatWidget?._globals;
  if (!options) return;

  const users = [
    { userId: '1000203', userName: 'Helena Castañeda Ruiz' },
    { userId: '1000202', userName: 'Nuno Figueiredo' },
  ];
  const messages = new Map(users.map(({ userId }) => [userId, []]));
  const labels = options.labels ?? {};
  let events = {};
  let open = null;

  function element(tag, id, parent, text = '') {
    const created = document.createElement(tag);
    created.id = id;
    created.textContent = text;
    parent.append(created);
    return created;
  }

  const style = element('style', 'mck-style', document.head);
  style.textContent = `
    #mck-sidebox-launcher { position: fixed; right: 1rem; bottom: 1rem; z-index: 1000; border-radius: 2rem; }
    #mck-sidebox { position: fixed; right: 1rem; bottom: 4.5rem; z-index: 1000; width: min(20rem, 90vw); padding: 1rem;
      background: #fff; color: #222; border: 1px solid #888; border-radius: 0.5rem; }
    #mck-sidebox button, #mck-sidebox-launcher { padding: 0.5rem 1rem; }
    #mck-messages { max-height: 12rem; overflow: auto; }`;

  const launcher = element('button', 'mck-sidebox-launcher', document.body, labels['conversations.title'] ?? 'Chat');
  const box = element('section', 'mck-sidebox', document.body);
  box.hidden = true;
  launcher.addEventListener('click', () => {
    box.hidden = !box.hidden;
    draw();
  });

  function draw() {
    box.replaceChildren();
    if (open) return drawConversation(open);
    for (const { userId, userName } of users) {
      element('button', `mck-user-${userId}`, box, userName).addEventListener('click', () => loadTab(userId));
    }
  }

  function drawConversation(userId) {
    element('button', 'mck-back', box, '‹').addEventListener('click', () => loadTab(null));
    element('strong', 'mck-title', box, users.find((user) => user.userId === userId).userName);
    const list = element('div', 'mck-messages', box);
    messages.get(userId).forEach((text, index) => element('p', `mck-message-${index}`, list, text));
    const form = element('form', 'mck-form', box);
    const input = element('input', 'mck-text-box', form);
    input.setAttribute('aria-label', labels['send.message'] ?? 'Message');
    element('button', 'mck-msg-sbmt', form, labels['send'] ?? 'Send');
    form.addEventListener('submit', (event) => {
      event.preventDefault();
      if (!input.value.trim()) return;
      messages.get(userId).push(input.value);
      receive({ from: userId, text: `“${input.value}”: I'll look into it.` });
    });
  }

  function loadTab(userId) {
    open = messages.has(String(userId)) ? String(userId) : null;
    box.hidden = false;
    draw();
  }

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
  window.chatCommand = (name, argument) => commands[name]?.(argument);
  options.onInit?.('success');
})();
