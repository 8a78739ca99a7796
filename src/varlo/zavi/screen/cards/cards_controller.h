#pragma once

#include "platform/core/callback.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

class NewRound;
class Round;

/// Shows numbers, marks and draws on the four cards. The room's view owns this object.
class CardsController : public Object {
 public:
  static inline Weak<CardsController> ME;
  /// Throws when there is another `CardsController`, because `ME` can point to only one.
  CardsController();
  void dispose() { ME = nullptr; }

  void clear();
  /// Shows the numbers for the next round, and the marks of the power-up.
  void setNewRound(const NewRound& newRound);
  /// Shows the power-up's marks again after the cards were cleared for a round.
  void processRound(const Round& round);
  /// Shows the effect of a ball that has landed. `extra` is true for a bought one.
  void processDraw(const Draw& draw, bool extra);
  /// Highlights each square that is the last one missing in a pattern. Called when a card lacks only one
  /// square for more than a line. The first call also turns these highlights on for all later balls and
  /// rounds.
  void showMissing();

  void registerPressListeners(const Handler& handler);

 private:
  void updateCardSibling(int id, const CardMatches& cardMatches, int hammerColumn);

  bool showingMissing_ = false;
};

}  // namespace varlo::zavi
