// VIP levels, stars and packages.
#include "host/features/vip.h"

#include <algorithm>
#include <set>

#include "host/features/contacts.h"
#include "host/features/features.h"
#include "host/features/store.h"

namespace host {

namespace vip {
constexpr int STARS_OF_LEVEL[] = {10, 50, 150, 400};
static_assert(std::size(STARS_OF_LEVEL) == shared::HIGHEST_VIP_LEVEL);
constexpr int STARS_TO_KEEP = 5;
constexpr std::int64_t TERM = 30 * Clock::DAY;
constexpr int IDS_A_DAY = 100;
}  // namespace vip

Vips::Vips(Backend& backend) : backend_(backend) {
  backend.database.table("vips(player INTEGER PRIMARY KEY, level, earned, spendable, kept, since, until)");
  // The packages that players have paid with stars. An order stays here until the app has booked what the
  // package contains.
  backend.database.table(
      "vipOrders(player INTEGER, package INTEGER, price, spins, PRIMARY KEY(player, package))");

  backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
    refund(request.player);
    tellAll(request, reply);
  });
  backend.onRooms("vipr2", [this](const PlayerRequest& request, Reply& reply) { tellAll(request, reply); });
  backend.onRooms("vipur", [this](const PlayerRequest& request, Reply& reply) { upgrade(request, reply); });
  backend.onRooms("vippr", [this](const PlayerRequest& request, Reply& reply) { purchase(request, reply); });
  backend.onRooms("fvr", [this](const PlayerRequest& request, Reply& reply) { filter(request, reply); });
  backend.onBooking([this](int player, const auto& booking) {
    if (booking.action == shared::VIP_PACKAGES) delivered(player, false);
  });
  backend.the<Shop>().onBought(
      [this](const Shop::Sale& sale) { addStars(sale.player, sale.product.glimlets()); });
  backend.onFlagRaised([this](int player, int flag) {
    if (flag == shared::FREE_SPIN_VIP_ZAVI) delivered(player, true);
  });
}

// --- levels

/// Whether the player has enough stars for the next level. To get back an expired level 1, he needs only as
/// many as for keeping it.
bool Vips::Member::upgradeDue() const {
  if (level == 0 && since) return kept >= vip::STARS_TO_KEEP || earned >= vip::STARS_OF_LEVEL[1];
  return level < std::ssize(vip::STARS_OF_LEVEL) && earned >= vip::STARS_OF_LEVEL[level];
}

Vips::Member Vips::member(int player) {
  auto rows = backend_.database.run(
      "SELECT level, earned, spendable, kept, since, until FROM vips WHERE player = ?", {player});
  if (rows.empty()) return {};
  const auto& row = rows[0];
  Member member{row.integer(0), row.integer(1), row.integer(2), row.integer(3), row.number(4), row.number(5)};
  member.level = std::clamp(member.level, 0, shared::HIGHEST_VIP_LEVEL);
  if (member.level == 1 && backend_.now() >= member.until) member.level = 0;
  return member;
}

void Vips::save(int player, const Member& member) {
  // The level is never lowered here: `until` tells whether it has lapsed, and the clock may be ahead just now.
  backend_.database.run(
      "REPLACE INTO vips(player, level, earned, spendable, kept, since, until)"
      " VALUES(?1, max(?2, ifnull((SELECT level FROM vips WHERE player = ?1), 0)), ?3, ?4, ?5, ?6, ?7)",
      {player, member.level, member.earned, member.spendable, member.kept, member.since, member.until});
}

int Vips::level(int player) { return member(player).level; }

std::int64_t Vips::lapsed(int player) {
  auto his = member(player);
  return his.level == 0 && his.since ? his.until : 0;
}

std::int64_t Vips::levelDue(int player) {
  auto his = member(player);
  return his.upgradeDue() ? std::int64_t{his.earned} * 10 + his.level : 0;
}

void Vips::addStars(int player, int stars) {
  auto his = member(player);
  his.earned += stars;
  his.spendable += stars;
  keep(his, stars);
  save(player, his);
}

/// VIP level 1 expires after some time. It is renewed when the player has got or spent enough stars, which
/// are counted here.
void Vips::keep(Member& member, int stars) {
  member.kept += stars;
  if (member.level != 1 || member.kept < vip::STARS_TO_KEEP) return;
  member.kept = 0;
  member.until = backend_.now() + vip::TERM;
}

void Vips::upgrade(const PlayerRequest& request, Reply& reply) {
  auto his = member(request.player);
  if (his.upgradeDue()) {
    ++his.level;
    his.kept = 0;
    his.until = backend_.now() + vip::TERM;
    if (!his.since) his.since = backend_.now();
    save(request.player, his);
    reply.add("vipu");
    tellDailyBonus(backend_, request.player, reply);
  }
  tell(request.player, reply);
}

void Vips::tell(int player, Reply& reply) {
  auto his = member(player);
  reply.add("vip2",
            {{"stars", his.level},
             {"pendingUpgrade", his.upgradeDue()},
             {"levelGlimlets", his.earned},
             {"consumableGlimlets", his.spendable},
             {"star1Date", his.since ? Backend::date(his.since) : Value()},
             {"maintenanceGlimlets", his.kept},
             {"secsToExpire", static_cast<int>(std::max<std::int64_t>(his.until - backend_.now(), 0))}});
}

