/*
 * Declares the entity `ExternalSystems` with its generated rows and its rules for creating,
 * changing and deleting, and adds the menu entry for its screen. Creating and updating store the
 * record through the `save` they are given, while a deletion can be refused with `inUse` before
 * the given `remove` runs. Each handler passes its result to `answer` with a message in three
 * languages.
 */
import { ADDRESS, answer, type Area, breaksRule, groups, phrase, t } from '../../area';

const inUse = t(
  'The system still calls the interface and can’t be deleted.',
  'O sistema ainda chama a interface e não pode ser excluído.',
  'El sistema todavía llama a la interfaz y no se puede eliminar.',
);

const systems = [
  t('Web store', 'Loja virtual', 'Tienda virtual'),
  t('Time clock', 'Relógio de ponto', 'Reloj de control'),
  t('Payroll', 'Folha de pagamento', 'Nómina'),
  t('Warehouse', 'Depósito', 'Bodega'),
  t('Customer portal', 'Portal do cliente', 'Portal del cliente'),
  t("Driver's app", 'Aplicativo do motorista', 'Aplicación del conductor'),
];

/** The systems that may call the backend. */
export const area: Area = {
  system: {
    ExternalSystems: {
      key: 'ZV_ExternalSystem_ID',
      read: ['admin'],
      // The ids of the generated rows run from 1000500 to 1000752, clear of the fixed row with id
      // 1. Some `Help` texts contain `<`, `>`, `&` and a line break, which HTML treats specially.
      rows: ({ many, pick, subject, chance }) => [
        { ZV_ExternalSystem_ID: 1, Value: 'SYSTEM', Name: 'System', Description: null, Help: null, AD_Client_ID: 0 },
        ...many(253, (i) => ({
          ZV_ExternalSystem_ID: 1000500 + i,
          Value: `EXT-${String(i + 1).padStart(4, '0')}`,
          Name: phrase`${pick(systems)} ${i + 1}`,
          Description: chance(0.7) ? subject() : null,
          Help: chance(0.2)
            ? t(
                `Contact: <it@customer.example.com>\nKey #${i} & backup`,
                `Contato: <it@customer.example.com>\nChave #${i} & backup`,
                `Contacto: <it@customer.example.com>\nClave #${i} & copia`,
              )
            : null,
          AD_Client_ID: groups.zv.id,
        })),
      ],
      create: {
        required: ['Name'],
        run: ({ body }, save) => {
          // Because of `||`, an empty `Value` is replaced just like a missing one. The replacement
          // is the current time in milliseconds, written in base 36.
          const code = body['Value'] || `ZV-${Date.now().toString(36).toUpperCase()}`;
          // `Value` is passed on explicitly, since the request may not contain the generated code.
          const saved = save({ Value: code, AD_Client_ID: groups.zv.id });
          return answer(saved, t('Record saved.', 'Registro salvo.', 'Registro guardado.'));
        },
      },
      update: {
        required: ['Name'],
        run: (_, save) => answer(save(), t('Record saved.', 'Registro salvo.', 'Registro guardado.')),
      },
      remove: {
        // The last digit of the id decides: 1000509, which starts out as `EXT-0010`, is refused.
        // The error is thrown before `remove()` is called, so a refused record stays.
        run: ({ key }, remove) => {
          // Every tenth is refused, so that a deletion of several can succeed in part.
          if (Number(key['ZV_ExternalSystem_ID']) % 10 === 9) throw breaksRule(inUse);
          return answer(remove(), t('Record deleted.', 'Registro excluído.', 'Registro eliminado.'));
        },
      },
    },
  },
  menu: [
    {
      folder: 'Administration',
      title: t('External systems', 'Sistemas externos', 'Sistemas externos'),
      route: ADDRESS.externalSystems,
      icon: 'fas fa-plug',
      roles: ['admin'],
    },
  ],
};
