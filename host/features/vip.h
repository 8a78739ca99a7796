#pragma once

#include "host/desk.h"

namespace host {

/// VIP levels. Stars count for three things: the next level, keeping level 1, and buying packages.
class Vips {
 public:
  explicit Vips(Desk& desk);

  /// The player's level, or 0.
  int level(int player);
  /// When he has let level 1 run out, in seconds since 1970; 0 for all others.
  std::int64_t lapsed(int player);
  /// 0 while no level waits for him to enter it. Another number for each that does, also for one that he had before.
  std::int64_t levelDue(int player);
  void addStars(int player, int stars);
  /// Adds the player's status. Only for replies on the login channel.
  void tell(int player, Reply& reply);

 private:
  struct Member {
    int level = 0;
    int earned = 0;
    int spendable = 0;
    int kept = 0;            ///< stars since level 1 has begun or was renewed
    std::int64_t since = 0;  ///< when level 1 was reached for the first time
    std::int64_t until = 0;  ///< when level 1 expires
    bool upgradeDue() const;
  };
  struct Package;

  Member member(int player);
  void save(int player, const Member& member);
  void keep(Member& member, int stars);
  void tellAll(const Visit& visit, Reply& reply);
  void upgrade(const Visit& visit, Reply& reply);
  void filter(const Visit& visit, Reply& reply);

  static std::vector<Package> offer(std::int64_t day);
  void purchase(const Visit& visit, Reply& reply);
  void delivered(int player, bool spins);
  void refund(int player);

  Desk& desk_;
};

}  // namespace host
