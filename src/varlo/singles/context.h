#pragma once

#include "domain/texts/locale.h"
#include "qorbin/platform_identity.h"
#include "varlo/base.h"

namespace domain {
class Gamee;
}  // namespace domain

namespace varlo {

class SinglesProfile;
class SinglesProvider;
class SinglesRemoteInterceptor;

/// Global objects of the program with one room, such as its game and the language of its texts.
class SinglesContext : public Object {
 public:
  static inline Singleton<SinglesContext> ME;

  const Platform* platform = nullptr;  ///< the app store of this build
  /// the language of the texts; that of the device until the server has sent its own texts
  const Locale* translationLocale = &Locale::en_US;

  // An interceptor for each server. They hold requests back until the player is known. Null before
  // `SinglesController` has started.
  Ref<SinglesRemoteInterceptor> loginInterceptor;
  Ref<SinglesRemoteInterceptor> engineInterceptor;
  Ref<SinglesRemoteInterceptor> chatInterceptor;

  /// Returns the description of this build: its servers, version and app store. Null in the program with many
  /// rooms.
  SinglesProfile* profile() const;
  bool active() const { return profile() != nullptr; }
  SinglesProvider& provider() const;
  Ref<Gamee> game() const;
  bool mobile() const { return true; }
};

}  // namespace varlo
