/*
 * Checks how DTOs turn into AMF bytes and back, and how they print for the log. A DTO lists its
 * fields once, in fields(), and this list serves writing, reading and printing, so the order of
 * the calls there is the order of the bytes. The tests compare those bytes as hex text. Classes
 * that travel as objects need an alias, which the FieldsTest constructor registers.
 */
#include "engine/data/dto.h"
#include "qorbin/log/reflection.h"
#include "support/bytes.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

using namespace engine;

namespace {

struct Item : RequestReplyDto {
  std::int32_t id = 0;
  void fields(Fields& f) override { f.int32("id", id); }
};

/// One field of each kind.
struct Everything : RequestReplyDto {
  std::int32_t id = -2;
  std::uint32_t big = 0xFFFFFFFF;
  std::uint8_t small = 9;
  bool on = true;
  // 0.5 fits into 32 bits without loss. 0.1 does not, so it is sent with 64.
  double ratio = 0.5;
  double exact = 0.1;
  std::string name = "ana";
  std::optional<std::string> note;
  Value any = 7;
  std::optional<Date> day = Date{1700000000000};
  Ref<Item> item;
  std::vector<Ref<Item>> items;
  std::vector<std::string> texts{"ana", "b"};
  std::vector<std::int32_t> numbers{1, 2};
  std::vector<bool> flags{true, false};
  std::set<std::int32_t> ids{3, 4};
  std::map<std::int32_t, std::string> names{{5, "b"}};
  std::string token = "hush";

