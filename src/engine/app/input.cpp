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
bool isMinimised = false;
std::vector<SDL_FingerID> fingerIds;  // SDL's id of finger n is at index n - 1; -1 = no finger has this number

int fingerNumber(SDL_FingerID id) {
  auto at = std::find(fingerIds.begin(), fingerIds.end(), id);
  if (at == fingerIds.end()) {
    at = std::find(fingerIds.begin(), fingerIds.end(), SDL_FingerID{-1});
    if (at == fingerIds.end()) at = fingerIds.insert(at, id);
    *at = id;
  }
  return static_cast<int>(at - fingerIds.begin()) + 1;
}

void onFingerEvent(const SDL_TouchFingerEvent& event) {
  SDL_Window* window = SDL_GetWindowFromID(event.windowID);
  int w = 0, h = 0;
  if (window) SDL_GetWindowSize(window, &w, &h);
  Point at = display->toPoints(event.x * static_cast<float>(w), event.y * static_cast<float>(h));
  int finger = fingerNumber(event.fingerId);
  if (event.type == SDL_FINGERDOWN) return touches().press(finger, at);
  touches().move(finger, at);
  if (event.type == SDL_FINGERMOTION) return;
  touches().lift(finger);
  fingerIds[finger - 1] = -1;
}

void onMinimised() {
  isMinimised = true;
  SDL_EnableScreenSaver();
}

void onRestored() {
  isMinimised = false;
  SDL_DisableScreenSaver();
}

void onWindowEvent(const SDL_WindowEvent& event) {
  display->repaintAll();
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: return display->onResize();
    case SDL_WINDOWEVENT_MINIMIZED: return onMinimised();
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN: return onRestored();
    case SDL_WINDOWEVENT_FOCUS_LOST:
      touches().cancelAll();  // the release may be sent to another window
      return textInput().keepComposed();
    default: return;
  }
}

// Returns the letter that a Latin keyboard has on the same key, so that shortcuts work on Russian, Greek and similar keyboards.
SDL_Keycode latinLetter(const SDL_Keysym& key) {
  bool isOtherAlphabet = key.sym > 0x7f && key.sym < SDLK_SCANCODE_MASK;
  return isOtherAlphabet ? 'a' + key.scancode - SDL_SCANCODE_A : key.sym;
}

// SDL has separate codes for the keypad. Translates its arrows and similar keys to the normal ones.
SDL_Keycode withoutKeypad(const SDL_Keysym& key) {
  if (key.sym == SDLK_KP_ENTER) return SDLK_RETURN;
  bool typesDigit = !(key.mod & KMOD_NUM) != !(key.mod & KMOD_SHIFT);
  if (typesDigit) return key.sym;
  switch (key.sym) {
    case SDLK_KP_1: return SDLK_END;
    case SDLK_KP_4: return SDLK_LEFT;
    case SDLK_KP_6: return SDLK_RIGHT;
    case SDLK_KP_7: return SDLK_HOME;
    case SDLK_KP_PERIOD: return SDLK_DELETE;
    default: return key.sym;
  }
}

bool ignoresNextText = false;  // the last key was a shortcut, but SDL also sends its letter as text

bool copySelectedText() {
  std::string selected = textInput().selectedText();
  return !selected.empty() && SDL_SetClipboardText(selected.c_str()) == 0;
}

void paste() {
  char* pasted = SDL_GetClipboardText();
  std::string text = utf8::replaceInvalid(pasted);
  SDL_free(pasted);
  while (!text.empty() && static_cast<unsigned char>(text.back()) <= ' ') text.pop_back();  // removes a line end that was copied along
  textInput().insert(text);
}

void cutSelectedText() {
  if (copySelectedText()) textInput().onKey("delete");
}

void onKeyEvent(const SDL_KeyboardEvent& event) {
  bool isShortcut = event.keysym.mod & (KMOD_CTRL | KMOD_GUI);
  SDL_Keycode letter = latinLetter(event.keysym);
  ignoresNextText = isShortcut && !(event.keysym.mod & KMOD_ALT) && letter != event.keysym.sym;  // AltGr types characters
  if (isShortcut && letter == SDLK_a) return textInput().onKey("select all");
  if (isShortcut && letter == SDLK_x) return cutSelectedText();
  if (isShortcut && letter == SDLK_c) return void(copySelectedText());
  if (isShortcut && letter == SDLK_v) return paste();
  std::string name = SDL_GetKeyName(withoutKeypad(event.keysym));
  std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
  if (name == "tab" && event.keysym.mod & KMOD_SHIFT) name = "shift tab";
  textInput().onKey(name);
}

void onTextEvent(const SDL_TextInputEvent& event) {
  if (ignoresNextText) ignoresNextText = false;
  else textInput().insert(event.text);
}

void onEvent(const SDL_Event& event) {
  auto at = [](int x, int y) { return display->toPoints(static_cast<float>(x), static_cast<float>(y)); };
  switch (event.type) {
    case SDL_QUIT: return app().quit();
    case SDL_WINDOWEVENT: return onWindowEvent(event.window);
    case SDL_RENDER_DEVICE_RESET:
    case SDL_RENDER_TARGETS_RESET: return display->onDeviceLost();
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: return onFingerEvent(event.tfinger);
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) touches().press(Touches::MOUSE, at(event.button.x, event.button.y));
      return;
    case SDL_MOUSEMOTION: return touches().move(Touches::MOUSE, at(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      touches().move(Touches::MOUSE, at(event.button.x, event.button.y));
      return touches().lift(Touches::MOUSE);
    case SDL_MOUSEWHEEL:
      return touches().turnWheel(at(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, event.wheel.preciseY});
    case SDL_KEYDOWN: return onKeyEvent(event.key);
    case SDL_TEXTINPUT: return onTextEvent(event.text);
    case SDL_TEXTEDITING: return textInput().showComposed(event.edit.text);
    case SDL_TEXTEDITING_EXT: textInput().showComposed(event.editExt.text); return SDL_free(event.editExt.text);
    default: return;
  }
}

// SDL calls this as soon as an event arrives. Phones suspend the program soon after SDL_APP_WILLENTERBACKGROUND, too soon for the queue.
int onBackgroundEvent(void*, SDL_Event* event) {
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
  isMinimised = false;
  fingerIds.clear();
  SDL_AddEventWatch(onBackgroundEvent, nullptr);
}

void input::step() {
  ignoresNextText = false;  // SDL does not always send the letter of a shortcut, and later text must not be ignored in its place
  SDL_Event event;
  while (SDL_PollEvent(&event)) onEvent(event);
  runNextFingerAction();
  textInput().step(*display);
}

void input::stop() {
  SDL_DelEventWatch(onBackgroundEvent, nullptr);
  touches().cancelAll();
  display = nullptr;
}

bool input::isWindowVisible() { return !isMinimised; }
