#pragma once

#include "varlo/features/chat/zuv_client_services.h"

namespace varlo {

class Zuv;

/// Makes, shows and disposes of the chat's window for the navigator. The first window also starts the chat's
/// model.
class ZuvLoader : public Object {
 public:
  static inline Singleton<ZuvLoader> ME;

  /// Makes the chat's window. False for a player who may not chat. Throws when there is one already.
  bool create();
  void dispose();
  void show(bool visible);

 private:
  Ref<Zuv> window_;
};

/// Passes the calls of the chat's controllers to the chat's window, if there is one.
class VarloZuvClientServices : public ZuvClientServices {
 public:
  static inline Singleton<VarloZuvClientServices> ME;

  void showZuv() override;
  void hideZuv() override;
  void visitChat(const Ref<ZuvChat>& chat) override;
  void resort(const Ref<ZuvChats>&) override { refresh(); }
  void notifyZuvChats(const Ref<ZuvChats>& chats) override;
  void notifyZuvMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message) override;
  void notifyZuvChat(const Ref<ZuvChat>& chat) override;
  void notifyBountyCollect(const StatsMoney& money, bool invite) override;
  void notifyZuvPostStatus(int receipt, bool delivered) override;
  void notifyAvailable(bool available) override;
  void notifyActionLost() override;
  void notifyActionRefused() override;
  void notifyGiftPurchased(const Ref<ZuvContact>& contact, const Ref<Product>& product) override;
  void notifyGiftNotSent(GiftOutcome outcome) override;
  void notifyfbStatsChange(bool) override { refresh(); }
  void notifyInvitableFriends(const Ref<XInvitableFriends>& friends) override;

 private:
  static void refresh();
};

}  // namespace varlo
