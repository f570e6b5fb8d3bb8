import { modal } from "@/uikit/modals/opener";

export const openReportModal = modal(() => import("@/features/reports/IARModal"));
