import type { I18n, MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { normalizeStatus, type StatusType } from "./constants";

const LABELS: Readonly<Record<StatusType, MessageDescriptor>> = {
  online: msg`Online`,
  dnd: msg`Do Not Disturb`,
  idle: msg`Idle`,
  invisible: msg`Invisible`,
  offline: msg`Offline`,
};

export const getStatusLabel = (i18n: I18n, value: unknown): string => i18n._(LABELS[normalizeStatus(value)]);
