#pragma once

#include <set>
#include <string>
#include <string_view>

#include "platform/core/missing.h"

/// Fails the test in which the game asks for a text, picture, particle, font or sound that is not there. Every `World`
/// has one.
///
/// Most tests load only a part of the content, or none. So what counts is what the built content lacks too: a wrong
/// name fails anywhere. The whole program must also have loaded whatever it asks for.
class MissingContent {
 public:
  MissingContent();
  ~MissingContent();
  MissingContent(const MissingContent&) = delete;

  /// The test means these names to be missing; "*" stands for all of the kind.
  void allow(platform::Missing::Kind kind, std::initializer_list<std::string_view> names);
  /// From now on it is no excuse that the content has what was not loaded.
  void mustBeLoaded() { mustBeLoaded_ = true; }

  /// Fails the test for what has been missed so far, and forgets it. The end of a test does that by itself.
  void check();

 private:
  using Name = std::pair<platform::Missing::Kind, std::string>;

  std::set<Name> missed_;
  std::set<Name> allowed_;
  bool mustBeLoaded_ = false;
};
