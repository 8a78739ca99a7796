// Languages and their texts.
#include "host/features/texts.h"

#include <algorithm>

#include "host/features/features.h"
#include "platform/files/text_table.h"

namespace host {

namespace {

/// The locale of the texts, and the telephone code, by the beginning of the player's locale. Languages without texts
/// of their own read English.
constexpr std::pair<std::string_view, Language> LANGUAGES[] = {
    {"en", {"en_US", "1"}},  {"pt", {"pt_BR", "55"}}, {"es", {"en_US", "52"}},
    {"fr", {"en_US", "33"}}, {"it", {"en_US", "39"}}, {"de", {"en_US", "49"}}};

}  // namespace

// Only the beginning of the code counts, so each language without Portuguese texts falls into the
// en_US group.
const char* Language::group() const { return std::string_view(code).starts_with("pt") ? "pt_BR" : "en_US"; }

std::string spokenLocales() {
  std::string codes;
  for (const auto& [start, language] : LANGUAGES) {
    // Several rows share en_US, so a code that is already in the list is skipped. The six rows
    // give "en_US,pt_BR".
    if (codes.find(language.code) == codes.npos)
      codes += (codes.empty() ? "" : ",") + std::string(language.code);
  }
  return codes;
}

// The result refers to a row of the constant table, so callers may keep the reference.
const Language& languageOf(const std::string& code, const std::string& device) {
  // The player's locale goes first, cut at the underscore: "pt_BR" becomes "pt", and a code
  // without underscore stays whole. The device's language is compared uncut, so it matches only as
  // a bare "pt".
  for (const auto& spoken : {code.substr(0, code.find('_')), device}) {
    auto row = std::ranges::find_if(LANGUAGES, [&](const auto& one) { return one.first == spoken; });
    if (row != std::end(LANGUAGES)) return row->second;
  }
  // English must stay the first row, because unknown languages end here.
  return LANGUAGES[0].second;
}

Phrasebook::Phrasebook(Backend& backend) : backend_(backend) {
  backend.database.table("languages(player INTEGER PRIMARY KEY, code TEXT NOT NULL)");
  // The greeting is answered by the app's own locale. A stored choice is first considered at the
  // welcome.
  backend.onHello([this](const PlayerRequest& request, Reply& reply) {
    tell(request.message["locale"].toText(), reply);
  });
  backend.database.table("languagesOfWelcomes(player INTEGER PRIMARY KEY, code TEXT NOT NULL)");
  backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
    // The texts on his screens stay until the next start, also when he has chosen others.
    if (request.former == request.player) return;
    std::string code = spokenBy(request);
    // Both overloads of spokenBy read this row later, one of them when an app changes to this
    // account.
    backend_.database.run("REPLACE INTO languagesOfWelcomes(player, code) VALUES(?, ?)",
                          {request.player, code});
    tell(code, reply);
  });
  backend.server.gateway.on("dtr", [this](const Request& request, Reply& reply) {
    tell((*request.message)["locale"].toText(), reply);
  });
  backend.onRooms("rpw", [this](const PlayerRequest& request, Reply& reply) {
    std::string locale;
    // Each setting is a pair of name and value. If the locale occurs twice, the last one counts.
    for (const auto& setting : *request.message["props"].list()) {
      if (setting.list()->at(0) == "TranslationLocale") locale = setting.list()->at(1).toText();
    }
    if (!locale.empty()) choose(request.player, locale);
    reply.acknowledge("RemotePropsWrite");
  });
}

// Texts are cached by the resolved code, so "fr_FR" and "en_GB" share one entry. An empty list is
// cached too, so a file added later is not noticed by this object. The reference stays valid when
// other languages are loaded, because a std::map does not move its elements.
const Value& Phrasebook::textsOf(const std::string& locale) {
  std::string code = languageOf(locale, "").code;
  if (!texts_.contains(code)) {
    // without a file for this language, the list stays empty, and the game shows its built-in texts
    Value::List pairs;
    if (auto file = platform::File(backend_.content + "/texts").resolve(code); file.exists()) {
      for (auto& [key, text] : platform::readTextTable(file)) pairs.push_back(Value::List{key, text});
    }
    texts_[code] = pairs;
  }
  return texts_[code];
}

void Phrasebook::tell(const std::string& locale, Reply& reply) { reply.add("dt")["texts"] = textsOf(locale); }

std::string Phrasebook::say(const std::string& locale, const std::string& key) {
  for (const auto& pair : *textsOf(locale).list()) {
    if (pair.list()->at(0) == key) return pair.list()->at(1).toText();
  }
  return key;
}

std::string Phrasebook::spokenBy(const PlayerRequest& hello) {
  auto chosen = backend_.database.run("SELECT code FROM languages WHERE player = ?", {hello.player});
  // An app that changes the account greets in the language of the former one.
  if (chosen.empty() && hello.former && hello.former != hello.player) {
    chosen = backend_.database.run("SELECT code FROM languagesOfWelcomes WHERE player = ?", {hello.player});
  }
  // A stored code passes through the table again: "pt_BR" is cut to "pt" and finds "pt_BR".
  return languageOf(chosen.empty() ? hello.message["locale"].toText() : chosen[0].text(0), "").code;
}

// This ignores the table of choices, so a language chosen since the last welcome does not show
// here yet.
std::string Phrasebook::spokenBy(int player) {
  auto rows = backend_.database.run("SELECT code FROM languagesOfWelcomes WHERE player = ?", {player});
  return languageOf(rows.empty() ? "" : rows[0].text(0), "").code;
}

// The resolved code is stored, not the requested one: "fr_FR" is kept as "en_US".
void Phrasebook::choose(int player, const std::string& locale) {
  backend_.database.run("REPLACE INTO languages(player, code) VALUES(?, ?)",
                        {player, languageOf(locale, "").code});
}

void Backend::tellTexts(const std::string& locale, Reply& reply) { the<Phrasebook>().tell(locale, reply); }

void defineTexts(MessageTypes& messages) {
  messages.add("dt", "texts:value>value");
  messages.add("dtr", "locale");
}

// The result is not needed: the constructor creates the tables and registers the handlers.
void serveTexts(Backend& backend) { backend.the<Phrasebook>(); }

}  // namespace host
