#pragma once

#include <string>
#include <vector>

#include "mob/device/network_controller.h"
#include "platform/device/device_info.h"
#include "platform/device/links.h"
#include "platform/device/phone_services.h"
#include "varlo/base.h"

// The device around the program, as a test wants it.

namespace varlo {

/// The phone's connection: `PhoneServices::ME.use<Line>()`, and back to `PhoneServices` at the end.
struct Line : PhoneServices {
  bool reachable() const override { return plugged; }
  static void plug(bool in) {
    static_cast<Line&>(*PhoneServices::ME).plugged = in;
    NetworkController::ME->check();
  }
  bool plugged = true;
};

/// Stands in for the browser as long as it lives, and notes the pages that the game opens.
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

/// The device speaks that language, such as "pt-BR", as long as this lives.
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
