#pragma once

#include <string>

namespace varlo {

/// The links to other games that the program with one room advertises, and its help page. The bar's services
/// implement this class.
class SinglesOffers {
 public:
  virtual ~SinglesOffers() = default;
  static SinglesOffers& get();

  /// The link to the app with many rooms, or "" while it is unknown.
  virtual std::string crossAppLink() const = 0;
  /// True when the server has said that the player does not have the app with many rooms.
  virtual bool lacksCrossApp() const = 0;
  /// Returns the link to a game that the player has never played, or "" if there is none. Call `clearPool` to
  /// get another game the next time.
  virtual std::string crossGameLink() = 0;
  virtual void clearPool() = 0;
  /// Opens the room's help page.
  virtual void showHelp() = 0;
};

}  // namespace varlo
