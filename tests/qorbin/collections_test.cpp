/*
 * Pins down how the lists, tables, sets and settings behave, mostly by comparing their text form,
 * which shows content and order at once. The edge cases count most: empty collections, missing or
 * null entries, indexes out of range, and changes made during a walk. Errors are compared by their
 * exact message through messageOf(). The tests of random picks set the seeds themselves and put
 * the shared one back.
 */
#include "platform/core/random.h"
#include "qorbin/collections/ds_utils.h"
#include "qorbin/collections/hash_set.h"
#include "qorbin/collections/number_linked_list.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

using namespace qorbin;

namespace {

struct Player : Object {
  Player(int rank, std::string name) : rank(rank), name(std::move(name)) {}
  // Negative if this player comes first. Only the rank counts here and only the name in equals(),
  // so two players can be equal and still sort apart.
  int sort(const Player& other) const { return rank - other.rank; }
  bool equals(const Player& other) const { return name == other.name; }
  int rank;
  std::string name;
};
using Players = LinkedList<Ref<Player>>;

// Gives the message of the error, or an empty text if the work throws nothing. Exceptions that are
// not an Error pass through and fail the test.
std::string messageOf(auto&& work) {
  try {
    work();
  } catch (const Error& error) {
    return error.message;
  }
  return "";
}

TEST(LinkedListTest, RemovesAsManyAsAsked) {
  LinkedList<int> list{1, 2, 1, 3, 1, 1, 1};
  // Five ones are in the list; 5 / 2 = 2 go, starting at the front, and three stay.
  list.halveObjects(1);
  EXPECT_EQ(list.toString(), "{2,3,1,1,1}");
  // Takes two of the three ones and leaves a third of them.
  list.tralveObjects(1);
  EXPECT_EQ(list.toString(), "{2,3,1}");
  // Half of a single one rounds down to 0, so nothing goes.
  list.halveObjects(1);
  EXPECT_EQ(list.removeObject(2), 2);
  // A missing number gives 0, the empty value of its type.
  EXPECT_EQ(list.removeObject(7), 0);
  EXPECT_EQ(list.toString(), "{3,1}");
  // Adds the 3 twice at the end, then moves the 1 to the front.
  list.addMultiple(2, 3).top(1);
  EXPECT_EQ(list.toString(), "{1,3,3,3}");
  EXPECT_EQ(list.removeAllObjects(list[1]), 3) << "the wanted element is one of those that go";
  EXPECT_EQ((LinkedList<std::string>{"", "a"}).toString(), "{null,a}");
}

TEST(LinkedListTest, LosesOneOfEachAndGivesASetOfWhatIsLeft) {
  LinkedList<int> list{1, 2, 1, 3, 5};
  // Takes the first 1 and the 2, leaves the second 1, and passes over the 9 that is not there.
  list.removeMultipleObjects(1, 2, 9);
  EXPECT_EQ(list.toString(), "{1,3,5}");
  // The whole-number divisions 1 / 4, 3 / 4 and 5 / 4 give 0, 0 and 1, and the set keeps one 0.
  EXPECT_EQ(list.selectSet([](int n) { return n / 4; }), (HashSet<int>{0, 1}));
}

TEST(LinkedListTest, PrintsAsAsked) {
  LinkedList<std::string> list{"a", "b"};
  EXPECT_EQ(list.print(ListPrinters::LINES), "\na,\nb");
  // The printer puts its sign before each element and the list still joins them with commas, hence
  // the two commas in the middle.
  EXPECT_EQ(list.print(ListPrinters::COMMAS), ",a,,b");
  EXPECT_EQ(DSUtils::printDictionary(std::map<std::string, int>{{"a", 1}, {"b", 2}}), "a=1b=2");
  EXPECT_EQ(DSUtils::removeAt(std::vector{1, 2, 3}, 1), (std::vector{1, 3}));
  // An index just past the end removes nothing.
  EXPECT_EQ(DSUtils::removeAt(std::vector{1, 2, 3}, 3).size(), 3u);
}

TEST(LinkedListTest, NamesWhatIsOutOfRange) {
  LinkedList<int> list{1, 2, 3};
  EXPECT_EQ(messageOf([&] { list.get(-1); }), "@LinkedList -1 <= 0");
  EXPECT_EQ(messageOf([&] { list.get(3); }), "@LinkedList 3 >= 3");
  EXPECT_EQ(messageOf([&] { list.add(4, 0); }), "@LinkedList index: 4");
  EXPECT_EQ(messageOf([&] { list.addAllFrom(list, 0, 4); }), "@LinkedList to>list.size");
  EXPECT_EQ(messageOf([&] { LinkedList<int>().poll(); }), "@LinkedList empty list");
  // A refused call must leave the list as it was.
  EXPECT_EQ(list.size(), 3u);
}

TEST(LinkedListTest, MayChangeWhileItIsWalked) {
  LinkedList<int> list{1, 2, 3, 4};
  int seen = 0;
  // The walk goes over the elements that were there at its start. It sees 1 + 2 + 3 + 4 = 10 and
  // none of the new ones, though each step removes one and adds another.
  list.apply([&](int e) {
    list.removeObject(e);
    list.push(e * 10);
    seen += e;
  });
  EXPECT_EQ(seen, 10);
  EXPECT_EQ(list.toString(), "{10,20,30,40}");

  auto cursor = list.cursor();
  // The cursor keeps its elements after the list is emptied: 10 + 20 + 30 + 40 = 100. At its end,
  // walk() starts again from the first.
  list.clear();
  seen = 0;
  while (cursor.next()) seen += cursor.current();
  EXPECT_EQ(seen, 100);
  EXPECT_FALSE(cursor.available());
  EXPECT_EQ(cursor.walk(), 10);
}

TEST(LinkedListTest, SortsBySelection) {
  auto player = [](int rank, const char* name) { return std::make_shared<Player>(rank, name); };
  struct {
    Players before;
    const char* after;
  } const cases[] = {
      {{}, ""},
      {{player(1, "a")}, "a"},
      {{player(3, "a"), player(1, "b"), player(2, "c")}, "b,c,a"},
      // a and b have the same number, and sorting may change their order
      {{player(2, "a"), player(2, "b"), player(1, "c")}, "c,b,a"},
      {{player(1, "a"), player(1, "b"), player(1, "c")}, "a,b,c"},
  };
  // In the third case b first changes places with a, giving b,a,c, and then c does, giving b,c,a.
  // With the ranks 2, 2, 1 the exchange of c and a puts a behind b.
  for (const auto& c : cases) {
    EXPECT_EQ(c.before.clone().sort().print(&Player::name), c.after);
  }
  // The same object stands in the list twice and must still be there twice after sorting.
  auto twice = player(2, "a");
  EXPECT_EQ((Players{twice, player(1, "b"), twice}).sort().print(&Player::name), "b,a,a");
}

// A plain list of references looks for the same object, a comparable one asks equals(). The search
// steps over the null in front, and removal gives back the element of the list, not the one that
// was asked for.
TEST(LinkedListTest, FindsEqualsWhereTheKindSaysSo) {
  auto one = std::make_shared<Player>(1, "a"), other = std::make_shared<Player>(2, "a");
  EXPECT_FALSE((Players{one}).contains(other));
  ComparableLinkedList<Ref<Player>> comparable{nullptr, one};
  EXPECT_EQ(comparable.indexOf(other), 1);
  EXPECT_EQ(comparable.removeObject(other), one);
}

class RandomPicks : public IsolatedTest {
 protected:
  RandomPicks() { Random::ME->seed(1); }
  // The seed is shared by the whole program, so it goes back to 13 for other users.
  ~RandomPicks() override { Statics::SEED = 13; }
};

TEST_F(RandomPicks, StayInsideWhateverTheServerSends) {
  NumberLinkedList list;
  list.addRange(1, 90);
  for (double seed : {0.0, 13.0, -5.0, 1e308, 0.37, double(INFINITY), double(NAN)}) {
    Statics::SEED = seed;
    // The last offset is the smallest 32-bit number, written as a difference because 2147483648
    // does not fit an int.
    for (std::int32_t offset : {0, -1, 2147483647, -2147483647 - 1}) {
      list.shuffle2(offset);
      for (int i = 0; i < 50; ++i) list.getRandom();
    }
  }
  // Infinity and NaN come last in the loop and are not taken over, so 0.37, the last finite seed,
  // is still there.
  EXPECT_EQ(Statics::SEED, 0.37) << "what is no seed changes nothing";
  EXPECT_EQ(list.sort(), NumberLinkedList().addRange(1, 90)) << "shuffling loses nothing";
  EXPECT_EQ(messageOf([] { LinkedList<int>().getRandom(); }), "@ListRandom empty list");
}

TEST_F(RandomPicks, ReachEveryElement) {
  LinkedList<int> list{0, 1, 2, 3, 4};
  int hits[5] = {};
  for (int i = 0; i < 5000; ++i) ++hits[list.getRandom()];
  // 5000 picks from five elements give about 1000 each. The fixed seed of the fixture makes the
  // counts the same in each run.
  for (int count : hits) EXPECT_GT(count, 700);
}

TEST(NumberLinkedListTest, SortsTheSmallestFirst) {
  NumberLinkedList list{5, 1, 3};
  EXPECT_EQ(list.sort().toString(), "{1,3,5}");
  // This leaves the largest number first, the reverse of sort().
  list.sortAscendent();
  EXPECT_EQ(list.toString(), "{5,3,1}");
  EXPECT_EQ(list.average(), 3);
  // The average of an empty list is 0 rather than a division by zero.
  EXPECT_EQ(NumberLinkedList().average(), 0);
  EXPECT_TRUE(NumberLinkedList().addRange(3, 2).empty());
}

TEST(HashtableTest, KeepsTheOrderOfItsKeys) {
  Hashtable<std::string, int> table{{"c", 1}, {"a", 2}, {"b", 3}};
  // put() returns the value it replaces and keeps the place of the key. A key that was removed and
  // put again goes to the end, which is why a comes last below.
  EXPECT_EQ(table.put("c", 4), 1);
  EXPECT_EQ(table.remove("a"), 2);
  EXPECT_EQ(table.remove("a"), 0);
  table.put("a", 5);
  EXPECT_EQ(table.toString(), "{c=4,b=3,a=5}");
  auto copy = table;
  table.clear();
  EXPECT_EQ(copy.print(COMMAS), ",c=4,b=3,a=5");
  EXPECT_EQ(copy.get("b"), 3);
  EXPECT_EQ((Hashtable<std::string, Value>{{"a", 1}, {"b", "x"}, {"c", true}}).toString(),
            "{a=1,b=x\n   c=true}");
}

TEST(HashtableTest, ANullCountsAsAbsent) {
  Hashtable<std::string, Ref<Player>> table;
  table.put("k", nullptr);
  EXPECT_FALSE(table.containsKey("k"));
  // The null still takes a place in the table, so the size is 1 while containsKey() says no. The
  // second put fills that same place.
  EXPECT_EQ(table.size(), 1);
  table.put("k", std::make_shared<Player>(1, "a"));
  EXPECT_TRUE(table.containsKey("k"));
  EXPECT_EQ(table.size(), 1);
}

TEST(HashSetTest, MayLoseMembersWhileItIsWalked) {
  HashSet<std::string> set{"a", "b", "c"};
  EXPECT_FALSE(set.push("a"));
  int visits = 0;
  // The count reaches 3 at most, so the condition never holds and each member is removed. Three
  // visits prove that removing one neither skips nor repeats another.
  set.retain([&](const std::string&) { return ++visits > 3; });
  EXPECT_EQ(visits, 3);
  EXPECT_EQ(set.toString(), "{}");
}

class PropertiesTest : public IsolatedTest {
 protected:
  Properties props;
};

TEST_F(PropertiesTest, ReadsTextsAsWhatIsAsked) {
  // Spaces around a number are ignored, and fractions are cut towards zero, so -3.5 gives -3. A
  // text with other characters behind the number gives 0, not its first digits.
  const std::pair<Value, std::int32_t> numbers[] = {{"42", 42}, {"0x10", 16}, {" 7 ", 7},   {"", 0},
                                                    {"7px", 0}, {"12.9", 12}, {"-3.5", -3}, {true, 1}};
  for (const auto& [value, number] : numbers) {
    props.put("n", value);
    EXPECT_EQ(props.asInt("n"), number) << value.toText();
  }
  // Of the texts only the word true counts, in capitals too; "1" does not.
  const std::pair<Value, bool> booleans[] = {
      {"false", false}, {"TRUE", true}, {true, true}, {"1", false}, {"", false}};
  for (const auto& [value, on] : booleans) {
    props.put("b", value);
    EXPECT_EQ(props.asBoolean("b"), on) << value.toText();
  }
  // The first opening and the first closing brace go, which turns {a}{b} into a{b}. Spaces after a
  // comma stay in the part.
  const std::pair<const char*, const char*> lists[] = {
      {"{a,b,c}", "a|b|c"}, {"a, b", "a| b"}, {"{a}{b}", "a{b}"}, {"{}", ""}};
  for (auto [text, parts] : lists) {
    props.put("l", text);
    std::string joined;
    for (const auto& part : props.asList("l")) joined += (joined.empty() ? "" : "|") + part;
    EXPECT_EQ(joined, parts);
  }
}

TEST_F(PropertiesTest, ANullClearsASetting) {
  RecordedLog log;
  props.put("uid", nullptr);
  EXPECT_FALSE(props.asStringOrNull("uid"));
  EXPECT_EQ(messageOf([&] { props.asString("uid"); }), "@Properties prop [uid] not found");
  EXPECT_THROW(props.increment("count"), MorveskError);
  props.putIfNull("uid", "9");
  // The setting was put as the text "9" and is counted up as a number.
  EXPECT_EQ(props.increment("uid"), 10);

  Properties other;
  other.put("uid", 1);
  other.put("new", 2);
  // With true, settings that exist win over loaded ones: uid stays 10 and only new is added.
  props.load(other, true);
  EXPECT_EQ(props.toString(), ",uid=10,new=2");
}

}  // namespace
