#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/base.h"
#include "platform/core/one.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/event.h"

namespace domain {

class NonPrimaryScreen;
class PrimaryScreen;

/// A link into the game, such as "…?goto=shop,coins". It names the chat ("zuv"), a game or a screen; what
/// follows tells the screen what to show.
class DeepLinkInvocation : public Object {
 public:
  static inline One<DeepLinkInvocation> ME;
  static constexpr const char* DEEPLINK_VARIABLE_NAME = "goto";

  enum class Origin {
    OUTSIDE,  ///< whoever started the program: only games, the chat and what is `openToOutside`
    INBOX,    ///< a message of our server
  };

  /// From now on links open these screens and no others, wherever they come from.
  void allowOnly(std::vector<const NonPrimaryScreen*> screens) { allowed_ = std::move(screens); }

  /// Takes the variables of the link. A text without any leaves those that are there.
  void loadVariables(const std::string& link, Origin origin);
  const Hashtable<std::string, std::string>& vars() const { return vars_; }
  /// Claims the gift that the link brings, and follows it.
  void processActions();
  /// Follows the link, once. What cannot be followed now waits for the next call.
  void checkVarsToTrigger();

  /// Somebody has new variables and asks the program to follow them.
  Event<> DEEPLINK_INVOCATION_ACTION{"DEEPLINK_INVOCATION_ACTION"};

  /// The names of the variables and where the link leads. Other values may be secrets.
  std::string dump() const;

 private:
  bool follow(const std::string& goal);
  bool followToGame(PrimaryScreen& screen);
  bool mayOpen(const NonPrimaryScreen& screen) const;

  std::optional<std::vector<const NonPrimaryScreen*>> allowed_;
  Hashtable<std::string, std::string> vars_;
  Origin origin_ = Origin::OUTSIDE;
};

}  // namespace domain
