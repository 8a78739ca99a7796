/*
 * Chooses the tutorial video that belongs to the current screen and opens its address, with the
 * player's language, in a new window.
 */
#include "varlo/components/tutorial_video.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/varlo_statics.h"

namespace varlo {

std::string YoutubeTutorial::video() {
  auto* navigator = VarloContext::ME->navigator();
  auto* screen = navigator ? navigator->primary() : nullptr;
  auto own = screen ? videos.find(screen->id) : videos.end();
  // A screen with no entry, or with an empty one, gets the video of "Lobby". If that is missing
  // too, the result is empty and `openVideoTutorial` opens nothing.
  if (own == videos.end() || own->second.empty()) own = videos.find("Lobby");
  return own == videos.end() ? "" : own->second;
}

void YoutubeTutorial::openVideoTutorial() {
  std::string id = video();
  if (id.empty()) return;
  auto* locale = VarloPlayerInfo::ME->translationLocale;
  // Without a locale the language is "en". It completes the first two parameters below; the third
  // is used as it stands.
  std::string language(locale ? locale->languageRoot() : "en");
  std::string url = VarloStatics::YOUTUBE_EMBED_URL + id + "?";
  for (auto parameter : {std::string(VarloStatics::YOUTUBE_LANGUAGE_PARAMS) + language,
                         std::string(VarloStatics::YOUTUBE_SUBTITLE_PARAMS) + language,
                         std::string(VarloStatics::YOUTUBE_POLICY_PARAMS)}) {
    url += "&" + parameter;
  }
  VarloContext::ME->navigator()->navigateTo(url, "_blank");
}

}  // namespace varlo
