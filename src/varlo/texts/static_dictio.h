#pragma once

#include "domain/texts/locale.h"
#include "varlo/base.h"

namespace varlo {

/// The English texts that ship with the program, made from `assets/texts/`. They stand until the server has sent its
/// own, and for every key that it does not send.
class StaticDictio_en_US {
 public:
  StaticDictio_en_US() = delete;
  /// Writes them into `Dictio`, once. What the server has sent by then stays.
  static void load();
  /// Writes them over whatever is there.
  static void reload();
};

/// The language that the device is set to; English when the game does not know it.
const Locale& deviceLocale();

/// The few texts that the loading picture and the first dialogs need, in the language of the device.
class SinglesStaticDictios {
 public:
  SinglesStaticDictios() = delete;
  static void initiate(const Locale& locale);
};

/// The same for the app with many rooms, whose loading picture has more to say.
class MobStaticDictios {
 public:
  MobStaticDictios() = delete;
  static void initiate();
};

}  // namespace varlo
