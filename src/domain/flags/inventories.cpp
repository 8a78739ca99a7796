#include "domain/flags/inventories.h"

#include <deque>
#include <map>

#include "domain/shared_numbers.h"
#include "qorbin/log/utils.h"

namespace domain {

namespace {

/// The names and ids of all flags, or of all the player's counters, such as his level. The table is made at
/// its first use, because constants in other files are added to it before `main` runs.
template <class Inventory>
struct Table {
  std::map<int, const Inventory*> byId;
  std::vector<const Inventory*> all;
  /// flags and counters from the server for which this program has no name; the log shows their number
  std::deque<Inventory> unnamed;
};
template <class Inventory>
Table<Inventory>& table() {
  static auto* made = new Table<Inventory>;
  return *made;
}

template <class Inventory>
const Inventory& parse(int id, const std::string& name) {
  auto& flags = table<Inventory>();
  auto found = flags.byId.find(id);
  if (found != flags.byId.end()) return *found->second;
  return *(flags.byId[id] = &flags.unnamed.emplace_back(name, id));
}

}  // namespace

FlagInventory::FlagInventory(std::string name, int id) : name(std::move(name)), id(id) {
  if (id == 0) return;
  auto& flags = table<FlagInventory>();
  if (auto found = flags.byId.find(id); found != flags.byId.end()) {
    Utils::wraplog("duplicated inventory id:" + std::to_string(id) + ":" + found->second->name);
  }
  flags.byId[id] = this;
  flags.all.push_back(this);
}

const std::vector<const FlagInventory*>& FlagInventory::all() { return table<FlagInventory>().all; }
const FlagInventory& FlagInventory::parse1(int id) { return parse<FlagInventory>(id, std::to_string(id)); }

HashInventory::HashInventory(std::string name, int id) : name(std::move(name)), id(id) {
  table<HashInventory>().byId[id] = this;
}
const HashInventory& HashInventory::parse(int id) {
  return domain::parse<HashInventory>(id, "HashInventory:" + std::to_string(id));
}

#define FLAG(name, id) const FlagInventory FlagInventory::name(#name, id)
FLAG(VIBRATION_PROMPTED, 96);
FLAG(VIBRATION_OFF, 97);
FLAG(FX_OFF, 98);
FLAG(MUSIC_OFF, 99);
FLAG(ELS_PROBLEM, 152);
FLAG(FEEDBACK_SENT, 201);
FLAG(GAME_CENTER_SIGN_IN_FAILED, 203);
FLAG(FB_FIRST_LOGIN, 204);
FLAG(PUSH_FIRST_ACCEPT, 205);
FLAG(CAN_CHANGE_PROFL_NAME, 206);
FLAG(SHOW_AGE_POPUP, shared::SHOW_AGE_POPUP);
FLAG(TRUNDA_TUTORIAL_PENDING, 4004);
FLAG(HALVUK_TUTORIAL_PENDING, 4005);
#undef FLAG

const HashInventory HashInventory::XP("XP", shared::XP);
const HashInventory HashInventory::LEVEL("LEVEL", shared::LEVEL);

}  // namespace domain