/// Answers which of the given players are VIP players. Only the player's own contacts are included.
void Vips::filter(const PlayerRequest& request, Reply& reply) {
  auto contacts = backend_.the<Contacts>().of(request.player);
  std::set<int> unasked(contacts.begin(), contacts.end());
  Value::List members;
  for (const auto& id : *request.message["friends"].list()) {
    if (unasked.erase(id.toInt()) && level(id.toInt()) > 0) members.push_back(id);
  }
  reply.add("fv")["friends"] = members;
}

// --- packages

struct Vips::Package {
  const char* category;
  int level;
  int price;
  int amount;
  int id = 0;
  bool is(std::string_view kind) const { return kind == category; }
};

/// The packages of a day. Higher levels get more for a star. Each day, three packages have a fifth more. The
/// free rounds are worth about as much as the coins for the same stars: a free round wins 14 coins on
/// average, because its extra balls are free too.
std::vector<Vips::Package> Vips::offer(std::int64_t day) {
  std::vector<Package> packages{{"COINS", 0, 2, 500},   {"CASH", 0, 3, 10},      {"COINS", 1, 8, 2500},
                                {"CASH", 2, 20, 100},   {"COINS", 4, 60, 30000}, {"SPINS", 0, 1, 20},
                                {"SPINS", 1, 3, 75},    {"CASH", 1, 10, 40},     {"SPINS", 3, 6, 200},
                                {"COINS", 3, 30, 12500}};
  for (int place = 0; auto& package : packages) {
    package.id = static_cast<int>(day * vip::IDS_A_DAY + place);
    if ((place++ + day * 3) % 10 < 3) package.amount += package.amount / 5;
  }
  return packages;
}

void Vips::tellAll(const PlayerRequest& request, Reply& reply) {
  Value::List criteria, packages;
  for (int level = 1; int stars : vip::STARS_OF_LEVEL) {
    int toKeep = level == 1 ? vip::STARS_TO_KEEP : 0;
    criteria.push_back(backend_.messages.make(
        "vc", {{"stars", level++}, {"glimlets", stars}, {"maintenanceGlimlets", toKeep}}));
  }
  for (const auto& package : offer(backend_.clock.day())) {
    bool spins = package.is("SPINS");
    packages.push_back(backend_.messages.make(
        "vp",
        {{"packageId", package.id},
         {"category", package.category},
         {"stars", package.level},
         {"glimlets", package.price},
         {"money", backend_.money(package.is("CASH") * package.amount, package.is("COINS") * package.amount)},
         {"extras", spins * package.amount},
         {"game", spins ? Value(backend_.zavi()) : Value()}}));
  }
  reply.add("vca")["list"] = criteria;
  reply.add("vps", {{"list", packages}, {"secsToGo", backend_.clock.secondsLeftToday()}});
  tell(request.player, reply);
}

/// Sells a package. Yesterday's packages are also accepted, because the screen may have been opened before
/// midnight.
void Vips::purchase(const PlayerRequest& request, Reply& reply) {
  int id = request.message["packageId"].toInt(), day = id / vip::IDS_A_DAY;
  auto packages = offer(day);
  auto package = std::ranges::find(packages, id, &Package::id);
  auto decline = [&] {
    reply.acknowledge("VipPackagePurchase");
    tell(request.player, reply);
  };
  auto age = backend_.clock.day() - day;
  if (package == packages.end() || age < 0 || age > 1) return decline();
  if (!backend_.database.number("SELECT 1 FROM vipOrders WHERE player = ? AND package = ?",
                                {request.player, id})) {
    auto his = member(request.player);
    if (his.level < package->level || his.spendable < package->price) return decline();
    his.spendable -= package->price;
    keep(his, package->price);
    save(request.player, his);
    backend_.database.run("INSERT INTO vipOrders(player, package, price, spins) VALUES(?, ?, ?, ?)",
                          {request.player, id, package->price, int{package->is("SPINS")}});
  }
  reply.add("vipp")["packageId"] = id;
  tell(request.player, reply);
}

/// Removes the newest order after the app has booked its package. Older orders are for packages that never
/// arrived, and are refunded at the next login.
void Vips::delivered(int player, bool spins) {
  backend_.database.run(
      "DELETE FROM vipOrders WHERE rowid = (SELECT max(rowid) FROM vipOrders WHERE player = ? AND spins = ?)",
      {player, int{spins}});
}

/// Gives the player his stars back for VIP packages that he has bought, but never received.
void Vips::refund(int player) {
  backend_.database.run(
      "UPDATE vips SET spendable = spendable"
      " + (SELECT ifnull(sum(price), 0) FROM vipOrders WHERE player = ?1) WHERE player = ?1",
      {player});
  backend_.database.run("DELETE FROM vipOrders WHERE player = ?", {player});
}

void defineVip(MessageTypes& messages) {
  messages.add("vipr2", "");
  messages
      .add("vip2",
           "stars:int pendingUpgrade:flag levelGlimlets:int consumableGlimlets:int star1Date "
           "maintenanceGlimlets:int secsToExpire:int")
      .only("vip2", "maintenanceGlimlets secsToExpire",
            [](Message& status) { return !status["star1Date"].isNull() && status["stars"].toInt() <= 1; });
  messages.add("vca", "list:value*");
  messages.add("vc", "stars:int glimlets:int maintenanceGlimlets:int");
  messages.add("vps", "list:value* secsToGo:int");
  messages.add("vp", "packageId:int category stars:int glimlets:int money extras:int game");
  messages.add("vippr", "packageId:int");
  messages.add("vipp", "packageId:int");
  messages.add("vipur", "");
  messages.add("vipu", "");
  messages.add("fvr", "friends:value*");
  messages.add("fv", "friends:value*");
}

void serveVip(Backend& backend) { backend.the<Vips>(); }

}  // namespace host
