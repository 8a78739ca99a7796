#pragma once

#include <string>
#include <vector>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The root of all that the 2D layer draws. It holds four layers, from the back to the front: the game, the
/// chat, the login and the loader.
class Main : public Object {
 public:
  static inline One<Main> ME;
  Main();

  /// What the start-up puts on the stage.
  const Ref<Component>& component() const { return root_; }
  void showMain(bool visible) { root_->visible(visible); }

  // The game layer.
  /// The room or page at the very back, below the top bar. It takes the place of the one before.
  void placePrimary(const Ref<DisplayObject>& component);
  const Ref<DisplayObject>& primary() const { return primary_; }
  void showPrimary(bool visible);
  /// The bar in front of it.
  void placeHud(const Ref<DisplayObject>& component);
  void showHud(bool visible);
  /// What lies between the two, and what lies in front of the bar, each from back to front. What was there
  /// before and is not named any more leaves.
  void arrange(const std::vector<Ref<DisplayObject>>& between,
               const std::vector<Ref<DisplayObject>>& infront);
  /// Neither the chat, the login nor the loader has taken the place of this layer.
  bool showsGame() const { return game_->visible(); }
  /// Anything else, in front of all.
  void addGame(const Ref<DisplayObject>& component) { game_->addChild(component); }
  void removeGame(const Ref<DisplayObject>& component) { game_->removeChild(component); }
  bool containsGame(const Ref<DisplayObject>& component) const { return game_->contains(component.get()); }
  /// Until the next screen opens or closes.
  void swapGame(const Ref<DisplayObject>& a, const Ref<DisplayObject>& b) {
    game_->swapChildren(a.get(), b.get());
  }

  // The login layer. Its screens hide the game.
  void addLogin(const Ref<DisplayObject>& component);
  void removeLogin(const Ref<DisplayObject>& component, bool dispose = false);
  void showLogin(bool visible);
  bool containsLogin(const Ref<DisplayObject>& component) const { return login_->contains(component.get()); }

  // The chat layer. Its window hides the game.
  void addZuv(const Ref<DisplayObject>& component);
  void removeZuv(const Ref<DisplayObject>& component);
  /// The game shows in its place, until it goes on.
  void interruptZuv(bool on);

  // The loader layer.
  /// Hides all others behind what shows while the content loads. There is one at a time.
  void addLoaderSingles(const Ref<DisplayObject>& component);
  /// The same, but one that is still there is reported and gives way.
  void addLoader(const Ref<DisplayObject>& loading);
  void removeLoader();
  /// The game shows again; each time it changes places with the loader.
  void swapLoader();

 private:
  void showOnly(const Ref<Component>& layer);
  /// The device has no room for more pictures: says what stands on the stage.
  void reportStage();
  void orderGame();

  Ref<Component> root_;
  Ref<Component> game_;
  Ref<Component> chat_;
  Ref<Component> login_;
  Ref<Component> loader_;
  bool interrupted_ = false;  ///< the chat

  Ref<DisplayObject> primary_;
  Ref<DisplayObject> hud_;
  std::vector<Ref<DisplayObject>> between_;
  std::vector<Ref<DisplayObject>> infront_;
};

}  // namespace varlo
