#pragma once

#include <string>
#include <vector>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The root of everything that the 2D layer draws. It has four layers, from back to front: the game, the
/// chat, the login and the loader.
class Main : public Object {
 public:
  static inline Singleton<Main> ME;
  Main();

  /// The root component, which contains the game, the chat, the login and the loading picture. The start-up
  /// adds it to the stage.
  const Ref<Component>& component() const { return root_; }
  void showMain(bool visible) { root_->visible(visible); }

  // The game layer.

  /// Sets the primary screen, which is behind everything else. Replaces the previous one.
  void placePrimary(const Ref<DisplayObject>& component);
  const Ref<DisplayObject>& primary() const { return primary_; }
  void showPrimary(bool visible);
  /// Adds the HUD.
  void placeHud(const Ref<DisplayObject>& component);
  void showHud(bool visible);
  /// Sets the components between the primary screen and the HUD, and those in front of the HUD, each from
  /// back to front. Others that were there before are removed.
  void arrange(const std::vector<Ref<DisplayObject>>& between,
               const std::vector<Ref<DisplayObject>>& infront);
  /// Whether the game layer is visible. False while the chat, the login or a loading picture covers the game.
  bool showsGame() const { return game_->visible(); }
  /// Adds another component in front of everything in the game layer.
  void addGame(const Ref<DisplayObject>& component) { game_->addChild(component); }
  void removeGame(const Ref<DisplayObject>& component) { game_->removeChild(component); }
  bool containsGame(const Ref<DisplayObject>& component) const { return game_->contains(component.get()); }
  /// Swaps the places of two components in the drawing order, until `arrange` sorts the screens again.
  void swapGame(const Ref<DisplayObject>& a, const Ref<DisplayObject>& b) {
    game_->swapChildren(a.get(), b.get());
  }

  // The login layer. It hides the game.
  void addLogin(const Ref<DisplayObject>& component);
  void removeLogin(const Ref<DisplayObject>& component, bool dispose = false);
  void showLogin(bool visible);
  bool showsLogin() const { return login_->visible() && login_->numChildren() > 0; }
  bool containsLogin(const Ref<DisplayObject>& component) const { return login_->contains(component.get()); }

  // The chat layer. While it is visible, the game is not drawn.
  void addZuv(const Ref<DisplayObject>& component);
  void removeZuv(const Ref<DisplayObject>& component);
  /// With true, hides the friends' chat so that it does not cover a popup. With false, shows the chat again.
  void interruptZuv(bool on);

  // The loader layer.

  /// Shows a loading picture and hides all other layers. Throws when there is a loading picture already.
  void addLoaderSingles(const Ref<DisplayObject>& component);
  /// Shows the loading picture and hides all other layers. If there is one already, it is reported and
  /// replaced.
  void addLoader(const Ref<DisplayObject>& loading);
  void removeLoader();
  /// Swaps the game and the loading picture: the one behind comes to the front.
  void swapLoader();

 private:
  void showOnly(const Ref<Component>& layer);
  /// Logs everything on the stage. Called when the device has no memory for more pictures.
  void reportStage();
  void orderGame();

  Ref<Component> root_;
  Ref<Component> game_;
  Ref<Component> chat_;
  Ref<Component> login_;
  Ref<Component> loader_;
  bool interrupted_ = false;  ///< whether the chat is hidden by `interruptZuv`

  Ref<DisplayObject> primary_;
  Ref<DisplayObject> hud_;
  std::vector<Ref<DisplayObject>> between_;
  std::vector<Ref<DisplayObject>> infront_;
};

}  // namespace varlo
