#pragma once

#include <map>
#include <string>

#include "host/desk.h"

namespace host {

/// The texts from the content build. Each language is loaded when it is first needed.
class Phrasebook {
 public:
  explicit Phrasebook(Desk& desk);

  /// Adds all texts of a language. English ones are also sent, because they must replace texts of another
  /// language.
  void tell(const std::string& locale, Reply& reply);
  /// The language that the player has chosen, or that of the greeting.
  std::string spokenBy(const Visit& hello);
  /// The language of the player's last welcome.
  std::string spokenBy(int player);
  /// A text in that language. When there is none, the result is the key.
  std::string say(const std::string& locale, const std::string& key);

 private:
  const Value& textsOf(const std::string& locale);
  /// Stores the chosen language. It applies from the next start on.
  void choose(int player, const std::string& locale);

  Desk& desk_;
  std::map<std::string, Value> texts_;
};

}  // namespace host
