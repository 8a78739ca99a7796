#pragma once

#include "host/desk.h"

namespace host {

/// VIP levels. Stars count for three things: the next level, keeping level 1, and buying packages.
class Vips {
 public:
  explicit Vips(Desk& desk);

  /// The player's level, or 0.
  int level(int player);
  /// When the player's level 1 expired, in seconds since 1970. 0 if it has not, or if he never had it.
  std::int64_t lapsed(int player);
  /// A number for the VIP level that the player has enough stars for but has not been raised to yet, or 0. It
  /// differs each time, even when the player reaches the same level again, so that the letter about it is
  /// sent again.
  std::int64_t levelDue(int player);
  void addStars(int player, int stars);
  /// Adds the player's VIP status. Only for replies on the login channel, because the app handles this
  /// message only there.
  void tell(int player, Reply& reply);

 private:
  struct Member {
    int level = 0;
    int earned = 0;
    int spendable = 0;
    int kept = 0;            ///< stars since VIP level 1 has begun or was renewed
    std::int64_t since = 0;  ///< when VIP level 1 was reached for the first time
    std::int64_t until = 0;  ///< when VIP level 1 expires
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
