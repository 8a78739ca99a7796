#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

/// Values set by the server, in the order of the message. Each row begins with the first protocol version in
/// which the server sends the value. Then come the value's type, name and default.
///
/// `…ExtraMultiple` is a factor for the price of an extra ball in coins, `…SuperExtraMultiple` for the price
/// of a super extra ball in cash. `…Float` steers the rounds of a room: below 0 there are more losing rounds,
/// above 0 more winning ones. The server does not send the first number of `…Floats`, so that number keeps
/// its default.
#define VARLO_TUNING(ITEM)                                                                               \
  ITEM(21, double, cortunaExtraMultiple, 1.165)                                                          \
  ITEM(21, double, cortunaSuperExtraMultiple, 1.08)                                                      \
  ITEM(21, double, cortunaFloat, 0.4)                                                                    \
  ITEM(21, Texts, cortunaFreeExtraProbs, "1", "1", "1", "2", "2", "3")                                   \
  ITEM(21, double, dessikFloat, -0.18)                                                                   \
  ITEM(21, std::int32_t, dessikPuzzleBonusJuice, 570)                                                    \
  ITEM(21, std::uint32_t, minBlockingDispatchTime, 2000)                                                 \
  ITEM(21, double, quenzoExtraMultiple, 1.3)                                                             \
  ITEM(21, double, quenzoFloat, -0.25)                                                                   \
  ITEM(21, Texts, quenzoFreeExtraProbs, "1", "1", "1", "1", "1", "1", "1", "1", "1", "1", "1", "1", "1", \
       "2")                                                                                              \
  ITEM(21, Texts, quenzoBonusJuices, "110", "230", "300", "370", "520")                                  \
  ITEM(21, double, halvukExtraMultiple, 1.165)                                                           \
  ITEM(21, double, halvukSuperExtraMultiple, 1.16)                                                       \
  ITEM(21, double, halvukFloat, 0.27)                                                                    \
  ITEM(21, Texts, halvukFreeExtraProbs, "1", "1", "1", "2")                                              \
  ITEM(21, double, bresmoExtraMultiple, 1.17)                                                            \
  ITEM(21, double, bresmoSuperExtraMultiple, 1.51)                                                       \
  ITEM(21, double, bresmoFloat, 0.22)                                                                    \
  ITEM(21, double, zaviExtraMultiple, 1.245)                                                             \
  ITEM(21, double, zaviSuperExtraMultiple, 1.27)                                                         \
  ITEM(21, double, zaviFloat, -0.36)                                                                     \
  ITEM(21, double, wemdoExtraMultiple, 1.24)                                                             \
  ITEM(21, double, wemdoSuperExtraMultiple, 1.067)                                                       \
  ITEM(21, double, wemdoFloat, 0)                                                                        \
  ITEM(21, double, fruloExtraMultiple, 1.175)                                                            \
  ITEM(21, double, fruloSuperExtraMultiple, 1.12)                                                        \
  ITEM(21, double, fruloFloat, 0.13)                                                                     \
  ITEM(21, double, lostrelExtraMultiple, 1.142)                                                          \
  ITEM(21, double, lostrelSuperExtraMultiple, 1.075)                                                     \
  ITEM(21, double, lostrelFloat, 0.15)                                                                   \
  ITEM(21, double, cazrinExtraMultiple, 1.03)                                                            \
  ITEM(21, double, cazrinSuperExtraMultiple, 1.27)                                                       \
  ITEM(21, double, cazrinFloat, 0.2)                                                                     \
  ITEM(21, Texts, cazrinFreeExtraProbs, "1", "1", "2")                                                   \
  ITEM(21, double, derravinExtraMultiple, 1.06)                                                          \
  ITEM(21, double, derravinSuperExtraMultiple, 1.09)                                                     \
  ITEM(21, double, derravinFloat, -0.17)                                                                 \
  ITEM(21, double, hulmoExtraMultiple, 1.04)                                                             \
  ITEM(21, double, hulmoSuperExtraMultiple, 1.01)                                                        \
  ITEM(21, Reals, hulmoFloats, 0, -0.1, -0.1, -0.1)                                                      \
  ITEM(21, double, omatraSuperExtraMultiple, 1.1)                                                        \
  ITEM(21, double, omatraFloat, 0)                                                                       \
  ITEM(21, double, vorlipExtraMultiple, 1.15)                                                            \
  ITEM(21, double, vorlipSuperExtraMultiple, 1.1)                                                        \
  ITEM(21, double, vorlipFloat, 0)                                                                       \
  ITEM(21, double, ruvaltExtraMultiple, 1.04)                                                            \
  ITEM(21, double, ruvaltSuperExtraMultiple, 1.01)                                                       \
  ITEM(21, double, ruvaltFloat, 0)                                                                       \
  ITEM(21, double, estovaExtraMultiple, 1.04)                                                            \
  ITEM(21, double, estovaSuperExtraMultiple, 1.01)                                                       \
  ITEM(21, double, estovaFloat, 0)                                                                       \
  ITEM(23, double, houseFloat, 0)                                                                        \
  ITEM(23, double, bossaFloat, 0.225)                                                                    \
  ITEM(23, double, bossaExtraMultiple, 1.225)                                                            \
  ITEM(23, double, bossaSuperExtraMultiple, 1.255)                                                       \
  ITEM(23, Texts, bossaFreeExtraProbs, "1", "1", "1", "1", "1", "2")                                     \
  ITEM(23, double, shangFloat, 0)                                                                        \
  ITEM(23, double, wildFloat, 0)                                                                         \
  ITEM(23, double, fiestaFloat, 0)                                                                       \
  ITEM(23, double, carnivalFloat, 0)                                                                     \
  ITEM(23, double, dazzleFloat, 0)                                                                       \
  ITEM(23, double, karaokeFloat, 0)                                                                      \
  ITEM(23, Reals, vegasFloats, 0, 0, 0, 0, 0, 0, 0, 0, 0)                                                \
  ITEM(23, Reals, pokerFloats, 0, 0, 0, 0)                                                               \
  ITEM(25, double, pirrakExtraMultiple, 1.04)                                                            \
  ITEM(25, double, pirrakSuperExtraMultiple, 1.01)                                                       \
  ITEM(25, double, pirrakFloat, 0)                                                                       \
  ITEM(25, double, dunvelExtraMultiple, 1.04)                                                            \
  ITEM(25, double, dunvelSuperExtraMultiple, 1.01)                                                       \
  ITEM(25, double, dunvelFloat, 0)                                                                       \
  ITEM(25, double, seravoExtraMultiple, 1.04)                                                            \
  ITEM(25, double, seravoSuperExtraMultiple, 1.01)                                                       \
  ITEM(25, double, seravoFloat, 0)                                                                       \
  ITEM(24, double, kolmetExtraMultiple, 1.04)                                                            \
  ITEM(24, double, kolmetSuperExtraMultiple, 1.01)                                                       \
  ITEM(24, double, kolmetFloat, 0)                                                                       \
  ITEM(25, double, brivanaExtraMultiple, 1.04)                                                           \
  ITEM(25, double, brivanaSuperExtraMultiple, 1.01)                                                      \
  ITEM(25, double, brivanaFloat, 0)

