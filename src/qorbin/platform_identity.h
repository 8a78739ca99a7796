#pragma once

#include <string>
#include <string_view>

#include "qorbin/base.h"

namespace platform {
class AmfInput;
class AmfOutput;
}  // namespace platform

namespace qorbin {

/// The platforms that the server knows. There is one object for each, so compare addresses:
/// `&player.platform() == &Platform::Android`.
class Platform {
 public:
  static const Platform Facebook;
  static const Platform IOS;
  static const Platform Android;
  static const Platform Amazon;

  Platform(const Platform&) = delete;

  /// The platform with this id. For an unknown id, reports an error and returns `Facebook`.
  static const Platform& map(std::string_view id);
  static const Platform& mapInt(int number);
  static const Platform& mapFromInput(AmfInput& input);
  void write(AmfOutput& output) const;

  std::string_view id() const { return id_; }  ///< on the wire
  std::string_view name() const { return name_; }
  bool mobile() const { return mobile_; }
  bool canvas() const { return !mobile_; }
  /// Ids by which the server recognises the device. `hid` and `qid` differ only on iOS.
  std::string hid() const;
  std::string qid() const;
  std::string toString() const;

 private:
  constexpr Platform(const char* className, const char* id, int number, const char* name, bool mobile,
                     const char* hidKey)
      : className_(className), id_(id), number_(number), name_(name), mobile_(mobile), hidKey_(hidKey) {}

  const char* className_;
  const char* id_;
  int number_;
  const char* name_;
  bool mobile_;
  const char* hidKey_;  ///< the setting that holds the hardware id
};

}  // namespace qorbin
