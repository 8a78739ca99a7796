#pragma once

#include "platform/core/callback.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

class NewRound;
class Round;

/// Brings what is dealt and drawn onto the four cards. The room's view makes it and owns it.
class CardsController : public Object {
 public:
  static inline Weak<CardsController> ME;
  /// Throws while there is another.
  CardsController();
  void dispose() { ME = nullptr; }

  void clear();
  /// The numbers of the coming round, and the marks of the power-up.
  void setNewRound(const NewRound& newRound);
  /// The marks of the power-up once more, on cards that were cleared for the round.
  void processRound(const Round& round);
  /// A ball has landed; `extra`: a bought one.
  void processDraw(const Draw& draw, bool extra);
  /// Missing squares are held back until a round first halts for the player. From then on they show at once,
  /// in all later rounds too.
  void showMissing();

  void registerPressListeners(const Handler& handler);

 private:
  void updateCardSibling(int id, const CardMatches& cardMatches, int hammerColumn);

  bool showingMissing_ = false;
};

}  // namespace varlo::zavi
