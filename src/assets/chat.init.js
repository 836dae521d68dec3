// Hands the user's chat configuration to the chat widget. The widget starts with it once its own script has loaded,
// which chat.prepare.js asks the chat server for.
(() => {
  const config = window.chatConfig;
  if (!config) return;

  const prepare = document.createElement('script');
  prepare.id = 'chat-prepare';
  prepare.async = true;
  prepare.src = 'assets/chat.prepare.js';
  document.head.append(prepare);

  const widget = (window.chatWidget ??= {});
  widget.init = (options) => (widget._globals = options);
  widget.init({
    baseUrl: config.ZV_ChatBaseURL,
    fileBaseUrl: config.ZV_ChatFileBaseURL,
    notificationIconLink: config.ZV_ChatNotificationIconURL,
    notificationSoundLink: config.ZV_ChatNotificationSoundURL,
    mapStaticAPIkey: config.ZV_GoogleMapStaticApiKey,
    appId: config.ZV_ChatAppKey,
    supportId: config.ZV_ChatSupportUser_ID,
    mode: config.ZV_ChatMode,
    olStatus: config.ZV_IsChatOlStatus,
    groupUserCount: config.ZV_IsChatGroupUserCount,
    desktopNotification: config.ZV_IsChatDesktopNotification,
    locShare: config.ZV_IsChatLocShare,
    maxAttachmentSize: config.ZV_ChatMaxAttachmentSize,
    notification: config.ZV_IsChatNotification,
    loadOwnContacts: config.ZV_IsChatLoadOwnContacts,
    maxGroupSize: config.ZV_ChatMaxGroupSize,
    authenticationTypeId: config.ZV_ChatAuthenticationType,
    userId: config.UserID,
    userName: config.User.name,
    contactNumber: config.User.phone2,
    email: config.User.email,
    accessToken: config.User.uu,
    visitor: false,
    launchOnUnreadMessage: false,
    labels: config.Labels,
    onInit: (status) => {
      if (status === 'success') window.chatCommand('subscribeToEvents', { onMessageReceived });
    },
    contactDisplayName: () => '',
    contactDisplayImage: () => '',
    onTabClicked: () => {},
  });

  // The portal opens the conversation when its window gets the focus again.
  function onMessageReceived({ message }) {
    sessionStorage.setItem('msgType', 'Chat');
    sessionStorage.setItem('msgTitle', message.from);
  }
})();
