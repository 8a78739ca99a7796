/*
 * Translates property keys to text and back, and types to short class names. The default property
 * accessors and the check of a callback's sender put these names into the errors that they throw.
 */
#include "platform/core/object.h"

#include <array>
#include <map>
#include <typeindex>

#include <cxxabi.h>

#include "platform/core/error.h"
#include "platform/core/value.h"

namespace platform {

namespace {

constexpr std::array keyNames = {
#define KEY(name, text) std::string_view(text),
    PLATFORM_PROPERTY_KEYS(KEY)
#undef KEY
};

std::string plainName(const std::type_info& type) {
  int status = 0;
  // The demangled text comes from malloc, so free must release it.
  std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                              std::free);
  std::string name = status == 0 ? full.get() : type.name();
  // Template arguments can contain :: themselves, so the search ends before them:
  // platform::Box<platform::Point> gives Box<platform::Point>.
  auto end = name.find('<');
  auto colon = name.rfind("::", end);
  return colon == std::string::npos ? name : name.substr(colon + 2);
}

}  // namespace

std::string_view nameOf(Key key) { return keyNames[static_cast<std::size_t>(key)]; }

std::optional<Key> keyNamed(std::string_view name) {
  for (std::size_t i = 0; i < keyNames.size(); ++i) {
    if (keyNames[i] == name) return static_cast<Key>(i);
  }
  return {};
}

std::string_view classOf(const std::type_info& type) {
  static thread_local std::map<std::type_index, std::string> names;  // the host has threads of its own
  // A map does not move its entries, so returned views stay valid when later types are added, but
  // only until this thread ends.
  auto [found, fresh] = names.try_emplace(type);
  if (fresh) found->second = plainName(type);
  return found->second;
}

std::string_view classOf(const Object& object) { return classOf(typeid(object)); }

void Life::forget(State* state) { delete state; }

void Object::set(Key key, const Value&) {
  throw Error(std::string(classOf(*this)) + " has no property " + std::string(nameOf(key)));
}

Value Object::get(Key key) const {
  throw Error(std::string(classOf(*this)) + " has no property " + std::string(nameOf(key)));
}

void throwWrongSender(const std::type_info& expected, const Object* got) {
  throw Error("a callback takes a " + std::string(classOf(expected)) + " and was given a " +
              std::string(got ? classOf(*got) : "null"));
}

// The shared pointer deletes through Object, whose virtual destructor reaches the derived class.
Ref<Object> detail::share(Object* object) { return Ref<Object>(object); }

}  // namespace platform
