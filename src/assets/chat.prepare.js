// Loads the chat server's start script for the application that the user's chat belongs to.
(() => {
  const config = window.chatConfig;
  if (!config) return;

  const widget = (window.chatWidget ??= {});
  widget.PRODUCT_ID = 'chatwidget';
  const onInit = widget._globals?.onInit;

  // Load errors don't bubble. Each start takes the place of the one before.
  removeEventListener('error', widget.onLoadError, true);
  widget.onLoadError = ({ target }) => {
    if (!onInit || !target?.src?.includes('sidebox')) return;
    console.error('Plugin loading error. Refresh page.');
    onInit('error');
  };
  addEventListener('error', widget.onLoadError, true);

  const start = document.createElement('script');
  start.id = 'chat-config';
  start.async = true;
  start.src = `${config.ZV_ChatURL}/apps/config-${encodeURIComponent(config.ZV_ChatApp_Value.toLowerCase())}.js`;
  document.head.append(start);
})();
