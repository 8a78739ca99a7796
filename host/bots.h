#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

#include "host/wire/message.h"

namespace host {

/// A made-up rival. Bots are in rankings together with real players, but are never contacts and send no
/// messages.
struct Bot {
  int id;  ///< id of this made-up player; no real player has the same id
  const char* name;
  const char* sex;
  int picture;

  Ref<Message> user(const MessageTypes& messages) const;
  /// The rival's score in an event. `elapsed` is the time since the event began: 0 at its beginning and 1 at
  /// its end. The score grows in steps. `steady` is the final score of somebody who plays all the time. The
  /// rival ends with 10 to 80 percent of it, which differs for each `event`.
  std::int64_t score(std::string_view event, double elapsed, std::int64_t steady) const;
};

struct Bots {
  static const std::array<Bot, 12> ALL;
  /// The made-up rival with that id, or null for a real player.
  static const Bot* find(int id);
  /// Chooses made-up rivals for an event, such as a tournament. The same event always gets the same rivals,
  /// so they need not be stored.
  static std::vector<const Bot*> pick(std::string_view event, std::size_t count);
};

/// A number from 0 to 1 that looks random but is always the same for the same arguments, so that it need not
/// be stored.
double fate(std::string_view event, std::int64_t number = 0);

}  // namespace host
