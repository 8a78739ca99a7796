#pragma once

#include <map>
#include <string>

#include "host/backend.h"

namespace host {

/// The game's texts in all languages. Each language is loaded when it is first needed.
class Phrasebook {
 public:
  explicit Phrasebook(Backend& backend);

  /// Adds all texts of a language to the answer.
  void tell(const std::string& locale, Reply& reply);
  /// Returns the language that the player has chosen. If he has chosen none, returns the language that his
  /// app has sent with the greeting or, when he has just changed to this account, the one that it had before.
  std::string spokenBy(const PlayerRequest& hello);
  /// The language of the player's last welcome.
  std::string spokenBy(int player);
  /// A text in that language. When there is none, the result is the key.
  std::string say(const std::string& locale, const std::string& key);

 private:
  const Value& textsOf(const std::string& locale);
  /// Stores the chosen language. It applies from the next start on.
  void choose(int player, const std::string& locale);

  Backend& backend_;
  std::map<std::string, Value> texts_;
};

}  // namespace host
