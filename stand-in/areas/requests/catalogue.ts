/*
 * Defines the types of request with the groups that handle them, and the priorities. Groups are
 * shared objects that the types refer to directly. The types come in two lists, which are also
 * joined into one, and typeLink turns a type into the nested row that the backend would send.
 * Nearly all of it is plain data, so the rules to keep are those between entries: distinct ids,
 * and table and field names that match the documents they stand for.
 */
import { idOf, type Row, t, type Texts } from '../../area';

/** What can be requested, and from whom. */

interface Group {
  /**
   * Sent as R_Group_ID in the link between a group and a type, so it must be unique among the
   * groups.
   */
  id: number;
  name: Texts;
  /**
   * The number of a role, which is independent of the group's id: group 100 has role 7.
   */
  role: number;
}

/**
 * Declared as a constant of its own, like the other groups, so that the types below can refer to
 * it by name and a mistyped group fails to compile.
 */
const it: Group = { id: 100, name: t('IT', 'TI', 'TI'), role: 7 };
const purchasing: Group = {
  id: 101,
  name: t('Purchasing & suppliers', 'Compras & fornecedores', 'Compras & proveedores'),
  role: 8,
};
const office: Group = {
  id: 102,
  name: t('Office "São Paulo"', 'Escritório "São Paulo"', 'Oficina "São Paulo"'),
  role: 9,
};
const people: Group = { id: 103, name: t('People', 'Pessoas', 'Personas'), role: 10 };
// The portal sends every expense with this role.
const travel: Group = { id: 104, name: t('Travel & expenses', 'Viagens & despesas', 'Viajes & gastos'), role: 1000067 };
const sales: Group = { id: 105, name: t('Sales', 'Vendas', 'Ventas'), role: 11 };
/**
 * Lists the groups by rising id, from 100 to 105. A new group has to be added here as well, as a
 * type can refer to one that is missing from this list.
 */
export const requestGroups = [it, purchasing, office, people, travel, sales];

/**
 * The optional members mark what departs from a plain request. Without a table, approver and
 * drafts mean nothing, since both describe the document.
 */
export interface RequestType {
  /**
   * Must be unique across both lists, because they are joined below and the id is also part of the
   * substitute key. The entries use 5 to 18.
   */
  id: number;
  name: ReturnType<typeof t>;
  /**
   * The group itself, not its id. typeLink takes the id from it.
   */
  group: Group;
  /** Number of people who have to approve, each the manager of the one before. */
  steps: number;
  /**
   * A fixed key, needed only where a type is recognised by it. The others get one made from their
   * id, such as type-5.
   */
  uu?: string;
  /** The table of the documents that belong to such requests. */
  table?: string;
  /** The document's field with the id of its approver. By default, the managers of the author approve. */
  approver?: string;
  /** Whether the document can be saved as a draft. */
  drafts?: boolean;
  /**
   * May contain markup, as the entries with paragraphs and bold words show, so a literal < or &
   * has to be escaped.
   */
  info?: ReturnType<typeof t>;
  /** Descriptions for the sample requests of this type. */
  samples: Texts[];
}

/**
 * Requests that mostly consist of their description alone. Type 7 is the exception, as it has a
 * document table. With two steps, as for equipment, the author's manager approves first and then
 * that manager's own manager.
 */
export const generalTypes: RequestType[] = [
  {
    id: 5,
    name: t('Access', 'Acesso', 'Acceso'),
    group: it,
    steps: 1,
    info: t(
      'Name the system and the role that you need. <b>Never</b> write a password.',
      'Informe o sistema e o perfil de que precisa. <b>Nunca</b> escreva uma senha.',
      'Indique el sistema y el perfil que necesita. <b>Nunca</b> escriba una contraseña.',
    ),
    samples: [
      t('Access to the sales reports', 'Acesso aos relatórios de vendas', 'Acceso a los informes de ventas'),
      t(
        'Remote access to the test system',
        'Acesso remoto ao sistema de testes',
        'Acceso remoto al sistema de pruebas',
      ),
    ],
  },
  {
    id: 6,
    name: t('Equipment', 'Equipamento', 'Equipo'),
    group: it,
    steps: 2,
    samples: [
      t('A second monitor', 'Um segundo monitor', 'Un segundo monitor'),
      t(
        'A new laptop: the battery lasts an hour',
        'Um notebook novo: a bateria dura uma hora',
        'Un portátil nuevo: la batería dura una hora',
      ),
    ],
  },
  {
    id: 7,
    name: t('Supplier service', 'Serviço terceirizado', 'Servicio tercerizado'),
    group: purchasing,
    steps: 2,
    table: 'ZVX_ThirdPartyService',
    samples: [
      t('Load test of the web store', 'Teste de carga da loja virtual', 'Prueba de carga de la tienda virtual'),
      t('Translation of the user manual', 'Tradução do manual do usuário', 'Traducción del manual del usuario'),
    ],
  },
  {
    id: 8,
    name: t('Purchase with template', 'Compra com modelo', 'Compra con plantilla'),
    group: purchasing,
    steps: 2,
    // The portal knows this type by its key: such requests need a file, for which there is a template.
    uu: 'cd6200c9-d8d7-4d1f-a73c-dce6a172c0ab',
    info: t(
      '<p>Fill in the template and attach it.</p>',
      '<p>Preencha o modelo e anexe-o.</p>',
      '<p>Complete la plantilla y adjúntela.</p>',
    ),
    samples: [
      t(
        'Twelve headsets for the support team',
        'Doze fones para a equipe de suporte',
        'Doce diademas para el equipo de soporte',
      ),
      t('Chairs for the meeting room', 'Cadeiras para a sala de reuniões', 'Sillas para la sala de reuniones'),
    ],
  },
  {
    id: 9,
    name: t('Key card', 'Crachá', 'Tarjeta de acceso'),
    group: office,
    steps: 1,
    samples: [
      t('I have lost my key card', 'Perdi meu crachá', 'Perdí mi tarjeta de acceso'),
      t('A key card for a visitor', 'Um crachá para um visitante', 'Una tarjeta para un visitante'),
    ],
  },
];

