#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "mob/base.h"
#include "qorbin/properties.h"

namespace engine {
class UserDump;
}

namespace mob {

// The items that the device stores between two runs of the program.

/// The id of this installation and the date of the first start.
class MobPlayerProps : public RequestReplyDto, public Validatable {
 public:
  const std::string& mid() const { return mid_; }
  /// Sets the installation's id, and also stores it in the settings as "mid".
  void mid(const std::string& id);
  std::optional<Date> registerDate() const { return registerDate_; }
  void registerDate(Date date) { change(registerDate_, date); }
  /// The date of the previous start. No value at the first one.
  std::optional<Date> lastAccessDate() const { return lastAccessDate_; }
  void lastAccessDate(Date date) { change(lastAccessDate_, date); }

  /// Makes this record read-only. Later attempts to change it are only logged.
  void freeze() { frozen_ = true; }
  bool validate() const override { return !mid_.empty(); }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  template <class T, class V>
  void change(T& member, const V& value) {
    if (!thawed()) return;
    member = value;
  }
  bool thawed() const;

  std::string mid_;
  std::optional<Date> registerDate_;
  std::optional<Date> lastAccessDate_;
  bool frozen_ = false;
};

/// Settings that are needed before the server has sent the player's own.
class CachedProps : public RequestReplyDto {
 public:
  /// Stores a text and returns the previous one.
  std::string put(const std::string& key, const Value& value);
  std::string asString(const std::string& key) const { return props_.asString(key); }
  bool asBoolean(const std::string& key) const { return props_.asBoolean(key); }
  int asInt(const std::string& key) const { return props_.asInt(key); }

  bool musicEnabled() const { return props_.asBooleanOr("musicEnabled", true); }
  void musicEnabled(bool on) { put("musicEnabled", on); }
  bool fxEnabled() const { return props_.asBooleanOr("fxEnabled", true); }
  void fxEnabled(bool on) { put("fxEnabled", on); }
  // `translationLocale` is the player's language, such as "de_DE". `groupLocale` is his language group:
  // "pt_BR" for Portuguese, and "en_US" for all other languages.
  std::optional<std::string> translationLocale() const { return props_.asStringOrNull("translationLocale"); }
  void translationLocale(const std::string& code) { put("translationLocale", code); }
  std::optional<std::string> groupLocale() const { return props_.asStringOrNull("groupLocale"); }
  void groupLocale(const std::string& code) { put("groupLocale", code); }

  void fields(Fields& f) override;
  std::string toString() override { return "CachedProps[" + props_.toString() + "]"; }

 private:
  Properties props_;
};

/// Error reports that wait until there is a network.
class CachedUserDumps : public RequestReplyDto, public Validatable {
 public:
  static constexpr std::size_t MAX_DISCHARGABLE_DTOS = 5;
  static constexpr int MAX_LOOPS = 100;

  /// From now on the waiting reports are sent whenever the network comes back.
  void initiate();
  void add(const Ref<UserDump>& dump);
  void remove(const Ref<UserDump>& dump);
  void networkStateChange(bool connected);
  std::size_t size() const { return list_.size(); }
  bool validate() const override { return true; }

  void fields(Fields& f) override;
  std::string toString() override { return "CachedUserDumps[" + std::to_string(list_.size()) + "]"; }

 private:
  void log(const char* what) const;

  std::vector<Ref<UserDump>> list_;
};

}  // namespace mob
