#pragma once

#include <optional>
#include <string>

#include "domain/base.h"
#include "engine/data/dto.h"
#include "qorbin/platform_identity.h"

namespace domain {

class UserInfo;

/// Which avatar to show for a user: the own picture wins over the social photo.
struct UserPicture {
  std::string uid;
  int pix = 0;

  bool profl() const { return pix > 0; }
  bool facebook() const { return !uid.empty() && !profl(); }
  bool guest() const { return !profl() && !facebook(); }
};

/// Where a user's identity and avatar come from: a social network's id, an own picture, a chosen name; also
/// the user's platform and an avatar label.
class FBUserAnnex : public RequestReplyDto {
 public:
  /// The picture number that marks a player of the one-room program.
  static constexpr int SINGLES = -1;

  explicit FBUserAnnex(std::string uid = "") : uid(std::move(uid)) {}

  std::string uid;            ///< of the social network; "" when there is none
  int pix = 0;                ///< 1 to 10: the user's own picture
  std::string ownName;        ///< chosen by the user; "" when there is none
  UserInfo* uinfo = nullptr;  ///< whose annex this is; set by the user who holds it

  bool facebook() const { return !uid.empty(); }
  bool profl() const { return pix > 0; }
  bool guest() const { return !identified(); }
  bool identified() const { return facebook() || profl(); }
  bool singles() const { return pix == SINGLES; }
  bool filled() const { return !ownName.empty() && (pix != 0 || facebook()); }
  virtual bool mobile() const { return false; }

  /// The chosen name, else the user's first name.
  std::string name() const;
  UserPicture picture() const { return {uid, pix}; }
  virtual bool equals(const FBUserAnnex& other) const;

  virtual void clear();
  void setSingles() { pix = SINGLES; }
  /// The user has edited the profile.
  void propagate(int newPix, const std::string& firstName);

  void fields(Fields& f) override;
  std::string toString() override;
  std::string dump() const;
};

class PlatformFBUserAnnex : public FBUserAnnex {
 public:
  /// The platform of new annexes.
  static inline const Platform* MY_PLATFORM = &Platform::Android;

  explicit PlatformFBUserAnnex(std::string uid = "", const Platform* platform = nullptr)
      : FBUserAnnex(std::move(uid)), platform(platform ? platform : MY_PLATFORM) {}

  const Platform* platform;

  bool mobile() const override { return platform->mobile(); }
  bool equals(const FBUserAnnex& other) const override;
  void fields(Fields& f) override;
  std::string toString() override;

  /// The platform in the user's annex, or null.
  static const Platform* platformFromUserInfo(const UserInfo& user);
};

class VipPlatformFBUserAnnex : public PlatformFBUserAnnex {
 public:
  using PlatformFBUserAnnex::PlatformFBUserAnnex;

  int carry = 0;  ///< the avatar label: photo × 4 + position

  void clear() override;
  void fields(Fields& f) override;
  std::string toString() override;
};

/// A user, wherever one travels: the player, friends, winners.
class UserInfo : public RequestReplyDto {
 public:
  int pid = 0;  ///< 0 until the server has given one

  // A name that nobody gave reads as empty, and travels as null.
  std::string retrieveFirstName() const { return firstName_.value_or(""); }
  void firstName(std::string name) { firstName_ = std::move(name); }
  std::string lastName() const { return lastName_.value_or(""); }
  /// Throws for a moderator.
  void lastName(std::string name);
  std::string sex() const { return sex_ && !sex_->empty() ? *sex_ : "male"; }
  void sex(std::string sex) { sex_ = std::move(sex); }

  const Ref<FBUserAnnex>& annex() const { return annex_; }
  UserInfo& setAnnex(Ref<FBUserAnnex> annex);

  std::string name() const;
  std::string fullName() const;       ///< "Ana Costa", else the name
  std::string shortFullName() const;  ///< "Ana C", else the name
  /// The name, cut to that many characters; "?" without one.
  std::string displayName(int maxLength = -1) const;

  bool isMe() const;
  bool mobile() const { return annex_ && annex_->mobile(); }
  bool isGuest() const { return annex_ && annex_->guest(); }
  bool isIdentified() const { return annex_ && annex_->identified(); }
  void setModerator();
  bool isModerator() const;
  bool equals(const UserInfo& other) const { return pid == other.pid; }

  ~UserInfo() override;
  void fields(Fields& f) override;
  std::string toString() override;
  std::string dump() const;

 private:
  std::optional<std::string> firstName_;
  std::optional<std::string> lastName_;
  std::optional<std::string> sex_;  ///< as the server stores it
  Ref<FBUserAnnex> annex_;
};

}  // namespace domain
