#pragma once

#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/one.h"

namespace mob {

/// Where the settings, and the answers of the network, hold the token of the login.
inline constexpr const char* ACCESS_TOKEN = "accessToken";

/// Greets the servers of the social network's own page.
class OHello : public RequestDto {
 public:
  void fields(Fields& f) override;
};

/// Items of the store that are not for sale.
class OpenCredits : public ReplyDto {
 public:
  /// The last list; null before the first.
  static inline Current<OpenCredits> ME;
  static void execute(const Ref<OpenCredits>& list);

  /// Those of the last list; none before it.
  static std::vector<std::int32_t> disabledItems() { return ME ? ME->items : std::vector<std::int32_t>(); }

  std::vector<std::int32_t> items;

  void fields(Fields& f) override { f.int32s("items", items); }
};

/// Buys without paying, where a server allows it.
class FBTestPayment : public RequestDto {
 public:
  explicit FBTestPayment(std::string url = "") : url(std::move(url)) {}

  std::string url;

  void fields(Fields& f) override { f.text("url", url); }
};

/// Who has logged in with the social network.
class FBLogin : public RequestReplyDto {
 public:
  explicit FBLogin(std::string uid = "") : uid(std::move(uid)) {}

  std::string uid;

  void fields(Fields& f) override { f.secret().text("uid", uid); }
};

}  // namespace mob
