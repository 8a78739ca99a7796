/*
 * Connects the support chat of QuiboController with the chat window. moveInto() creates the row
 * and the page and hooks them to the window's events; after that, news from the model reaches them
 * mostly through refresh(). A visible page is updated and reported as read, otherwise the list is
 * refreshed. Without a window, news of the chat changes nothing but the remembered player.
 */
#include "varlo/hud/support/support_pages.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"
#include "varlo/hud/chat/pages/chat_list.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/support/quibo_chat_item.h"
#include "varlo/hud/support/quibo_conversation.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void SupportPages::moveInto(Zuv& window) {
  auto row =
      Component::createComp<QuiboChatItem>({{VISIBLE, false}, {CLICK, {&window, &Zuv::showFeedQuibo}}});
  auto page = Component::createComp<QuiboConversation>();
  row_ = row;
  page_ = page;
  window.plugSupport(row, page);
  window.LISTING.listen({this, &SupportPages::updateRow});
  window.SUPPORT_OPENED.listen({this, &SupportPages::fillPage});
  window.END_SERVICE.listen({this, &SupportPages::quiboZip});
  // Brings in a chat that the controller already had before the window was set up.
  notifyQuiboChat(QuiboController::ME->chat());
}

// --- what the player wants

void SupportPages::initQuiboChat(const std::string& subject) {
  // Without a window the ticket is not even started, because || stops at the first condition.
  if (!Zuv::ME || !QuiboController::ME->kickoff(subject)) return notifyQuiboUnreachable();
  // open the chat's window now; it changes to the support page when the server has answered
  Zuv::ME->turnZuv(true);
}

void SupportPages::quiboZip() {
  Zuv::ME->turnZuv(false);
  // A player rates first, and the popup then closes the ticket; a moderator closes it at once with
  // 0.
  if (!QuiboController::ME->meAsModerator()) return Screens::ME->QUIBORATE_POPUP.trigger();
  if (!QuiboController::ME->zip(0)) notifyQuiboUnreachable();
}

// --- what the model tells

void SupportPages::notifyQuiboChat(const Ref<QuiboChat>& chat) {
  int player = chat ? chat->pid() : 0;
  // Remembers the player even without a window. Going from player 7 to 9 gives true once; the next
  // call for 9 gives false. No chat counts as player 0.
  bool another = std::exchange(shownPlayer_, player) != player;
  if (!Zuv::ME) return;
  if (another) page_->forget();
  // The server can give a moderator another player to help. Close the open conversation, so that the
  // moderator does not write to the wrong player.
  if (another && page_->visible()) Zuv::ME->showChatList();
  // Must come before the unread count is read below, because a visible page reports its messages
  // as read here.
  refresh();
  bool newTicket = another && QuiboController::ME->meAsModerator();
  if (chat && chat->shouldDisplay() && (newTicket || chat->unreadMessages() > 0))
    Zuv::ME->markNews(Zuv::SUPPORT);
}

void SupportPages::notifyQuiboPostStatus(int receipt, bool delivered) {
  if (!Zuv::ME) return;
  page_->notifyPostStatus(receipt, delivered);
  refresh();
}

void SupportPages::notifyQuiboMetaMessage(const Ref<QuiboChat>&, const Ref<QuiboMetaMessage>& meta) {
  if (!Zuv::ME) return;
  bool kickoff = meta->meta.payload == Meta::KICKOFF;
  // One's own new ticket leads straight to the support page, but only if the window is open;
  // otherwise just the row or list is updated.
  if (kickoff && meta->mine() && Zuv::ME->isZuvVisible()) return Zuv::ME->showFeedQuibo();
  refresh();
  if (kickoff && !meta->mine()) Zuv::ME->markNews(Zuv::SUPPORT);
}

void SupportPages::notifyQuiboMessage(const Ref<QuiboChat>&, const Ref<QuiboMessage>& message) {
  if (!Zuv::ME) return;
  refresh();
  if (!message->mine()) Zuv::ME->markNews(Zuv::SUPPORT);
}

void SupportPages::notifyQuiboUnreachable() {
  MorveskContext::ME->platformServices()->nativeOKPopup(
      Dictio::get("Support"), Dictio::get("supportUnreachable"), Dictio::upper("ok"));
}

void SupportPages::updateRow() {
  row_->visible(QuiboController::ME->shouldDisplay());
  // chat() is dereferenced here, so shouldDisplay() may hold only when there is a chat.
  if (row_->visible()) row_->setInfos(*QuiboController::ME->chat());
}

void SupportPages::fillPage() {
  const auto& chat = QuiboController::ME->chat();
  if (!chat) return;
  Zuv::ME->topBar->setStateQuibo(!chat->zipped());
  page_->loadMessages();
  QuiboController::ME->notifyRead();
}

void SupportPages::refresh() {
  updateRow();
  const auto& chat = QuiboController::ME->chat();
  // While the page is hidden, this returns before notifyRead(), so new messages are not reported
  // as read.
  if (!page_->visible() || !chat) return Zuv::ME->chatList->refresh();
  Zuv::ME->topBar->setStateQuibo(!chat->zipped());
  page_->refresh();
  QuiboController::ME->notifyRead();
}

}  // namespace varlo
