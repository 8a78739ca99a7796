#pragma once

#include <set>
#include <string>
#include <string_view>

#include "platform/core/missing.h"

/// Fails the test if the game asks for a text, picture, particle, font or sound that does not exist. Every
/// `World` has one.
///
/// Most tests load only a part of the content, or none. So a name only fails if the built content lacks it
/// too. Tests of the whole program call `mustBeLoaded`, because there the content must also have been loaded.
class MissingContent {
 public:
  MissingContent();
  ~MissingContent();
  MissingContent(const MissingContent&) = delete;

  /// Names that may be missing in this test. "*" stands for all names of the given kind, for example all
  /// pictures.
  void allow(platform::Missing::Kind kind, std::initializer_list<std::string_view> names);
  /// Makes the test also fail if the game asks for content that exists but has not been loaded.
  void mustBeLoaded() { mustBeLoaded_ = true; }

  /// Fails the test for all names that were missing so far, and forgets them. This also happens at the end of
  /// each test.
  void check();

 private:
  using Name = std::pair<platform::Missing::Kind, std::string>;

  std::set<Name> missed_;
  std::set<Name> allowed_;
  bool mustBeLoaded_ = false;
};
