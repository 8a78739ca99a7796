/*
 * Looks up the post for a sharing occasion in a table that the preprocessor builds from the rows
 * of `VARLO_SHARES`, so a new row there needs no change here.
 */
#include "varlo/games/share_context.h"

namespace varlo {

// Scans the rows in order and compares text, not addresses, so an equal string from elsewhere
// matches too. `context` must not come from a null `const char*`, because a `string_view` cannot
// be built from one.
const ShareContext::Post* ShareContext::post(std::string_view context) {
  // The table must stay `static`: callers get a pointer into it, which then stays valid until the
  // program ends.
  static constexpr struct {
    std::string_view context;
    Post post;
  } rows[] = {
#define SHARE(name, picture, titleKey, descriptionKey) {#name, {picture, titleKey, descriptionKey}},
      VARLO_SHARES(SHARE)
#undef SHARE
  };
  for (const auto& row : rows) {
    // `DERRAVIN_BONUS` matches its row, but its picture is null, so the scan runs on to the end
    // and the caller gets null, just as for an unknown occasion.
    if (row.context == context && row.post.picture) return &row.post;
  }
  return nullptr;
}

}  // namespace varlo
