#pragma once

#include <optional>
#include <string>

#include "domain/base.h"
#include "engine/data/dto.h"
#include "qorbin/platform_identity.h"

namespace domain {

class UserInfo;

/// Decides which avatar to show: a chosen portrait is preferred to the photo of the social network.
struct UserPicture {
  std::string uid;
  int pix = 0;

  bool profl() const { return pix > 0; }
  bool facebook() const { return !uid.empty() && !profl(); }
  bool guest() const { return !profl() && !facebook(); }
};

/// A user's id in the social network, and the portrait and name that he has chosen. Derived classes add the
/// platform and the VIP badge on his photo.
class FBUserAnnex : public RequestReplyDto {
 public:
  /// Marks a player of the program with one room, who has no portrait. It stands in place of the portrait's
  /// number.
  static constexpr int SINGLES = -1;

  explicit FBUserAnnex(std::string uid = "") : uid(std::move(uid)) {}

  std::string uid;            ///< the id in the social network, or ""
  int pix = 0;                ///< number of the chosen portrait, 1 to 10; 0 when there is none
  std::string ownName;        ///< the name that the user has chosen in the game, or ""
  UserInfo* uinfo = nullptr;  ///< the player with this id, portrait and name

  bool facebook() const { return !uid.empty(); }
  bool profl() const { return pix > 0; }
  bool guest() const { return !identified(); }
  bool identified() const { return facebook() || profl(); }
  bool singles() const { return pix == SINGLES; }
  bool filled() const { return !ownName.empty() && (pix != 0 || facebook()); }
  virtual bool mobile() const { return false; }

  /// Returns the name that the user has chosen in the game, or else his first name.
  std::string name() const;
  UserPicture picture() const { return {uid, pix}; }
  virtual bool equals(const FBUserAnnex& other) const;

  virtual void clear();
  void setSingles() { pix = SINGLES; }
  /// Stores the number of a new portrait, and a new name. 0 keeps the old portrait, and "" keeps the old
  /// name.
  void propagate(int newPix, const std::string& firstName);

  void fields(Fields& f) override;
  std::string toString() override;
  std::string dump() const;
};

class PlatformFBUserAnnex : public FBUserAnnex {
 public:
  /// The platform on which this program runs.
  static inline const Platform* MY_PLATFORM = &Platform::Android;

  explicit PlatformFBUserAnnex(std::string uid = "", const Platform* platform = nullptr)
      : FBUserAnnex(std::move(uid)), platform(platform ? platform : MY_PLATFORM) {}

  const Platform* platform;

  bool mobile() const override { return platform->mobile(); }
  bool equals(const FBUserAnnex& other) const override;
  void fields(Fields& f) override;
  std::string toString() override;

  /// The platform on which the user plays, such as Android. Null when it is unknown.
  static const Platform* platformFromUserInfo(const UserInfo& user);
};

class VipPlatformFBUserAnnex : public PlatformFBUserAnnex {
 public:
  using PlatformFBUserAnnex::PlatformFBUserAnnex;

  /// The avatar label. It tells which VIP badge is on the user's photo, and in which corner: the badge's
  /// number × 4 + the corner's number.
  int carry = 0;

  void clear() override;
  void fields(Fields& f) override;
  std::string toString() override;
};

/// The id, name and portrait of the player or of another user, such as a friend.
class UserInfo : public RequestReplyDto {
 public:
  int pid = 0;  ///< the player's id; 0 until the server has sent it

  // A missing name reads as "", and is sent as null.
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
  std::string fullName() const;       ///< first and last name, such as "Ana Costa", or the chosen name
  std::string shortFullName() const;  ///< first name and initial, such as "Ana C", or the chosen name
  /// The name, cut to `maxLength` characters. "?" when there is none.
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
