#pragma once

#include <optional>
#include <string>

#include "platform/core/clock.h"
#include "platform/data/xml.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/images/external_images.h"

namespace platform {
class HttpJob;
}

namespace varlo {

/// Seasonal decorations from the content server: a picture for the top of a screen, one for the bottom, and a
/// particle effect. A screen first asks `enabled`, and then loads the parts.
class TematicController : public Object {
 public:
  static inline Singleton<TematicController> ME;
  using Receiver = ExternalImageManager::Receiver;
  /// Called when a particle effect has been loaded: with its name, the text of its file, and its picture.
  using ParticlesCallback = Callback<const std::string&, const std::string&, const Ref<Texture>&>;

  TematicController();

  /// Call this after the welcome. Loads the list of themes, if the server has enabled them.
  void initiate();
  /// Cancels a running download of the list of themes or of a particle effect, but not of a picture. A list
  /// that has arrived is kept.
  void dispose();
  /// Reads the list of themes from `text`. If `text` is damaged, the former list stays in use.
  void configure(std::string_view text);
  Event<> CONFIGURED{"TEMATIC_CONFIGURED"};

  /// Chooses the seasonal decorations for the primary screen, by date and language. Returns false if there
  /// are none.
  bool enabled();
  std::string tematicName() const { return theme_ ? theme_->get("name") : ""; }
  std::string particleName() const { return theme_ ? theme_->get("particle") : ""; }

  /// Loads the theme's picture for the top of the screen. `callBack` is called at once, while the picture may
  /// still be loading. `callBack` gets the position where the picture belongs on the screen.
  void loadTopTematic(const Receiver& container, Callback<Point> callBack = {});
  /// Loads the seasonal picture for the bottom of the screen.
  void loadBottomTematic(const Receiver& container, Callback<> callBack = {});
  void bgLoadCallback() { std::exchange(backgroundCallback_, {})(); }
  /// Loads the theme's particle effect. The callback is not called if the theme has none, or its files cannot be
  /// loaded.
  void checkParticles(ParticlesCallback callback);

 private:
  void fetch(const std::string& path, Callback<const HttpAnswer&> arrived);
  std::string urlOf(const std::string& path) const;
  /// Loads the seasonal picture for the top or bottom of the screen. Returns the picture's entry in the list
  /// of decorations, or null when there is no such picture.
  const Xml* loadPicture(const char* edge, const Receiver& container);
  bool inSeason(const Xml& theme) const;

  /// stands at the end of every theme file's address, and changes at every start of the program, so that no
  /// cache returns old files
  const std::string version_;
  Calendar today_;
  std::optional<Xml> xml_;
  /// the theme that is shown now; this and `game_` point into `xml_`, so set both to null when `xml_` changes
  const Xml* theme_ = nullptr;
  const Xml* game_ = nullptr;
  Ref<HttpJob> loader_;
  Callback<> backgroundCallback_;
};

}  // namespace varlo
