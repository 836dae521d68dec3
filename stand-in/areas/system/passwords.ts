/*
 * Changes passwords and runs the reset by code. A reset lists the ways to send a code, stores one
 * under the login in resetCodes, checks it, and then passes it to changePassword in place of the
 * old password. The code therefore has to outlive the check, and is deleted only once the password
 * has changed.
 */
import { randomInt } from 'node:crypto';
import { answer, type Area, asked, breaksRule, type Call, ignored, t } from '../../area';
import type { Person } from '../../firm';

const unknownUser = t('There is no such user.', 'Este usuário não existe.', 'Este usuario no existe.');

/**
 * Finds a person by login or email. Only the typed name is trimmed and lowercased, so stored
 * values have to be in lower case to match.
 */
function personOf({ store }: Call, name: unknown): Person {
  const text = String(name).trim().toLowerCase();
  const person = store.people.find(({ login, email }) => login === text || email === text);
  if (!person) throw breaksRule(unknownUser);
  return person;
}

/**
 * Keeps the first characters up to from and masks the rest, except @, dots and the last two
 * characters after them: "abcdefgh" from 2 becomes "ab••••gh".
 */
const hidden = (text: string, from: number) =>
  text.slice(0, from) + text.slice(from).replace(/[^@.](?=.*[@.]|.{2})/g, '•');

function changePassword(call: Call) {
  const person = personOf(call, call.key['User']);
  const { Old_Password: old, New_Password: next } = call.body;
  const code = call.store.resetCodes.get(person.login);
  // The test for a missing value comes first, since an undefined old password would equal the
  // undefined code of somebody who has none.
  if (!old || (old !== person.password && old !== code)) {
    throw breaksRule(
      t('The old password is wrong.', 'A senha atual está incorreta.', 'La contraseña actual es incorrecta.'),
    );
  }
  // Seven characters are refused and eight accepted, unless they repeat the current password.
  if (String(next).length < 8 || next === person.password) {
    const rule = t(
      'Choose a new password of at least 8 characters.',
      'Escolha uma senha nova com pelo menos 8 caracteres.',
      'Elija una contraseña nueva de al menos 8 caracteres.',
    );
    throw breaksRule(rule);
  }
  person.password = next;
  person.expired = false;
  // Makes the code work once. It also goes when the old password itself was used.
  call.store.resetCodes.delete(person.login);
  return answer(null, t('Your password was changed.', 'Sua senha foi alterada.', 'Su contraseña fue cambiada.'));
}

function sendCode(call: Call) {
  const { login } = personOf(call, call.body['User']);
  // The upper bound is exclusive, so the code runs from 100000 to 999999 and has six digits.
  const code = String(randomInt(100000, 1000000));
  call.store.resetCodes.set(login, code);
  // The code has to end the line: the test reads the last six digits.
  console.log(`Code for ${login} to set a new password: ${code}`);
  return null;
}

function useCode(call: Call) {
  const { login } = personOf(call, call.body['User']);
  if (call.store.resetCodes.get(login) !== String(call.body['Code']).trim()) {
    throw breaksRule(t('This code is wrong.', 'Este código está incorreto.', 'Este código es incorrecto.'));
  }
  // Returns the login even if an email was typed.
  return { User: login, Code: call.store.resetCodes.get(login) };
}

/** How to change or reset a password while nobody is signed in. */
export const area: Area = {
  system: {
    Passwords: {
      open: 'all',
      key: 'User',
      update: { required: ['Old_Password', 'New_Password'], run: changePassword },
    },

    ForgotPasswordNotificationTypes: {
      open: 'all',
      params: { App_Value: ignored, User: ignored },
      list: (_, call) => {
        const { email, phone2 } = personOf(call, asked(call, 'User'));
        const ways = [
          { ZV_NotificationMethod_ID: 1000001, Name: `E-mail: ${hidden(email, 2)}` },
          { ZV_NotificationMethod_ID: 1000002, Name: `SMS: ${phone2 && hidden(phone2, 6)}` },
        ];
        // Without a second phone, only the e-mail way is left.
        return phone2 ? ways : ways.slice(0, 1);
      },
    },

    UserTempPasswords: { open: 'all', create: { required: ['ZV_NotificationMethod_ID', 'User'], run: sendCode } },
    ResetPasswords: { open: 'all', create: { required: ['Code', 'User'], run: useCode } },
  },
};
