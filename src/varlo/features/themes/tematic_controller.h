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

/// Decorations of the season, as the host of the content offers them: a picture for the top of a screen, one for
/// its bottom, and something that falls. A screen that wants them asks `enabled`, and then for the pieces.
class TematicController : public Object {
 public:
  static inline One<TematicController> ME;
  using Receiver = ExternalImageManager::Receiver;
  /// The name of the effect, the text of its particle file, and its picture.
  using ParticlesCallback = Callback<const std::string&, const std::string&, const Ref<Texture>&>;

  TematicController();

  /// After the welcome: fetches the list of themes, when the server has switched them on.
  void initiate();
  /// Ends the loads under way. The list stays.
  void dispose();
  /// Takes the list as it has come; a damaged one changes nothing.
  void configure(std::string_view text);
  Event<> CONFIGURED{"TEMATIC_CONFIGURED"};

  /// Whether there is a theme for this language, this day and the primary screen; it is the chosen one from now on.
  bool enabled();
  std::string tematicName() const { return theme_ ? theme_->get("name") : ""; }
  std::string particleName() const { return theme_ ? theme_->get("particle") : ""; }

  /// Calls back at once with the place of the picture.
  void loadTopTematic(const Receiver& container, Callback<Point> callBack = {});
  /// The callback waits for `bgLoadCallback`, which the screen calls when the picture has come.
  void loadBottomTematic(const Receiver& container, Callback<> callBack = {});
  void bgLoadCallback() { std::exchange(backgroundCallback_, {})(); }
  /// Never calls back for a theme without an effect.
  void checkParticles(ParticlesCallback callback);

 private:
  void fetch(const std::string& path, Callback<const HttpAnswer&> arrived);
  std::string urlOf(const std::string& path) const;
  /// Answers the element that names it; null when the screen has no such picture.
  const Xml* loadPicture(const char* edge, const Receiver& container);
  bool inSeason(const Xml& theme) const;

  const std::string version_;  ///< new at every start, so that nobody on the way keeps old files
  Calendar today_;
  std::optional<Xml> xml_;
  const Xml* theme_ = nullptr;  ///< in `xml_`, as the next
  const Xml* game_ = nullptr;
  Ref<HttpJob> loader_;
  Callback<> backgroundCallback_;
};

}  // namespace varlo
