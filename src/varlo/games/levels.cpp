/*
 * Keeps two separate things: how often each game was played, and the ladder of player levels with
 * its rewards. GameLevelsController waits for both the played counts and the Echo, then completes
 * the Echo's list of games once; getGamesList() filters that list on each call. Paid rounds change
 * the counts at once but are sent with the next ping. LevelTable indexes the levels it reads, and
 * MainStats tells which one is current.
 */
#include "varlo/games/levels.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/handshake/echo.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/screens.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "engine/data/remote_props.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"
#include "platform/core/random.h"
#include "qorbin/log/utils.h"
#include "varlo/games/games.h"

namespace varlo {

// --- levels of games

bool GameLevels::firstAccess() const {
  // An empty table also gives true, since no entry contradicts it.
  return std::ranges::all_of(levels_, [](const auto& entry) { return entry.second == 0; });
}

void GameLevels::fields(Fields& f) {
  f.pairs("levels", levels_, [&](Ref<Gamee>& game, std::int32_t& level) {
    f.object("game", game);
    if (!game) throw MorveskError("a level without its game");
    f.int32("level", level);
  });
}

std::string GameLevels::dump() const {
  std::string text;
  for (const auto& [game, level] : levels_) text += "\n" + game->id + "=" + std::to_string(level);
  return text;
}

// --- which games there are

GameLevelsController::GameLevelsController() {
  // Games that the server left out are appended in this order, so it affects the order in which
  // they are offered. NubeloVBB is not listed and is therefore not added here.
  static constexpr GameHandle order[] = {
      AmbloBingoo::ME,  CortunaVBB::ME,    DessikSlott::ME,  QuenzoVBB::ME,     VeltoBingoo::ME,
      HalvukVBB::ME,    TolvaniBingoo::ME, BresmoVBB::ME,    ZaviVBB::ME,       GrellanBingoo::ME,
      WemdoVBB::ME,     FruloVBB::ME,      YulboBingoo::ME,  LostrelVBB::ME,    CazrinVBB::ME,
      DerravinVBB::ME,  HulmoVBB::ME,      OmatraVBB::ME,    VorlipVBB::ME,     TrundaBingoo::ME,
      RuvaltVBB::ME,    EstovaVBB::ME,     GlimraBingoo::ME, HouseSlott::ME,    BossaVBB::ME,
      ShangBJJ::ME,     WildSlott::ME,     FiestaSlott::ME,  CarnivalSlott::ME, DazzleSlott::ME,
      KaraokeSlott::ME, PokerDB::ME,       PokerDW::ME,      PokerJB::ME,       VegasA7::ME,
      VegasB7::ME,      VegasCB::ME,       VegasCG::ME,      VegasE7::ME,       VegasFP::ME,
      VegasJ7::ME,      VegasJW::ME,       VegasMB::ME,      VegasMW::ME,       VegasR7::ME,
      VegasVK::ME,      VegasW7::ME,
  };
  for (const auto& game : order) {
    if (game->supported()) registered_.push_back(game);
  }
  Pinger::ME->listen({this, &GameLevelsController::report});
  EchoCommand::ME->SEMAPHORE.acquire({this, &GameLevelsController::tryExecute});
}

void GameLevelsController::execute(const Ref<GameLevels>& levels) {
  levels_ = levels;
  tryExecute();
}

void GameLevelsController::tryExecute() {
  // The exchange must stay last: a call that comes while the counts or the Echo are missing then
  // leaves executed_ false, and a later call can still do the work. Newer counts do not run it
  // again.
  if (!levels_ || !Echo::ME || std::exchange(executed_, true)) return;
  auto& offered = Echo::ME->startupGames;
  for (const auto& game : registered_) {
    // The server's games keep their places and none is doubled: with B from the server and A, B, C
    // registered, the list becomes B, A, C.
    if (std::ranges::find(offered, game) == offered.end()) offered.push_back(game);
  }
  GAMELEVELSCONTROLLER_EVENT.dispatch();
}

bool GameLevelsController::playable(const Gamee& game) {
  return std::ranges::any_of(AllScreens::ME->ALL_PRIMARY, [&](const auto* screen) {
    // Games are compared by address, so the caller must pass the same instance that the screen
    // holds.
    return screen->gamee == &game && screen->controller();
  });
}

bool GameLevelsController::testVipOnly(const Gamee& game) const {
  return NubeloVBB::ME->supported() && game.equals(*NubeloVBB::ME);
}

bool GameLevelsController::checkFreeForAll(const Gamee& game) const {
  if (!RemoteProps::ME) return false;
  const auto& props = RemoteProps::ME->props;
  auto opening = props.asStringOrNull(game.id + "FreeForAll");
  // The property holds a time as text. The game is open to all once that time is past; an absent,
  // empty or future time gives false.
  return opening && !opening->empty() && textToNumber(*opening) < props.asDate("RemoteNow").time;
}

bool GameLevelsController::testAccess(const Gamee& game) const {
  return !testVipOnly(game) || GameServices::ME->vipStars() > 0 || checkFreeForAll(game);
}

bool GameLevelsController::forceNewGamee(const Gamee& game) const { return &game == &*EstovaVBB::ME; }

std::vector<Ref<Gamee>> GameLevelsController::getGamesList(bool room, bool machine) const {
  if (!Echo::ME) return {};
  // This is a copy, so the filter below leaves the Echo's list whole for other calls.
  auto games = Echo::ME->startupGames;
  std::erase_if(games, [&](const auto& game) {
    return !playable(*game) || (!(room && game->isRoomBingoo()) && !(machine && game->isVideoBingoo()));
  });
  return games;
}

std::vector<Ref<Gamee>> GameLevelsController::firstGames() {
  std::vector<Ref<Gamee>> games{HalvukVBB::ME, TrundaBingoo::ME, ZaviVBB::ME};
  std::erase_if(games, [](const auto& game) { return !playable(*game); });
  // If HalvukVBB is not playable, the other two move up. The minimum keeps resize() from adding
  // null games when fewer than two are left.
  games.resize(std::min<std::size_t>(games.size(), 2));
  return games;
}

int GameLevelsController::getLevel(const Gamee& game) const {
  if (levels_) return levels_->getLevel(game);
  Utils::log("FIX ME. LEVELS IS NULL");
  // The value 10 is neither 0 nor below NOOB_MAX_LEVEL, so a game does not look untried merely
  // because the counts are late.
  return LEVEL_WITHOUT_LEVELS;
}

void GameLevelsController::notifyGameLevelUp(const Gamee& game) {
  // A count of 99 still rises to 100, but after that nothing changes and nothing is queued. Rounds
  // played before the counts arrive are not counted.
  if (!levels_ || levels_->getLevel(game) >= MAX_LEVEL) return;
  levels_->setLevel(game, levels_->getLevel(game) + 1);
  queued_ = true;
}

void GameLevelsController::report() {
  // Clearing the mark while testing it makes several rounds between two pings go out as one
  // message with the whole table.
  if (std::exchange(queued_, false)) DataSourceDispatcher::ME->sendLogin(levels_);
}

// --- the player's ladder

namespace {

constexpr int SENT_REWARDS = 3;

std::string trimmed(const std::string& text) {
  auto from = text.find_first_not_of(" \t\r\n");
  return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(" \t\r\n") - from + 1);
}

}  // namespace

