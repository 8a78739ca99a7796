#include "varlo/texts/static_dictio.h"

#include "domain/texts/dictio.h"
#include "domain/texts/locale.h"

namespace varlo {

namespace {

struct Text {
  const char* key;
  const char* text;
};

constexpr Text ENGLISH[] = {
    {"attention", "Attention"},
    {"quitSingleapp", "Are you sure you want to quit?"},
    {"Exit", "Exit"},
    {"Support_entry_cancel", "Cancel"},
    {"PopUpErrorTitle", "Oops..."},
    {"errorMessage", "Internet connection failed. Please, try again."},
    {"tryAgain", "Try Again"},
    {"MaintenanceMsg", "We are currently under maintenance.\nPlease come back later."},
    {"Reload", "Reload"},
    {"ForcedUpdateNotifica", "Update needed"},
    {"Update", "Update"},
    {"UpdateNotification", "New version available!\nUpdate now"},
    {"ok", "ok"},
    {"vb90ballsAuto", "90-ball auto-daub machine"},
    {"nofilespace",
     "You have insufficient disc space.\nFree up some space on your device and reinstall the game."},
    {"guestName", "Guest"},
    {"rateTitle", "Do you like the game?"},
    {"rateDesc", "Tell others what you think of it."},
    {"rateNow", "Rate it now"},
    {"rateLater", "Later"},
    {"rateNever", "No, thanks"},
};

/// A text of the first screens: in Portuguese, in Spanish, and for everybody else.
struct BootstrapText {
  const char* key;
  const char* portuguese;
  const char* spanish;
  const char* english;
};

constexpr BootstrapText BOOTSTRAP[] = {
    {"PopUpErrorTitle", "Oops…", "Ooops!", "Oops..."},
    {"Exit", "Sair", "Salir", "Exit"},
    {"tryAgain", "Tente Novamente", "Inténtelo de nuevo", "Try Again"},
    {"errorMessage", "Ocorreu uma falha na conexão.", "Se ha producido una falla en la conexión.",
     "Internet connection failed."},
    {"vb90ballsAuto", "vídeo bingo\n90 bolas", "video bingo\n90 bolas", "90-ball\nvideo bingo"},
    {"vb75ballsAuto", "vídeo bingo\n75 bolas", "video bingo\n75 bolas", "75-ball\nvideo bingo"},
    {"vb75ballsManual", "vídeo bingo\n75 bolas", "video bingo\n75 bolas", "75-ball\nvideo bingo"},
    {"bingoCategory90BallAuto", "Bingo 90 Bolas", "Bingo 90 Bolas", "90-ball bingo"},
    {"bingoCategory75BallAuto", "Bingo 75 bolas", "Bingo 75 bolas", "75-ball bingo"},
    {"bingoCategory75BallManual", "Bingo 75 Bolas", "Bingo 75 Bolas", "75-ball bingo"},
};

}  // namespace

void StaticDictio_en_US::load() {
  for (const auto& entry : ENGLISH) Dictio::put(entry.key, entry.text);
}

void SinglesStaticDictios::initiate(const Locale& locale) {
  const auto* language = &locale.baseLocale();
  auto text = language == &Locale::pt_BR   ? &BootstrapText::portuguese
              : language == &Locale::es_LA ? &BootstrapText::spanish
                                           : &BootstrapText::english;
  for (const auto& entry : BOOTSTRAP) Dictio::put(entry.key, entry.*text);
}

}  // namespace varlo