/// Settings of the rooms, sent by the server. For example, `VarloControlInfo::ME().zaviFloat` changes how
/// often players win in Zavi.
class VarloControlInfo : public ReplyDto, public Validatable {
 public:
  /// Returns the current settings of the rooms, such as how often players win. These are defaults until the
  /// server has sent its own.
  static const VarloControlInfo& ME();

  std::int32_t seed = 7;
  /// A value above 0 lets the player win more often, a value below 0 less often. At higher stakes it is
  /// closer to 0.
  double elasticity() const;
  void elasticity(double raw) { elasticity_ = raw; }
  /// Call this when the player has changed the stake. `stake` is its position among the room's stakes, from 1
  /// for the lowest.
  static void unitaryStake(int stake);

  using Reals = std::vector<double>;
  using Texts = std::vector<std::string>;
#define ITEM(version, type, name, ...) type name{__VA_ARGS__};
  VARLO_TUNING(ITEM)
#undef ITEM
  Texts wemdoFreeExtraProbs{"1", "1", "1", "1", "1", "1", "1", "1", "2", "3"};  ///< not sent

  bool validate() const override { return seed < 1000 && elasticity_ > -1 && elasticity_ < 1; }
  void fields(Fields& f) override;
  std::string toString() override;

 protected:
  /// Joins the texts of any list into one text, with commas between them.
  static std::string arrayToString(const Texts& list);

 private:
  double felasticity_ = std::numeric_limits<double>::quiet_NaN();  ///< sent by the server
  double elasticity_ = 0;
  int unitaryStake_ = 1;
};
using ControlInfo = VarloControlInfo;

/// Handles the server's message with the rooms' settings, which are used from now on. The message also
/// contains a seed, which is used for random picks from lists.
class ControlInfoCommand : public Object {
 public:
  static inline Singleton<ControlInfoCommand> ME;
  void execute(const Ref<VarloControlInfo>& received);
};

}  // namespace varlo
