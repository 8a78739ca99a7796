/*
 * Gives the support chat's messages their wire names and lists the fields that they carry. A
 * subclass calls its base's fields() first, so its own values follow those of the base.
 */
#include "varlo/features/support/quibo_wire.h"

#include "domain/player/player_info.h"
#include "platform/core/loop.h"

namespace varlo {

void registerQuiboClasses(AmfAliases& aliases) {
  aliases.add<QuiboLoadPlayer>("qbozl");
  aliases.add<QuiboPoolPlayer>("qbozp");
  aliases.add<QuiboReadNotification>("qborn");
  aliases.add<QuiboKickoff>("qboko");
  aliases.add<QuiboZipping>("qbozi");
  aliases.add<QuiboPostPlayer>("qbozs");

  aliases.add<QuiboAvailable>("qboa");
  aliases.add<QuiboRecentActivities>("qbozu");
  aliases.add<QuiboChat>("qbozc");
  aliases.add<QuiboMessage>("qboze");
  aliases.add<QuiboMetaMessage>("qbozem");
}

void QuiboRequest::fields(Fields& f) {
  std::string spare;
  if (f.writing()) f.text("", spare);
}

void QuiboPoolPlayer::fields(Fields& f) {
  QuiboRequest::fields(f);
  // All polls share the counter, and only writing advances it: the first poll carries 0, the next
  // 1. Reading drops the value.
  std::int32_t count = f.writing() ? count_++ : count_;
  f.int32("count", count);
  const auto* locale = PlayerInfo::ME->translationLocale;
  std::string code((locale ? *locale : Locale::en_US).code);
  f.text("locale", code);
}

void QuiboReadNotification::fields(Fields& f) {
  QuiboRequest::fields(f);
  f.int32("pid", pid_);
}

void QuiboKickoff::fields(Fields& f) {
  QuiboRequest::fields(f);
  f.text("subject", subject);
  f.text("primary", primary);
  f.text("secondary", secondary);
}

void QuiboZipping::fields(Fields& f) {
  QuiboRequest::fields(f);
  f.int32("rating", rating_);
}

// Goes through the loop so that an echo in the answer can settle the post as delivered first. Run
// at once, it could report a refusal instead. Emptying the callback keeps it from running twice.
void QuiboPostPlayer::answered() { Loop::ME->post(std::exchange(handled, {})); }

void QuiboPostPlayer::fields(Fields& f) {
  QuiboRequest::fields(f);
  f.secret().text("text", text);
}

void QuiboRecentActivities::fields(Fields& f) {
  QuiboReply::fields(f);
  f.values("activities", activities);
}

}  // namespace varlo
