#pragma once

#include <string>
#include <string_view>

#include "domain/base.h"
#include "qorbin/collections/hash_set.h"
#include "qorbin/collections/hashtable.h"

namespace domain {

/// The dictionary: all texts of the game, by key. A text may contain places for values (`@name@`) and
/// references to other texts (`%key%`). A missing text reads "A0?".
///
///   Dictio::get("PlayerWon", {{"name", user.name()}, {"uinfo", user}})
///
/// Some texts have a second form for women. For the key "welcome[s]", `get` returns the text "welcome[f]" if
/// the user in `uinfo` is a woman, and the text "welcome" if not.
class Dictio {
 public:
  Dictio() = delete;

  using Params = Value::Record;

  static std::string get(std::string_view key, const Params& params = {});
  static std::string string(std::string_view key, const Params& params = {}) { return get(key, params); }
  static std::string upper(std::string_view key, const Params& params = {});
  static std::string lower(std::string_view key, const Params& params = {});
  static std::string eval(bool condition, std::string_view trueKey, std::string_view falseKey,
                          bool uppercase = false);
  /// Some texts have variants, whose keys end in 1, 2 and so on. Returns one of them at random, or the text
  /// for `key` itself if there are no variants.
  static std::string random(std::string_view key);
  static bool contains(std::string_view key);
  /// Replaces the references (`%key%`) and the places for values (`@name@`) in a text.
  static std::string translate(std::string_view text, const Params& params = {});

  /// Sets the text for a key.
  static void put(std::string key, std::string text);
  /// Adds the application's own texts, which do not come from the server.
  static void initiate();
  /// Sets whether missing texts are left out of the log.
  static void ignoreMisses(bool on);

  /// Remembers that the server has sent a text with this key. The program later reports which of these texts
  /// it has not used.
  static void registerKey(std::string_view key);
  static void dumpUses();
};

}  // namespace domain
