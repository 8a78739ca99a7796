#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "domain/navigation/screen_controller.h"
#include "domain/remote_class_registry.h"
#include "qorbin/statics.h"
#include "support/display.h"
#include "support/model.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/room_content.h"
#include "varlo/navigation/screens.h"
#include "varlo/navigation/singles_navigation_services.h"
#include "view/frame/activation_controller.h"
#include "view/touchable_component.h"

/// A page of one colour, for tests of navigation.
class Page : public view::TouchableComponent {
 public:
  explicit Page(std::string title, int width = 300, int height = 300) : width_(width), height_(height) {
    name(title);
    ++alive;
  }
  ~Page() override { --alive; }
  static inline int alive = 0;

 protected:
  void draww() override {
    addQuad(width_, height_, 0x336699);
    enable();
  }

 private:
  int width_, height_;
};

/// Opens and closes a test's pages for one screen. The test can make a page fail, or do something while it
/// opens or closes.
class PageController : public domain::DynamicScreenController {
 public:
  void start(const platform::Value::List& carry) override {
    ScreenController::start(carry);
    center();
    auto& texts = carries.emplace_back();
    for (const auto& value : carry) texts += value.toText() + ",";
    if (std::exchange(failing, false)) throw domain::MorveskError("this page is broken");
    if (meanwhile) std::exchange(meanwhile, {})();
  }

  bool failing = false;  ///< tests set this, so that building the next page throws
  bool failsToClose = false;
  std::function<void()> meanwhile;
  std::function<void()> whileClosing;
  std::vector<std::string> carries;

 protected:
  platform::Ref<platform::DisplayObject> createComp(const platform::Value::List&) override {
    auto page = platform::make<Page>(screen()->id);
    page->draw();
    return page;
  }
  void dispose() override {
    if (whileClosing) std::exchange(whileClosing, {})();
    if (std::exchange(failsToClose, false)) throw domain::MorveskError("this page cannot be closed");
    ScreenController::dispose();
  }
};

/// A phone whose dialogs the test answers.
class TestPhone : public TestServices {
 public:
  bool nativeOKPopup(const std::string&, const std::string&, const std::string&,
                     platform::Callback<> listener) override {
    dialog = std::move(listener);
    return true;
  }
  void answer() { std::exchange(dialog, {})(); }
  platform::Callback<> dialog;
};

/// The bar takes touches only while no popup is open.
class NavigationHud : public TestHud {
 public:
  void enableTouch(bool on) override { bar->touchable(on); }
  platform::Ref<Page> bar = platform::make<Page>("HUD", 768, 80);
};

/// Records requests to rebuild the room, but builds nothing. The test decides later whether they succeed.
class TestRoomBuilder : public varlo::RoomBuilder {
 public:
  void rebuild(platform::Callback<bool> done) override {
    if (std::exchange(broken, false)) throw domain::MorveskError("this room cannot be taken down");
    waiting.push_back(done);
  }
  std::vector<platform::Callback<bool>> waiting;
  bool broken = false;  ///< the next request fails
};

/// Tests how the program with one room opens and closes its screens, on a simulated phone.
class Navigation : public Display {
 protected:
  Navigation() {
    view::ActivationController::ME->wakeup();
    domain::MorveskRemoteClassRegistry::registerAllClasses();
    qorbin::Statics::STAGE_WIDTH = 768;
    qorbin::Statics::STAGE_HEIGHT = 1024;
    auto& context = *domain::MorveskContext::ME;
    context.platformServices(&services);
    context.hudServices(&hud);
    context.loginDataSource = services.build.login;
    context.WELCOME_SEMAPHORE.release();
    auto user = std::make_shared<domain::UserInfo>();
    user->pid = 7;
    domain::PlayerInfo::ME->uinfo = user;

    hud.bar->draw();
    room = platform::make<Page>("ROOM", 768, 1024);
    room->draw();
    root().addChild(varlo::Main::ME->component());
    varlo::RoomBuilder::ME.use<TestRoomBuilder>();
    navigator = std::make_unique<varlo::MobSinglesNavigationServices>();
    context.navigator(navigator.get());
    varlo::Main::ME->placeHud(hud.bar);
    navigator->forceCurrent(varlo::Screens::ME->ZAVI);
    varlo::Main::ME->placePrimary(room);
    Page::alive = 0;
  }
  ~Navigation() override {
    domain::MorveskContext::ME->navigator(nullptr);
    navigator.reset();
    platform::AnySingleton::resetAll();
    varlo::RoomContent::ME.use<varlo::RoomContent>();
  }

  /// The screen with that id. If it has no controller yet, it gets a `PageController`.
  domain::NonPrimaryScreen& screen(const std::string& id) {
    varlo::Screens::ME.get();
    domain::MorveskScreens::ME.get();
    for (auto* screen : domain::AllScreens::ME->ALL_NON_PRIMARY) {
      if (screen->id != id) continue;
      if (!screen->controller()) screen->link(std::make_shared<PageController>());
      return *screen;
    }
    throw platform::Error("no screen " + id);
  }
  PageController& controller(const std::string& id) {
    return static_cast<PageController&>(*screen(id).controller());
  }

  /// What is visible, from back to front: "ROOM dim70 SETTINGS HUD". "dim70" is the dark layer with an
  /// opacity of 70 %. The bar is "hud" while it takes no touches.
  std::string picture() {
    std::string text;
    const auto& game = static_cast<platform::Container&>(*hud.bar->parent());
    for (const auto& child : game.children()) {
      if (!child->visible()) continue;
      std::string name = child->name();
      if (auto* dim = dynamic_cast<varlo::AlphaBackground*>(child.get())) {
        name = "dim" + std::to_string(std::lround(dim->getChildAt(0)->alpha() * 100));
      }
      if (name == "HUD" && !child->touchable()) name = "hud";
      text += (text.empty() ? "" : " ") + name;
    }
    return text;
  }

  /// Runs one turn of the program, in which the given time passes.
  void pass(double seconds) {
    clock().pass(seconds);
    juggler().advanceTime(seconds);
    platform::Loop::ME->turn();
    platform::Loop::ME->endFrame();
  }
  /// The number of pages that still exist, apart from the room and the bar.
  int pagesLeft() {
    pass(0.01);
    return Page::alive;
  }

  void sleep() {
    navigator->notifyAppDeactivation();
    view::ActivationController::ME->sleep();
  }
  void wake() {
    view::ActivationController::ME->wakeup();
    navigator->notifyAppActivation();
  }
  TestRoomBuilder& builder() { return static_cast<TestRoomBuilder&>(*varlo::RoomBuilder::ME); }

  RecordedLog log;
  TestPhone services;
  NavigationHud hud;
  platform::Ref<Page> room;
  std::unique_ptr<varlo::MobSinglesNavigationServices> navigator;
};
