#pragma once

#include <set>
#include <string>
#include <string_view>

#include "platform/core/missing.h"

/// Fails a test in which the game asks for a text, picture, particle, font or sound that does not exist. All
/// tests that are based on the class `IsolatedTest` have this check.
///
/// Most tests load only a part of the game's content. So it is enough if the content exists in the build
/// folder. Tests of the whole program call `mustBeLoaded`: there, the game must also have loaded it.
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
