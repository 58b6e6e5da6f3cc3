#include "engine/app/input.h"

#include <SDL.h>

#include <algorithm>
#include <cctype>
#include <utility>
#include <vector>

#include "engine/app/app.h"
#include "engine/app/display.h"
#include "engine/app/finger.h"
#include "engine/app/services_step.h"
#include "engine/app/text_input.h"
#include "engine/app/touches.h"
#include "engine/base/text.h"

namespace {
AppWindow* display = nullptr;
bool minimised = false;
std::vector<SDL_FingerID> fingers;  // SDL's id of finger n is at index n - 1; -1 = no finger has this number

int numberOf(SDL_FingerID id) {
  auto at = std::find(fingers.begin(), fingers.end(), id);
  if (at == fingers.end()) {
    at = std::find(fingers.begin(), fingers.end(), SDL_FingerID{-1});
    if (at == fingers.end()) at = fingers.insert(at, id);
    *at = id;
  }
  return static_cast<int>(at - fingers.begin()) + 1;
}

void fingerEvent(const SDL_TouchFingerEvent& event) {
  SDL_Window* window = SDL_GetWindowFromID(event.windowID);
  int w = 0, h = 0;
  if (window) SDL_GetWindowSize(window, &w, &h);
  Point at = display->toPoints(event.x * static_cast<float>(w), event.y * static_cast<float>(h));
  int finger = numberOf(event.fingerId);
  if (event.type == SDL_FINGERDOWN) return touches().down(finger, at);
  touches().move(finger, at);
  if (event.type == SDL_FINGERMOTION) return;
  touches().up(finger);
  fingers[static_cast<size_t>(finger - 1)] = -1;
}

void nowMinimised(bool value) {
  minimised = value;
  value ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

void windowEvent(const SDL_WindowEvent& event) {
  display->disturbed();
  if (event.event == SDL_WINDOWEVENT_SIZE_CHANGED) display->resized();
  if (event.event == SDL_WINDOWEVENT_MINIMIZED) nowMinimised(true);
  if (event.event == SDL_WINDOWEVENT_RESTORED || event.event == SDL_WINDOWEVENT_SHOWN) nowMinimised(false);
  if (event.event != SDL_WINDOWEVENT_FOCUS_LOST) return;
  touches().cancelAll();  // the release may be sent to another window
  textInput().keep();
}

// Returns the letter that a Latin keyboard has on the same key, so that shortcuts work on Russian, Greek and similar keyboards.
SDL_Keycode latin(const SDL_Keysym& key) {
  bool other = key.sym > 0x7f && key.sym < SDLK_SCANCODE_MASK;
  return other ? 'a' + key.scancode - SDL_SCANCODE_A : key.sym;
}

// SDL has separate codes for the keypad. Translates its arrows and similar keys to the normal ones.
SDL_Keycode withoutKeypad(const SDL_Keysym& key) {
  if (key.sym == SDLK_KP_ENTER) return SDLK_RETURN;
  if (!(key.mod & KMOD_NUM) != !(key.mod & KMOD_SHIFT)) return key.sym;  // the key types a digit
  switch (key.sym) {
    case SDLK_KP_1: return SDLK_END;
    case SDLK_KP_4: return SDLK_LEFT;
    case SDLK_KP_6: return SDLK_RIGHT;
    case SDLK_KP_7: return SDLK_HOME;
    case SDLK_KP_PERIOD: return SDLK_DELETE;
    default: return key.sym;
  }
}

bool typesToo = false;  // the last key was a shortcut, but SDL also sends its letter as text

void keyEvent(const SDL_KeyboardEvent& event) {
  bool command = event.keysym.mod & (KMOD_CTRL | KMOD_GUI);
  SDL_Keycode letter = latin(event.keysym);
  typesToo = command && !(event.keysym.mod & KMOD_ALT) && letter != event.keysym.sym;  // AltGr types characters
  if (command && letter == SDLK_a) return textInput().key("select all");
  if (bool cut = letter == SDLK_x; command && (cut || letter == SDLK_c)) {
    std::string taken = textInput().copied();
    if (!taken.empty() && SDL_SetClipboardText(taken.c_str()) == 0 && cut) textInput().key("delete");
    return;
  }
  if (command && letter == SDLK_v) {
    char* pasted = SDL_GetClipboardText();
    std::string text = utf8::valid(pasted);
    SDL_free(pasted);
    while (!text.empty() && static_cast<unsigned char>(text.back()) <= ' ') text.pop_back();  // removes a line end that was copied along
    return textInput().typed(text);
  }
  std::string name = SDL_GetKeyName(withoutKeypad(event.keysym));
  std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
  textInput().key(name == "tab" && event.keysym.mod & KMOD_SHIFT ? "shift tab" : name);
}

void take(const SDL_Event& event) {
  auto at = [](int x, int y) { return display->toPoints(static_cast<float>(x), static_cast<float>(y)); };
  switch (event.type) {
    case SDL_QUIT: return app().quit();
    case SDL_WINDOWEVENT: return windowEvent(event.window);
    case SDL_RENDER_DEVICE_RESET:
    case SDL_RENDER_TARGETS_RESET: return display->deviceLost();
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: return fingerEvent(event.tfinger);
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) touches().down(Touches::MOUSE, at(event.button.x, event.button.y));
      return;
    case SDL_MOUSEMOTION: return touches().move(Touches::MOUSE, at(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      touches().move(Touches::MOUSE, at(event.button.x, event.button.y));
      return touches().up(Touches::MOUSE);
    case SDL_MOUSEWHEEL: return touches().wheel(at(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, event.wheel.preciseY});
    case SDL_KEYDOWN: return keyEvent(event.key);
    case SDL_TEXTINPUT:
      if (std::exchange(typesToo, false)) return;
      return textInput().typed(event.text.text);
    case SDL_TEXTEDITING: return textInput().composing(event.edit.text);
    case SDL_TEXTEDITING_EXT: textInput().composing(event.editExt.text); return SDL_free(event.editExt.text);
    default: return;
  }
}

// SDL calls this as soon as an event arrives. Phones suspend the program soon after SDL_APP_WILLENTERBACKGROUND, too soon for the queue.
int background(void*, SDL_Event* event) {
  if (event->type == SDL_APP_WILLENTERBACKGROUND) {
    touches().cancelAll();
    pauseServices(true);
  } else if (event->type == SDL_APP_DIDENTERFOREGROUND) {
    pauseServices(false);
  }
  return 1;
}
}  // namespace

void input::prepare() {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // otherwise every tap counts twice
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // a click that brings the window to the front also counts in the game
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");           // otherwise a long sentence arrives in pieces
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // otherwise KDE turns off its desktop effects
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
}

void input::start(AppWindow& opened) {
  display = &opened;
  minimised = false;
  fingers.clear();
  SDL_AddEventWatch(background, nullptr);
}

void input::step() {
  typesToo = false;  // SDL does not always send the letter of a shortcut, and later text must not be ignored in its place
  SDL_Event event;
  while (SDL_PollEvent(&event)) take(event);
  stepFinger();
  textInput().step(*display);
}

void input::stop() {
  SDL_DelEventWatch(background, nullptr);
  touches().cancelAll();
  display = nullptr;
}

bool input::windowSeen() { return !minimised; }
