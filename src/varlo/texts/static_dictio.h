#pragma once

#include "domain/texts/locale.h"
#include "varlo/base.h"

namespace varlo {

/// The English texts that ship with the program, made from `assets/texts/`. They are used until the server
/// has sent its own, and for keys that the server does not send.
class StaticDictio_en_US {
 public:
  StaticDictio_en_US() = delete;
  /// Adds the texts to `Dictio`, once. Keeps texts that the server has already sent.
  static void load();
  /// Adds the texts and replaces existing ones.
  static void reload();
};

/// The device's language. English when the game does not have it.
const Locale& deviceLocale();

/// Texts for the loading picture and the first dialogs.
class SinglesStaticDictios {
 public:
  SinglesStaticDictios() = delete;
  static void initiate(const Locale& locale);
};

/// Texts for the loading picture and the first dialogs of the app with many rooms.
class MobStaticDictios {
 public:
  MobStaticDictios() = delete;
  static void initiate(const Locale& locale);
};

}  // namespace varlo
