#pragma once

#include <string>

namespace varlo {

/// Where the offers of the one room lead. The bar's services answer it.
class SinglesOffers {
 public:
  virtual ~SinglesOffers() = default;
  static SinglesOffers& get();

  /// To our large app; "" while the server has not told.
  virtual std::string crossAppLink() const = 0;
  /// The server has told that the player lacks it.
  virtual bool lacksCrossApp() const = 0;
  /// To a game that the player does not know, the same one until `clearPool`; "" when there is none.
  virtual std::string crossGameLink() = 0;
  virtual void clearPool() = 0;
  /// Opens the room's own page of help.
  virtual void showHelp() = 0;
};

}  // namespace varlo
