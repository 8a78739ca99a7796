/*
 * Keeps four sibling layers under one root and decides which of them are visible. The game layer
 * takes its order from `orderGame`, which `placePrimary`, `placeHud` and `arrange` call after
 * changing their part of the stack. The chat and loader methods switch the visibility of the
 * layers as they add or remove a component, while the login layer waits for `showLogin`.
 */
#include "varlo/navigation/layers/main.h"

#include <algorithm>

#include "domain/varlo_statics.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"

namespace varlo {

Main::Main() : root_(make<Component>()) {
  root_->draw();
  game_ = root_->addComp({{TOUCHABLE, true}});
  chat_ = root_->addComp({{TOUCHABLE, true}, {VISIBLE, false}});
  login_ = root_->addComp({{TOUCHABLE, true}, {VISIBLE, false}});
  loader_ = root_->addComp({{TOUCHABLE, false}, {VISIBLE, false}});
  UncaughtErrorHandlerEvents::ME->ERROR_3691.listenOnce({this, &Main::reportStage});
}

void Main::reportStage() {
  for (const auto& layer : {chat_, game_}) {
    for (int place = 0; place < layer->numChildren(); ++place) Utils::log(classOf(*layer->getChildAt(place)));
  }
  Utils::logError(MorveskError("UncaughtErrorHandlerEvents.ME.ERROR_3691"), false);
}

// --- the game layer

void Main::placePrimary(const Ref<DisplayObject>& component) {
  // The old screen leaves only if another one, or null, takes its place.
  if (primary_ && primary_ != component) game_->removeChild(primary_);
  primary_ = component;
  if (!primary_) return;
  primary_->y(Statics::CONTENT_Y);
  orderGame();
}

void Main::showPrimary(bool visible) {
  if (primary_) primary_->visible(visible);
}

void Main::placeHud(const Ref<DisplayObject>& component) {
  if (hud_ && hud_ != component) game_->removeChild(hud_);
  hud_ = component;
  orderGame();
}

void Main::showHud(bool visible) {
  if (hud_) hud_->visible(visible);
}

void Main::arrange(const std::vector<Ref<DisplayObject>>& between,
                   const std::vector<Ref<DisplayObject>>& infront) {
  // A component that moves from one list to the other stays a child and just changes its place.
  auto stays = [&](const auto& component) {
    return std::ranges::find(between, component) != between.end() ||
           std::ranges::find(infront, component) != infront.end();
  };
  for (const auto* old : {&between_, &infront_}) {
    for (const auto& component : *old) {
      if (!stays(component)) game_->removeChild(component);
    }
  }
  between_ = between;
  infront_ = infront;
  orderGame();
}

void Main::orderGame() {
  int place = 0;
  auto put = [&](const Ref<DisplayObject>& component) {
    // Missing and disposed components use up no place. With a primary screen, one page and the
    // HUD, the places are 0, 1 and 2, and components from `addGame` end up in front of them, from
    // 3 on.
    if (!component || component->disposed()) return;
    if (game_->getChildIndex(component.get()) != place) game_->addChildAt(component, place);
    ++place;
  };
  put(primary_);
  std::ranges::for_each(between_, put);
  put(hud_);
  std::ranges::for_each(infront_, put);
}

// --- the other layers

void Main::showOnly(const Ref<Component>& layer) {
  for (const auto& other : {game_, chat_, login_, loader_}) other->visible(other == layer);
}

void Main::addLogin(const Ref<DisplayObject>& component) {
  if (containsLogin(component)) return;
  login_->addChild(component);
  component->visible(true);
}

void Main::removeLogin(const Ref<DisplayObject>& component, bool dispose) {
  component->visible(false);
  login_->removeChild(component, dispose);
}

void Main::showLogin(bool visible) {
  login_->visible(visible);
  // The game comes back only if the chat does not cover it either.
  game_->visible(!visible && !chat_->visible());
}

void Main::addZuv(const Ref<DisplayObject>& component) {
  if (chat_->contains(component.get())) throw MorveskError("the chat is open already");
  chat_->addChild(component);
  chat_->visible(true);
  game_->visible(false);
}

void Main::interruptZuv(bool on) {
  // The navigation calls this at each rearrangement, so a repeated value must not touch the
  // visibility. With an empty chat the value is not even stored.
  if (chat_->numChildren() == 0 || std::exchange(interrupted_, on) == on) return;
  chat_->visible(!on);
  game_->visible(on);
}

void Main::removeZuv(const Ref<DisplayObject>& component) {
  interrupted_ = false;
  chat_->removeChild(component);
  chat_->visible(false);
  game_->visible(true);
}

void Main::addLoaderSingles(const Ref<DisplayObject>& component) {
  if (int count = loader_->numChildren()) {
    throw MorveskError("loader.numChildren: " + std::to_string(count) + " > 0");
  }
  loader_->addChild(component);
  showOnly(loader_);
}

void Main::addLoader(const Ref<DisplayObject>& loading) {
  if (loader_->numChildren() > 0) {
    bool same = loader_->contains(loading.get());
    Utils::log("same=" + logText(same));
    Utils::logError(MorveskError("loader already has a child"), false);
    if (same) return;
    // The old picture has to go first, or `addLoaderSingles` would throw.
    removeLoader();
  }
  addLoaderSingles(loading);
}

void Main::removeLoader() {
  if (loader_->numChildren() == 0) return;
  loader_->removeChildren(0, -1, true);
  // This also hides the chat and the login, whatever was visible before the loading picture.
  showOnly(game_);
}

void Main::swapLoader() {
  game_->visible(true);
  chat_->visible(false);
  login_->visible(false);
  root_->swapChildren(loader_.get(), game_.get());
}

}  // namespace varlo
