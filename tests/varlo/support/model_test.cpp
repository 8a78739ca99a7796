/*
 * Checks how a support chat turns pushed messages and JSON notices into read marks, an unread
 * count and visibility. The fixture stamps each item from the test clock and pushes it into one
 * chat, so the order of calls in a test is the history that its expectations rely on.
 */
#include "support/isolated_test.h"
#include "varlo/features/support/quibo_chat.h"

namespace varlo {
namespace {

/// A player's chat with the support, which the test fills with messages. Their time stamps are a second
/// apart.
struct SupportModel : IsolatedTest {
  template <class T>
  Ref<T> add(bool mine, const std::string& text) {
    // Advancing before stamping keeps two items from sharing a time.
    clock().pass(1);
    auto item = make<T>();
    item->text = text;
    item->timestamp = Date{static_cast<double>(clock().wall)};
    // A moderator marks the item as coming from support; the player's own items leave it unset.
    if (!mine) item->moderator = make<UserInfo>();
    if constexpr (std::same_as<T, QuiboMetaMessage>) {
      item->meta = Meta::from(text);
    } else {
      // The player's own text starts as read, so only support's text can count as unread.
      item->readLocal = mine;
    }
    chat.push(item);
    return item;
  }
  auto write(bool mine) { return add<QuiboMessage>(mine, "hello"); }
  void tell(bool mine, const std::string& text) { add<QuiboMetaMessage>(mine, text); }

  QuiboChat chat;
};

TEST_F(SupportModel, OfSeveralEventsInOneTextTheLastCounts) {
  // Where two events share a text, the expected one is written first: read before zip, reopened
  // before resolved. Malformed or unknown input yields NONE.
  const std::pair<const char*, Meta::Payload> cases[] = {
      {R"({"kickoff":{"subject":"VIP"}})", Meta::KICKOFF},
      {R"({"read":{"payload":""},"zip":{"rating":3}})", Meta::READ},
      {R"({"reopened":{},"resolved":{}})", Meta::REOPENED},
      {R"({"zip":null})", Meta::NONE},
      {R"({"zip":"yes"})", Meta::NONE},
      {R"(["zip"])", Meta::NONE},
      {R"({"other":{}})", Meta::NONE},
      {"{", Meta::NONE},
      {"", Meta::NONE}};
  for (auto [text, payload] : cases) EXPECT_EQ(Meta::from(text).payload, payload) << text;
  EXPECT_EQ(Meta::from(R"({"zip":{"rating":3}})").rating, 3);
}

TEST_F(SupportModel, NoticesMarkWhatTheirReaderHasSeen) {
  auto first = write(true), second = write(true), answer = write(false);
  // Two own messages start read and one answer does not, which gives 1.
  EXPECT_EQ(chat.unreadMessages(), 1);
  tell(false, R"({"receive":{}})");
  EXPECT_TRUE(first->receivedRemote && second->receivedRemote && !second->readRemote);
  tell(false, R"({"read":{}})");
  EXPECT_TRUE(first->readRemote && second->readRemote && !answer->readLocal);
  auto later = write(true);
  // A notice acts on the other side's messages: this one marks the answer, while the player's
  // later message stays unread by support.
  tell(true, R"({"read":{}})");
  EXPECT_TRUE(answer->readLocal && !later->readRemote);
  EXPECT_FALSE(chat.hasMessageToNotifyRead());
}

TEST_F(SupportModel, ATicketShowsUntilItIsClosed) {
  EXPECT_FALSE(chat.shouldDisplay());
  write(false);
  tell(true, R"({"read":{}})");
  // An hour without activity must not hide an open ticket.
  clock().pass(3600);
  EXPECT_TRUE(chat.shouldDisplay());
  tell(true, R"({"zip":{"rating":4}})");
  tell(false, R"({"read":{}})");
  EXPECT_TRUE(chat.zipped());
  EXPECT_FALSE(chat.shouldDisplay());
}

}  // namespace
}  // namespace varlo
