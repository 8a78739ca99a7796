/*
 * Reads and writes the messages about bingo rounds, and checks what arrives. The fields methods
 * serve both directions; where received data needs more work, they ask f.reading() and then mark
 * the drawn balls or derive the group of a prize. A ball or prize id that is not known throws a
 * MorveskError. The last prizes make a round trip: the request takes its room from the context,
 * and the reply goes to the HUD.
 */
#include "varlo/features/bingo/rounds.h"

#include "domain/context/context.h"
#include "qorbin/log/utils.h"

namespace varlo::bingo {

void Draw::validate(int roundId) const {
  if (roundId == roundId_) return;
  // The exception has a fixed text, so the two ids are logged first.
  Utils::log("draw.roundId=" + std::to_string(roundId_) + " round.roundId=" + std::to_string(roundId));
  throw MorveskError("draw.roundId != round.roundId");
}

void Draws::addDraw(const Ref<Draw>& draw) {
  // The check must come before the ball is used as an index: drawn_ has 91 places, for 0 to 90. A
  // null draw throws too.
  if (!draw || draw->ball < 0 || draw->ball > HIGHEST_BALL) throw MorveskError("no such ball");
  draws_.push_back(draw);
  drawn_[draw->ball] = true;
}

void Draws::fields(Fields& f) {
  f.text("roundId", roundId);
  // The list is read into a copy, so that each received ball passes through addDraw. Reading
  // straight into draws_ would leave drawn_ unset, and containsNumber would miss the balls.
  auto sent = draws_;
  f.objects("draws", sent);
  if (!f.reading()) return;
  for (const auto& draw : sent) addDraw(draw);
}

void Prize::fields(Fields& f) {
  f.text("id", id);
  f.object("money", money);
  f.int32("nofprizes", nofprizes);
  if (!f.reading()) return;
  // Maps each known id to its group: FIRST, for example, is shown with FULL. A null group means
  // that the id is valid but groupId stays as it was.
  static constexpr struct {
    std::string_view id;
    const char* group;
  } groups[] = {
      {LINE, LINE},   {FULL, FULL},      {FIRST, FULL},    {JACKPOT, FULL},      {LAST_CALL, FULL},
      {LINES, LINES}, {DOUBLE, DOUBLE},  {TRINE, TRINE},   {QUATRINE, QUATRINE}, {BINGO, nullptr},
      {POT, nullptr}, {TRIPLE, nullptr}, {TURBO, nullptr},
  };
  for (const auto& row : groups) {
    if (row.id != id) continue;
    if (row.group) groupId = row.group;
    return;
  }
  throw MorveskError("id:" + id);
}

bool Prize::equals(const Prize& other) const {
  // Amounts are compared by value only if both exist. Otherwise the pointers decide: two missing
  // amounts are equal, a missing and a present one are not.
  bool sameMoney = money && other.money ? money->equals(*other.money) : money == other.money;
  return id == other.id && sameMoney && nofprizes == other.nofprizes && groupId == other.groupId;
}

void Winners::fields(Fields& f) {
  f.text("roundId", roundId);
  f.values("winners", winners);
  f.text("prizeId", prizeId);
  f.boolean("roundOver", roundOver);
}

std::string Winners::toString() {
  return "Winners[" + roundId + "," + std::to_string(winners.size()) + "," + logText(roundOver) + "," +
         prizeId + "]";
}

void PreviousWinners::fields(Fields& f) {
  f.values("winners", winners);
  f.text("prizeId", prizeId);
}

std::string PreviousWinners::toString() {
  if (!VarloContext::ME->mobile()) return ReplyDto::toString();
  return "PreviousWinners[" + std::to_string(winners.size()) + "]";
}

void BingoWinnerLastPrize::fields(Fields& f) {
  f.date("time", time_);
  f.text("prize", prize);
  f.object("money", money);
}

std::string BingoWinnerLastPrize::toString() {
  return "BingoWinnerLastPrize[" + (time_ ? numberToText(time_->time) : "null") + "," + prize + "," +
         logText(money) + "]";
}

void BingoWinnerLastPrizes::execute(const Ref<BingoWinnerLastPrizes>& received) {
  // Without a HUD that offers BingoServices, the prizes are dropped.
  if (auto* bar = hud<BingoServices>()) bar->notifyBingoWinnerLastPrizes(received);
}

void BingoWinnerLastPrizes::fields(Fields& f) {
  f.text("roomId", roomId);
  f.objects("prizes", prizes);
}

std::string BingoWinnerLastPrizes::toString() {
  std::string text = "BingoWinnerLastPrizes[" + roomId;
  for (const auto& prize : prizes) text += "," + logText(prize);
  return text + "]";
}

// Both sources may be absent. Without a welcome the session id is empty; without a current room
// the room id is empty, and BingoRequest then sends an empty value as its argument.
BingoWinnerLastPrizesRequest::BingoWinnerLastPrizesRequest(const Ref<Gamee>& bingoo,
                                                           const Ref<GameWelcome>& welcome)
    : BingoRequest(bingoo, welcome ? welcome->gameSessionId : "",
                   VarloContext::ME->roomFeed() ? VarloContext::ME->roomFeed()->roomId : "") {}

void VeltoLastJackpot::fields(Fields& f) {
  f.text("roomType", roomType);
  f.boolean("available", available);
  f.object("jackpot", jackpot);
  f.object("jackpotWinner", jackpotWinner);
  f.object("ride", ride);
  f.objects("rideWinners", rideWinners);
  f.date("date", date_);
}

std::string VeltoLastJackpot::toString() {
  return "VeltoLastJackpot[" + roomType + "," + logText(available) + "," + logText(jackpot) + "," +
         logText(jackpotWinner) + "," + std::to_string(rideWinners.size()) + "]";
}

}  // namespace varlo::bingo
