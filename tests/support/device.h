#pragma once

#include <string>
#include <vector>

#include "mob/device/network_controller.h"
#include "platform/device/device_info.h"
#include "platform/device/links.h"
#include "platform/device/phone_services.h"
#include "varlo/base.h"

// Parts of the device that a test can control.

namespace varlo {

/// A phone whose connection can be switched on and off. Install it with `PhoneServices::ME.use<Line>()`, and
/// restore `PhoneServices` at the end of the test.
struct Line : PhoneServices {
  bool reachable() const override { return plugged; }
  static void plug(bool in) {
    static_cast<Line&>(*PhoneServices::ME).plugged = in;
    NetworkController::ME->check();
  }
  bool plugged = true;
};

/// A test's fake browser. It records the pages that the game opens.
class Browser {
 public:
  Browser() { Links::ME.use<Notes>(); }
  ~Browser() { Links::ME.use<Links>(); }
  const std::vector<std::string>& pages() const { return static_cast<Notes&>(*Links::ME).pages; }

 private:
  struct Notes : Links {
    std::vector<std::string> pages;
    void launch(const std::string& address) override { pages.push_back(address); }
  };
};

/// Sets the device's language, such as "pt-BR", until this object is destroyed.
class DeviceLanguage {
 public:
  explicit DeviceLanguage(const std::string& locale) {
    Speaker::language = locale;
    DeviceInfo::ME.use<Speaker>();
  }
  ~DeviceLanguage() { DeviceInfo::ME.use<DeviceInfo>(); }

 private:
  struct Speaker : DeviceInfo {
    std::string locale() const override { return language; }
    std::vector<std::string> languages() const override { return {language}; }
    static inline std::string language;
  };
};

}  // namespace varlo
