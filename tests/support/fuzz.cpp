/*
 * Feeds a reader the good inputs unchanged, then damaged copies of them, and stops at the first
 * one it handles badly. `run` gets each copy from `damaged`, which applies random faults with
 * `damage`, and measures processor time and memory around the read. The choices come from one
 * seeded generator, so an added or moved call of `below` changes the inputs that follow.
 */
#include "support/fuzz.h"

#include <atomic>
#include <cstring>
#include <ctime>
#include <fstream>

#include <gtest/gtest.h>

#include "platform/core/error.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, std::size_t),
                                                         void (*)(const volatile void*));
extern "C" std::size_t __sanitizer_get_allocated_size(const volatile void*);
#endif

namespace {

/// Counts the allocated bytes, and keeps their highest number.
struct Memory {
  // Can go below zero when blocks from before `watch` are freed, so only differences between two
  // readings mean anything.
  static inline std::atomic<std::int64_t> held = 0;
  static inline std::atomic<std::int64_t> most = 0;

  // Installs the hooks once per process, since a second pair would count each block twice. Without
  // the address sanitizer, both counters stay 0 and the memory check in `run` passes.
  static void watch() {
#ifdef __SANITIZE_ADDRESS__
    static const int once = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void* at, std::size_t size) {
          if (!at) return;
          std::int64_t now = held += static_cast<std::int64_t>(size);
          if (now > most) most = now;
        },
        [](const volatile void* at) {
          if (at) held -= static_cast<std::int64_t>(__sanitizer_get_allocated_size(at));
        });
    (void)once;
#endif
  }
  static void start() { most = held.load(); }
};

std::string keep(const std::vector<std::uint8_t>& input) {
  const auto* test = testing::UnitTest::GetInstance()->current_test_info();
  std::string path =
      std::string(BUILD_DIR) + "/damaged-" + test->test_suite_name() + "." + test->name() + ".bin";
  std::ofstream(path, std::ios::binary)
      .write(reinterpret_cast<const char*>(input.data()), static_cast<std::streamsize>(input.size()));
  return path;
}

}  // namespace

Fuzz::Fuzz(std::vector<Bytes> good) : good_(std::move(good)) {}

Fuzz::Fuzz(std::initializer_list<std::string_view> good) {
  for (auto text : good) good_.emplace_back(text.begin(), text.end());
}

double Fuzz::worked() {
  timespec time{};
  ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

void Fuzz::run(const std::function<void(Input)>& read) {
  for (const auto& input : good_) {
    ASSERT_NO_THROW(read(input)) << "a good input must be taken";
  }
  Memory::watch();
  for (int i = 0; i < inputs_; ++i) {
    Bytes input = damaged();
    double start = worked();
    // Read after `damaged`, so that the input's own bytes don't count against the reader.
    std::int64_t before = Memory::held;
    Memory::start();
    std::string wrong;
    try {
      read(input);
    } catch (const platform::Error&) {
    } catch (const std::exception& error) {
      wrong = std::string("threw ") + error.what();
    }
    // The peak counts, not what is left: a reader that takes 100 MB and frees it again still
    // exceeds the default of 64 MB.
    if (Memory::most - before > static_cast<std::int64_t>(memory_)) {
      wrong = "took " + std::to_string(Memory::most - before) + " bytes of memory";
    }
    if (worked() - start > 5) wrong = "took seconds";
    // The message is only built on failure, so `keep` writes no file for inputs that pass.
    ASSERT_EQ(wrong, "") << "input " << i << " is in " << keep(input);
  }
}

// One input in three gets 1 to 6 faults, the others exactly one. The repair comes last, because a
// later fault would spoil the checksum again.
Fuzz::Bytes Fuzz::damaged() {
  Bytes bytes = good_[below(good_.size())];
  // Most inputs get only one fault, at a random place. With many faults, the reader would nearly always stop
  // near the start of the input.
  for (std::size_t faults = 1 + (below(3) == 0 ? below(6) : 0); faults > 0; --faults) damage(bytes);
  if (mend_) mend_(bytes);
  return bytes;
}

void Fuzz::damage(Bytes& bytes) {
  static constexpr std::uint32_t EDGES[] = {
      0,      1,       0x7F,       0x80,       0xFF,       0x100,      0x7FFF,     0x8000,
      0xFFFF, 0x10000, 0x1FFFFFFF, 0x20000000, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFE, 0xFFFFFFFF};
  static constexpr std::string_view WORDS[] = {"-1",  "0",   "99999999999", "1e308",    "-1e308",
                                               "nan", "inf", "1e-320",      "\"",       "<",
                                               "</",  ">",   "&#0;",        "\xFF\xFE", "\xF4\x90"};
  // An earlier fault may have left no bytes. Then `at`, `room` and `length` are 0 and `here` is
  // the end, which must not be dereferenced; hence the checks of `room` and `size` below.
  std::size_t at = below(bytes.size());
  std::size_t room = bytes.size() - at;
  auto here = bytes.begin() + static_cast<std::ptrdiff_t>(at);
  // Three times in four 1 to 8 bytes, otherwise 1 to 200, but never past the end.
  std::size_t length = std::min(room, 1 + below(below(4) ? 8 : 200));
  auto end = here + static_cast<std::ptrdiff_t>(length);
  switch (below(10)) {
    case 0:  // cut off
      bytes.resize(at);
      break;
    case 1:  // a piece is removed
      bytes.erase(here, end);
      break;
    case 2: {  // a piece is repeated
      Bytes piece(here, end);
      bytes.insert(here, piece.begin(), piece.end());
      break;
    }
    case 3: {  // a piece is overwritten with a piece of one of the good inputs
      const Bytes& other = good_[below(good_.size())];
      std::size_t from = below(other.size());
      std::size_t count = std::min({length, other.size() - from, room});
      std::copy_n(other.begin() + static_cast<std::ptrdiff_t>(from), count, here);
      break;
    }
    case 4: {  // a number is overwritten with an extreme one, in either byte order
      std::uint32_t edge = EDGES[below(std::size(EDGES))];
      if (below(2)) edge = __builtin_bswap32(edge);
      // 1, 2 or 4 bytes, or fewer at the end. On a little-endian machine, 0x7FFFFFFF with size 2
      // writes FF FF, or 7F FF if swapped.
      std::size_t size = std::min(room, std::size_t(1) << below(3));
      if (size) std::memcpy(&*here, &edge, size);
      break;
    }
    case 5: {  // a text such as "99999999999" or "</" is inserted into the input
      auto word = WORDS[below(std::size(WORDS))];
      if (below(2)) bytes.erase(here, end);
      // The `erase` made `here` invalid, so the place is found again from its index.
      auto place = bytes.begin() + static_cast<std::ptrdiff_t>(std::min(at, bytes.size()));
      bytes.insert(place, word.begin(), word.end());
      break;
    }
    case 6:
      if (room) *here = static_cast<std::uint8_t>(random_());
      break;
    case 7:
      if (room) *here = static_cast<std::uint8_t>(*here + (below(2) ? 1 : -1));
      break;
    default:
      if (room) *here ^= static_cast<std::uint8_t>(1 << below(8));
  }
}
