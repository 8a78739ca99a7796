// The video-bingo room. Its rounds are computed on the device; the host only tunes them.
#include <random>

#include "host/features/features.h"

namespace host {

namespace {

/// The other rooms keep still.
void steer(Message& rooms) {
  rooms["seed"] = static_cast<int>(std::random_device()() % 1000);
  rooms["minBlockingDispatchTime"] = 2000;
  rooms["zaviExtraMultiple"] = 1.1;
  rooms["zaviSuperExtraMultiple"] = 1.27;
  rooms["zaviFloat"] = -0.36;
}

}  // namespace

void speakZavi(Vocabulary& words) {
  words.add("ci",
            "felasticity:float elasticity:float seed:int cortunaExtraMultiple:float "
            "cortunaSuperExtraMultiple:float cortunaFloat:float cortunaFreeExtraProbs dessikFloat:float "
            "dessikPuzzleBonusJuice:int minBlockingDispatchTime:uint quenzoExtraMultiple:float "
            "quenzoFloat:float quenzoFreeExtraProbs quenzoBonusJuices halvukExtraMultiple:float "
            "halvukSuperExtraMultiple:float halvukFloat:float halvukFreeExtraProbs "
            "bresmoExtraMultiple:float bresmoSuperExtraMultiple:float bresmoFloat:float "
            "zaviExtraMultiple:float zaviSuperExtraMultiple:float zaviFloat:float "
            "wemdoExtraMultiple:float wemdoSuperExtraMultiple:float wemdoFloat:float "
            "fruloExtraMultiple:float fruloSuperExtraMultiple:float fruloFloat:float "
            "lostrelExtraMultiple:float lostrelSuperExtraMultiple:float lostrelFloat:float "
            "cazrinExtraMultiple:float cazrinSuperExtraMultiple:float cazrinFloat:float "
            "cazrinFreeExtraProbs derravinExtraMultiple:float derravinSuperExtraMultiple:float "
            "derravinFloat:float hulmoExtraMultiple:float hulmoSuperExtraMultiple:float "
            "hulmoFloats1:float hulmoFloats2:float hulmoFloats3:float omatraSuperExtraMultiple:float "
            "omatraFloat:float vorlipExtraMultiple:float vorlipSuperExtraMultiple:float "
            "vorlipFloat:float ruvaltExtraMultiple:float ruvaltSuperExtraMultiple:float "
            "ruvaltFloat:float estovaExtraMultiple:float estovaSuperExtraMultiple:float "
            "estovaFloat:float");
}

void serveZavi(Desk& desk) {
  desk.onHello([](const Visit&, Reply& reply) { steer(reply.add("ci")); });
}

}  // namespace host
