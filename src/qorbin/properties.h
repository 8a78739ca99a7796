#pragma once

#include <optional>
#include <string>

#include "qorbin/collections/hashtable.h"

namespace qorbin {

/// Settings: named values with getters for each type. Reading one that is missing throws, "prop [uid] not
/// found"; a null counts as missing. Numbers and Booleans may be stored as texts: the text "false" reads as
/// false.
class Properties : public UnsortedHashtable<std::string, Value> {
 public:
  using Hashtable::Hashtable;

  void putIfNull(const std::string& key, Value value);
  /// Adds every member of `record` as a setting with the member's name.
  void parse(const Value& record);
  void load(const Properties& other, bool ignoreIfNotNull = false);

  std::string asString(const std::string& key) const;
  std::optional<std::string> asStringOrNull(const std::string& key) const;
  std::int32_t asInt(const std::string& key) const;
  double asNumber(const std::string& key) const;
  Date asDate(const std::string& key) const;
  /// "{a,b,c}" as three texts.
  LinkedList<std::string> asList(const std::string& key) const;
  std::int32_t increment(const std::string& key);
  /// True for the text "true", in upper or lower case.
  bool asBoolean(const std::string& key) const;
  bool asBooleanOr(const std::string& key, bool orValue = false) const;
  bool asBooleanOrFalse(const std::string& key) const { return asBooleanOr(key, false); }

  /// ",a=1,b=2"
  std::string toString() const { return print(COMMAS); }

 private:
  const Value& present(const std::string& key) const;
};

}  // namespace qorbin
