/*
 * Plays the hero's hands: finds where a target can be touched, moves a finger there and runs
 * frames until the game has had time to answer. Most actions end in tapAt, which also decides
 * whether a forked copy of the scenario tries a quick second tap. Opening an icon first closes the
 * windows that may cover it, then works through the menu buttons. Closing looks for the foremost
 * window again after each one, because closing one may uncover another. All of it shares the one
 * finger and the stage, so the order of the frames matters.
 */
#include <algorithm>
#include <map>

#include "core/global_manager.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "engine/scene/edit_box.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "tour/kit/backstage.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/search.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace tour {
namespace {

// Frames to run after a tap, and after a touch that makes a menu slide.
constexpr int ANSWER_FRAMES = 4, MENU_SLIDE_FRAMES = 30;

constexpr const char* MENU_BUTTONS[] = {"menuBtn", "headIcon/click_btn"};  // buttons that show further icons

// Press and lift each take a frame of their own, and `frames` more pass between them, so 0 gives
// the shortest tap.
void press(Point at, int frames) {
  stage().runFrameWith([&] { finger.press(at); });
  stage().runFrames(frames);
  stage().runFrameWith([] { finger.lift(); });
}

// Skips nodes that have no touch point at the moment, and does not wait for one.
std::optional<Point> firstTouchPoint(const Target::Found& nodes) {
  for (Node* node : nodes)
    if (auto at = findTouchPoint(*node).point) return at;
  return {};
}

// What uiClickContainer holds on top goes before all screens. A pop-up counts only if its closeBtn
// can be touched, so closeAll does not wear itself out on one that offers no way to close it.
Node* foremostWindow() {
  if (Node* top = globalManager.uiClickContainer->top()) return top;
  for (Node* screen : screens())
    if (screen == globalManager.uiPanelContainer || (dynamic_cast<PopUp*>(screen) && firstTouchPoint(named("closeBtn").find(*screen))))
      return screen;
  return nullptr;
}

// Returns where to tap the foremost close button inside the node, or nullopt if there is none.
std::optional<Point> findCloseButton(Node& node) {
  // Goes from the last child to the first, and into the children before the node itself, so a
  // window inside another one is closed before its parent.
  for (auto child = node.children().rbegin(); child != node.children().rend(); ++child)
    if (auto at = findCloseButton(**child)) return at;
  auto* view = dynamic_cast<View*>(&node);
  // A close button that cannot be touched counts as none, and close() then taps beside the window.
  return view && view->closeButton() ? findTouchPoint(*view->closeButton()).point : std::nullopt;
}

void close(Node& window) {
  journal::logStep("close " + pathOf(window));
  auto at = findCloseButton(window);
  if (at) tapAt(*at);
  else tapOutside();
}

// Delivers the purse as the client knows it with one more copper. Gold stays the same, so the
// comparison in tapAgain is not disturbed.
void receiveCopper() {
  auto& purse = selfInfo().moneyInfo;
  MoneyRecord richer{purse.gold,     purse.bindGold,    purse.copper + 1,   purse.chargeValue,
                     purse.payValue, selfInfo().honour, selfInfo().prestige};
  serverSocket().deliver(MessageType::UPDATE_SELF_MONEY, ByteWriter().record(richer).take());
}

// Taps a second time, as players do when an answer is slow. This must not cost gold, even if the hero receives copper in between.
void tapAgain(Point at) {
  constexpr int SECOND_TAP_DELAY_FRAMES = 6;
  // Set before any frame runs, so that the client has no answer yet when the second tap comes. It
  // is not reset here, because only the fork started by tapAt gets this far.
  stage().holdsBackAnswers = true;
  stage().runFrames(SECOND_TAP_DELAY_FRAMES);
  auto* player = server().world.player(heroId());
  if (!player) return;
  auto gold = [&hero = player->hero] { return hero.gold + hero.boundGold; };
  // Read after the delay, so that what the first tap has cost by then is not counted. With 450
  // gold here and 400 after the second tap, the fault reports 50.
  int before = gold();
  receiveCopper();
  finger.hasTapGuard = true;
  press(at, 0);
  stage().runFrames(ANSWER_FRAMES);
  if (gold() < before) journal::reportFault(formatText("a second quick tap costs %s gold", before - gold()));
}

// With Interruptions::some, only the first taps on each button are tested, because the story taps the one in its dialogs hundreds of times.
bool needsSecondTap(const std::string& button) {
  constexpr int MAX_TESTS_PER_BUTTON = 10;
  static std::map<std::string, int> testCounts;
  auto wanted = stage().options.interruptions;
  // Counts only taps that reach this call, which are those in a window that sent a request. The
  // tenth on a button is still tested, the eleventh is not. With Interruptions::all nothing is
  // counted.
  return wanted == Options::Interruptions::all || (wanted == Options::Interruptions::some && ++testCounts[button] <= MAX_TESTS_PER_BUTTON);
}

}  // namespace

