#include "mob/loaders/content_record.h"

#include <cmath>

#include "mob/context.h"
#include "platform/files/file.h"
#include "platform/net/http.h"
#include "qorbin/log/utils.h"

namespace mob {

namespace {

constexpr const char* STALE = "-1";
constexpr const char* VERSION = "version";
/// How long to wait for the content's version number. The wait is short, because the packs are loaded only
/// after it, and the game can do without the number.
constexpr double SECONDS_FOR_THE_VERSION = 4;

/// The name of a content's entry. A device may hold packs for several kinds of screens, so each has its own.
std::string entryOf(std::string_view content, const std::string& contentsId) {
  bool sounds = content.find('/') != content.npos;
  return (sounds ? "" : contentsId + ".") + std::string(content);
}

/// Reads a version number. The result is -1 for numbers below 1 and for anything that is no number.
double versionFrom(std::string_view text) {
  double number = textToNumber(text);
  return number >= 1 && std::isfinite(number) ? number : -1;
}

}  // namespace

// --- what is here

ContentRecord::ContentRecord() {
  try {
    auto file = File::storage(FILE);
    if (!file.exists()) return;
    if (auto form = Form::read(textOf(file.read()))) {
      entries_ = std::move(*form);
    } else {
      Utils::log("CONTENT RECORD DAMAGED");
    }
  } catch (const std::exception& error) {
    Utils::logError(error, false);
  }
}

void ContentRecord::save(bool willChange) {
  auto file = File::storage(FILE);
  file.writeLater(entries_.write());
  if (willChange) file.finishWrites();
}

bool ContentRecord::isValid(std::string_view content, const std::string& contentsId) const {
  auto* version = entries_.get(entryOf(content, contentsId));
  return version && !version->empty() && *version == MobContext::ME->version;
}

void ContentRecord::validate(std::string_view content) {
  entries_.set(entryOf(content, MobContext::ME->contentsId()), MobContext::ME->version);
  save();
}

void ContentRecord::invalidate(std::string_view content) {
  std::string name = entryOf(content, MobContext::ME->contentsId());
  const auto* known = entries_.get(name);
  bool counted = known && *known != STALE;
  entries_.set(name, STALE);
  save(counted);
}

bool ContentRecord::isValid(std::string_view content) const {
  return isValid(content, MobContext::ME->contentsId());
}

double ContentRecord::version() const {
  auto* text = entries_.get(VERSION);
  return text ? versionFrom(*text) : -1;
}

void ContentRecord::renew(double version) {
  bool counted = false;
  for (auto& [name, value] : entries_.entries) {
    if (name != VERSION) counted |= std::exchange(value, STALE) != STALE;
  }
  entries_.set(VERSION, numberToText(version));
  save(counted);
}

// --- what the host has

double SubVersion::currentVersion() const { return ContentRecord::ME->version(); }

void SubVersion::getValue(Callback<> answered, const std::string& url) {
  answered_ = std::move(answered);
  if (request_) return;
  Utils::log("SUBVERSION LOADING " + url);
  request_ = Http::ME->start({.url = url, .patience = SECONDS_FOR_THE_VERSION}, {this, &SubVersion::answer});
}

void SubVersion::answer(const HttpAnswer& answer) {
  request_ = nullptr;
  // the text may be no number: a network that asks for a login answers with its own page
  remote_ = answer.ok() ? versionFrom(answer.text()) : -1;
  if (remote_ < 0) {
    Utils::wraplog("SUBVERSION PROBLEM LOADING");
  } else {
    Utils::log("SUBVERSION LOAD COMPLETE");
  }
  std::exchange(answered_, {})();
}

}  // namespace mob
