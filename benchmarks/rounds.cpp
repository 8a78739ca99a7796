#include <cstdio>

#include "benchmarks/figure.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/rules/round.h"

namespace {

using namespace varlo::zavi;

/// Simulates plain rounds: stake 1, no power-up, and no bought balls. The game can draw a round again to
/// change how much players win. That does not happen here. The printed percentages should be close to the
/// exact ones: 86.06 % of the price is paid back, 50.4 % of the rounds win something, and 21.1 % offer extra
/// balls.
Figure rounds("rounds", [] {
  constexpr int ROUNDS = 4'000'000;
  Chance chance;
  Terms terms{Config::createCards(chance.deal())};
  double coins = 0, prizes = 0, offers = 0;
  double time = coreMilliseconds([&] {
    for (int i = 0; i < ROUNDS; ++i) {
      Round round(terms, chance);
      coins += round.payout();
      prizes += round.payout() > 0;
      offers += round.onOffer();
    }
  });
  std::printf("rounds %d in %.1f s return %.2f prize %.2f extras %.2f\n", ROUNDS, time / 1000,
              100 * coins / (ROUNDS * ZaviStatics::CARDS), 100 * prizes / ROUNDS, 100 * offers / ROUNDS);
});

}  // namespace
