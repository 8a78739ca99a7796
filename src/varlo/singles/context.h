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

/// Where the program with one room finds what is its own: its profile, its room, its gates to the servers.
class SinglesContext : public Object {
 public:
  static inline One<SinglesContext> ME;

  const Platform* platform = nullptr;                ///< the store that the build is for
  const Locale* translationLocale = &Locale::en_US;  ///< of the device, until the server has sent texts

  // In front of every data source; there once the controller has started.
  Ref<SinglesRemoteInterceptor> loginInterceptor;
  Ref<SinglesRemoteInterceptor> engineInterceptor;
  Ref<SinglesRemoteInterceptor> chatInterceptor;

  /// Null when the program's profile is none for one room. Throws before there are platform services.
  SinglesProfile* profile() const;
  bool active() const { return profile() != nullptr; }
  SinglesProvider& provider() const;
  Ref<Gamee> game() const;
  bool mobile() const { return true; }
};

}  // namespace varlo
