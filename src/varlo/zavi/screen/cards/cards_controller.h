#pragma once

#include "platform/core/callback.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

class NewRound;
class Round;

/// Shows a round on the four cards: their numbers, and the marks after each ball. The room's view owns this
/// object.
class CardsController : public Object {
 public:
  static inline Weak<CardsController> ME;
  /// Throws when there is another `CardsController`, because `ME` can point to only one.
  CardsController();
  void dispose() { ME = nullptr; }

  void clear();
  /// Shows the cards for the next round: their numbers, and what the active power-up has put on them, such as
  /// a bomb.
  void setNewRound(const NewRound& newRound);
  /// Shows the power-up's icons, such as fish, again. They disappeared when the cards were cleared for the
  /// new round.
  void processRound(const Round& round);
  /// Shows the effect of a ball that has landed. `extra` is true for a bought one.
  void processDraw(const Draw& draw, bool extra);
  /// From now on, a square is highlighted when it is the last one missing in a pattern.
  void showMissing();

  void registerPressListeners(const Handler& handler);

 private:
  void updateCardSibling(int id, const CardMatches& cardMatches, int hammerColumn);

  bool showingMissing_ = false;
};

}  // namespace varlo::zavi
