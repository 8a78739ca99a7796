#pragma once

#include "domain/navigation/navigation_services.h"
#include "domain/store/products.h"
#include "mob/payments/payments_controller.h"
#include "platform/device/dialogs.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/hud/bar/footer.h"
#include "varlo/hud/bar/footer_pieces.h"
#include "varlo/hud/bar/singles_hud.h"
#include "varlo/navigation/screens.h"
#include "varlo/room.h"

namespace varlo {

/// Reads the bar of the room and presses its buttons.
class BarTest : public zavi::RoomTest {
 protected:
  using RoomTest::RoomTest;

  /// Finds the first visible object with that class and name. Null if there is none.
  template <class T = DisplayObject>
  static T* find(std::string_view name = "", DisplayObject* below = nullptr) {
    if (!below) below = &Layer::current()->stage();
    if (!below->visible()) return nullptr;
    if (auto* found = dynamic_cast<T*>(below); found && (name.empty() || below->name() == name)) return found;
    if (auto* container = dynamic_cast<Container*>(below)) {
      for (const auto& child : container->children()) {
        if (auto* found = find<T>(name, child.get())) return found;
      }
    }
    return nullptr;
  }
  template <class T = DisplayObject>
  static T& the(std::string_view name = "", DisplayObject* below = nullptr) {
    auto* found = find<T>(name, below ? below : SinglesHud::ME.get());
    if (!found) throw Error("nobody sees " + std::string(name) + " of " + typeid(T).name());
    return *found;
  }
  static DisplayObject* page() { return navigator()->secondary()->component().get(); }

  static TextField& counter(const char* name) { return the<TextField>("", &the(name)); }
  static std::string coinCounter() { return counter("hud_ficha").text(); }
  static std::string cashCounter() { return counter("hud_cashim").text(); }
  static std::string levelShown() { return the<TextField>("level").text(); }
  static std::string countdown() { return the<TextField>("countdown").text(); }
  static bool canCollect() {
    auto* button = find<FooterCollectButton>();
    return button && button->enabled();
  }
  /// Taps the picture of the button, because the glow shifts the middle of the whole button.
  void pressCollect() { tapOn(the<Image>("", &the("collect"))); }

  bool storeOpens() {
    return runUntil([] { return Screens::ME->SHOP.showing(); }, 5);
  }
  bool storeIsReady() {
    return runUntil([] { return Products::ME && PaymentsController::ME->isStoreAvailable(); });
  }
  void pressProduct(int index) { tapOn(*the<Container>("items", page()).getChildAt(index)); }

  /// Makes the free coins due after this many seconds of real time. The host does not use the test's clock.
  void bonusIsDueIn(int seconds) {
    auto held = local.server.hold();
    local.players.bonusTime(PlayerInfo::ME->pid(), std::time(nullptr) + seconds);
  }
};

}  // namespace varlo
