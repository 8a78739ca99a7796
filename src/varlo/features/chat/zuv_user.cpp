/*
 * Builds the chat's users and puts them on the wire in one of two forms, chosen by
 * ZuvController::pidMode(): an id with names, or a whole UserInfo. Each form throws when it is
 * written or read in the other's mode.
 */
#include "varlo/features/chat/zuv_user.h"

#include "varlo/features/chat/zuv_controller.h"

namespace varlo {

ZuvUser::ZuvUser(const UserInfo& player) {
  if (ZuvController::pidMode()) throw MorveskError("the server knows people by their player ids");
  bool social = player.annex() && player.annex()->facebook();
  id_ = social ? player.annex()->uid : std::to_string(player.pid);
  firstName_ = social ? player.displayName() : "Guest:" + id_;
  if (social) lastName_ = player.lastName();
}

bool ZuvUser::me() const { return ZuvController::ME->isMe(id()); }

void ZuvUser::fields(Fields& f) {
  if (ZuvController::pidMode()) throw MorveskError("a user without a player id");
  std::uint8_t unused = 1;
  f.text("id", id_);
  f.text("firstName", firstName_);
  f.text("lastName", lastName_);
  // The byte keeps its place in the format; a value read into it is dropped.
  f.byte("unused", unused);
}

Ref<ZuvUser> ZuvUser2::create(const Ref<UserInfo>& player) {
  if (ZuvController::pidMode()) return make<ZuvUser2>(player);
  return make<ZuvUser>(*player);
}

void ZuvUser2::fields(Fields& f) {
  if (!ZuvController::pidMode()) throw MorveskError("a user by his player id");
  f.object("uinfo", uinfo_);
  // id() and the name methods use uinfo_ without a check, so null is refused here.
  if (!uinfo_) throw MorveskError("a user who is nobody");
}

}  // namespace varlo
