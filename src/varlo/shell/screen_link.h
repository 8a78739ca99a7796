#pragma once

#include <initializer_list>
#include <vector>

#include "domain/navigation/screen_controller.h"
#include "domain/navigation/screens.h"
#include "varlo/base.h"

namespace varlo {

/// A row of a program's table of screens: who builds the screen, and what must be done before it opens.
struct ScreenLink {
  NonPrimaryScreen& screen;
  Ref<ScreenController> controller;
  std::vector<InvocationPreTask*> preTasks = {};
};

inline void linkAll(std::initializer_list<ScreenLink> links) {
  for (const auto& link : links) {
    link.screen.link(link.controller);
    for (auto* task : link.preTasks) link.screen.pushPreTask(*task);
  }
}

}  // namespace varlo
