#pragma once

#include <optional>
#include <string>
#include <vector>

#include "domain/base.h"
#include "platform/core/singleton.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/event.h"

namespace domain {

class NonPrimaryScreen;
class PrimaryScreen;

/// Follows a link into the game, such as "…?goto=shop,coins". The first word names the chat ("zuv"), a game
/// or a screen. The rest is passed to the screen.
///
/// A link that cannot be followed yet waits here, and is followed as soon as the navigator takes it. There is
/// only one link at a time: a new one replaces the one before, also if that one's room is still loading.
class DeepLinkInvocation : public Object {
 public:
  static inline Singleton<DeepLinkInvocation> ME;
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
  /// Follows the link once, now or as soon as that is possible.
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
  Ref<Object> way_;  ///< owns the callbacks that lead to the link's goal; the next link replaces it
};

}  // namespace domain
