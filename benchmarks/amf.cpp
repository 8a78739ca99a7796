#include <cstdio>

#include "benchmarks/figure.h"
#include "engine/data/dto.h"
#include "engine/remoting/data_handler.h"

namespace {

using namespace engine;

/// A typical small object in the server's answers. The benchmark encodes and decodes a list of these.
struct Prize : RequestReplyDto {
  std::int32_t player = 0;
  std::string name;
  std::string game;
  std::int32_t coins = 0;
  bool jackpot = false;
  double time = 0;

  void fields(Fields& f) override {
    f.int32("player", player);
    f.text("name", name);
    f.text("game", game);
    f.int32("coins", coins);
    f.boolean("jackpot", jackpot);
    f.float64("time", time);
  }
};

/// Measures how long it takes to encode and to decode a server's answer.
void measure() {
  constexpr int OBJECTS = 10'000;
  AmfAliases::ME->add<DtoList>("x");
  AmfAliases::ME->add<Prize>("prize");
  std::vector<Ref<Dto>> prizes;
  for (int i = 0; i < OBJECTS; ++i) {
    auto prize = std::make_shared<Prize>();
    prize->player = i;
    prize->name = "Player number " + std::to_string(i % 100);
    prize->game = "game" + std::to_string(i % 7);
    prize->coins = i * 50;
    prize->time = 1.7e12 + i;
    prizes.push_back(prize);
  }
  std::vector<std::uint8_t> bytes;
  std::vector<double> encode, decode;
  for (int run = 0; run < 100; ++run) {
    encode.push_back(coreMilliseconds([&] {
      AmfOutput output;
      Fields(output).objects("prizes", prizes);
      bytes = output.take();
    }));
    std::vector<Ref<Dto>> back;
    decode.push_back(coreMilliseconds([&] {
      AmfInput input(bytes);
      Fields(input).objects("prizes", back);
    }));
    if (back.size() != prizes.size()) std::abort();
  }
  // The size of the encoded objects in KB. Divided by the time in milliseconds, it gives the speed in MB per
  // second.
  double size = static_cast<double>(bytes.size()) / 1000;
  std::printf("amf %d objects encode %.0f MB/s decode %.0f MB/s\n", OBJECTS, size / median(encode),
              size / median(decode));
}

Figure amf("amf", measure);

}  // namespace