void Level::fields(Fields& f) {
  f.int32("level", level);
  f.int32("xp", xp);
  // Without this, reading into a used object would keep the old derived rewards behind the new
  // ones.
  if (f.reading()) list.clear();
  if (list.size() < SENT_REWARDS) list.resize(SENT_REWARDS);
  for (int i = 0; i < SENT_REWARDS; ++i) f.object("reward", list[i]);
  if (f.reading()) addDerivedRewards();
}

/// The screen for a new level shows six prizes, but the server sends only three. This adds three random ones,
/// which are together worth about as much.
void Level::addDerivedRewards() {
  std::int64_t total = 0;
  for (const auto& reward : list) {
    if (!reward) throw MorveskError("a level without its rewards");
    total += reward->coinsEquivalent();
  }
  auto& random = *Random::ME;
  // Two shares lie between 0.25 and 0.33 and the third is the rest. Draws of 0.5 twice give 0.29,
  // 0.29 and 0.42, so a total of 1000 becomes about 290, 290 and 420 coins.
  auto share = [&] { return 0.25 + random.next() * 0.08; };
  double a = share(), b = share();
  for (double part : {a, b, 1 - a - b}) {
    auto coins = static_cast<std::int64_t>(static_cast<double>(total) * part);
    // Shares are cut to whole coins, so a tiny total fails: 3 × 0.33 = 0.99 becomes 0.
    if (coins <= 0) throw MorveskError("a level without a reward");
    list.push_back(make<StatsMoney>(0, coins, list.front()->action));
  }
  // The first derived reward sometimes becomes cash instead of coins. The added 1 keeps a small
  // amount from turning into nothing. This must precede the shuffle, while the index still points
  // to a derived reward.
  if (auto& first = *list[SENT_REWARDS]; random.next() < 0.3) {
    first = StatsMoney(1 + first.coins / StatsMoney::CASH_TO_COINS, 0, first.action);
  }
  // Shuffles from the end, swapping each place with a random one at or before it, so that the
  // position does not show which rewards were derived.
  for (std::size_t i = list.size(); i > 1; --i) {
    std::swap(list[i - 1], list[static_cast<std::size_t>(random.below(static_cast<int>(i)))]);
  }
}

