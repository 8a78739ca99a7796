#pragma once

#include <vector>

#include "platform/gpu/draw_list.h"

namespace platform {

/// Changes the order of drawing to save draw calls, without changing the picture.
///
/// A bingo card with a number on each square would change the texture thirty times. But no square covers the
/// number of another one, so all squares can be drawn first and all numbers after them. Each draw call is
/// joined to the earliest one with the same settings, unless that would move it past something that it
/// overlaps. So screens need not be arranged in layers for speed.
class DrawOrder {
 public:
  /// Returns a list with fewer draw calls for the same picture. It is valid until the next call.
  const DrawList& shorten(const DrawList& list);

 private:
  /// A list with fewer draw calls is drawn as it is, because changing its order would take longer than it
  /// saves.
  static constexpr std::size_t FEWEST_BATCHES = 6;
  static constexpr std::size_t MOST_BATCHES = 1000;
  /// An area of one colour with more pixels than this is drawn alone, because without a texture it is faster.
  static constexpr float LARGE = 128 * 128;

  struct Box {
    float left, top, right, bottom;
    bool apart(const Box& other) const {
      return right <= other.left || other.right <= left || bottom <= other.top || other.bottom <= top;
    }
    void add(const Box& other);
    bool large() const { return (right - left) * (bottom - top) > LARGE; }
  };
  struct Piece {
    Box box;
    std::uint32_t first, count;
  };
  struct Call {
    DrawMode mode;
    Box box;  ///< the area that the whole draw call covers
    std::vector<Piece> pieces;
    bool takes(const DrawMode& other, const Box& area) const;
    bool overlaps(const Box& other) const;
  };

  static Box around(const Vertex* corners, std::uint32_t count);
  Call& callFor(const DrawMode& mode, const Box& box);

  /// the draw calls; the first `used_` are valid, and the others are kept only to use their memory again
  std::vector<Call> calls_;
  std::size_t used_ = 0;
  DrawList ordered_;
};

}  // namespace platform
