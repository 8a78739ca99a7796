/*
 * Builds the catalogue of games from fixed rows and finds games by id or class name. `Gamee` reads
 * its titles and its relations to other games from its row, and looks those games up in the
 * catalogue by class name.
 */
#include "domain/games/gamee.h"

#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/data/unicode.h"

namespace domain {

namespace {

// This depends on the order of `GameFamily`: the families from `REELS` on have literal titles,
// those before it have dictionary keys.
bool isMachine(GameFamily family) { return family >= GameFamily::REELS; }

std::string nameOf(const GameRow& row, const char* name) {
  return isMachine(row.family) ? name : Dictio::get(name);
}

}  // namespace

Ref<Gamee> Gamee::read(AmfInput& input) { return input.readObject().object<Gamee>(); }

std::string Gamee::shortName() const { return nameOf(row_, row_.shortName); }
std::string Gamee::longName() const { return nameOf(row_, row_.longName); }

std::string Gamee::presentationName() const {
  constexpr const char* POKER_TITLES[] = {"Jacks or Better", "Double Bonus", "Deuces Wild"};
  // Poker types count from 1, so type 1 is "Jacks or Better". A poker row must have type 1, 2 or
  // 3.
  return row_.family == GameFamily::POKER ? POKER_TITLES[row_.gameType - 1] : longName();
}

bool Gamee::supported() const { return VersionTag::ME->version() >= vtag(); }
Ref<Gamee> Gamee::higherSibling() const { return GameCatalog::ME->ofClass(row_.higherClass); }
Ref<Gamee> Gamee::normalize() const { return GameCatalog::ME->ofClass(row_.className); }

void GameCatalog::add(std::span<const GameRow> rows) {
  for (const auto& row : rows) {
    if (byClass_.contains(row.className)) continue;
    // The game keeps a reference to its row, and `byClass_` keeps a view of the class name, so the
    // rows must outlive the catalogue.
    auto game = make<Gamee>(row);
    games_.push_back(game);
    byClass_.emplace(row.className, game);
    byId_.emplace(lowerCase(row.id), game);
    // every message with this game's alias must give this one object, because games are compared by address
    AmfAliases::ME->add(row.alias, [game] { return game; });
  }
}

Ref<Gamee> GameCatalog::map(std::string_view id) const {
  auto found = byId_.find(lowerCase(id));
  return found == byId_.end() ? nullptr : found->second;
}

Ref<Gamee> GameCatalog::ofClass(std::string_view className) const {
  auto found = byClass_.find(className);
  return found == byClass_.end() ? nullptr : found->second;
}

}  // namespace domain
