#pragma once

#include "host/backend.h"

namespace host {

/// VIP levels and stars. Players get stars for purchases. With stars they reach higher levels and buy
/// packages.
class Vips {
 public:
  explicit Vips(Backend& backend);

  /// The player's level, or 0.
  int level(int player);
  /// When the player's level 1 expired, in seconds since 1970. 0 if it has not, or if he never had it.
  std::int64_t lapsed(int player);
  /// Returns 0 if the player cannot claim a new VIP level, otherwise a number made of his stars and his
  /// level. When this number changes, the inbox sends him a new letter about the level.
  std::int64_t levelDue(int player);
  void addStars(int player, int stars);
  /// Adds the player's VIP status to the answer. Use this only for requests to the login server, because the
  /// app accepts the status only from there.
  void tell(int player, Reply& reply);

 private:
  struct Member {
    int level = 0;
    int earned = 0;
    int spendable = 0;
    int kept = 0;            ///< stars towards the next renewal of VIP level 1, the only level that expires
    std::int64_t since = 0;  ///< when VIP level 1 was reached for the first time
    std::int64_t until = 0;  ///< when VIP level 1 expires
    bool upgradeDue() const;
  };
  struct Package;

  Member member(int player);
  void save(int player, const Member& member);
  void keep(Member& member, int stars);
  void tellAll(const PlayerRequest& request, Reply& reply);
  void upgrade(const PlayerRequest& request, Reply& reply);
  void filter(const PlayerRequest& request, Reply& reply);

  static std::vector<Package> offer(std::int64_t day);
  void purchase(const PlayerRequest& request, Reply& reply);
  void delivered(int player, bool spins);
  void refund(int player);

  Backend& backend_;
};

}  // namespace host
