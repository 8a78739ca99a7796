/*
 * Checks the readers and writers for JSON, XML and forms, and the rules for names that people can
 * read. Malformed text yields an empty result instead of a partial one, so callers test the result
 * before they use it. The last test feeds damaged variants of valid texts to the three readers and
 * ignores what they return.
 */
#include "platform/data/form.h"
#include "platform/data/json.h"
#include "platform/data/unicode.h"
#include "platform/data/xml.h"
#include "support/fuzz.h"
#include "support/isolated_test.h"

using namespace platform;

namespace {

TEST(JsonTest, KeepsTheOrderOfMembers) {
  auto value = readJson(R"({"to[1]":22,"to[0]":"11","a":[1.5,true,null,{"z":-3}],"name":"Zo\u00eb \n"})");
  ASSERT_TRUE(value);
  EXPECT_EQ(value->record()->front().first, "to[1]");
  EXPECT_EQ((*value)["a"].list()->at(3)["z"].toInt(), -3);
  EXPECT_EQ(writeJson(*value), R"({"to[1]":22,"to[0]":"11","a":[1.5,true,null,{"z":-3}],"name":"Zoë \n"})");
  // JSON has no NaN, so null takes its place, and a byte that is not UTF-8 becomes the replacement
  // character.
  EXPECT_EQ(writeJson(Value::List{0.0 / 0.0, "\xff"}), "[null,\"\uFFFD\"]");
}

TEST(JsonTest, AMalformedTextHasNoAnswer) {
  for (auto text : {"", "{", "{a:1}", "[1,]", "<html>", "1 2", "\"\xff\"", "1e999"}) {
    EXPECT_FALSE(readJson(text)) << text;
  }
  // 64 levels are accepted. A million open brackets must end in a refusal rather than use up the
  // stack.
  EXPECT_TRUE(readJson(std::string(64, '[') + std::string(64, ']')));
  EXPECT_FALSE(readJson(std::string(1'000'000, '[')));
}

TEST(XmlTest, ReadsElementsInOrder) {
  auto font = readXml(R"(<?xml version="1.0"?><!-- made by hand -->
    <font><info size="40" face="A &amp; B"/><char id="49"/><char id="x"/>some <b>text</b><![CDATA[<>]]></font>)");
  ASSERT_TRUE(font);
  EXPECT_EQ(font->name, "font");
  EXPECT_EQ(font->child("info")->number("size"), 40);
  EXPECT_EQ(font->child("info")->get("face"), "A & B");
  EXPECT_EQ(font->children[1].number("id"), 49);
  // The given number stands in both for a text that is no number and for a missing attribute.
  EXPECT_EQ(font->children[2].number("id", 7), 7);
  EXPECT_EQ(font->children[2].number("missing", 8), 8);
  EXPECT_EQ(font->child("kerning"), nullptr);
  // Only the element's own text counts, including its CDATA; the word inside b belongs to b.
  EXPECT_EQ(font->text, "some <>");
}

TEST(XmlTest, AMalformedTextHasNoAnswer) {
  for (auto text : {"", "plain", "<a>", "<a></b>", "<a b=c/>", "<!-- only -->"})
    EXPECT_FALSE(readXml(text)) << text;
  std::string deep;
  for (int i = 0; i < 100'000; ++i) deep += "<a>";
  for (int i = 0; i < 100'000; ++i) deep += "</a>";
  // This text is well formed, so its depth alone is the reason for refusing it.
  EXPECT_FALSE(readXml(deep));
}

TEST(FormTest, ReadsBackWhatItWrote) {
  auto form = Form::read("version=7&zavi%2F_snds=21.03&name=a+b&empty=&alone");
  ASSERT_TRUE(form);
  EXPECT_EQ(*form->get("zavi/_snds"), "21.03");
  EXPECT_EQ(*form->get("name"), "a b");
  EXPECT_EQ(*form->get("alone"), "");
  EXPECT_EQ(form->get("_base"), nullptr);
  form->set("version", "8");
  form->set("_base", "é&=");
  // A changed entry keeps its place and a new one goes to the end. The text is not the same as the
  // one read: a blank becomes %20 instead of +, and alone gains an equals sign.
  EXPECT_EQ(form->write(), "version=8&zavi%2F_snds=21.03&name=a%20b&empty=&alone=&_base=%C3%A9%26%3D");
  EXPECT_EQ(Form::read(form->write())->entries, form->entries);
  EXPECT_TRUE(Form::read("")->entries.empty());
  // Two hex digits must follow a percent sign. The +1 in the last text would pass as a number if a
  // sign were allowed.
  for (auto text : {"a=%", "a=%4", "a=%zz", "%+1=b"}) EXPECT_FALSE(Form::read(text)) << text;
}

TEST(NamesTest, HaveSomethingToRead) {
  // Joiners, accents and wide blanks are fine as long as something visible stands with them.
  for (const char* name : {"Ana", "E", "李雷", "علي", "علی\u200Cرضا", "हिन्दी", "???", "7", "😀", "❤\uFE0F",
                           "👩\u200D🚀", "e\u0301", "\u200BAna", "\u00A0x"}) {
    EXPECT_TRUE(isReadable(name)) << name;
  }
  // The texts down to U+E000 show nothing that can be read. The later ones are refused despite
  // their letters, for changing the direction, breaking the line, or holding a control character
  // or a broken byte.
  const std::pair<const char*, const char*> nothing[] = {
      {"", "no text"},
      {"   ", "blanks"},
      {"\u00A0\u2003\u3000", "wider blanks"},
      {"\u200B\u200D\u2060\uFEFF", "no width"},
      {"\u00AD\u180E", "hyphens and vowels that do not show"},
      {"\u3164\u115F\u1160\uFFA0", "letters that fill a place"},
      {"\u2800", "an empty braille cell"},
      {" \u0301\u20E3\uFE0F", "marks without a letter"},
      {"\U000E0041", "a tag"},
      {"\uE000", "a sign of somebody's own"},
      {"\u202Eevil", "turned around"},
      {"Ana\u2067", "turns around what follows"},
      {"\u200FAna", "turns its line around"},
      {"A\nna", "a line break"},
      {"A\u2028na", "another line break"},
      {"A\u0085na", "a control character"},
      {"Ana\xFF", "not UTF-8"}};
  for (auto [name, why] : nothing) EXPECT_FALSE(isReadable(name)) << why;
  // Only the marks that change direction go; the letters and the blank stay in their order.
  EXPECT_EQ(withoutTurns("\u200Fעדי\u200E \u202Eb\u2069"), "עדי b");
}

TEST(DataTest, TakesDamagedTexts) {
  Fuzz({R"({"a":[1,2.5e3,"x\u0041"],"b":{"c":null,"d":false}})"}).inputs(30'000).run([](Fuzz::Input input) {
    readJson(Fuzz::text(input));
  });
  Fuzz({R"(<a b="1&amp;"><c d='2'/><!-- e --><![CDATA[f]]>g</a>)"}).inputs(30'000).run([](Fuzz::Input input) {
    readXml(Fuzz::text(input));
  });
  Fuzz({"version=7&zavi%2F_snds=21.03"}).inputs(30'000).run([](Fuzz::Input input) {
    Form::read(Fuzz::text(input));
  });
}

}  // namespace
