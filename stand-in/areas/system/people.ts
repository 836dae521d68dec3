/*
 * Serves the signed-in user's profile, the choice of a default role, and pictures. An upload adds
 * a row to Images and puts its id on the user. The profile gives that id, or the person's own id
 * while there is no upload, and Images answers the latter with a drawn portrait.
 */
import { type Area, type Call, groups, noRight, notFound, personById, roles } from '../../area';
import { portrait } from '../../engine/picture';
import type { Person } from '../../firm';

function profileOf(person: Person) {
  // Splits the roles between the two clients: 'brisvale' belongs to one, all others to the other.
  // A client left without roles is dropped from the profile.
  const rolesIn = (brisvale: boolean) =>
    person.roles
      .filter((name) => (name === 'brisvale') === brisvale)
      .map((name) => ({ AD_Role_ID: roles[name].id, Name: roles[name].title }));
  const clients = [
    { AD_Client_ID: groups.zv.id, Name: groups.zv.name, User_Roles: rolesIn(false) },
    { AD_Client_ID: groups.brisvale.id, Name: groups.brisvale.name, User_Roles: rolesIn(true) },
  ];
  return {
    AD_User_ID: person.id,
    AD_User_UU: `00000000-0000-4000-8000-00000${person.id}`,
    Name: person.name,
    Description: person.description,
    EMail: person.email,
    Phone: person.phone,
    Phone2: person.phone2,
    LDAPUser: person.login,
    AD_Image_ID: person.picture ?? person.id,
    Default_Role_ID: person.defaultRole && roles[person.defaultRole].id,
    Clients: clients.filter(({ User_Roles }) => User_Roles.length),
  };
}

/**
 * Searches only the user's own roles, so the id of a role that somebody else has ends in notFound.
 */
function chooseRole({ user, body }: Call) {
  const role = user.roles.find((name) => roles[name].id === Number(body['Default_Role_ID']));
  if (!role) throw notFound(`Role ${body['Default_Role_ID']}`);
  user.defaultRole = role;
  return profileOf(user);
}

export const area: Area = {
  system: {
    UserBasicProfiles: {
      open: 'anyRole',
      key: 'AD_User_ID',
      list: (_, { user }) => [profileOf(user)],
      update: { required: ['Default_Role_ID'], run: chooseRole },
    },

    Images: {
      key: ['AD_Image_ID', 'Height'],
      // Returns the picture that a person has uploaded. For everybody else, a portrait is drawn.
      list: (chosen, { key }) => {
        const own = chosen.find((row) => row['AD_Image_ID'] === key['AD_Image_ID']);
        // The stored content goes out unscaled; only the requested height is echoed.
        if (own) return [{ ...own, Height: key['Height'] }];
        const known = personById(key['AD_Image_ID']);
        // A missing or zero height becomes 80, and others are held between 16 and 400: 5 gives 16,
        // 1000 gives 400.
        const size = Math.min(Math.max(Number(key['Height']) || 80, 16), 400);
        return known ? [{ ...key, Content: portrait(Number(key['AD_Image_ID']), size) }] : [];
      },
    },

    ChangeProfilePictures: {
      create: {
        required: ['User_ID', 'Image_Content'],
        run: ({ body, user, store }) => {
          if (Number(body['User_ID']) !== user.id) throw noRight("change somebody else's picture");
          // Each upload gets a new id and row, and the earlier row stays in Images.
          user.picture = store.newId();
          store.rows('Images').push({ AD_Image_ID: user.picture, Content: body['Image_Content'] });
          return null;
        },
      },
    },
  },
};