std::string Level::message() const {
  // Level 12 uses the key "km11". A level without its own text gets a random one from 100 to 150.
  std::string key = "km" + std::to_string(level - 1);
  if (!Dictio::contains(key)) key = "km" + std::to_string(Utils::randomNumber(100, 150));
  std::string text = Dictio::get(key);
  auto comma = text.find(',');
  if (comma == std::string::npos) return text;
  // The part up to the first comma is the general text, and the part up to the next comma or the
  // end is for women. An empty second part falls back to the first.
  std::string forWomen = trimmed(text.substr(comma + 1, text.find(',', comma + 1) - comma - 1));
  const auto& user = PlayerInfo::ME->uinfo;
  return user && user->sex() == "female" && !forWomen.empty() ? forWomen : text.substr(0, comma);
}

void LevelTable::execute(const Ref<LevelTable>& table) {
  ME = table;
  if (hud()) hud()->update(false, false, true);
}

Ref<Level> LevelTable::getLevel(int level) const {
  auto found = byLevel_.find(level);
  return found == byLevel_.end() ? nullptr : found->second;
}

Ref<Level> LevelTable::getCurrentLevel() const {
  auto& stats = *MainStats::ME;
  if (!stats.ready()) throw MorveskError("null MainStats");
  // A level of 0 is corrected to 1 in MainStats itself and only logged, so the lookup can go on.
  if (stats.level() == 0) {
    stats.level(1);
    Utils::logError(MorveskError("null level"), false);
  }
  auto found = getLevel(stats.level());
  if (!found) Utils::log("level=" + std::to_string(stats.level()) + " maxLevel=" + std::to_string(maxLevel));
  return found;
}

bool LevelTable::tryLevelUp() const {
  auto level = getCurrentLevel();
  return level && MainStats::ME->xp() >= level->xp;
}

void LevelTable::fields(Fields& f) {
  f.objects("levels", list_);
  for (const auto& level : list_) {
    if (!level) throw MorveskError("a ladder with a missing step");
    byLevel_[level->level] = level;
    // The last entry wins, so maxLevel is the highest level only if the list is in ascending
    // order.
    maxLevel = level->level;
  }
}

std::string LevelTable::toString() {
  if (list_.empty()) return "LevelTable[0]";
  return "LevelTable[" + std::to_string(list_.front()->level) + "-" + std::to_string(maxLevel) + "]";
}

LevelTableRequest::LevelTableRequest()
    : DirectRequestDto(MainStats::ME->ready() ? Value(MainStats::ME->level()) : Value()) {}

}  // namespace varlo
