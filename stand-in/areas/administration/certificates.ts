import {
  ADDRESS,
  answer,
  type Area,
  breaksRule,
  type Call,
  clock,
  daysAfter,
  from,
  type Make,
  reference,
  type Row,
  t,
  until,
} from '../../area';

const types = {
  PKCS12: t('File (A1)', 'Arquivo (A1)', 'Archivo (A1)'),
  PKCS11: t('Token (A3)', 'Token (A3)', 'Token (A3)'),
  JKS: t('Key store', 'Repositório de chaves', 'Almacén de claves'),
};
const uses = ['NF-e', 'NFS-e', 'CT-e', 'eSocial', 'SPED'];

function certificates({ many, rows, pick, daysAgo }: Make): Row[] {
  const organizations = rows('Organizations');
  return many(41, (i) => {
    const { AD_Org_ID, tradingName } = pick(organizations);
    const forAll = i % 9 === 4;
    // The first is valid from today; the last third has expired.
    const age = i * 14;
    return {
      LBR_DigitalCertificate_ID: 1000700 + i,
      Name: `certificate-${String(i + 1).padStart(2, '0')}.pfx`,
      Description: `${uses[i % uses.length]} ${forAll ? 'ZV' : tradingName}`,
      LBR_CertType: Object.keys(types)[i % 3],
      ValidFrom: daysAgo(age, 1),
      ValidTo: daysAgo(age - 365, 1),
      HasPassword: i % 4 !== 3,
      // One belongs to an organization that no longer exists.
      AD_Org_ID: forAll ? 0 : i === 7 ? 999999 : AD_Org_ID,
      IsActive: i !== 40,
    };
  });
}

/**
 * Removes the password and the file of a certificate. The stand-in has no use for them, and no answer may contain a password.
 */
function withoutPassword(row: Row): Row {
  delete row['Password'];
  delete row['Attachments'];
  return row;
}

function register({ body }: Call, save: (more?: Row) => Row): Row {
  const [file] = body['Attachments'];
  if (!file || body['Password'] === 'wrong')
    throw breaksRule(
      t(
        'This password does not open the certificate.',
        'Esta senha não abre o certificado.',
        'Esta contraseña no abre el certificado.',
      ),
    );
  return withoutPassword(
    save({
      Name: file['Attachment_Name'],
      Description: null,
      LBR_CertType: 'PKCS12',
      ValidFrom: daysAfter(clock(), -7),
      ValidTo: daysAfter(clock(), 358),
      HasPassword: !!body['Password'],
      AD_Org_ID: null,
      IsActive: true,
    }),
  );
}

/**
 * Stores a changed certificate. A text in `Password` replaces the stored password, an empty text deletes it, and null keeps it.
 */
function update({ body, key, store }: Call, save: (more?: Row) => Row) {
  const id = 'LBR_DigitalCertificate_ID';
  const before = store.rows('Certificates').find((row) => row[id] === key[id]);
  const HasPassword = typeof body['Password'] === 'string' ? body['Password'] !== '' : before?.['HasPassword'];
  return answer(
    withoutPassword(save({ HasPassword })),
    t('Certificate saved.', 'Certificado salvo.', 'Certificado guardado.'),
  );
}

export const area: Area = {
  system: {
    Certificates: {
      key: 'LBR_DigitalCertificate_ID',
      read: ['admin'],
      rows: certificates,
      params: { ExpirationFrom: from('ValidTo'), ExpirationTo: until('ValidTo') },
      create: { required: ['Attachments'], run: register },
      update: { required: ['AD_Org_ID', 'Description'], run: update },
      remove: {
        run: ({ key }, remove) => {
          // Every tenth is refused, so that a deletion of several can succeed in part.
          if (Number(key['LBR_DigitalCertificate_ID']) % 10 === 9)
            throw breaksRule(
              t('The certificate is in use.', 'O certificado está em uso.', 'El certificado está en uso.'),
            );
          return answer(remove(), t('Certificate deleted.', 'Certificado excluído.', 'Certificado eliminado.'));
        },
      },
    },
  },
  adds: { CReferenceLists: reference('LBR_DigitalCertificate', 'LBR_CertType', types) },
  menu: [
    {
      folder: 'Administration',
      title: t('Certificates', 'Certificados', 'Certificados'),
      route: ADDRESS.certificates,
      icon: 'fas fa-certificate',
      roles: ['admin'],
    },
  ],
};
