#include <SDL.h>

#include "engine/scene/edit_box.h"
#include "engine/scene/scroll.h"
#include "tests/support/headless.h"

namespace {
class InputTest : public HeadlessTest {
 protected:
  static void push(uint32_t type, const std::function<void(SDL_Event&)>& fill = {}) {
    SDL_Event event{};
    event.type = type;
    if (fill) fill(event);
    ASSERT_EQ(SDL_PushEvent(&event), 1);
  }
  static void mouse(uint32_t type, int x, int y) {  // SDL counts from the upper left corner
    push(type, [=](SDL_Event& event) {
      if (type == SDL_MOUSEMOTION) {
        event.motion.x = x;
        event.motion.y = y;
        return;
      }
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = x;
      event.button.y = y;
    });
  }
};

TEST_F(InputTest, TheMouseActsAsAFinger) {
  scene().touchable(true);
  std::vector<Touch> touches;
  scene().onTouch([&](const Touch& touch) { touches.push_back(touch); });
  mouse(SDL_MOUSEBUTTONDOWN, 10, 40);
  mouse(SDL_MOUSEMOTION, 20, 40);
  mouse(SDL_MOUSEBUTTONUP, 20, 40);
  app().runFrames(1);
  ASSERT_EQ(touches.size(), 3u);
  EXPECT_EQ(touches[2].phase, Phase::Ended);
  EXPECT_EQ(touches[2].start, (Point{10, 600}));
  EXPECT_EQ(touches[2].now, (Point{20, 600}));
}

TEST_F(InputTest, KeysGoToTheBoxThatWasTapped) {
  auto box = make<EditBox>();
  scene().add(*box);
  finger.tap(*box);
  push(SDL_TEXTEDITING, [](SDL_Event& event) { SDL_strlcpy(event.edit.text, "ni", sizeof event.edit.text); });
  push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_BACKSPACE; });
  app().runFrames(1);
  EXPECT_EQ(box->text(), "") << "the box ignores keys while the input method composes";
  push(SDL_TEXTINPUT, [](SDL_Event& event) { SDL_strlcpy(event.text.text, "你们", sizeof event.text.text); });
  push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_BACKSPACE; });
  app().runFrames(1);
  EXPECT_EQ(box->text(), "你");
}

TEST_F(InputTest, TextThatAnInputMethodSendsAfterAClickIsNotAddedTwice) {
  auto box = make<EditBox>(), other = make<EditBox>();
  other->position(0, 200);
  for (auto& each : {box, other}) scene().add(*each);
  finger.tap(*box);
  push(SDL_TEXTEDITING, [](SDL_Event& event) { SDL_strlcpy(event.edit.text, "你好", sizeof event.edit.text); });
  app().runFrames(1);
  finger.tap(*other);
  push(SDL_TEXTINPUT, [](SDL_Event& event) { SDL_strlcpy(event.text.text, "你好", sizeof event.text.text); });
  app().runFrames(1);
  push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_a; });
  push(SDL_TEXTINPUT, [](SDL_Event& event) { SDL_strlcpy(event.text.text, "a", sizeof event.text.text); });
  app().runFrames(1);
  EXPECT_EQ(box->text(), "你好");
  EXPECT_EQ(other->text(), "a");
}

TEST_F(InputTest, ShortcutsAndTheKeypadWorkOnAnyKeyboard) {
  auto box = make<EditBox>();
  scene().add(*box);
  finger.tap(*box);
  auto press = [](SDL_Keysym key, const char* letter) {
    push(SDL_KEYDOWN, [=](SDL_Event& event) { event.key.keysym = key; });
    push(SDL_TEXTINPUT, [=](SDL_Event& event) { SDL_strlcpy(event.text.text, letter, sizeof event.text.text); });
  };
  press({SDL_SCANCODE_A, 0x444, 0}, "ф");
  press({SDL_SCANCODE_KP_4, SDLK_KP_4, KMOD_NUM}, "4");
  push(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_KP_4; });
  press({SDL_SCANCODE_D, 0x432, 0}, "в");
  app().runFrames(1);
  EXPECT_EQ(box->text(), "фв4");
  press({SDL_SCANCODE_A, 0x444, KMOD_RCTRL}, "ф");
  press({SDL_SCANCODE_X, 0x447, KMOD_RCTRL}, "ч");
  app().runFrames(1);
  EXPECT_EQ(box->text(), "");
}

