#include "platform/amf/amf.h"

#include <cmath>

#include "support/bytes.h"
#include "support/fuzz.h"
#include "support/isolated_test.h"

using namespace platform;

namespace {

struct Point3 : Externalizable {
  std::int32_t x = 0;
  std::string name;
  Value more;
  void writeExternal(AmfOutput& out) override {
    out.writeInt(x);
    out.writeText(name);
    out.writeObject(more);
  }
  void readExternal(AmfInput& in) override {
    x = in.readInt();
    name = in.readText();
    more = in.readObject();
  }
};

/// An object for tests of `resolve`. That function can replace an object that was just read from a message.
struct Numbered : Externalizable {
  explicit Numbered(int n = 0) : n(n) {}
  int n;
  void writeExternal(AmfOutput& out) override { out.writeByte(static_cast<std::uint8_t>(n)); }
  void readExternal(AmfInput& in) override { n = in.readByte(); }
  Ref<Object> resolve() override {
    static auto seven = std::make_shared<Numbered>(7);
    return n == 7 ? seven : nullptr;
  }
};

class AmfTest : public IsolatedTest {
 protected:
  AmfTest() {
    AmfAliases::ME->add<Point3>("p3");
    AmfAliases::ME->add<Numbered>("n");
  }
  static std::string written(const Value& value) {
    AmfOutput out;
    out.writeObject(value);
    return hex(out.bytes());
  }
  static Value read(const std::string& text) {
    auto bytes = unhex(text);
    AmfInput in(bytes);
    Value value = in.readObject();
    EXPECT_EQ(in.bytesAvailable(), 0u) << text;
    return value;
  }
};

// The bytes are those of the published format, written down by hand.
TEST_F(AmfTest, WritesThePublishedFormat) {
  Value::List twice{"ab", "ab", ""};
  struct {
    Value value;
    std::string bytes;
  } cases[] = {
      {nullptr, "01"},
      {false, "02"},
      {true, "03"},
      {0, "04 00"},
      {127, "04 7f"},
      {128, "04 81 00"},
      {16383, "04 ff 7f"},
      {16384, "04 81 80 00"},
      {2097151, "04 ff ff 7f"},
      {2097152, "04 80 c0 80 00"},
      {268435455, "04 bf ff ff ff"},
      {-1, "04 ff ff ff ff"},
      {-268435456, "04 c0 80 80 00"},
      {268435456, "05 41 b0 00 00 00 00 00 00"},
      {-268435457, "05 c1 b0 00 00 01 00 00 00"},
      {1.5, "05 3f f8 00 00 00 00 00 00"},
      {"", "06 01"},
      {"é", "06 05 c3 a9"},
      {Date{1000}, "08 01 40 8f 40 00 00 00 00 00"},
      {twice, "09 07 01 06 05 61 62 06 00 06 01"},
      {Value::Record{{"a", 1}, {"b", "a"}}, "0a 0b 01 03 61 04 01 03 62 06 00 01"},
  };
  for (auto& c : cases) {
    EXPECT_EQ(written(c.value), c.bytes) << c.value.toText();
    EXPECT_EQ(written(read(c.bytes)), c.bytes) << c.value.toText();
  }
}

TEST_F(AmfTest, TextsObjectsAndTraitsComeAgainAsReferences) {
  auto inner = std::make_shared<Point3>();
  inner->name = "in";
  auto outer = std::make_shared<Point3>();
  outer->x = -2;
  outer->name = "in";
  outer->more = Value::List{inner, inner, outer->more, "p3"};
  std::string bytes =
      "0a 07 05 70 33 "              // a new externalizable class "p3"
      "ff ff ff fe 06 05 69 6e "     // -2, "in"
      "09 09 01 "                    // four items
      "0a 01 00 00 00 00 06 02 01 "  // the same class; the second text
      "0a 04 "                       // the third object: the list is the second
      "01 06 00";                    // the bytes of null, and of a reference to the first text, "p3"
  EXPECT_EQ(written(outer), bytes);

  auto back = read(bytes).object<Point3>();
  ASSERT_TRUE(back);
  EXPECT_EQ(back->x, -2);
  auto& items = *back->more.list();
  EXPECT_EQ(items[0].object(), items[1].object());
  EXPECT_EQ(items[0].object<Point3>()->name, "in");
  EXPECT_EQ(items[3], Value("p3"));
}

TEST_F(AmfTest, AnotherObjectTakesThePlaceAlsoInReferences) {
  auto list = read("09 07 01 0a 07 03 6e 07 0a 02 0a 01 08");
  auto& items = *list.list();
  EXPECT_EQ(items[0].object<Numbered>()->n, 7);
  EXPECT_EQ(items[0].object(), items[1].object());
  EXPECT_EQ(items[2].object<Numbered>()->n, 8);
  EXPECT_EQ(read("0a 07 03 6e 07").object(), items[0].object());
}

TEST_F(AmfTest, AnAddressUsedAgainIsANewObject) {
  AmfOutput out;
  for (int i = 1; i <= 3; ++i) {
    Numbered passing(i);
    out.writeObject(&passing);
  }
  EXPECT_EQ(hex(out.bytes()), "0a 07 03 6e 01 0a 01 02 0a 01 03");
}

TEST_F(AmfTest, ReadsWhatOthersWrite) {
  // These bytes hold an object whose class the program does not know. Its fields must be readable all the
  // same.
  auto status = read("0a 2b 07 66 6c 78 09 63 6f 64 65 07 6d 73 67 04 05 06 03 78 03 79 03 01");
  EXPECT_EQ(status["code"], Value(5));
  EXPECT_EQ(status["msg"], Value("x"));
  EXPECT_EQ(status["y"], Value(true));
  auto named = read("09 03 03 6b 04 02 01 04 09");
  EXPECT_EQ(named["k"], Value(2));
  EXPECT_EQ(named["0"], Value(9));
  EXPECT_TRUE(read("00").isNull());
  EXPECT_EQ(read("05 40 14 00 00 00 00 00 00"), Value(5));
}

TEST_F(AmfTest, TakesDamagedInputs) {
  std::vector<Fuzz::Bytes> good;
  for (const char* bytes : {
           "0a 07 05 70 33 ff ff ff fe 06 05 69 6e 09 09 01 0a 01 00 00 00 00 06 02 01 0a 04 01 06 00",
           "0a 2b 07 66 6c 78 09 63 6f 64 65 07 6d 73 67 04 05 06 03 78 03 79 03 01",
           "09 0b 01 08 01 40 8f 40 00 00 00 00 00 08 02 05 3f f8 00 00 00 00 00 00 0a 07 03 6e 07 0a 01 08",
       }) {
    good.push_back(unhex(bytes));
  }
  Fuzz(good).memory(1 << 20).run([](Fuzz::Input bytes) {
    AmfInput in(bytes);
    while (in.bytesAvailable()) in.readObject();
  });
}

TEST_F(AmfTest, DamagedStreamsAreRefused) {
  for (const char* bytes : {
           "",                                     // nothing
           "06",                                   // no header
           "06 07 61 62",                          // a text that is cut off
           "06 02",                                // a reference to a text that was not sent
           "0a 02",                                // a reference to an object that was not sent
           "0a 09",                                // a reference to a class that was not sent
           "0a 07 05 7a 7a",                       // an unknown alias
           "09 bf ff ff ff 01",                    // more items than bytes
           "09 03 01 09 00",                       // a list inside itself
           "0a 07 05 70 33 00 00 00 00 01 0a 00",  // an object inside itself
           "07 01",                                // an unused type
           "05 00 00",                             // half a number
       }) {
    EXPECT_THROW(read(bytes), Error) << bytes;
  }
  // many references to one long text must not fill the memory, and neither must members with one long name
  const std::string text(1 << 20, 'x');
  for (const Value& swelling : {Value(text), Value(Value::Record{{text, 1}})}) {
    AmfOutput output;
    for (int i = 0; i < 300; ++i) output.writeObject(swelling.record() ? *swelling.record() : swelling);
    AmfInput input(output.bytes());
    EXPECT_THROW(
        {
          std::vector<Value> all;
          while (input.bytesAvailable()) all.push_back(input.readObject());
        },
        Error);
  }
  std::string deep;
  for (int i = 0; i < 65; ++i) deep += "09 03 01 ";
  EXPECT_THROW(read(deep + "01"), Error);
}

/// With references, a short stream can describe a value that nests too deep to be freed, or that takes
/// hours to print.
TEST_F(AmfTest, AReferenceCountsAsMuchAsACopy) {
  const struct {
    int lists;          // each of them holds the one before it
    std::size_t times;  // how often
    bool taken;
  } rows[] = {{63, 1, true}, {64, 1, false}, {3'000, 1, false},
              {15, 2, true}, {60, 2, false}, {4, 1000, false}};
  for (const auto& row : rows) {
    Value::List all;
    for (Value last = Value::List(); std::ssize(all) < row.lists; last = Value::List(row.times, last))
      all.push_back(last);
    AmfOutput output;
    output.writeObject(all);
    auto read = [&] { return AmfInput(output.bytes()).readObject().toText().size(); };
    if (row.taken) {
      EXPECT_GT(read(), 0u) << row.lists;
    } else {
      EXPECT_THROW(read(), Error) << row.lists << " lists";
    }
  }
}

/// A long answer of the game's servers, in which many objects share others.
TEST_F(AmfTest, TakesLongAnswers) {
  Value::List all;
  auto sender = std::make_shared<Point3>();
  sender->more = Value::List{"a name", std::make_shared<Numbered>(1)};
  for (int i = 0; i < 200'000; ++i) {
    auto message = std::make_shared<Point3>();
    message->name = "message " + std::to_string(i) + std::string(40, '.');
    message->more = sender;
    all.push_back(message);
  }
  AmfOutput output;
  output.writeObject(all);
  EXPECT_GT(output.bytes().size(), 12u << 20);
  EXPECT_EQ(AmfInput(output.bytes()).readObject().list()->size(), all.size());
}

}  // namespace
