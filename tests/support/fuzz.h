#pragma once

#include <cstdint>
#include <functional>
#include <random>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Tests a reader of outside data with damaged copies of good inputs, which are the same in every run. The
/// reader may accept an input or refuse it with a `platform::Error`. Anything else fails the test: another
/// exception, a sanitizer's report, an input that takes seconds, or too much memory. The input that failed is
/// saved in the build folder, so that it can be read again with `read(bytes)` in a debugger.
///
///   TEST(AtlasTest, TakesDamagedDescriptions) {
///     Fuzz({GOOD, TRIMMED}).run([](Fuzz::Input input) { readAtlas(Fuzz::text(input)); });
///   }
class Fuzz {
 public:
  using Bytes = std::vector<std::uint8_t>;
  using Input = std::span<const std::uint8_t>;

  explicit Fuzz(std::vector<Bytes> good);
  Fuzz(std::initializer_list<std::string_view> good);

  Fuzz& inputs(int count) { return inputs_ = count, *this; }
  /// The most memory that reading one input may use, in bytes. This is only checked in builds with the
  /// address sanitizer.
  Fuzz& memory(std::size_t bytes) { return memory_ = bytes, *this; }
  /// Sets a function that gives each damaged input a correct checksum. Otherwise the reader would refuse
  /// nearly every input at once, and most of its code would not be tested.
  Fuzz& repair(std::function<void(Bytes&)> mend) { return mend_ = std::move(mend), *this; }

  void run(const std::function<void(Input)>& read);

  /// The processor time of this thread in seconds. Unlike real time, it is not longer on a busy machine.
  static double worked();
  static std::string_view text(Input input) {
    return {reinterpret_cast<const char*>(input.data()), input.size()};
  }

 private:
  Bytes damaged();
  void damage(Bytes& bytes);
  std::size_t below(std::size_t count) { return count ? random_() % count : 0; }

  std::vector<Bytes> good_;
  int inputs_ = 100'000;
  std::size_t memory_ = 64 << 20;
  std::function<void(Bytes&)> mend_;
  std::mt19937 random_{20'240'229};
};
