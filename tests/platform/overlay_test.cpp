/*
 * Drives dialogs and text fields through a simulated phone: taps, keys and a stepped clock go in,
 * and recorded callbacks, focus and pixels come out. The fixtures collect events as words in one
 * string, so a single comparison shows both which events came and in what order. Much of the
 * dialog half is about time: a press soon after a dialog opens, or soon after the press before it,
 * must not count as an answer. The text half follows focus, which decides whether keys edit a
 * field or go on to the game.
 */
#include "platform/device/dialogs.h"
#include "platform/overlay/text_input.h"
#include "platform/scene/leaves.h"
#include "support/display.h"
#include "support/fonts.h"

using namespace platform;

namespace {

struct DialogTest : Phone {
  explicit DialogTest(const Screen& screen = {}) : Phone(screen) { registerTestFonts(); }

  /// Presses at many places of the screen, each of which opens a question, and goes on pressing there.
  void pressTwiceEverywhere() {
    std::string text = "It is gone then, and nobody can bring it back. ", all;
    for (int i = 0; i < 30; ++i) all += text;
    // Titles, bodies and button counts differ so that the buttons land in different places and the
    // same press points meet several layouts.
    const Dialog questions[] = {
        {"", "Exit?", {"Yes", "No"}},
        {"Buy the pack?", text, {"Buy", "Cancel"}},
        {"Your account will be replaced for good", all, {"Replace", "Cancel"}},
        {"Do you like it?", text, {"Rate it now", "Later", "Never"}},
        {"A title that is too long for one line of it", all, {"Yes", "Later", "Never"}}};
    double width = App::ME->screen().width, height = App::ME->screen().height;
    for (const auto& question : questions) {
      // y takes 25 values from 0.005 to 0.965. With three columns and five questions that makes
      // 375 openings.
      for (double y = 0.005; y < 1; y += 0.04) {
        for (double x : {0.12, 0.2, 0.65}) {
          // Two quiet seconds separate this place from the presses at the last one. The tap then
          // comes right before the dialog, like a press that was meant for the game.
          clock().pass(2);
          Point at{x * width, y * height};
          tap(at.x, at.y);
          Dialogs::ME->show(question);
          // The cast is unchecked and relies on the tree that a dialog builds: the first child of
          // the layer is the open dialog, and the second child of that is its card.
          auto& view = static_cast<Container&>(*App::ME->overlay(OverlayLevel::DIALOGS).getChildAt(0));
          Rectangle card = view.getChildAt(1)->bounds(App::ME->overlay());
          EXPECT_GE(card.y, 0);
          EXPECT_LE(card.y + card.height, height);
          // The pause grows with the offset: 0.1, 0.3, 0.3, 0.5 and 0.5 s, so the last press falls
          // 1.7 s after the opening. The offsets reach 2 % of the screen width up and down.
          for (double tremble : {0.0, 0.01, -0.01, 0.02, -0.02}) {
            clock().pass(0.1 + 20 * std::abs(tremble));
            tap(at.x, at.y + tremble * width);
          }
          // ASSERT returns from this function, so the first question that gets answered ends the
          // whole sweep.
          ASSERT_TRUE(Dialogs::ME->current()) << question.title << " at " << at.x << "," << at.y;
          // Takes the question away without an answer, so that the next place starts with its own
          // dialog as the first child.
          Dialogs::ME->withdraw();
        }
      }
    }
  }

