#pragma once

#include <string>

namespace varlo {

/// The links and the help page that offers open in the program with one room. The bar's services implement
/// this class.
class SinglesOffers {
 public:
  virtual ~SinglesOffers() = default;
  static SinglesOffers& get();

  /// The link to the app with many rooms, or "" while it is unknown.
  virtual std::string crossAppLink() const = 0;
  /// True when the server has said that the player does not have the app with many rooms.
  virtual bool lacksCrossApp() const = 0;
  /// The link to a game that the player does not know, or "". It stays the same until `clearPool`.
  virtual std::string crossGameLink() = 0;
  virtual void clearPool() = 0;
  /// Opens the room's help page.
  virtual void showHelp() = 0;
};

}  // namespace varlo
