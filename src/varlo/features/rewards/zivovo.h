#pragma once

#include "engine/data/dto.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// The piggy bank: it fills with the player's experience, and what is in it can be bought.
class Zivovo : public ReplyDto {
 public:
  std::int32_t coins = 0;
  std::int32_t coinTopping = 0;  ///< what it holds
  std::int32_t xpStep = 0;       ///< the experience for one coin
  double xp = 0;                 ///< carried toward the next coin; never sent

  bool full() const { return coins >= coinTopping; }
  double loadFraction() const { return full() ? 1 : static_cast<double>(coins) / coinTopping; }
  /// What is negative has to be made up before the next coin.
  void addXp(double gained);
  void reset() { coins = 0, xp = 0; }

  void fields(Fields& f) override;
};

class ZivovoFlush : public DirectRequestDto {
 public:
  explicit ZivovoFlush(int coins = 0) : DirectRequestDto(coins) {}
};

/// Fills the piggy bank, and tells the server with each ping how far it has come.
class ZivovoController : public Object {
 public:
  static inline One<ZivovoController> ME;

  void initiate();
  void execute(const Ref<Zivovo>& reply);
  void addXp(double xp);

  /// Null until the server has sent one; it then counts as empty.
  const Ref<Zivovo>& jar() const { return jar_; }
  bool full() const { return jar_ && jar_->full(); }
  int coins() const { return jar_ ? jar_->coins : 0; }

  /// Tells the server now.
  void flush();
  /// Tells the listeners now, if there is a jar.
  void checkRequest();
  /// Books its coins and empties it: at once, or as soon as the server has sent it.
  void notifyPurchaseCompleted();

  /// It has come, become full or been emptied.
  Event<const Ref<Zivovo>&> ZIVOVO_UPDATE_EVENT{"ZIVOVO_UPDATE_EVENT"};

 private:
  void onPing();

  Ref<Zivovo> jar_;
  int reported_ = 0;   ///< the coins that the server knows of
  bool owed_ = false;  ///< it was bought before it came
};

}  // namespace varlo