  Object owner;
  std::string heard;
  // Appends instead of assigning, so an answer that is given twice shows up as "yes yes ".
  Callback<bool> answer{&owner, [this](bool yes) { heard += yes ? "yes " : "no "; }};
};

TEST_F(DialogTest, AnswersToTapsAlsoWithPointerInputOff) {
  App::ME->pointerInput(false);
  Dialogs::ME->nativeYesNoPopup("Leave the game?",
                                "Your round goes on without you, and what it wins is yours.", "Leave", "Stay",
                                answer);
  step(0.2);
  picture("dialog");
  EXPECT_COLOR(0xFFFFFF, pixel(384, 410));
  // Hits the same spot as the later tap that gives "yes ". At 0.2 s after the opening it is still
  // too early.
  tap(510, 590);
  step(0.1);
  EXPECT_EQ(heard, "") << "a press for what the dialog has just covered";
  tap(100, 100);
  step();
  EXPECT_EQ(heard, "") << "beside the card";
  tap(510, 590);
  step();
  EXPECT_EQ(heard, "yes ");
  // The point was white while the card covered it. Black proves that the card is gone from the
  // picture too.
  EXPECT_COLOR(0x000000, pixel(384, 410));
}

TEST_F(DialogTest, TheBackKeyIsNoAndReachesNobodyElse) {
  int keys = 0;
  App::ME->keyDown.listen({&owner, [this, &keys] {
                             // The dialog opens from within the key's own event, so that key must
                             // not answer it. The counter keeps later keys from opening another
                             // one.
                             if (++keys == 1) Dialogs::ME->nativeYesNoPopup("One", "", "Yes", "No", answer);
                           }});
  key(13);
  // Waits behind "One", which is still open, and appears when that is answered.
  Dialogs::ME->nativeOKPopup("", "Two, with a text that is a little longer than the first one.", "OK",
                             {&owner, [this] { heard += "ok "; }});
  step(0.2);
  key(App::BACK);
  step(0.15);
  EXPECT_EQ(heard, "") << "nobody can have read it";
  // This press, 0.35 s after the opening, counts, while the one at 0.2 s did not.
  key(App::BACK);
  step();
  EXPECT_EQ(heard, "no ");
  // Counted from the first press, BACK comes at 0, 0.1 and 0.6 s and is ignored each time. The one
  // after the loop comes at 1.6 s, a full second after its predecessor, and is taken.
  for (double pause : {0.1, 0.5, 0.5}) {
    for (int code : {40, App::BACK}) key(code);
    step(pause);
    EXPECT_EQ(heard, "no ") << "the same key has opened the next one";
  }
  step(0.5);
  picture("dialog-ok");
  key(App::BACK);
  step();
  EXPECT_EQ(heard, "no ok ");
  // The count is still one from the key that opened "One": the dialogs kept the later keys to
  // themselves. Once both are closed, the next key gets through.
  EXPECT_EQ(keys, 1);
  key(13);
  EXPECT_EQ(keys, 2);
}

TEST_F(DialogTest, EnterAndSpacePressAButtonThatStandsAlone) {
  for (int code : {13, 108, 32}) {
    heard = "";
    Dialogs::ME->nativeYesNoPopup("One", "", "Yes", "No", answer);
    step(2);
    key(code);
    step();
    EXPECT_EQ(heard, "") << "he has to choose";
    Dialogs::ME->nativeOKPopup("", "Two", "OK", {&owner, [this] { heard += "ok "; }});
    // Answers "One" with no, which brings up "Two" with its single button.
    Dialogs::ME->back();
    step();
    // The third press comes about 1.6 s after "Two" appears, but what matters is the gap before
    // it: 0.5 s after the last press is too short and 0.6 s is enough.
    for (double pause : {0.5, 0.5, 0.6}) {
      EXPECT_EQ(heard, "no ") << "the same key may have been meant for the last one";
      step(pause);
      key(code);
      step();
    }
    EXPECT_EQ(heard, "no ok ");
  }
}

TEST_F(DialogTest, AHandThatTapsOnSinceBeforeTheStartAnswersNothing) {
  Dialogs::ME->show({.body = "Which one?",
                     .buttons = {"This", "That"},
                     .answer = {&owner, [this] { heard = "one"; }},
                     .forRestedHand = true});
  step();
  // Four taps 0.4 s apart are ignored although they go on for more than 1.6 s, so the waiting
  // starts anew with each of them. The fifth follows a gap of 0.8 s and answers.
  for (double pause : {0.4, 0.4, 0.4, 0.4, 0.8}) {
    EXPECT_EQ(heard, "");
    step(pause);
    tap(510, 560);
    step();
  }
  EXPECT_EQ(heard, "one");
}

TEST_F(DialogTest, NoAnswerAppearsUnderTheHand) { pressTwiceEverywhere(); }

struct TallDialogTest : DialogTest {
  TallDialogTest() : DialogTest({1080, 1920, 480}) {}
};
TEST_F(TallDialogTest, NoAnswerAppearsUnderTheHand) { pressTwiceEverywhere(); }

TEST_F(DialogTest, ANoticeGoesAwayForWhoeverTapsOn) {
  for (double pause : {0.2, 0.4, 0.8}) {
    tap(384, 560);
    Dialogs::ME->nativeOKPopup("", "The network is gone.", "OK");
    step(pause);
    // Unlike a question, a notice has to give way to steady tapping, within five taps at the
    // latest. At 0.2 s apart the fifth comes one second after the opening.
    for (int taps = 1; taps <= 5 && Dialogs::ME->current(); ++taps) {
      tap(384, 560);
      step(pause);
    }
    EXPECT_FALSE(Dialogs::ME->current()) << "every " << pause << " s";
    // Lets the last tap grow old, so that it has no effect on the next rhythm.
    step(2);
  }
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
  // Near the top and bottom edges the white of the card must not show, which means that it has not
  // grown past the screen.
  EXPECT_FALSE(near(0xFFFFFF, pixel(384, 5), 60));
  EXPECT_FALSE(near(0xFFFFFF, pixel(384, 1018), 60));
}

struct TextInputTest : Phone {
  TextInputTest() {
    registerTestFonts();
    input = addInput({100, 100, 300, 40});
    input->change.listen({&owner, [this] { heard += "change "; }});
    input->focusIn.listen({&owner, [this] { heard += "in "; }});
    input->focusOut.listen({&owner, [this] { heard += "out "; }});
  }
  Ref<TextInput> addInput(const Rectangle& place, bool multiline = false) {
    auto made = std::make_shared<TextInput>(multiline);
    made->color(0xFFFFFF);
    made->fontSize(24);
    made->viewPort(place);
    // The layer holds the field as well, so it lives on when a caller drops the returned
    // reference.
    App::ME->overlay(OverlayLevel::TEXT_INPUTS).addChild(made);
    return made;
  }
  void type(const std::string& text) { App::ME->typed({text, false}); }
  void keys(std::initializer_list<int> codes) {
    for (int code : codes) key(code);
  }
  Object owner;
  std::string heard;
  Ref<TextInput> input;
};

TEST_F(TextInputTest, TypingPassesTheFilterAndTheProgramDoesNot) {
  input->maxChars = 6;
  input->restrict = "0-9A-F-";
  // Text set by the program skips both the character filter and the limit of six, and sends no
  // change event.
  input->text("any text at all");
  EXPECT_EQ(heard, "");
  EXPECT_EQ(input->text(), "any text at all");
  input->text("");
  input->assignFocus();
  type("1xG2");
  // Of "1xG2" the filter left "12". Here the line break is dropped, and "-AF7" fills the six
  // places, so 8 and 9 are lost.
  type("-\nAF789");
  EXPECT_EQ(input->text(), "12-AF7");
  type("1");
  // One change for each piece of text that added something, not for each character. The last "1"
  // found no room and sent none.
  EXPECT_EQ(heard, "in change change ");
  input->restrict = "";
  input->text("1234");
  type("\U0001F600\U0001F600");
  // Four digits and one emoji make a length of five, but for the limit they count 4 + 2 = 6, so
  // the second emoji is refused.
  EXPECT_EQ(input->textLength(), 5U) << "such a character counts twice";
  input->text("");
  type(std::string(1'000'000, '7'));  // takes minutes if each character costs a look at all others
  EXPECT_EQ(input->text(), "777777");
}

TEST_F(TextInputTest, EditsWithTheKeys) {
  input->text("Você ganhou");
  input->assignFocus();
  input->caretToEnd();
  // Takes off the final u, goes two to the left, deletes the h, jumps to the start and deletes the
  // V.
  keys({8, 37, 37, 46, 36, 46});
  EXPECT_EQ(input->text(), "ocê gano");
  App::ME->key(16, true);
  // With shift held this selects "ocê", three characters although ê takes two bytes in UTF-8.
  // Typing V then replaces them.
  keys({39, 39, 39});
  App::ME->key(16, false);
  type("V");
  EXPECT_EQ(input->text(), "V gano");
  App::ME->key(17, true);
  // Selects everything, cuts it and pastes it twice.
  keys({'A', 'X', 'V', 'V'});
  App::ME->key(17, false);
  EXPECT_EQ(input->text(), "V ganoV gano");
}

TEST_F(TextInputTest, KeysReachTheGameOnlyWithoutFocus) {
  int game = 0;
  App::ME->overlay().keys.listen({&owner, [&game] { ++game; }});
  App::ME->keyDown.listen({&owner, [&game] { ++game; }});
  tap(200, 120);
  EXPECT_TRUE(input->hasFocus());
  keys({32, 37});
  EXPECT_EQ(game, 0);
  key(13);
  EXPECT_FALSE(input->hasFocus());
  key(32);
  // Both listeners add to the same counter, so three is their sum for Enter, which ended the
  // focus, and the space after it.
  EXPECT_EQ(game, 3);
  tap(200, 120);
  tap(500, 500);
  EXPECT_EQ(heard, "in out in out ");
  tap(200, 120);
  input->visible(false);
  EXPECT_EQ(TextInput::focused(), nullptr);
}

TEST_F(TextInputTest, ASpaceOfATextClosesNoNotice) {
  input->assignFocus();
  Dialogs::ME->nativeOKPopup("", "The network is gone.", "OK");
  // Longer than the gap after which a lone button takes a key, so it is the focused field that
  // holds back the space. Enter works right after it, so that space must not restart the waiting.
  step(1);
  key(32);
  EXPECT_TRUE(Dialogs::ME->current());
  key(13);
  EXPECT_FALSE(Dialogs::ME->current());
}

TEST_F(TextInputTest, WhatIsGoneKeepsNoKeys) {
  int game = 0;
  App::ME->keyDown.listen({&owner, [&game] { ++game; }});
  input->assignFocus();
  input->dispose();
  EXPECT_EQ(TextInput::focused(), nullptr);
  key(32);
  EXPECT_EQ(game, 1);

  // The layer alone keeps this field, so it goes down with the application while it still has the
  // focus. Its clean-up must not create App::ME again.
  addInput({100, 100, 300, 40})->assignFocus();
  App::ME.reset();
  EXPECT_EQ(App::ME.peek(), nullptr) << "the end of the program opens no window";
}

TEST_F(TextInputTest, LongTextsMoveUnderTheCaret) {
  auto chat = addInput({100, 200, 300, 90}, true);
  chat->text("The first line\nthe second\nand so on until\nthere is no more room");
  chat->assignFocus();
  chat->caretToEnd();
  type("!");
  key(13);
  // The text has 63 characters. The "!" and the line break from Enter, which a multiline field
  // takes as text, make 65.
  EXPECT_EQ(chat->textLength(), 65U);
  key(38);
  App::ME->key(16, true);
  // From the start of the fourth line the selection goes up one line and then to its end, so it
  // spans just the line break between them.
  keys({38, 35});
  App::ME->key(16, false);
  step();
  picture("inputs-selected");
  // Moving without shift drops the selection. If it stayed, the "-" would replace the line break.
  keys({40, 36});
  type("-");
  EXPECT_EQ(chat->text(), "The first line\nthe second\nand so on until\n-there is no more room!\n");

  input->text("a text that is a good deal longer than its field");
  input->assignFocus();
  input->caretToEnd();
  step();
  // The field ends at x = 400. Three points are tried because a single one may fall into a gap
  // between letters.
  EXPECT_FALSE(near(0, pixel(390, 120), 60) && near(0, pixel(380, 120), 60) && near(0, pixel(370, 120), 60));
  picture("inputs");
}

}  // namespace
