/*
 * Fills the table of message shapes in one constructor. A row pairs a short message name with one
 * string of fields, parted by spaces. A field is a bare name or a name with a type after a colon,
 * and the type may end in a star or be two types joined by `>`. The long `ci` row is built from
 * adjacent literals, which C++ joins with nothing between them. So each piece but the last ends in
 * a space; without it, `cortunaExtraMultiple:float` and the next name would run together into one
 * field.
 */
#include "host/wire/message.h"

namespace host {

/// What the game's servers speak. A new message is one row.
Vocabulary::Vocabulary() {
  // the way of a call
  add("c", "player request");
  add("x", "dtos:value*");
  add("ak", "acked");
  add("err", "message");
  add("reload", "");

  // who calls, and how a device proves itself
  add("p", "uinfo sessionId session elasticity:float");
  // A type belongs to its row, not to the field's name: `pid` is `uint` here, but `int` in `sinp`
  // and `sinci`.
  add("u", "firstName lastName sex pid:uint annex");
  add("fux", "uid");
  add("pux", "uid platform");
  add("vux", "uid platform carry:int");
  add("crh", "hid platform qid reserved");
  // Here `>` stands before the field's name, as `<` does in `g`. In `texts:value>value` it stands
  // between two types instead.
  add("piv", ">id");

  // the life of a session
  add("sinh", "credential address networkType version:int clientVersion:float locale game reserved");
  add("sinp", "pid:int sessionId stats loginCount:int paymentsCount:int translationLocale groupLocale");
  add("sinwel", "");
  add("vi", "supported:flag latest:flag");
  add("dt", "texts:value>value");
  add("pg", "screen pigback pings:int");
  add("aa", "");
  add("rps", "props:value>value");
  add("rpw", "props:value>value");

  // the device, its advertisers and its notices
  add("afa", "mid hid installId");
  add("mps", "version:int cpu os runtime details client");
  add("ptn", "token");
  // `flag` is a field's name here, because no colon precedes it. In `supported:flag` the same word
  // is a type.
  add("pnr", "token flag message");
  add("dtr", "locale");

  // logs and reports
  add("an", "id texts:value* numbers:int*");
  add("log", "text");
  add("rg", "text");
  add("rga", "");
  add("dump", "buffer stack errorId:int name message stats fatal:flag version");
  add("hs", "cpu man os navigator version");
  add("adump", "tag dumps:value>value");

  // how the rooms are tuned
  add("ci",
      "felasticity:float elasticity:float seed:int cortunaExtraMultiple:float "
      "cortunaSuperExtraMultiple:float cortunaFloat:float cortunaFreeExtraProbs dessikFloat:float "
      "dessikPuzzleBonusJuice:int minBlockingDispatchTime:uint quenzoExtraMultiple:float "
      "quenzoFloat:float quenzoFreeExtraProbs quenzoBonusJuices halvukExtraMultiple:float "
      "halvukSuperExtraMultiple:float halvukFloat:float halvukFreeExtraProbs "
      "bresmoExtraMultiple:float bresmoSuperExtraMultiple:float bresmoFloat:float "
      "zaviExtraMultiple:float zaviSuperExtraMultiple:float zaviFloat:float "
      "wemdoExtraMultiple:float wemdoSuperExtraMultiple:float wemdoFloat:float "
      "fruloExtraMultiple:float fruloSuperExtraMultiple:float fruloFloat:float "
      "lostrelExtraMultiple:float lostrelSuperExtraMultiple:float lostrelFloat:float "
      "cazrinExtraMultiple:float cazrinSuperExtraMultiple:float cazrinFloat:float "
      "cazrinFreeExtraProbs derravinExtraMultiple:float derravinSuperExtraMultiple:float "
      "derravinFloat:float hulmoExtraMultiple:float hulmoSuperExtraMultiple:float "
      "hulmoFloats1:float hulmoFloats2:float hulmoFloats3:float omatraSuperExtraMultiple:float "
      "omatraFloat:float vorlipExtraMultiple:float vorlipSuperExtraMultiple:float "
      "vorlipFloat:float ruvaltExtraMultiple:float ruvaltSuperExtraMultiple:float "
      "ruvaltFloat:float estovaExtraMultiple:float estovaSuperExtraMultiple:float "
      "estovaFloat:float");

  // money
  add("w", "action:int cash:int coins:int");
  add("s", "money hash flags");
  add("h", "table:int>int");
  add("g", "produces:int* <consumes:int*");
  add("sf", "money");
  add("ss", "platform actions:int>value");
  // `conference` has no type of its own; the `int` before it belongs to `number` alone.
  add("sinpu", "diffs:value* number:int conference logActions:flag round:int");
  add("sinbc", "seconds:int");
  add("sinbcr", "");
  add("sinbcc", "");

  // the store and our other games
  add("stu", "");
  add("stud", "");
  add("mpis", "products:value*");
  add("gp", "productId googleId orderId token");
  add("pcf", "productId");
  add("ppc", "productId transactionId");
  add("sinpr",
      "item:int id money category usdPrice:float titleKey appleStoreId googleStoreId stars:int game");
  add("sinss", "game lastSession deepLink iosAppId androidAppId androidLicenseKey");
  // Differs from `sinss` by a single letter, yet it is a row of its own with other fields.
  add("sinsss", "screens:value*");
  add("sinci", "pid:int deepLink");

  // flags
  add("if", "ids:int* values:int*");
  add("ifw", "id:int value:int");
  // `value` is untyped here but an `int` in `ifw`, so the two rows differ in more than their
  // names.
  add("stfw", "id:int value");
}

}  // namespace host