  void fields(Fields& f) override {
    f.int32("id", id);
    f.uint32("big", big);
    f.byte("small", small);
    f.boolean("on", on);
    f.float32("ratio", ratio);
    f.float64("exact", exact);
    f.text("name", name);
    f.text("note", note);
    f.value("any", any);
    f.date("day", day);
    f.object("item", item);
    f.objects("items", items);
    f.texts("texts", texts);
    f.int32s("numbers", numbers);
    f.booleans("flags", flags);
    f.each("ids", ids, [&](std::int32_t& id) { f.int32("", id); });
    // The parameters hide the members `id` and `name`, so these calls handle the key and value of
    // each pair.
    f.pairs("names", names, [&](std::int32_t& id, std::string& name) {
      f.int32("id", id);
      f.text("name", name);
    });
    // Secret fields travel in full but print as `*`. `numbers` is listed twice and therefore
    // appears once openly and once hidden.
    f.secret().text("token", token);
    f.secret().int32s("numbers", numbers);
  }
};

class FieldsTest : public IsolatedTest {
 protected:
  FieldsTest() {
    AmfAliases::ME->add<Item>("i");
    AmfAliases::ME->add<Everything>("e");
  }
};

// Each body gets a new output, so references to earlier texts and objects start from zero.
std::string bodyOf(Dto& dto) {
  AmfOutput out;
  dto.writeExternal(out);
  return hex(out.bytes());
}

TEST_F(FieldsTest, EveryKindOfFieldTravelsAndPrints) {
  Everything sent;
  sent.item = std::make_shared<Item>();
  sent.item->id = 3;
  sent.items = {sent.item, nullptr};
  // In "06 07" the low bit marks a text sent in full, and 7 >> 1 = 3 is its length. A clear bit
  // marks a reference: "06 00" is text 0, "ana", and "06 06" is text 3, "b", after "ana", the day
  // and the alias "i".
  std::string bytes =
      "ff ff ff fe ff ff ff ff 09 01 3f 00 00 00 3f b9 99 99 99 99 99 9a "
      "06 07 61 6e 61 01 04 07 "                                // "ana", no note, 7
      "06 1b 31 37 30 30 30 30 30 30 30 30 30 30 30 "           // the day as text
      "0a 07 03 69 00 00 00 03 "                                // the item
      "00 00 00 02 0a 00 01 "                                   // the same item, and null
      "00 00 00 02 06 00 06 03 62 "                             // "ana" again, "b"
      "00 00 00 02 00 00 00 01 00 00 00 02 00 00 00 02 01 00 "  // numbers, flags
      "00 00 00 02 00 00 00 03 00 00 00 04 "                    // ids
      "00 00 00 01 00 00 00 05 06 06 "                          // 5: "b"
      "06 09 68 75 73 68 00 00 00 02 00 00 00 01 00 00 00 02";
  EXPECT_EQ(bodyOf(sent), bytes);

  auto raw = unhex(bytes);
  AmfInput in(raw);
  Everything back;
  // A new object already has most of the sent values. The names, the item and the items are empty
  // here and must come from the bytes.
  back.names.clear();
  back.readExternal(in);
  EXPECT_EQ(in.bytesAvailable(), 0u);
  EXPECT_EQ(bodyOf(back), bytes);
  EXPECT_EQ(back.toString(),
            "Everything[-2,4294967295,9,true,0.5,0.1,ana,null,7,1700000000000,Item[3],[Item[3],null,],"
            "[ana,b,],[1,2,],[true,null,],[3,4,],[5,b,],*,*]");
}

TEST_F(FieldsTest, ArgumentsTravelAsWhatTheyAre) {
  // Values choose their own form. The whole number 42.0 travels as an integer, but 2147483648.0 is
  // one more than an int32 can hold and stays a double. A list starts with its count, and a date
  // is sent as text.
  struct {
    DirectRequestDto dto;
    const char* bytes;
    const char* printed;
  } cases[] = {
      {DirectRequestDto(), "", "DirectRequestDto[]"},
      {DirectRequestDto(7, true, 2.5, "a", nullptr), "00 00 00 07 01 05 40 04 00 00 00 00 00 00 06 03 61 01",
       "DirectRequestDto[7,true,2.5,a,null]"},
      {DirectRequestDto(42.0, 2147483648.0), "00 00 00 2a 05 41 e0 00 00 00 00 00 00",
       "DirectRequestDto[42,2147483648]"},
      {DirectRequestDto(Value::List{}, Value::List{1}, Date{5}), "00 00 00 00 00 00 00 01 04 01 06 03 35",
       "DirectRequestDto[,1,5]"},
  };
  for (auto& c : cases) {
    EXPECT_EQ(bodyOf(c.dto), c.bytes);
    EXPECT_EQ(c.dto.toString(), c.printed);
  }
  // An index past the last argument gives null instead of an error.
  EXPECT_TRUE(DirectRequestDto(1).getObject(1).isNull());
}

// Integer 0, null and a text that is no number all mean no date. An integer, a numeric text and an
// AMF date each give one.
TEST_F(FieldsTest, DatesComeInManyForms) {
  struct {
    const char* bytes;
    std::optional<Date> date;
  } cases[] = {{"04 00", {}},
               {"01", {}},
               {"06 03 78", {}},
               {"04 05", Date{5}},
               {"06 05 2d 35", Date{-5}},
               {"08 01 40 14 00 00 00 00 00 00", Date{5}}};
  for (auto& c : cases) {
    auto raw = unhex(c.bytes);
    AmfInput in(raw);
    std::optional<Date> date;
    Fields(in).date("", date);
    EXPECT_EQ(date, c.date) << c.bytes;
  }
}

TEST_F(FieldsTest, ListsCheckTheirCount) {
  auto read = [](const char* bytes) {
    auto raw = unhex(bytes);
    AmfInput in(raw);
    // The old entry shows that reading empties the list first: a count of -1 leaves 0 entries. A
    // count larger than the data, or data that breaks off within an entry, throws.
    std::vector<std::string> list{"old"};
    Fields(in).texts("", list);
    return list.size();
  };
  EXPECT_EQ(read("ff ff ff ff"), 0u);
  EXPECT_THROW(read("7f ff ff ff 06 01"), Error);
  EXPECT_THROW(read("00 00 00 02 06 01 06"), Error);
}

TEST_F(FieldsTest, ABrokenListIsReportedOnceWithItsPlace) {
  RecordedLog log;
  // One list that should hold five texts but breaks off in the third. The inner level logs index 2
  // of 5 and the outer one index 0 of 1, but only one error is recorded.
  auto raw = unhex("00 00 00 01 00 00 00 05 06 01 06 01 06");
  AmfInput in(raw);
  Fields f(in);
  std::vector<std::vector<std::string>> lists;
  EXPECT_THROW(f.each("", lists, [&](std::vector<std::string>& list) { f.texts("", list); }), Error);
  EXPECT_TRUE(log.contains("z:5 j:2"));
  EXPECT_TRUE(log.contains("z:1 j:0"));
  EXPECT_EQ(log.errors.size(), 1u);
}

// A plain reply cannot be written and a request cannot be read. RequestReplyDto, the base of Item
// and Everything, allows both.
TEST_F(FieldsTest, EachDirectionOnlyWhereItBelongs) {
  struct Reply : ReplyDto {
  } reply;
  DirectRequestDto request;
  AmfOutput out;
  AmfInput in({});
  EXPECT_THROW(reply.writeExternal(out), Error);
  EXPECT_THROW(request.readExternal(in), Error);
}

TEST_F(FieldsTest, ListsItsFieldsOneByOneWithoutTheirSecrets) {
  Everything all, other;
  all.items = {make<Item>(), nullptr};
  EXPECT_EQ(ToString::simple(all), all.toString());
  EXPECT_TRUE(ToString::toString(all).ends_with(",ids=[3,4,],names=[5,b,],token=*,numbers=*]"));
  EXPECT_TRUE(ToString::simpleNames(all).starts_with("Everything[i=-2,b="));
  const auto& variables = ReflectionUtils::getVariables(all);
  // There are 18 members, and `numbers` is listed twice. The calls for the entries of `ids` and
  // `names` do not count.
  ASSERT_EQ(variables.size(), 19u);
  EXPECT_EQ(logText(std::span(variables).last(3)),
            "[Variable[names,false],Variable[token,true],Variable[numbers,true],]");
  // The list belongs to the class: another object gets the very same one.
  EXPECT_EQ(&ReflectionUtils::getVariables(other), &variables);
}

}  // namespace
