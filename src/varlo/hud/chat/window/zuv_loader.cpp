/*
 * Creates the chat's window for players who may chat, and carries calls between it, the navigator
 * and the model. `ZuvLoader` owns the window, while `VarloZuvClientServices` finds it through
 * `Zuv::ME` on each call, so it keeps no pointer that could outlive the window. Calls that need
 * the window are dropped while there is none.
 */
#include "varlo/hud/chat/window/zuv_loader.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/player/player_info.h"
#include "engine/net/remote_connector.h"
#include "varlo/components/external_image_preloader.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/invite/facebook_invite_screen.h"
#include "varlo/hud/chat/pages/chat_item.h"
#include "varlo/hud/chat/pages/zuv_conversation.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/navigation/layers/main.h"

namespace varlo {

// --- the loader

bool ZuvLoader::create() {
  // Looks at `Zuv::ME` and not at `window_`, so it notices a window made elsewhere too. Call
  // `dispose` before creating another.
  if (Zuv::ME) throw MorveskError();
  auto& controller = *ZuvController::ME;
  const auto& player = *PlayerInfo::ME;
  // Must come before `active()` is asked, so that the answer takes it into account.
  if (!player.canAccessRooms) controller.inactivate();
  if (!controller.active() || player.blocked || !player.overage) return false;
  // Made before the connection is opened and the model is started, because their calls reach the
  // window only through `Zuv::ME`, which its constructor sets.
  window_ = Component::createComp<Zuv>();
  MorveskRemoteConnector::ME->connect(Endpoint::CHAT);
  controller.initiate();
  // after a reload the bar is new, too, so tell it again what it shows of the chat
  if (controller.available()) VarloZuvClientServices::ME->notifyAvailable(true);
  if (controller.chats()) controller.tellUnread();
  return true;
}

void ZuvLoader::dispose() {
  // Empties the member first, so a second call, or one made during the disposal, ends at the next
  // line.
  auto window = std::exchange(window_, nullptr);
  if (!window) return;
  if (window->isZuvVisible() && Main::ME.peek()) Main::ME->removeZuv(window);
  window->dispose();
}

void ZuvLoader::show(bool visible) {
  if (!window_) return;
  if (visible) {
    Main::ME->addZuv(window_);
  } else {
    Main::ME->removeZuv(window_);
  }
}

// --- the services

void VarloZuvClientServices::showZuv() {
  if (Zuv::ME) Zuv::ME->show();
}

void VarloZuvClientServices::hideZuv() {
  if (Zuv::ME) Zuv::ME->hide();
}

void VarloZuvClientServices::visitChat(const Ref<ZuvChat>& chat) {
  if (!Zuv::ME) return;
  // The order matters: `turnZuv` goes to the list of chats and makes this a normal window, and
  // `showFeed` then opens the conversation and marks the window as a visit. The other way round,
  // both would be lost.
  Zuv::ME->turnZuv(true);
  Zuv::ME->showFeed(chat, true);
}

void VarloZuvClientServices::refresh() {
  if (Zuv::ME) Zuv::ME->refresh();
}

void VarloZuvClientServices::notifyZuvChats(const Ref<ZuvChats>& chats) {
  // No chats means that the player's data is gone, so the window forgets its own.
  if (!chats) return Zuv::ME ? Zuv::ME->forget() : void();
  std::vector<UserPicture> friends;
  // The pictures are loaded ahead even if there is no window, in the size that the rows of the
  // list use.
  for (const auto& contact : chats->contacts()) friends.push_back(contact->photo());
  ExternalImagePreLoader::ME->loadZuvPhotos(friends, ChatItem::photoSize());
}

void VarloZuvClientServices::notifyZuvMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message) {
  if (Zuv::ME) Zuv::ME->notifyMessage(chat, message);
}

void VarloZuvClientServices::notifyZuvChat(const Ref<ZuvChat>& chat) {
  if (Zuv::ME) Zuv::ME->notifyChat(*chat);
}

void VarloZuvClientServices::notifyBountyCollect(const StatsMoney& money, bool invite) {
  // The money is shown in one place only: in the bar of an open window, or else by the game's own
  // display.
  if (Zuv::ME && Zuv::ME->isZuvVisible()) return Zuv::ME->topBar->collectMoney(money, invite);
  hud()->unlock("ZuvBountyCollect", money.cash, money.coins);
}

void VarloZuvClientServices::notifyZuvPostStatus(int receipt, bool delivered) {
  if (Zuv::ME) Zuv::ME->zuvConversation->notifyPostStatus(receipt, delivered);
}

void VarloZuvClientServices::notifyAvailable(bool available) {
  // Without a window, neither the game's menu nor the semaphore hears of the change. `create`
  // makes up for this by calling again once the window exists.
  if (!Zuv::ME) return;
  Zuv::ME->notifyAvailable(available);
  hud<ZuvServices>()->setZuvAvailable(available);
  if (available) ZuvController::ME->ZUV_SEMAPHORE.tryRelease();
}

void VarloZuvClientServices::notifyActionLost() {
  if (Zuv::ME) Zuv::ME->notifyActionLost();
}

void VarloZuvClientServices::notifyActionRefused() {
  if (Zuv::ME) Zuv::ME->containerPopups->tellRefusal();
}

void VarloZuvClientServices::notifyGiftPurchased(const Ref<ZuvContact>& contact,
                                                 const Ref<Product>& product) {
  if (Zuv::ME) Zuv::ME->notifyGiftPurchased(contact, product);
}

void VarloZuvClientServices::notifyGiftNotSent(GiftOutcome outcome) {
  if (Zuv::ME) Zuv::ME->notifyGiftNotSent(outcome);
}

void VarloZuvClientServices::notifyInvitableFriends(const Ref<XInvitableFriends>& friends) {
  if (Zuv::ME) Zuv::ME->facebookInviteScreen->updateInvitableFriends(*friends);
}

}  // namespace varlo
