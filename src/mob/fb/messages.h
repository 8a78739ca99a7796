#pragma once

#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/singleton.h"

namespace mob {

/// The name of the access token in the settings and in the social network's answers.
inline constexpr const char* ACCESS_TOKEN = "accessToken";

/// The first message to the game's servers when the player plays on the social network's page.
class OHello : public RequestDto {
 public:
  void fields(Fields& f) override;
};

/// Despite its name, this is the server's list of items that the store does not sell at the moment.
class OpenCredits : public ReplyDto {
 public:
  /// The products that the server has switched off in the store. Null if it has sent no such list.
  static inline Current<OpenCredits> ME;
  static void execute(const Ref<OpenCredits>& list);

  /// Which items of the store are not for sale now. Each item is given by its number.
  static std::vector<std::int32_t> disabledItems() { return ME ? ME->items : std::vector<std::int32_t>(); }

  std::vector<std::int32_t> items;

  void fields(Fields& f) override { f.int32s("items", items); }
};

/// Buys an item without paying, if the server allows that.
class FBTestPayment : public RequestDto {
 public:
  explicit FBTestPayment(std::string url = "") : url(std::move(url)) {}

  std::string url;

  void fields(Fields& f) override { f.text("url", url); }
};

/// The user who has logged in with the social network.
class FBLogin : public RequestReplyDto {
 public:
  explicit FBLogin(std::string uid = "") : uid(std::move(uid)) {}

  std::string uid;

  void fields(Fields& f) override { f.secret().text("uid", uid); }
};

}  // namespace mob
