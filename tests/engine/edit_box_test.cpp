/*
 * Plays a user at edit boxes: a simulated finger taps and types, textInput() supplies text that an
 * input method is still composing, and the boxes are asked for their text and focus. A tap or the
 * tab key moves the focus, and typed text goes to the box that has it. Being covered, detached or
 * disabled takes effect by the next frame, so the tests run one before they look.
 */
#include "engine/scene/edit_box.h"

#include <algorithm>

#include "engine/app/text_input.h"
#include "engine/app/touches.h"
#include "tests/support/headless.h"

namespace {
class EditBoxTest : public HeadlessTest {
 protected:
  EditBoxTest() {
    box->position(100, 100);
    box->onReturn([this] { log += "r"; });
    box->onBegan([this] { log += "b"; });
    scene().add(*box);
  }
  // Shared by all tests here. The limit of five characters is part of many expected texts, and the
  // log gets a b when input begins and an r for the return key.
  Ref<EditBox> box = make<EditBox>(EditBox::Options{.maxChars = 5});
  std::string log;
};

TEST_F(EditBoxTest, ATappedBoxTakesWhatIsTyped) {
  finger.type("lost");
  EXPECT_EQ(box->text(), "");
  finger.tap(*box);
  finger.type("你好");
  finger.pressKey("left");
  finger.type("a b");
  // Five characters but nine bytes; the box is now full, so the next word is dropped.
  EXPECT_EQ(box->text(), "你a b好");
  finger.type("more");
  EXPECT_EQ(box->text(), "你a b好") << "characters are counted, not bytes";
  finger.pressKey("end");
  finger.pressKey("backspace");
  EXPECT_EQ(box->text(), "你a b");
  finger.pressKey("home");
  finger.pressKey("delete");
  EXPECT_EQ(box->text(), "a b");
  finger.pressKey("return");
  box->text("code");
  EXPECT_EQ(log, "br") << "text set by code calls no handler";
}

TEST_F(EditBoxTest, ATapPutsTheCaretAtTheNearestLetter) {
  box->text("青云");
  Rect area = box->windowRect();
  // The rounds build on each other: each X stays, and the positions are shares of the box's width
  // and height. The third X fills the box.
  for (auto [x, y, text] : {std::tuple{0.05f, 0.5f, "X青云"}, {0.2f, 0.5f, "X青X云"}, {0.9f, 0.2f, "X青X云X"}}) {
    finger.tap({area.x + x * area.w, area.y + y * area.h});
    finger.type("X");
    EXPECT_EQ(box->text(), text);
  }
  auto narrow = make<EditBox>(EditBox::Options{.w = 100});  // shows the end of its text
  narrow->position(400, 400);
  narrow->text("一二三四五六七八九");
  scene().add(*narrow);
  // The second letter goes in next to the first, as the tap is at the same place; either order
  // will do.
  for (const char* typed : {"X", "Y"}) {
    finger.tap({430, 420});
    finger.type(typed);
  }
  EXPECT_TRUE(narrow->text().find("XY") != std::string::npos || narrow->text().find("YX") != std::string::npos) << narrow->text();
  auto letter = make<EditBox>(EditBox::Options{.w = 100, .h = 200});  // a box with several lines
  letter->position(400, 100);
  letter->text("一二三四五六七八九");
  scene().add(*letter);
  finger.tap({410, 270});
  finger.type("X");
  // Each of these characters has three bytes, so a multiple of 3 means that the X did not split
  // one. The tap is in the upper part of the box, so the X must not land at the end of the text.
  EXPECT_EQ(letter->text().find("X") % 3, 0u);
  EXPECT_NE(letter->text().find("X"), letter->text().size() - 1);
}

TEST_F(EditBoxTest, InputEndsWhenTheBoxDisappearsOrSomethingElseIsTapped) {
  int endCount = 0;
  box->onEnded([&] { ++endCount; });
  for (auto& end :
       std::vector<std::function<void()>>{[&] { finger.tap({700, 500}); }, [&] { box->detach(); }, [&] { box->enabled(false); }}) {
    finger.tap(*box);
    EXPECT_TRUE(box->isFocused());
    end();
    app().runFrames(1);
    EXPECT_FALSE(box->isFocused());
    EXPECT_EQ(std::exchange(endCount, 0), 1);
    // Undoes whichever ending was used, so that the next round can tap the box again.
    box->enabled(true);
    scene().add(*box);
  }
}

TEST_F(EditBoxTest, ABoxGetsTheKeyboardBackWhenNothingCoversItAnyMore) {
  finger.tap(*box);
  finger.type("ab");
  // The unfinished "n" is kept when the question covers the box. The "x" typed meanwhile is lost,
  // and "cd" arrives without a new tap, which makes "abncd".
  textInput().showComposed("n");
  int endCount = 0;
  box->onEnded([&] { ++endCount; });
  auto question = make<Layout>();
  question->size(800, 600);
  question->touchable(true);
  scene().add(*question);
  app().runFrames(1);
  finger.type("x");
  finger.tap({700, 500});  // answers the question
  question->detach();
  app().runFrames(1);
  finger.type("cd");
  EXPECT_EQ(box->text(), "abncd");
  EXPECT_EQ(endCount, 0);
  // Leaves the box on purpose this time, so uncovering it must not return the keyboard.
  finger.tap({700, 500});
  scene().add(*question);
  app().runFrames(1);
  question->detach();
  app().runFrames(1);
  EXPECT_FALSE(box->isFocused()) << "the player had left the box before it was covered";
}

TEST_F(EditBoxTest, ComposedTextIsKeptWhateverIsTouchedNext) {
  auto other = make<EditBox>();
  other->position(100, 20);
  auto button = make<Widget>();
  button->position(700, 500);
  button->size(50, 50);
  button->touchable(true);
  std::string read;
  button->onTap([&] { read = box->text(); });
  for (Widget* each : {static_cast<Widget*>(other.get()), button.get()}) scene().add(*each);
  for (int aFinger : {Touches::MOUSE, 1}) {
    for (Widget* next : {static_cast<Widget*>(box.get()), static_cast<Widget*>(other.get()), button.get()}) {
      box->text("");
      finger.tap(*box);
      textInput().showComposed("ou yang");
      finger.press(Touches::middle(*next), aFinger);
      // Spaces of the composition are dropped and "ouyang" is cut to five characters. This is
      // checked before the finger lifts, since the button's handler reads the text on the tap.
      EXPECT_EQ(box->text(), "ouyan") << "the text is cut to the limit of the box";
      finger.lift(aFinger);
    }
    EXPECT_EQ(std::exchange(read, ""), "ouyan");
  }
  EXPECT_EQ(other->text(), "");
}

TEST_F(EditBoxTest, TextThatAResetInputMethodSendsAgainIsNotAddedTwice) {
  auto other = make<EditBox>();
  other->position(100, 20);
  scene().add(*other);
  finger.tap(*other);
  textInput().showComposed("ni hao ma");
  finger.tap(*box);
  // The first two pieces repeat the composition that the other box has already kept, so they are
  // swallowed. The comma is new and ends the matching, so the last "ni" counts as typed although
  // it looks like the start of the old text.
  for (const char* piece : {"ni hao", " ma", "，", "ni"}) finger.type(piece);
  EXPECT_EQ(other->text(), "nihaoma");
  EXPECT_EQ(box->text(), "，ni") << "text that is typed afterwards is added";
}

TEST_F(EditBoxTest, APasswordShowsOnlyItsChineseCharacters) {
  auto secret = make<EditBox>(EditBox::Options{.password = true});
  secret->text("aя密ü");
  scene().add(*secret);
  finger.tap(*secret);
  // Searches the node and all its descendants for a label with these words. The lambda gets itself
  // as an argument to call itself, so its return type has to be spelled out.
  auto shows = [](auto& self, Node& node, std::string_view words) -> bool {
    auto* label = dynamic_cast<Label*>(&node);
    return (label && label->text() == words) ||
           std::ranges::any_of(node.children(), [&](auto& child) { return self(self, *child, words); });
  };
  EXPECT_TRUE(shows(shows, *secret, "●●密●"));
}

TEST_F(EditBoxTest, TabLeadsToTheNextBoxAndSelectsItsText) {
  auto below = make<EditBox>();
  below->position(100, 20);
  below->text("old");
  scene().add(*below);
  finger.tap(*box);
  finger.type("me");
  finger.pressKey("tab");
  finger.type("new");
  EXPECT_EQ(below->text(), "new");
  // From the last box, tab goes round to the first. Its text is selected, so one backspace clears
  // it all.
  finger.pressKey("tab");
  finger.pressKey("backspace");
  EXPECT_EQ(box->text(), "");
  finger.pressKey("shift tab");
  // Drops the selection and puts the caret at the end; otherwise "er" would replace "new".
  finger.pressKey("right");
  finger.type("er");
  EXPECT_EQ(below->text(), "newer");
  auto window = make<Layout>();  // covers the upper box
  window->position(0, 90);
  window->size(900, 500);
  window->touchable(true);
  scene().add(*window);
  // The only other box is covered, so the focus stays where it is.
  finger.pressKey("tab");
  EXPECT_TRUE(below->isFocused());
  window->size(900, 900);
  window->position(0, 0);
  app().runFrames(1);
  EXPECT_FALSE(below->isFocused()) << "nothing is typed behind a window";
}
}  // namespace
