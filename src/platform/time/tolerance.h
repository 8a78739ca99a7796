#pragma once

namespace platform {

/// Ten steps of 0.1 seconds add up to slightly less than 1. Times that differ by less than this count as
/// equal.
inline constexpr double TOLERANCE = 1e-9;

}  // namespace platform
