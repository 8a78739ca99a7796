/*
 * Runs particle systems on a stepped clock and checks when they emit, when they report completion
 * and where a particle is drawn. A helper builds each system from a few XML members, puts it on
 * the stage and into the juggler, and counts its completion events. Expected numbers follow from
 * the rate, which is the maximum number of particles divided by the lifespan.
 */
#include "platform/particles/particle_system.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"
#include "support/display.h"

using namespace platform;

namespace {

class ParticlesTest : public Display {
 protected:
  Ref<ParticleSystem> make(const std::string& members) {
    auto dot = Texture::fromBitmap("dot", std::make_shared<Bitmap>(4, 4, false, 0xFFFFFFFF));
    auto system = std::make_shared<ParticleSystem>("<particles " + members + "/>", dot);
    system->completed().listen({system.get(), [this] { ++completed; }});
    add(system);
    juggler().add(*system);
    return system;
  }
  int completed = 0;
};

TEST_F(ParticlesTest, CompletesOnceEmissionIsOverAndTheLastIsGone) {
  auto system = make(R"(maxNumParticles="20" lifespan="1" speed="10" startSize="4" endSize="4")");
  step(1);
  EXPECT_EQ(completed, 0) << "an idle system says nothing";
  system->start(0.5);
  // 20 particles with a lifespan of 1 s make 20 a second, so about 8 after 0.4 s.
  step(0.4);
  EXPECT_NEAR(system->numParticles(), 8, 1);
  // At 1.3 s emission has been over since 0.5 s, but the last particles, born just before that,
  // live until about 1.5 s.
  step(0.9);
  EXPECT_FALSE(system->isEmitting());
  EXPECT_GT(system->numParticles(), 0);
  EXPECT_EQ(completed, 0);
  step(0.3);
  EXPECT_EQ(system->numParticles(), 0);
  EXPECT_EQ(completed, 1);
  step(1);
  EXPECT_EQ(completed, 1);

  system->start();
  step(3);
  // Without a duration emission goes on, and births and deaths balance at the maximum.
  EXPECT_NEAR(system->numParticles(), 20, 1);
  system->stop(true);
  step();
  EXPECT_EQ(completed, 2) << "cleared ones are gone as well";
  system->start();
  step(0.5);
  system->restore();
  step(2);
  EXPECT_EQ(completed, 2) << "who restores it does not wait for it";
}

TEST_F(ParticlesTest, AListenerMayStartItAgain) {
  auto system = make(R"(maxNumParticles="20" lifespan="0.1" startSize="4")");
  system->completed().listen({system.get(), [&] {
                                // The listener from make() runs first, so this one reads 1, 2 and
                                // 3 and starts two more runs. In the reverse order it would read
                                // 0, 1 and 2 and start a fourth.
                                if (completed < 3) system->start(0.1);
                              }});
  system->start(0.1);
  step(2);
  EXPECT_EQ(completed, 3);
}

TEST_F(ParticlesTest, FliesShrinksAndFadesAsItsFileSays) {
  auto system =
      make(R"(maxNumParticles="1" lifespan="1" speed="100" emitAngle="90" gravityX="200" startSize="20"
      endSize="20" startColor="#FF0000FF" endColor="#0000FFFF")");
  system->x(200);
  system->emitterY = 50;
  system->start(1);
  step(1);    // the first particle appears after a whole interval
  step(0.5);  // half of the particle's life passes
  ASSERT_EQ(system->numParticles(), 1);
  EXPECT_COLOR(0x000000, pixel(200, 50));
  // In half a second a speed of 100 at 90 degrees moves it 50 down, from 50 to 100, and gravity
  // moves it 25 to the right. Red and blue are both at half strength by then.
  std::uint32_t middle = pixel(200 + 0.5 * 200 * 0.25, 100);
  EXPECT_NEAR(middle >> 16, 128, 8);
  EXPECT_NEAR(middle & 0xFF, 128, 8);
  system->values.speed = 0;
  system->restore();
  EXPECT_EQ(system->values.speed, 100);
  EXPECT_EQ(system->emitterY, 0);
}

}  // namespace
