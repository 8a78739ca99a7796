/*
 * Keeps one set of tuning values in force for the whole program. A received set replaces it as a
 * whole, and `ME()` returns the current one. `fields` transfers a set value by value, with the
 * `item` overload that fits the type.
 */
#include "varlo/games/control_info.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"

namespace varlo {

namespace {

// Begins with a default set, so `ME()` has one to return before any has been received.
struct InForce : Object {
  static inline Singleton<InForce> ME;
  Ref<VarloControlInfo> info = make<VarloControlInfo>();
};

void item(Fields& f, const char* name, double& value) { f.float32(name, value); }
void item(Fields& f, const char* name, std::int32_t& value) { f.int32(name, value); }
void item(Fields& f, const char* name, std::uint32_t& value) { f.uint32(name, value); }

// The first element is skipped and keeps its value. The size that the list already has decides how
// many values are transferred.
void item(Fields& f, const char* name, VarloControlInfo::Reals& list) {
  for (std::size_t i = 1; i < list.size(); ++i) f.float32(name, list[i]);
}

/// Reads or writes a list as a text with commas.
void item(Fields& f, const char* name, VarloControlInfo::Texts& list) {
  Value value;
  f.value(name, value);
  list = StringUtils::split(value.toText());
}

}  // namespace

const VarloControlInfo& VarloControlInfo::ME() { return *InForce::ME->info; }

void ControlInfoCommand::execute(const Ref<VarloControlInfo>& received) {
  InForce::ME->info = received;
  Statics::SEED = received->seed;
}

// A stake of 1 changes nothing, because its logarithm is 0; a stake of 10 divides by about 3.3.
// The setter's lower limit keeps the divisor from falling below 1.
double VarloControlInfo::elasticity() const { return elasticity_ / (1 + std::log(unitaryStake_)); }
void VarloControlInfo::unitaryStake(int stake) {
  InForce::ME->info->unitaryStake_ = std::clamp(stake, 1, 10);
}

void VarloControlInfo::fields(Fields& f) {
  f.float32("felasticity", felasticity_);
  f.float32("elasticity", elasticity_);
  f.int32("seed", seed);
  int version = VersionTag::ME->version();
// Entries newer than the version in use are skipped and keep their values.
#define ITEM(since, type, name, ...) \
  if (version >= since) item(f, #name, name);
  VARLO_TUNING(ITEM)
#undef ITEM
  // `vegasFloats` sets how often players win at each slot machine. The server sends no value for the newest
  // machines, so they get the value of an older one.
  if (version >= VersionTag::VERSION_23) vegasFloats.resize(14, vegasFloats[5]);
}

std::string VarloControlInfo::arrayToString(const Texts& list) {
  // Comparing addresses finds the first entry even when texts repeat.
  std::string text;
  for (const auto& entry : list) text += (&entry == list.data() ? "" : ",") + entry;
  return text;
}

std::string VarloControlInfo::toString() {
  char text[64];
  std::snprintf(text, sizeof text, "VarloControlInfo[%.3f]", elasticity());
  return text;
}

}  // namespace varlo
