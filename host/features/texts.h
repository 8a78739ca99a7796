#pragma once

#include <map>
#include <string>

#include "host/desk.h"

namespace host {

/// The texts that the content build has written, each language read when it is first asked for.
class Phrasebook {
 public:
  explicit Phrasebook(Desk& desk);

  /// All of them, also in English: they replace those of the language that the program spoke before.
  void tell(const std::string& locale, Reply& reply);
  /// The language that the player has chosen, else that of his hello.
  std::string spokenBy(const Visit& hello);
  /// That of his last welcome.
  std::string spokenBy(int player);
  /// One text of that language; the key, where there is none.
  std::string say(const std::string& locale, const std::string& key);

 private:
  const Value& textsOf(const std::string& locale);
  /// It holds from his next start on.
  void choose(int player, const std::string& locale);

  Desk& desk_;
  std::map<std::string, Value> texts_;
};

}  // namespace host
