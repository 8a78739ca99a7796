/*
 * Derives the choice of rivals and their scores from hashes of the event's name, so neither is
 * stored. `fate` makes a repeatable fraction, by which `pick` sorts the table and `score` sets
 * both the final share and the steps. Changing the hash or a bot's name therefore shifts scores in
 * running events.
 */
#include "host/bots.h"

#include <algorithm>

namespace host {

const std::array<Bot, 12> Bots::ALL{{
    {2'000'000'001, "Marisol", "female", 2},
    {2'000'000'002, "Tobias", "male", 1},
    {2'000'000'003, "Odete", "female", 4},
    {2'000'000'004, "Ravi", "male", 3},
    {2'000'000'005, "Ingrid", "female", 6},
    {2'000'000'006, "Caetano", "male", 5},
    {2'000'000'007, "Yara", "female", 8},
    {2'000'000'008, "Milo", "male", 7},
    {2'000'000'009, "Bea", "female", 2},
    {2'000'000'010, "Anselmo", "male", 9},
    {2'000'000'011, "Noor", "female", 6},
    {2'000'000'012, "Duarte", "male", 3},
}};

double fate(std::string_view event, std::int64_t number) {
  auto mix = [](std::uint64_t bits) {
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
  };
  // Without the offset, number 0 would pass through `mix` as 0.
  auto bits = mix(static_cast<std::uint64_t>(number) + 0x9E3779B97F4A7C15);
  for (unsigned char letter : event) bits = mix(bits + letter);
  // A double holds 53 bits exactly, so the result stays below 1.
  return static_cast<double>(bits >> 11) * 0x1p-53;
}

Ref<Message> Bot::user(const MessageTypes& messages) const {
  auto identity = "?:" + std::to_string(id) + ":" + std::to_string(picture) + ":" + name;
  return messages.make("u", {{"firstName", name},
                             {"sex", sex},
                             {"pid", id},
                             {"annex", messages.make("vux", {{"uid", identity}, {"platform", "ANDROID"}})}});
}

std::int64_t Bot::score(std::string_view event, double elapsed, std::int64_t steady) const {
  constexpr int LEAPS = 40;
  std::string his = std::string(event) + name;
  double all = 0, made = 0;
  for (int leap = 1; leap <= LEAPS; ++leap) {
    double size = fate(his, leap);
    all += size;
    // Step 1 falls after 0 and by 0.025, step 40 by 1, so nothing counts at the start and
    // everything at the end.
    if ((leap - fate(his, -leap)) / LEAPS <= elapsed) made += size;
  }
  // Number 0 is free for the final share, as the steps use 1 to 40 and -1 to -40.
  return static_cast<std::int64_t>(static_cast<double>(steady) * (0.1 + 0.7 * fate(his)) * made / all);
}

const Bot* Bots::find(int id) {
  auto found = std::ranges::find(ALL, id, &Bot::id);
  return found == ALL.end() ? nullptr : &*found;
}

std::vector<const Bot*> Bots::pick(std::string_view event, std::size_t count) {
  std::vector<const Bot*> some;
  for (const auto& bot : ALL) some.push_back(&bot);
  std::ranges::sort(some, {}, [&](const Bot* bot) { return fate(event, bot->id); });
  // A `count` above twelve gives all twelve.
  some.resize(std::min(count, some.size()));
  return some;
}

}  // namespace host
