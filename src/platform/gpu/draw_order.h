#pragma once

#include <vector>

#include "platform/gpu/draw_list.h"

namespace platform {

/// Finds an order with fewer draw calls and the same picture.
///
/// A card of squares with a number on each changes its texture thirty times. But no square lies on the number of
/// another, so all squares can be drawn first and all numbers after them. Thus each batch joins the earliest
/// call of its kind that it can reach without passing anything that it overlaps, and screens need no layers for
/// the renderer's sake.
class DrawOrder {
 public:
  /// The answer holds until the next question.
  const DrawList& shorten(const DrawList& list);

 private:
  /// Below this there is little to win; above it the search costs more than the calls.
  static constexpr std::size_t FEWEST_BATCHES = 6;
  static constexpr std::size_t MOST_BATCHES = 1000;

  struct Box {
    float left, top, right, bottom;
    bool apart(const Box& other) const {
      return right <= other.left || other.right <= left || bottom <= other.top || other.bottom <= top;
    }
    void add(const Box& other);
  };
  struct Piece {
    Box box;
    std::uint32_t first, count;
  };
  struct Call {
    DrawMode mode;
    Box box;  ///< around all its pieces
    std::vector<Piece> pieces;
    bool takes(const DrawMode& other) const;
    bool overlaps(const Box& other) const;
  };

  static Box around(const Vertex* corners, std::uint32_t count);
  Call& callFor(const DrawMode& mode, const Box& box);

  std::vector<Call> calls_;  ///< those beyond `used_` only keep their memory for the next frame
  std::size_t used_ = 0;
  DrawList ordered_;
};

}  // namespace platform
