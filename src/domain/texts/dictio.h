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
/// For a key that ends in "[s]" there is another one that ends in "[f]". It is used when the user in `uinfo`
/// is a woman.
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
  /// A random one of the texts for key1, key2 and so on. If there are none, the text for the key itself.
  static std::string random(std::string_view key);
  static bool contains(std::string_view key);
  /// Replaces the references (`%key%`) and the places for values (`@name@`) in a text.
  static std::string translate(std::string_view text, const Params& params = {});

  /// Sets the text for a key.
  static void put(std::string key, std::string text);
  /// Adds the text for buying cards, which only the application "varlo" has. Call this once.
  static void initiate();
  /// When on, missing texts are not logged.
  static void ignoreMisses(bool on);

  /// Call this for each text from the server. One run in twenty remembers the keys, and reports those whose
  /// texts were never used.
  static void registerKey(std::string_view key);
  static void dumpUses();
};

}  // namespace domain