void tapAt(Point point) {
  stage().notices.clear();
  int requests = stage().sentRequestCount;
  // The window, the widget and its path are looked up before the press, because the tap may close
  // the window and destroy the button.
  bool isInWindow = isOnMap() && foremostWindow();
  Widget* touched = finger.widgetAt(point);
  std::string button = touched ? pathOf(*touched) : "";
  press(point, 0);
  // Forks before the answer frames run, so that the second tap meets the screen as it is right
  // after the first.
  if (isInWindow && stage().sentRequestCount > requests && needsSecondTap(button))
    journal::playInFork("second_tap", [=] { tapAgain(point); });
  stage().runFrames(ANSWER_FRAMES);
}

void tap(const Target& target) { tapAt(waitForTouchPoint(target)); }

bool tapIfThere(const Target& target) {
  auto at = firstTouchPoint(target.findAll());
  if (!at) return false;
  journal::logStep("touch " + target.description);
  tapAt(*at);  // without waiting, because something that appears by itself may also disappear by itself
  return true;
}

// The point is found once, so the second tap lands on the same spot even if the first has changed
// the screen.
void doubleTap(const Target& target) {
  Point at = waitForTouchPoint(target);
  press(at, 0);
  finger.hasTapGuard = true;
  tapAt(at);
  finger.hasTapGuard = false;
}

// Uses a second finger, so the hero can walk while tapAt taps. The thumb stays down until the next
// call; a zero offset only lifts it.
void steer(Point offset) {
  constexpr int OTHER_THUMB = 1;
  stage().runFrameWith([] { finger.lift(OTHER_THUMB); });
  if (offset == Point{}) return;
  Point at = middleOf(waitFor("padKnob")) + offset;
  stage().runFrameWith([at] { finger.press(at, OTHER_THUMB); });
}

void tapOutside() {
  auto [width, height] = app().windowSize();
  // Tries four points, 4 inside each corner: for a window of 960 by 640 these are (4,4), (956,4),
  // (4,636) and (956,636). It taps only where the shade lies on top, so that no button is hit by
  // mistake.
  for (Point corner : {Point{4, 4}, {width - 4, 4}, {4, height - 4}, {width - 4, height - 4}})
    if (Widget* under = finger.widgetAt(corner); under && under->name() == "shade") return tapAt(corner);
  journal::abortScenario("could not tap beside a pop-up: none is open, or it fills the window");
}

void dragAt(Point start, Point offset) {
  dragFinger(start, start + offset);
  stage().runFrames(MENU_SLIDE_FRAMES);
}

void drag(const Target& target, Point offset) { dragAt(waitForTouchPoint(target), offset); }

void drag(const Target& target, const Target& onto) {
  Point to = middleOf(waitFor(onto));
  dragFinger(waitForTouchPoint(target), to);
  stage().runFrames(ANSWER_FRAMES);
}

void type(const Target& box, const std::string& words) {
  Point at = waitForTouchPoint(box);
  // The reference is weak because the tap may destroy the box. A widget of another kind and a box
  // that is gone both end the scenario below.
  WeakRef<EditBox> input = dynamic_cast<EditBox*>(finger.widgetAt(at));
  tapAt(at);
  if (!input) journal::abortScenario(box.description + " is no box to type into");
  input->select();
  stage().runFrameWith([&] {
    // Empty words would type nothing, so backspace is pressed in the selected box instead.
    if (words.empty()) finger.pressKey("backspace");
    else finger.type(words);
  });
}

// A button in MENU_BUTTONS may be hidden until the other one was tapped: outside towns, a tap on the portrait shows the menu button.
void open(const Target& icon) {
  closeAll();
  // Two rounds are needed if menuBtn is hidden at first: the first round finds only the portrait
  // and taps it, the second then finds menuBtn. The icon is looked for before each menu tap, so
  // that a menu that already shows it is left alone.
  for (int round = 0; round < 2; ++round)
    for (const char* menuButton : MENU_BUTTONS) {
      if (firstTouchPoint(icon.findAll())) return tap(icon);
      if (tapIfThere(menuButton)) stage().runFrames(MENU_SLIDE_FRAMES);
    }
  if (!firstTouchPoint(icon.findAll())) tapIfThere("moreIcon");  // comes last, because the icons that it shows cover the others
  tap(icon);
}

void closeAll() {
  constexpr int MAX_WINDOWS = 20;
  for (int closed = 0; Node* window = foremostWindow(); ++closed) {
    if (closed == MAX_WINDOWS) journal::abortScenario(pathOf(*window) + " does not close by its button, nor by a tap beside it");
    WeakRef<Node> closing = window;
    close(*window);
    // `!closing` is needed for the last window: once it is destroyed, both pointers are null and
    // the comparison alone would call them equal. If the time runs out, the loop tries the same
    // window again and counts it.
    stage().runUntil([&] { return foremostWindow() != closing.get() || !closing; }, 0.5);
  }
}

void confirm() { tap("alertPanel/nomalBtn1"); }
int64_t confirmPrice() {
  // The price is read first, because confirming may close the dialog that shows it.
  int64_t price = readNumber("alertPanel/messageArea");
  confirm();
  return price;
}
void decline() { tap("alertPanel/nomalBtn2"); }

}  // namespace tour
