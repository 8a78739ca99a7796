#pragma once

namespace platform {

/// Steps of a tenth of a second add up to a little less than a whole one. What is so near counts as there.
inline constexpr double TOLERANCE = 1e-9;

}  // namespace platform
