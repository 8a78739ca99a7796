#include "domain/texts/dictio.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/player/user_info.h"
#include "domain/texts/diction.h"
#include "platform/core/missing.h"
#include "platform/core/random.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"

namespace domain {

namespace {

constexpr const char* MISSING = "A0?";

// The server's texts may refer to each other in a circle. So there are limits for how deep references are
// nested, and for how many are replaced. Beyond them a reference stays in the text as `%key%`.
constexpr int DEEPEST = 20;
constexpr int MOST = 1000;

constexpr int DUMP_THRESHOLD = 2000;  ///< how many texts are looked up between two reports of unused keys

struct Table : Object {
  static inline Singleton<Table> ME;

  Hashtable<std::string, std::string> texts;
  HashSet<std::string> missing;
  Hashtable<std::string, bool> uses;  ///< whether the game has used each text; unused ones are reported
  int useCount = 0;
  bool dumpsUses = Random::ME->next() < 0.05;
  bool initiated = false;
  bool ignoreMisses = false;
  int depth = 0;  ///< how deep references (`%key%`) are nested now, to stop endless nesting
  /// how many texts one reference (`%key%`) has brought in; limited, because texts may refer to each other in
  /// a circle
  int references = 0;
};

const Value* find(const Dictio::Params& params, std::string_view name) {
  for (const auto& [key, value] : params) {
    if (key == name) return &value;
  }
  return nullptr;
}

void count(const std::string& key) {
  auto& table = *Table::ME;
  if (!table.dumpsUses) return;
  table.uses.put(key, true);
  if (table.useCount++ % DUMP_THRESHOLD == 0) Dictio::dumpUses();
}

std::string miss(const std::string& key) {
  auto& table = *Table::ME;
  Missing::note(Missing::TEXT, key);
  if (table.ignoreMisses) return MISSING;
  if (MorveskContext::ME->production()) {
    Utils::logError(MorveskError("key " + key + " not found"), false);
  } else {
    Utils::log("/********** missing dictio: " + key + " ************/");
  }
  if (table.missing.push(key)) Utils::log("MISSINGDICTIOS " + table.missing.toString());
  return MISSING;
}

/// Replaces each `@name@` in the text by the value with that name. The values themselves stay as they are,
/// because a player may be called "@name@".
std::string fill(std::string_view text, const Dictio::Params& params) {
  std::string filled;
  for (auto at = text.find('@'); at != std::string_view::npos; at = text.find('@')) {
    auto end = text.find('@', at + 1);
    const Value* value =
        end == std::string_view::npos ? nullptr : find(params, text.substr(at + 1, end - at - 1));
    filled += text.substr(0, value ? at : at + 1);
    if (value) filled += value->toText();
    text.remove_prefix(value ? end + 1 : at + 1);
  }
  return filled.append(text);
}

std::string refer(const std::string& key, const Dictio::Params& params) {
  auto& table = *Table::ME;
  if (table.depth == 0) table.references = 0;
  if (table.depth >= DEEPEST || table.references >= MOST) return "%" + key + "%";
  ++table.references;
  struct Deeper {
    int& depth = ++Table::ME->depth;
    ~Deeper() { --depth; }
  } deeper;
  return Dictio::get(key, params);
}

}  // namespace

std::string Dictio::get(std::string_view name, const Params& params) {
  std::string key(name);
  if (!params.empty() && key.size() > 3 && key.find("[s]") == key.size() - 3) {
    auto* who = find(params, "uinfo");
    auto user = who ? who->object<UserInfo>() : nullptr;
    key.resize(key.size() - 3);
    return get(key + (user && user->sex() == "female" ? "[f]" : ""), params);
  }
  count(key);
  std::string text = Table::ME->texts.get(key);
  if (text.empty()) return miss(key);
  return translate(text, params);
}

std::string Dictio::translate(std::string_view text, const Params& params) {
  std::string translated;
  for (auto start = text.find('%'); start != std::string_view::npos; start = text.find('%')) {
    auto end = text.find('%', start + 1);
    if (end == std::string_view::npos) break;
    std::string key = fill(text.substr(start + 1, end - start - 1), params);
    // A key has no blanks, so the text between these two percent signs is not a key. The signs stay in the
    // text, as in "50% of 100%".
    if (key.find(' ') != std::string::npos) break;
    translated += fill(text.substr(0, start), params) + refer(key, params);
    text.remove_prefix(end + 1);
  }
  return translated + fill(text, params);
}

std::string Dictio::upper(std::string_view key, const Params& params) { return upperCase(get(key, params)); }
std::string Dictio::lower(std::string_view key, const Params& params) { return lowerCase(get(key, params)); }
std::string Dictio::eval(bool condition, std::string_view trueKey, std::string_view falseKey,
                         bool uppercase) {
  std::string text = get(condition ? trueKey : falseKey);
  return uppercase ? upperCase(text) : text;
}

std::string Dictio::random(std::string_view name) {
  std::string key(name);
  int variants = 0;
  while (contains(key + std::to_string(variants + 1))) ++variants;
  return get(variants == 0 ? key : key + std::to_string(Random::ME->below(variants) + 1));
}

bool Dictio::contains(std::string_view key) { return Table::ME->texts.find(std::string(key)) != nullptr; }

void Dictio::put(std::string key, std::string text) { Table::ME->texts.put(std::move(key), std::move(text)); }
void Dictio::ignoreMisses(bool on) { Table::ME->ignoreMisses = on; }

void Dictio::initiate() {
  auto* services = MorveskContext::ME->platformServices();
  if (std::exchange(Table::ME->initiated, true) || !services) return;
  std::string id = services->applicationId();
  if (id == "varlo") {
    put("glimraSelectCards", "Comprar Cartelas");
  } else if (id != "sollex") {
    throw MorveskError(id);
  }
}

void Dictio::registerKey(std::string_view key) {
  auto& table = *Table::ME;
  std::string name(key);
  if (table.dumpsUses && !table.uses.find(name)) table.uses.put(std::move(name), false);
}

void Dictio::dumpUses() {
  auto& table = *Table::ME;
  std::string unused;
  int count = 0;
  for (const auto& [key, used] : table.uses) {
    if (used) continue;
    ++count;
    unused += key + ",";
  }
  Utils::log("keyUseCount=" + std::to_string(table.useCount) + " total=" + std::to_string(table.uses.size()) +
             " unused=" + std::to_string(count));
  if (const auto& source = MorveskContext::ME->masterLoginDataSource; source && source->isConnected()) {
    source->send(make<DictionUseDump>(unused));
  }
}

}  // namespace domain
