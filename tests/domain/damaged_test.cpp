/*
 * Builds one well-formed message for each of several classes, by hand or with the program's own
 * writer, and gathers them in `good`. Each must first be readable as it is. Then the whole set
 * seeds a fuzzer, and each input it makes is read, logged and, if it turns out to be a packet,
 * asked for a date. The nested calls of `sent` put whole objects inside others, so damage can also
 * strike deep inside a message.
 */
#include "domain/features/server_features.h"
#include "domain/money/reverse_stats.h"
#include "domain/store/lucky_spin.h"
#include "support/fuzz.h"
#include "support/model.h"

using namespace domain;

namespace {

/// Returns the bytes of an object as the server sends it. `alias` is the short name of its class, and `body`
/// writes its fields.
Fuzz::Bytes sent(const std::string& alias, auto&& body) {
  AmfOutput output;
  output.writeByte(0x0A);  // 0x0A marks an object
  output.writeByte(0x07);  // this byte says that the object's class encodes the fields itself
  // AMF3 keeps the lowest bit of a length as a mark that the text itself follows, so "pis" gives 3
  // * 2 + 1 = 7. One byte is enough only for names of up to 63 characters.
  output.writeByte(static_cast<std::uint8_t>(alias.size() * 2 + 1));
  output.writeBytes(bytesOf(alias));
  body(output);
  return output.take();
}

// Writes the numbers in the given order with nothing between them, so a list that needs its length
// in front must include it.
void numbers(AmfOutput& output, std::initializer_list<std::int32_t> all) {
  for (auto number : all) output.writeInt(number);
}

using DamagedMessages = Model;

// The order and type of the writes below are the format: the fields carry no names, so a reader
// can only go by position.
TEST_F(DamagedMessages, HarmNobody) {
  auto user = PlayerInfo::ME->uinfo;
  user->firstName("Ana");
  std::vector<Fuzz::Bytes> good{
      sent("p",
           [&](AmfOutput& o) {
             o.writeObject(user);
             o.writeText("session");
             o.writeInt(4);
             for (int i = 0; i < 6; ++i) o.writeBoolean(i % 2);
             o.writeInt(2);
             o.writeText("pt_BR");
             o.writeText("BRL");
             o.writeInt(-3);
             o.writeBoolean(true);
             o.writeText("BR");
             for (int i = 0; i < 4; ++i) o.writeBoolean(i % 2);
             o.writeText("en_US");
             o.writeText("cid");
           }),
      sent("if",
           [](AmfOutput& o) {
             numbers(o, {3, 1, 2, 3, 3, 10, 20, 30});
           }),
      sent("dt",
           [](AmfOutput& o) {
             o.writeInt(2);
             // Each of the two texts names the other between percent signs, so expanding such
             // names without a limit would never end.
             for (const char* text : {"key", "%other% @name@", "other", "%key%"}) o.writeText(text);
           }),
      sent("pis",
           [](AmfOutput& o) {
             o.writeInt(1);
             // The inner object is finished in an output of its own and then copied in as raw
             // bytes, marker and class name included.
             o.writeBytes(sent("pi", [](AmfOutput& product) {
               product.writeInt(7);
               product.writeText("id");
               product.writeText("url");
               product.writeInt(1);
               product.writeBytes(sent("pip", [](AmfOutput& price) {
                 price.writeText("USD");
                 price.writeFloat(4.99F);
                 price.writeInt(100);
               }));
               product.writeText("title");
               product.writeObject(std::make_shared<StatsMoney>(5, 100));
               product.writeText("COMBO");
               numbers(product, {1, 2, 3});
             }));
           }),
      sent("tlp",
           [](AmfOutput& o) {
             o.writeInt(1);
             o.writeText("id");
             numbers(o, {2, 5, 0, 0, 3});
             o.writeBoolean(true);
           }),
      sent("rs",
           [](AmfOutput& o) {
             o.writeText(R"({"tourney":{"position":1}})");
             o.writeObject(std::make_shared<StatsMoney>(0, 5));
           }),
      sent("lyci",
           [](AmfOutput& o) {
             numbers(o, {2, 0, 6});
           }),
      sent("pa",
           [](AmfOutput& o) {
             o.writeInt(1);
             o.writeText("when");
             o.writeObject(Value("1700000000000"));
           }),
  };
  AmfOutput stats;
  auto record = std::make_shared<Stats>(StatsMoney(1, 2));
  record->hash().set(HashInventory::LEVEL, 3);
  record->flags().produce(97);
  stats.writeObject(record);
  good.push_back(stats.take());

  // A message that is refused even when whole would be refused early in its damaged forms too, and
  // the run below would test little.
  for (const auto& message : good) EXPECT_NO_THROW(AmfInput(message).readObject());
  Fuzz(good).inputs(30'000).run([](Fuzz::Input input) {
    auto read = AmfInput(input).readObject();
    // Reading alone may leave bad contents unnoticed. Turning the result into text makes the
    // program go through it.
    logText(read);
    // The "pa" message carries a value called "when", so this conversion also meets damaged
    // values.
    if (auto packet = read.object<Packet>()) packet->asDate("when");
  });
}

}  // namespace
