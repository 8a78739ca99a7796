#pragma once

#include "engine/data/dto.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// The piggy bank. It fills while the player gets experience, and its content can be bought.
class Zivovo : public ReplyDto {
 public:
  std::int32_t coins = 0;
  std::int32_t coinTopping = 0;  ///< its capacity
  std::int32_t xpStep = 0;       ///< experience for one coin
  double xp = 0;                 ///< experience towards the piggy bank's next coin; not sent to the server

  bool full() const { return coins >= coinTopping; }
  double loadFraction() const { return full() ? 1 : static_cast<double>(coins) / coinTopping; }
  /// Adds experience, and coins for it. `gained` may be negative: the player must then earn that much again
  /// before the next coin.
  void addXp(double gained);
  void reset() { coins = 0, xp = 0; }

  void fields(Fields& f) override;
};

/// Reports how many coins are in the piggy bank. It must not arrive late: after a purchase has emptied the
/// piggy bank, an old report would fill it again.
class ZivovoFlush : public DirectRequestDto, public ChangesMoney {
 public:
  explicit ZivovoFlush(int coins = 0) : DirectRequestDto(coins) {}
  void failed() override;
};

/// Fills the piggy bank, and reports its content to the server with each ping.
class ZivovoController : public Object {
 public:
  static inline Singleton<ZivovoController> ME;

  void initiate();
  void execute(const Ref<Zivovo>& reply);
  void addXp(double xp);

  /// The piggy bank, or null until the server has sent it. Until then `full` is false and `coins` is 0.
  const Ref<Zivovo>& jar() const { return jar_; }
  bool full() const { return jar_ && jar_->full(); }
  int coins() const { return jar_ ? jar_->coins : 0; }

  /// Reports the content now.
  void flush();
  /// Reports the content if it has changed since the last report. Each ping does this.
  void report();
  /// Call this when a report may be lost. The next one is then sent even if nothing has changed.
  void missed() { reported_ = -1; }
  /// Passes the piggy bank's current content to everything on the screen that shows it.
  void checkRequest();
  /// Call this when the player has bought the piggy bank. Books its coins and empties it. If the server has
  /// not sent the piggy bank yet, this happens when it arrives.
  void notifyPurchaseCompleted();

  /// Dispatched when the server has sent the piggy bank's content, and when the piggy bank is full or has
  /// been emptied.
  Event<const Ref<Zivovo>&> ZIVOVO_UPDATE_EVENT{"ZIVOVO_UPDATE_EVENT"};

 private:
  Ref<Zivovo> jar_;
  /// the piggy bank's coins as the server knows them; when `jar_` has another number, the next ping reports
  /// it
  int reported_ = 0;
  /// the player has bought the piggy bank, but gets its coins only when the server has sent their number
  bool owed_ = false;
};

}  // namespace varlo
