#include "platform/device/dialogs.h"
#include "platform/scene/leaves.h"
#include "support/display.h"
#include "support/fonts.h"

using namespace platform;

namespace {

struct DialogTest : Phone {
  DialogTest() { registerTestFonts(); }
  Object owner;
  std::string heard;
  Callback<bool> answer{&owner, [this](bool yes) { heard += yes ? "yes " : "no "; }};
};

TEST_F(DialogTest, AnswersToTapsAlsoWithPointerInputOff) {
  App::ME->pointerInput(false);
  Dialogs::ME->nativeYesNoPopup("Leave the game?",
                                "Your round goes on without you, and what it wins is yours.", "Leave", "Stay",
                                answer);
  step(0.3);
  picture("dialog");
  EXPECT_COLOR(0xFFFFFF, pixel(384, 410));
  tap(100, 100);
  step();
  EXPECT_EQ(heard, "") << "beside the card";
  tap(510, 590);
  step();
  EXPECT_EQ(heard, "yes ");
  EXPECT_COLOR(0x000000, pixel(384, 410));
}

TEST_F(DialogTest, TheBackKeyIsNoAndReachesNobodyElse) {
  int keys = 0;
  App::ME->keyDown.listen({&owner, [&keys] { ++keys; }});
  Dialogs::ME->nativeYesNoPopup("One", "", "Yes", "No", answer);
  Dialogs::ME->nativeOKPopup("", "Two, with a text that is a little longer than the first one.", "OK",
                             {&owner, [this] { heard += "ok "; }});
  step();
  key(App::BACK);
  step();
  EXPECT_EQ(heard, "no ");
  key(13);
  step();
  EXPECT_EQ(heard, "no ");
  picture("dialog-ok");
  key(App::BACK);
  step();
  EXPECT_EQ(heard, "no ok ");
  EXPECT_EQ(keys, 0);
  key(13);
  EXPECT_EQ(keys, 1);
}

TEST_F(DialogTest, LongTextsAndManyButtonsStayOnTheScreen) {
  std::string body;
  for (int i = 0; i < 60; ++i) body += "All of this has to be read before anybody plays. ";
  Dialogs::ME->show({"A title that is far too long for one line of a dialog",
                     body,
                     {"Rate it now", "Later", "Never"},
                     1,
                     {}});
  step(0.3);
  picture("dialog-long");
  EXPECT_FALSE(near(0xFFFFFF, pixel(384, 5), 60));
  EXPECT_FALSE(near(0xFFFFFF, pixel(384, 1018), 60));
}

}  // namespace
