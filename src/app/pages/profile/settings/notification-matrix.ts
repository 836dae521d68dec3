import { NotificationCell, NotificationUserConfiguration } from '@core/backend/app-records';

export interface Switch {
  id: string;
  on: boolean;
  locked: boolean;
  /** Ids of the records that this switch changes. */
  records: number[];
}

/**
 * A line of the matrix: an application or one of its types of notification. It has a switch for each method, or null if the
 * backend has no record for it.
 */
export interface Line {
  id: string;
  name: string;
  switches: (Switch | null)[];
}

export interface Matrix {
  methods: string[];
  applications: (Line & { types: Line[] })[];
}

/**
 * Builds the matrix of switches. That of an application is on if it is on for any of its types, and locked if it is locked for
 * any.
 */
export function matrixOf(
  rows: readonly NotificationUserConfiguration[],
  isOn: (id: number, asRead: boolean) => boolean,
): Matrix {
  const cells = rows.flatMap((row) => row.Notification_Types ?? []).flatMap((type) => type.Configurations ?? []);
  const methods = [...new Set(cells.map((cell) => cell.ZV_NotificationMethod_Name))];
  const switches = (prefix: string, all: readonly NotificationCell[]) =>
    methods.map((method): Switch | null => {
      const own = all.filter((cell) => cell.ZV_NotificationMethod_Name === method);
      if (!own.length) return null;
      return {
        id: `${prefix}-${method}`,
        on: own.some((cell) => isOn(cell.ZV_NotificationUserConfig_ID, cell.IsActive)),
        locked: own.some((cell) => cell.IsRequired || !cell.ZV_NotificationUserConfig_ID),
        records: own.map((cell) => cell.ZV_NotificationUserConfig_ID),
      };
    });
  const applications = rows.map(({ AD_Message_ID: id, MsgText, Notification_Types: types }) => ({
    id: `message-${id}`,
    name: MsgText,
    switches: switches(
      String(id),
      (types ?? []).flatMap((type) => type.Configurations ?? []),
    ),
    types: (types ?? []).map(({ ZV_NotificationType_ID: type, Name, Configurations }) => ({
      id: `collapse-${id}-${type}`,
      name: Name,
      switches: switches(`${id}-${type}`, Configurations ?? []),
    })),
  }));
  return { methods, applications };
}
