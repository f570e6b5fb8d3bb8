export { confirmDeleteMessage as openDeleteMessageConfirm } from "@/chat/messages/actions/confirmDeleteMessage";