TEST_F(InputTest, TheWheelScrollsWhatIsUnderTheMouse) {
  auto view = make<ScrollView>();
  view->size(100, 100);
  view->innerSize(100, 500);
  scene().add(*view);
  push(SDL_MOUSEWHEEL, [](SDL_Event& event) {
    event.wheel.mouseX = 50;
    event.wheel.mouseY = 600;
    event.wheel.preciseY = -1;
  });
  app().runFrames(1);
  EXPECT_GT(view->offset().y, -400);
}

TEST_F(InputTest, GoingToTheBackgroundCancelsTouches) {
  scene().touchable(true);
  std::string log;
  scene().onTouch([&](const Touch& touch) { log += "BMEC"[static_cast<int>(touch.phase)]; });
  finger.press({10, 10});
  push(SDL_APP_WILLENTERBACKGROUND);
  EXPECT_EQ(log, "BC") << "at once, because a phone may not run another frame";
  push(SDL_APP_DIDENTERFOREGROUND);
  finger.lift();
  EXPECT_EQ(log, "BC");
}

TEST_F(InputTest, LosingTheFocusCancelsTouches) {
  scene().touchable(true);
  std::string log;
  scene().onTouch([&](const Touch& touch) { log += "BMEC"[static_cast<int>(touch.phase)]; });
  mouse(SDL_MOUSEBUTTONDOWN, 10, 40);
  push(SDL_WINDOWEVENT, [](SDL_Event& event) { event.window.event = SDL_WINDOWEVENT_FOCUS_LOST; });
  mouse(SDL_MOUSEMOTION, 20, 40);
  app().runFrames(1);
  EXPECT_EQ(log, "BC");
}

TEST_F(InputTest, SelectedTextIsCopiedAndCutUnlessItIsAPassword) {
  auto clipboardAfter = [](int letter) {
    SDL_SetClipboardText("");
    push(SDL_KEYDOWN, [=](SDL_Event& event) {
      event.key.keysym.sym = letter;
      event.key.keysym.mod = KMOD_LCTRL;
    });
    app().runFrames(1);
    char* text = SDL_GetClipboardText();
    std::string taken = text;
    SDL_free(text);
    return taken;
  };
  for (bool password : {false, true}) {
    auto box = make<EditBox>(EditBox::Options{.password = password});
    box->text("剑客");
    scene().add(*box);
    finger.tap(*box);
    EXPECT_EQ(clipboardAfter(SDLK_c), "") << "nothing is selected";
    clipboardAfter(SDLK_a);
    EXPECT_EQ(clipboardAfter(SDLK_c), password ? "" : "剑客");
    EXPECT_EQ(clipboardAfter(SDLK_x), password ? "" : "剑客");
    EXPECT_EQ(box->text(), password ? "剑客" : "");
    box->dispose();
  }
}

TEST_F(InputTest, PastedTextLosesItsLineEnd) {
  auto box = make<EditBox>(EditBox::Options{});
  scene().add(*box);
  finger.tap(*box);
  SDL_SetClipboardText("QING YUN \r\n");
  push(SDL_KEYDOWN, [](SDL_Event& event) {
    event.key.keysym.sym = SDLK_v;
    event.key.keysym.mod = KMOD_LCTRL;
  });
  app().runFrames(1);
  EXPECT_EQ(box->text(), "QING YUN");
}

TEST_F(InputTest, ClosingTheWindowEndsTheProgram) {
  push(SDL_QUIT);
  app().runFrames(1);
  EXPECT_TRUE(app().isQuitting());
}
}  // namespace
