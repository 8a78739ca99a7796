/*
 * Defines the player's on/off flags with their server numbers, and maps a game's class name to the
 * integer flag that counts its free items. The flags are static objects, which wakeup() makes sure
 * exist before they are looked up.
 */
#include "varlo/games/inventories.h"

#include <string_view>

#include "varlo/games/game_events.h"

namespace varlo {

// The macro turns the identifier into the flag's text name as well, so the two cannot differ.
#define FLAG(name, id) const FlagInventory VarloFlagInventory::name(#name, id)
FLAG(NO_PARTIAL_DAILY_BONUS, 756);
FLAG(SHOW_ALL_POPUPS, 4000);
FLAG(SHOW_LANGUAGE_POPUP, 4001);
FLAG(LAST_PLAYED_VELTO_SPECIAL, 4006);
FLAG(LAST_PLAYED_TOLVANI_AUTO, 4007);
FLAG(YULBO_GIFT, 4008);
FLAG(SHANG_BISHOP, 103);
FLAG(SHANG_WARRIOR, 104);
FLAG(SHANG_MERCHANT, 105);
FLAG(SHANG_DIPLOMAT, 106);
#undef FLAG

// Calling a function of this source file is enough to have its static flags constructed, so only
// the events need a call.
void VarloFlagInventory::wakeup() { VarloGameEvents::wakeup(); }

int VarloIFlagsInventory::FreeItems::get(const Gamee& game) const {
  static constexpr struct {
    std::string_view game;
    int flag;
  } rows[] = {
      {"AmbloBingoo", AMBLO_FREE_DAUBERS},      {"QuenzoVBB", FREE_SPIN_VIP_QUENZO},
      {"VeltoBingoo", VELTO_FREE_DAUBERS},      {"BresmoVBB", FREE_SPIN_VIP_BRESMO},
      {"TolvaniBingoo", TOLVANI_FREE_CARDS},    {"ZaviVBB", FREE_SPIN_VIP_ZAVI},
      {"GrellanBingoo", FREE_SPIN_VIP_GRELLAN}, {"LostrelVBB", FREE_SPIN_VIP_LOSTREL},
      {"YulboBingoo", FREE_SPIN_VIP_YULBO},     {"CazrinVBB", FREE_SPIN_VIP_CAZRIN},
      {"TrundaBingoo", FREE_SPIN_VIP_TRUNDA},   {"DerravinVBB", FREE_SPIN_VIP_DERRAVIN},
      {"GlimraBingoo", FREE_SPIN_VIP_GLIMRA},   {"HulmoVBB", FREE_SPIN_VIP_HULMO},
      {"HalvukVBB", HALVUK_FREE_EXTRAS},        {"OmatraVBB", FREE_SPIN_VIP_OMATRA},
      {"WemdoVBB", WEMDO_FREE_EXTRAS},          {"VorlipVBB", FREE_SPIN_VIP_VORLIP},
      {"FruloVBB", FRULO_FREE_EXTRAS},          {"RuvaltVBB", FREE_SPIN_VIP_RUVALT},
      {"CortunaVBB", FREE_SPIN_VIP_CORTUNA},    {"EstovaVBB", FREE_SPIN_VIP_ESTOVA},
      {"NubeloVBB", FREE_SPIN_VIP_NUBELO},
  };
  for (const auto& row : rows) {
    // The whole class name must match: "HalvukVBB" gives HALVUK_FREE_EXTRAS, which is 5.
    if (row.game == game.row().className) return row.flag;
  }
  return 0;
}

}  // namespace varlo
