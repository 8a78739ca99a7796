#pragma once

#include <string>
#include <string_view>

#include "domain/base.h"
#include "qorbin/collections/hash_set.h"
#include "qorbin/collections/hashtable.h"

namespace domain {

/// Every text that is shown, by its key. A text may hold places for values (`@name@`) and other texts
/// (`%key%`). What has no text reads "A0?".
///
///   Dictio::get("PlayerWon", {{"name", user.name()}, {"uinfo", user}})
///
/// A key that ends in "[s]" has a text of its own, "[f]", for a woman in `uinfo`.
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
  /// One of the texts under key1, key2, … or, without such, the one of the key itself.
  static std::string random(std::string_view key);
  static bool contains(std::string_view key);
  /// Puts other texts in the place of their references.
  static std::string translate(std::string_view text, const Params& params = {});

  /// Writes a text, in the place of the one that the key had.
  static void put(std::string key, std::string text);
  /// The application's own entry, once.
  static void initiate();
  /// From now on missing texts are not logged.
  static void ignoreMisses(bool on);

  /// Notes a key that the server sent, for the report of unused ones that a few programs send.
  static void registerKey(std::string_view key);
  static void dumpUses();
};

}  // namespace domain
