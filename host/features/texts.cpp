// The languages, and the words of each.
#include <algorithm>
#include <map>
#include <memory>

#include "host/features/features.h"
#include "platform/files/text_table.h"

namespace host {

namespace {

/// By the first letters of a locale. Only a language that has every text is spoken; the others get English.
constexpr std::pair<std::string_view, Language> LANGUAGES[] = {
    {"en", {"en_US", "1"}},  {"pt", {"pt_BR", "55"}}, {"es", {"en_US", "52"}},
    {"fr", {"en_US", "33"}}, {"it", {"en_US", "39"}}, {"de", {"en_US", "49"}}};

/// The texts that the content build has written, each language read when it is first asked for.
class Phrasebook {
 public:
  explicit Phrasebook(const std::string& content) : folder_(content + "/texts") {}

  /// All of them, also in English: they replace those of the language that the program spoke before.
  void tell(Message& request, Reply& reply) {
    std::string code = languageOf(request["locale"].toText(), "").code;
    if (!texts_.contains(code)) texts_[code] = read(folder_.resolve(code));
    reply.add("dt")["texts"] = texts_[code];
  }

 private:
  static Value read(const platform::File& file) {
    Value::List pairs;
    if (!file.exists()) return pairs;  // a host without content leaves the program its own
    for (auto& [key, text] : platform::readTextTable(file)) pairs.push_back(Value::List{key, text});
    return pairs;
  }

  platform::File folder_;
  std::map<std::string, Value> texts_;
};

}  // namespace

const Language& languageOf(const std::string& code, const std::string& device) {
  for (const auto& spoken : {code.substr(0, code.find('_')), device}) {
    auto row = std::ranges::find_if(LANGUAGES, [&](const auto& one) { return one.first == spoken; });
    if (row != std::end(LANGUAGES)) return row->second;
  }
  return LANGUAGES[0].second;
}

void speakTexts(Vocabulary& words) {
  words.add("dt", "texts:value>value");
  words.add("dtr", "locale");
}

void serveTexts(Desk& desk) {
  auto book = std::make_shared<Phrasebook>(desk.content);
  desk.onHello([book](const Visit& visit, Reply& reply) { book->tell(visit.message, reply); });
  desk.server.gateway.on(
      "dtr", [book](const Request& request, Reply& reply) { book->tell(*request.message, reply); });
}

}  // namespace host
