/*
 * Keeps two tables, from alias to maker and from type to alias. Classes enter both, fixed objects
 * only the first.
 */
#include <unordered_map>

#include "platform/amf/amf.h"

namespace platform {

struct AmfAliases::State {
  // Together with `std::equal_to<>`, this lets `find` take a `string_view` without building a
  // string.
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  struct Entry {
    std::type_index type;
    Maker maker;
  };
  std::unordered_map<std::string, Entry, Hash, std::equal_to<>> byAlias;
  std::unordered_map<std::type_index, std::string> byType;
};

AmfAliases::AmfAliases() : state_(std::make_unique<State>()) {}
AmfAliases::~AmfAliases() = default;

void AmfAliases::add(std::string alias, std::type_index type, Maker maker) {
  if (state_->byType.contains(type)) return;  // adding a class a second time changes nothing
  // The alias is copied here, as it is needed again below. A second class with the same alias
  // throws before `byType` changes.
  if (!state_->byAlias.try_emplace(alias, State::Entry{type, std::move(maker)}).second) {
    throw Error("Duplicated alias " + alias);
  }
  state_->byType.emplace(type, std::move(alias));
}

void AmfAliases::addClass(std::string_view alias, const std::type_info& type, Externalizable* (*create)()) {
  Maker maker;
  // Without `create`, the maker stays empty: `aliasOf` works, but `makerOf` gives null.
  if (create) maker = [create] { return Ref<Externalizable>(create()); };
  add(std::string(alias), type, std::move(maker));
}

void AmfAliases::add(std::string alias, Maker maker) {
  // A repeated alias replaces the earlier maker. `byType` gets no entry, so `aliasOf` cannot find
  // such objects by their class.
  state_->byAlias.insert_or_assign(std::move(alias), State::Entry{typeid(void), std::move(maker)});
}

const std::string* AmfAliases::aliasOf(std::type_index type) const {
  auto found = state_->byType.find(type);
  return found == state_->byType.end() ? nullptr : &found->second;
}

const AmfAliases::Maker* AmfAliases::makerOf(std::string_view alias) const {
  auto found = state_->byAlias.find(alias);
  return found == state_->byAlias.end() || !found->second.maker ? nullptr : &found->second.maker;
}

std::vector<std::string> AmfAliases::names() const {
  std::vector<std::string> all;
  for (const auto& [alias, entry] : state_->byAlias) {
    if (entry.maker) all.push_back(alias);
  }
  return all;
}

}  // namespace platform
