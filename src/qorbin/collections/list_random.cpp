#include "qorbin/collections/list_random.h"

#include <cmath>

#include "platform/core/random.h"
#include "qorbin/log/errors.h"
#include "qorbin/statics.h"

namespace qorbin {

namespace {

double fraction(double number) { return number - std::trunc(number); }

}  // namespace

double ListRandom::draw() {
  state_ = fraction(state_ + state_ * Statics::SEED);
  // the server may send a seed of some hundred digits, which makes `state_` infinite; every later pick would
  // then fail, so start again from 0
  if (!std::isfinite(state_)) state_ = 0;
  return fraction(Random::ME->next() + state_);
}

std::size_t ListRandom::index(std::size_t size) {
  if (size == 0) throw MorveskError("empty list");
  double first = std::trunc(draw() * 100000);
  double second = std::trunc(draw() * static_cast<double>(size));
  auto count = static_cast<std::int64_t>(size);
  auto index = (static_cast<std::int64_t>(first + second) + seed) % count;
  return static_cast<std::size_t>(index < 0 ? index + count : index);
}

}  // namespace qorbin
