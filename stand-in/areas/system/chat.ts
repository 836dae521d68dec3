/*
 * Answers with one row of chat settings, made afresh for each call from the caller, the key and
 * the host header, so nothing is stored. Whether somebody has a chat shows in ZV_ChatApp_ID, which
 * is null for everyone but one user.
 */
import { type Area, userId } from '../../area';

/** Id of the only user who has a chat. For the others, its button would just be in the way. */
const chatter = userId('renata');

/**
 * app.ts hands this value out as the parameter CHATAPPVALUE.
 */
export const chatApp = 'HELPDESK';

export const area: Area = {
  system: {
    ChatConfigurations: {
      key: ['AD_User_ID', 'ZV_ChatApp_Value'],
      // The row bears the caller's own id, whatever user the key names, while the chat app is
      // repeated from the key.
      list: (_, { user, key, headers }) => {
        // Taken from the call, so the address fits whichever host and port the client has used.
        const url = `http://${headers['host']}/chat`;
        return [
          {
            AD_User_ID: user.id,
            ZV_ChatApp_Value: key['ZV_ChatApp_Value'],
            ZV_ChatApp_ID: user.id === chatter ? 1000001 : null,
            ZV_ChatURL: url,
            ZV_ChatBaseURL: url,
            ZV_ChatFileBaseURL: url,
            ZV_ChatNotificationIconURL: null,
            ZV_ChatNotificationSoundURL: null,
            ZV_GoogleMapStaticApiKey: null,
            ZV_ChatAppKey: 'stand-in',
            ZV_ChatSupportUser_ID: String(userId('nuno')),
            ZV_ChatMode: 'standard',
            ZV_IsChatOlStatus: true,
            ZV_IsChatGroupUserCount: true,
            ZV_IsChatDesktopNotification: false,
            ZV_IsChatLocShare: false,
            ZV_ChatMaxAttachmentSize: 25,
            ZV_IsChatNotification: true,
            ZV_IsChatLoadOwnContacts: false,
            ZV_ChatMaxGroupSize: 100,
            ZV_ChatAuthenticationType: 1,
          },
        ];
      },
    },
  },
};
