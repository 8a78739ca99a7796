#include "platform/device/device_info.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>

#include <SDL_version.h>
#include <malloc.h>
#include <sys/utsname.h>

#include "platform/core/loop.h"
#include "platform/core/random.h"
#include "platform/core/value.h"
#include "platform/files/encrypted_store.h"
#include "platform/files/file.h"

namespace platform {

namespace {

/// The text of a small system file, without white space at its end. Empty when the file cannot be read.
std::string systemText(const char* path) {
  std::string text;
  try {
    text = textOf(File(path).read());
  } catch (const Error&) {
    return "";
  }
  while (!text.empty() && text.back() <= ' ') text.pop_back();
  return text;
}

/// The value for a name in lines such as "MemTotal: 16 kB".
std::string field(const std::string& lines, const std::string& name) {
  auto start = ("\n" + lines).find("\n" + name);
  if (start == std::string::npos) return "";
  start += name.size();
  return lines.substr(start, lines.find('\n', start) - start);
}

std::uint64_t kilobytes(const std::string& lines, const std::string& name) {
  return std::strtoull(field(lines, name).c_str(), nullptr, 10) * 1024;
}

utsname kernel() {
  utsname names{};
  uname(&names);
  return names;
}

/// The main country of a language. For most languages this is the language code in capitals; the table has
/// the others.
std::string countryOf(const std::string& language) {
  static constexpr std::array<std::array<const char*, 2>, 14> countries{{{"en", "US"},
                                                                         {"pt", "BR"},
                                                                         {"ja", "JP"},
                                                                         {"ko", "KR"},
                                                                         {"zh", "CN"},
                                                                         {"sv", "SE"},
                                                                         {"da", "DK"},
                                                                         {"cs", "CZ"},
                                                                         {"el", "GR"},
                                                                         {"uk", "UA"},
                                                                         {"he", "IL"},
                                                                         {"hi", "IN"},
                                                                         {"vi", "VN"},
                                                                         {"ar", "EG"}}};
  for (const auto& [known, country] : countries) {
    if (language == known) return country;
  }
  std::string country = language;
  for (char& c : country) c = static_cast<char>(c - 'a' + 'A');
  return country;
}

/// Turns "pt_BR.UTF-8" into "pt-BR". Empty when the name is no language, such as "C".
std::string languageId(std::string name) {
  name = name.substr(0, name.find_first_of(".@"));
  std::string language = name.substr(0, name.find('_'));
  if (language.size() != 2 || !std::ranges::all_of(language, [](char c) { return c >= 'a' && c <= 'z'; }))
    return "";
  return language + "-" + (name.size() == 5 ? name.substr(3) : countryOf(language));
}

}  // namespace

void DeviceInfo::requestPhoneState(Callback<int> answer) {
  Loop::ME->post({this, [this, answer] { answer(phoneStatePermission()); }});
}

std::string DeviceInfo::androidId() const {
  if (!androidId_.empty()) return androidId_;
  bool read = guarded([this] {
    if (auto kept = DeviceStore::ME->intact("androidId")) androidId_ = textOf(*kept);
  });
  if (!androidId_.empty()) return androidId_;
  androidId_ = secureHex(32);
  // If the stored id could not be read, it may be readable at the next start. Until then use the new id, but
  // do not store it over the old one.
  if (read) guarded([this] { DeviceStore::ME->set("androidId", bytesOf(androidId_)); });
  return androidId_;
}

std::string DeviceInfo::locale() const {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (!value || !*value) continue;
    auto id = languageId(value);
    return id.empty() ? "en-US" : id;
  }
  return "en-US";
}

std::vector<std::string> DeviceInfo::languages() const {
  std::vector<std::string> ids;
  const char* list = std::getenv("LANGUAGE");
  std::string rest = list ? list : "";
  while (!rest.empty()) {
    auto id = languageId(rest.substr(0, rest.find(':')));
    if (!id.empty()) ids.push_back(id);
    rest.erase(0, std::min(rest.find(':'), rest.size() - 1) + 1);
  }
  if (std::ranges::find(ids, locale()) == ids.end()) ids.push_back(locale());
  return ids;
}

std::string DeviceInfo::processor() const { return kernel().machine; }
std::string DeviceInfo::manufacturer() const { return systemText("/sys/class/dmi/id/sys_vendor"); }
std::string DeviceInfo::model() const { return systemText("/sys/class/dmi/id/product_name"); }
std::string DeviceInfo::name() const { return kernel().nodename; }

std::string DeviceInfo::system() const {
  std::string name = field(systemText("/etc/os-release"), "PRETTY_NAME=");
  std::erase(name, '"');
  return name.empty() ? std::string(kernel().sysname) + " " + kernel().release : name;
}

std::string DeviceInfo::runtimeVersion() const {
  SDL_version version;
  SDL_GetVersion(&version);
  return "SDL " + std::to_string(version.major) + "." + std::to_string(version.minor) + "." +
         std::to_string(version.patch);
}

int DeviceInfo::yearClass() const {
  // Gigabytes of memory, and the year in which a good phone had so much. In reports, this year tells how good
  // a device is.
  constexpr std::array<std::array<int, 2>, 7> years{
      {{1, 2011}, {2, 2013}, {3, 2014}, {4, 2016}, {6, 2018}, {8, 2020}, {12, 2022}}};
  int year = years[0][1];
  for (auto [gigabytes, then] : years) {
    if (static_cast<double>(totalMemory()) >= gigabytes * 0.9e9) year = then;
  }
  return year;
}

std::uint64_t DeviceInfo::freeMemory() const {
  return kilobytes(systemText("/proc/meminfo"), "MemAvailable:");
}
std::uint64_t DeviceInfo::totalMemory() const { return kilobytes(systemText("/proc/meminfo"), "MemTotal:"); }

MemoryUse memoryUse() {
  auto heap = mallinfo2();
  std::string all = systemText("/proc/self/smaps_rollup");
  return {heap.uordblks + heap.hblkhd, kilobytes(all, "Private_Clean:") + kilobytes(all, "Private_Dirty:"),
          heap.fordblks};
}

void debugOutput(const std::string& line) { std::fputs((line + "\n").c_str(), stderr); }

}  // namespace platform