/**
 * Requests that come with a document, so each entry names a table. Only the timesheet adjustment
 * and the trip name a field for the approver; the others go to the managers of the author. Types
 * without drafts leave that member out instead of setting it to false.
 */
export const documentTypes: RequestType[] = [
  {
    id: 10,
    name: t('Vacation', 'Férias', 'Vacaciones'),
    group: people,
    steps: 1,
    table: 'ZVX_Vacation',
    samples: [t('Vacations', 'Férias', 'Vacaciones')],
  },
  {
    id: 11,
    name: t('Timesheet adjustment', 'Ajuste de ponto', 'Ajuste de marcación'),
    group: people,
    steps: 1,
    table: 'ZVX_TimesheetAdjustment',
    approver: 'ZVX_Manager_ID',
    samples: [t('Timesheet Control', 'Controle de Ponto', 'Control de Marcación')],
  },
  {
    id: 12,
    name: t('Vacancy', 'Vaga', 'Vacante'),
    group: people,
    steps: 2,
    table: 'ZV_JobVacancy',
    drafts: true,
    samples: [
      t(
        'Looks after the closings of two customers',
        'Cuida dos fechamentos de dois clientes',
        'Atiende los cierres de dos clientes',
      ),
      t(
        'Builds the interfaces of the web store',
        'Constrói as interfaces da loja virtual',
        'Construye las interfaces de la tienda virtual',
      ),
    ],
  },
  {
    id: 13,
    name: t('Dismissal', 'Desligamento', 'Desvinculación'),
    group: people,
    steps: 2,
    table: 'ZVX_DismissalRequest',
    samples: [
      t('The project ends next month', 'O projeto termina no mês que vem', 'El proyecto termina el próximo mes'),
    ],
  },
  {
    id: 14,
    name: t('Employee movement', 'Movimentação de colaborador', 'Movimiento de empleado'),
    group: people,
    steps: 2,
    table: 'ZVX_EmployeeMoviment',
    samples: [
      t('A step up after the yearly review', 'Promoção após a avaliação anual', 'Ascenso tras la evaluación anual'),
    ],
  },
  {
    id: 15,
    name: t('Trip', 'Viagem', 'Viaje'),
    group: travel,
    steps: 1,
    table: 'ZV_Logistic',
    approver: 'ZV_Manager_ID',
    drafts: true,
    samples: [
      t(
        'Go-live at the southern plant',
        'Entrada em produção na fábrica do sul',
        'Salida en vivo en la planta del sur',
      ),
      t('Workshop with the key users', 'Workshop com os usuários-chave', 'Taller con los usuarios clave'),
    ],
  },
  {
    id: 16,
    name: t('Expense', 'Despesa', 'Gasto'),
    group: travel,
    steps: 1,
    table: 'ZVX_ReimbursableExpense',
    drafts: true,
    samples: [t('Visit to the customer', 'Visita ao cliente', 'Visita al cliente')],
  },
  {
    id: 17,
    name: t('Welcome kit', 'Kit de boas-vindas', 'Kit de bienvenida'),
    group: it,
    steps: 1,
    table: 'ZVX_WelcomeKit',
    drafts: true,
    samples: [
      t(
        'Two colleagues join the support team',
        'Dois colegas entram na equipe de suporte',
        'Dos colegas llegan al equipo de soporte',
      ),
    ],
  },
  {
    id: 18,
    name: t('Reference programme', 'Programa de referência', 'Programa de referencia'),
    group: sales,
    steps: 1,
    table: 'ZV_CRPActivity',
    samples: [t('As agreed at the last meeting', 'Conforme a última reunião', 'Según la última reunión')],
  },
];

/**
 * General types come first, then those with documents, which also keeps the ids in rising order.
 */
export const requestTypes = [...generalTypes, ...documentTypes];

/**
 * Derives the id from the table's name, so nobody has to keep a list of numbers. Code that needs
 * the id of a table should call this with exactly the same spelling, as typeLink does. The word in
 * front is part of the text that idOf gets, so changing it affects all table ids. A type without a
 * table doesn't come here: its link has null for both the id and the table's details.
 */
export const tableId = (table: string): number => idOf(`table ${table}`);

/** Creates the link between a type and its group, which contains the type itself. */
export const typeLink = ({ id, name, group, uu, table }: RequestType): Row => ({
  R_Group_ID: group.id,
  R_RequestType_ID: id,
  IsActive: true,
  R_RequestType_ID_Ex: {
    R_RequestType_ID: id,
    R_RequestType_UU: uu ?? `type-${id}`,
    Name: name,
    Description: name,
    ZV_RelatedTable_ID: table ? tableId(table) : null,
    ZV_RelatedTable_ID_Ex: table ? { TableName: table } : null,
  },
});

/** The priorities by their value. The higher it is, the more urgent the request. */
export const requestPriorities = {
  1: t('Low', 'Baixa', 'Baja'),
  3: t('Medium', 'Média', 'Media'),
  5: t('High', 'Alta', 'Alta'),
  9: t('Urgent', 'Urgente', 'Urgente'),
};
