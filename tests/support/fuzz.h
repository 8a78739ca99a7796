#pragma once

#include <cstdint>
#include <functional>
#include <random>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Feeds a reader of outside data with damaged copies of good inputs, the same ones in every run. The reader
/// may take an input or refuse it with a `platform::Error`. Anything else fails the test: another exception,
/// a sanitizer's word, an input that takes seconds, more memory than allowed. What failed is written to the
/// build folder, to be read again with `read(bytes)` in a debugger.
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
  /// Bytes that reading one input may hold at once. Measured in builds with the address sanitizer.
  Fuzz& memory(std::size_t bytes) { return memory_ = bytes, *this; }
  /// Mends what would only hide the reader behind a wrong checksum.
  Fuzz& repair(std::function<void(Bytes&)> mend) { return mend_ = std::move(mend), *this; }

  void run(const std::function<void(Input)>& read);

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
