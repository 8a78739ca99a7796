#pragma once

#include <string>
#include <vector>

#include "platform/device/links.h"

namespace varlo {

/// Stands in for the device's browser as long as it lives, and notes the pages that the game opens.
class Browser {
 public:
  Browser() { platform::Links::ME.use<Notes>(); }
  ~Browser() { platform::Links::ME.use<platform::Links>(); }
  const std::vector<std::string>& pages() const { return static_cast<Notes&>(*platform::Links::ME).pages; }

 private:
  struct Notes : platform::Links {
    std::vector<std::string> pages;
    bool launch(const std::string& address) override {
      pages.push_back(address);
      return true;
    }
  };
};

}  // namespace varlo
