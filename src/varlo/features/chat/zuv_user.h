#pragma once

#include "domain/player/user_info.h"
#include "varlo/base.h"

namespace varlo {

/// A user of the chat, identified by the id in the social network.
class ZuvUser : public RequestReplyDto {
 public:
  static constexpr const char* SYSTEM = "s";

  ZuvUser() = default;
  explicit ZuvUser(const UserInfo& player);

  virtual std::string id() const { return id_; }
  virtual std::string firstName() const { return firstName_; }
  virtual std::string fullName() const { return firstName_ + " " + lastName_; }
  virtual UserPicture picture() const { return {id_}; }

  bool me() const;
  bool equals(const ZuvUser& other) const { return id() == other.id(); }
  virtual bool equals(const UserInfo& player) const { return player.annex() && player.annex()->uid == id_; }

  void fields(Fields& f) override;
  std::string toString() override { return "ZU[" + id() + "," + firstName() + "]"; }

 private:
  std::string id_;
  std::string firstName_;
  std::string lastName_;
};

/// A user of the chat, identified by the player id.
class ZuvUser2 : public ZuvUser {
 public:
  static constexpr const char* SYSTEM = "0";

  ZuvUser2() = default;
  explicit ZuvUser2(Ref<UserInfo> player) : uinfo_(std::move(player)) {}
  /// Makes the chat's user for this player: a `ZuvUser2`, or a `ZuvUser` if the server knows users by their
  /// ids in the social network.
  static Ref<ZuvUser> create(const Ref<UserInfo>& player);

  const Ref<UserInfo>& uinfo() const { return uinfo_; }
  std::string id() const override { return std::to_string(uinfo_->pid); }
  std::string firstName() const override { return uinfo_->name(); }
  std::string fullName() const override { return uinfo_->fullName(); }
  UserPicture picture() const override {
    return uinfo_->annex() ? uinfo_->annex()->picture() : UserPicture();
  }
  bool equals(const UserInfo& player) const override { return uinfo_->equals(player); }
  using ZuvUser::equals;

  void fields(Fields& f) override;
  std::string toString() override { return "ZU2[" + id() + "," + firstName() + "," + fullName() + "]"; }

 private:
  Ref<UserInfo> uinfo_;
};

}  // namespace varlo
