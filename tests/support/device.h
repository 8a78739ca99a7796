#pragma once

#include <string>
#include <vector>

#include "platform/device/device_info.h"
#include "platform/device/links.h"
#include "platform/device/phone_services.h"

// Parts of the device that a test holds in its hands, each for as long as the object lives.

/// The antenna of a phone. It has the network until the test turns it off. Make it before the program starts, or
/// the program does not hear of that.
class Antenna {
 public:
  Antenna() { platform::PhoneServices::ME.use<Phone>(); }
  ~Antenna() { platform::PhoneServices::ME.use<platform::PhoneServices>(); }
  void turn(bool on) {
    auto& phone = static_cast<Phone&>(*platform::PhoneServices::ME);
    phone.on = on;
    phone.connectionChanged();
  }

 private:
  struct Phone : platform::PhoneServices {
    bool reachable() const override { return on; }
    Connection connection() const override { return on ? Connection::WIFI : Connection::NONE; }
    bool on = true;
  };
};

/// A browser that only notes the pages that the game opens.
class Browser {
 public:
  Browser() { platform::Links::ME.use<Notes>(); }
  ~Browser() { platform::Links::ME.use<platform::Links>(); }
  const std::vector<std::string>& pages() const { return static_cast<Notes&>(*platform::Links::ME).pages; }

 private:
  struct Notes : platform::Links {
    std::vector<std::string> pages;
    void launch(const std::string& address) override { pages.push_back(address); }
  };
};

/// The device's language, such as "pt-BR".
class DeviceLanguage {
 public:
  explicit DeviceLanguage(const std::string& locale) {
    Speaker::language = locale;
    platform::DeviceInfo::ME.use<Speaker>();
  }
  ~DeviceLanguage() { platform::DeviceInfo::ME.use<platform::DeviceInfo>(); }

 private:
  struct Speaker : platform::DeviceInfo {
    std::string locale() const override { return language; }
    std::vector<std::string> languages() const override { return {language}; }
    static inline std::string language;
  };
};
