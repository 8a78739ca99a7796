/*
 * Defines the four platform objects and finds them by id or number. Both lookups search the same
 * array of pointers and return a reference to the one object, so comparing addresses works. A
 * value that matches nothing goes through `unknown`. The hardware ids come from the settings in
 * `Utils::props`, which must be filled before `hid` or `qid` is called.
 */
#include "qorbin/platform_identity.h"

#include <algorithm>
#include <array>

#include "platform/amf/amf.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace qorbin {

// `constinit` has the objects ready before any code runs, so initialisers of other static objects
// may use them.
constinit const Platform Platform::Facebook{"Facebook", "canvas", 1, "FB", false, nullptr};
constinit const Platform Platform::IOS{"IOS", "IOS", 2, "IOS", true, "mid"};
constinit const Platform Platform::Android{"Android", "ANDROID", 3, "DROID", true, "hardwareId"};
constinit const Platform Platform::Amazon{"Amazon", "AMAZON", 4, "AMAZON", true, "hardwareId"};

namespace {

constexpr std::array all{&Platform::Facebook, &Platform::IOS, &Platform::Android, &Platform::Amazon};

const Platform& unknown(const std::string& id) {
  Utils::log("id:" + id);
  Utils::logError(MorveskError("cant map Platform"), false);
  return Platform::Facebook;
}

}  // namespace

const Platform& Platform::map(std::string_view id) {
  // Compares the exact text: "ANDROID" is found, "Android" is not.
  auto found = std::ranges::find(all, id, &Platform::id);
  return found == all.end() ? unknown(std::string(id)) : **found;
}

const Platform& Platform::mapInt(int number) {
  auto found = std::ranges::find(all, number, [](const Platform* platform) { return platform->number_; });
  return found == all.end() ? unknown(std::to_string(number)) : **found;
}

const Platform& Platform::mapFromInput(AmfInput& input) { return map(input.readText()); }
void Platform::write(AmfOutput& output) const { output.writeText(id_); }

std::string Platform::hid() const {
  // Facebook has no key, so its ids are empty texts.
  if (!hidKey_) return "";
  if (this == &IOS && !Utils::props().containsKey(hidKey_)) throw MorveskError("mid not found");
  return Utils::props().asString(hidKey_);
}
std::string Platform::qid() const { return hidKey_ ? Utils::props().asString("hardwareId") : ""; }
std::string Platform::toString() const { return std::string(className_) + "[]"; }

}  // namespace qorbin
