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

/// Follows a link into the game, such as "…?goto=shop,coins". The first word names the chat ("zuv"), a game
/// or a screen. The rest is passed to the screen.
class DeepLinkInvocation : public Object {
 public:
  static inline One<DeepLinkInvocation> ME;
  static constexpr const char* DEEPLINK_VARIABLE_NAME = "goto";

  enum class Origin {
    /// the link is from the command line or another program; it may open games, the chat, and screens that
    /// are `OPEN_TO_OUTSIDE`
    OUTSIDE,
    INBOX,  ///< the link is from an inbox message or a push notification
  };

  /// After this call, links may open only the given popups and pages.
  void allowOnly(std::vector<const NonPrimaryScreen*> screens) { allowed_ = std::move(screens); }

  /// Stores the variables of a link, such as "goto=shop". `processActions` then follows the link.
  void loadVariables(const std::string& link, Origin origin);
  const Hashtable<std::string, std::string>& vars() const { return vars_; }
  /// Claims the link's gift, if it has one, and follows the link.
  void processActions();
  /// Follows the link once. If that is not possible yet, the next call tries again.
  void checkVarsToTrigger();

  /// Dispatched when there may be a link that `processActions` can follow.
  Event<> DEEPLINK_INVOCATION_ACTION{"DEEPLINK_INVOCATION_ACTION"};

  /// Describes the link for the log: the names of all its variables, but only the value that tells where the
  /// link leads. The other values may be secret.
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
