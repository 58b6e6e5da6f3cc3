#include <algorithm>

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

constexpr int ANSWER = 4;  // frames until the sandbox has answered a touch
constexpr int SLIDE = 30;  // frames until a menu has slid out

constexpr const char* UNFOLDERS[] = {"menuBtn", "headIcon/click_btn"};  // buttons that show further icons

void press(Point at, int frames) {
  stage().inOneFrame([&] { finger.press(at); });
  stage().frames(frames);
  stage().inOneFrame([] { finger.lift(); });
}

std::optional<Point> firstAim(const Target::Found& found) {
  for (Node* node : found)
    if (auto at = aimAt(*node).at) return at;
  return {};
}

Node* foremostWindow() {
  if (Node* top = globalManager.uiClickContainer->top()) return top;
  for (Node* screen : screens())
    if (screen == globalManager.uiPanelContainer || (dynamic_cast<PopUp*>(screen) && firstAim(named("closeBtn").find(*screen))))
      return screen;
  return nullptr;
}

// Returns where to tap the foremost close button inside the node, or nullopt if there is none.
std::optional<Point> closerOf(Node& node) {
  for (auto child = node.children().rbegin(); child != node.children().rend(); ++child)
    if (auto at = closerOf(**child)) return at;
  auto* view = dynamic_cast<View*>(&node);
  return view && view->closeButton() ? aimAt(*view->closeButton()).at : std::nullopt;
}

void close(Node& window) {
  journal::step("close " + pathOf(window));
  auto at = closerOf(window);
  at ? tapAt(*at) : tapOutside();
}

void findCopper() {
  auto& purse = selfInfo().moneyInfo;
  MoneyRecord richer{purse.gold,     purse.bindGold,    purse.copper + 1,   purse.chargeValue,
                     purse.payValue, selfInfo().honour, selfInfo().prestige};
  serverSocket().deliver(MessageType::UPDATE_SELF_MONEY, ByteWriter().record(richer).take());
}

// Taps a second time, as players do when an answer is slow. This must not cost gold, even if the hero receives copper in between.
void tapAgain(Point at) {
  constexpr int QUICK = 6;
  stage().silent = true;
  stage().frames(QUICK);
  auto* player = server().world.player(heroId());
  if (!player) return;
  auto gold = [&hero = player->hero] { return hero.gold + hero.boundGold; };
  int before = gold();
  findCopper();
  finger.hurried = true;
  press(at, 0);
  stage().frames(ANSWER);
  if (gold() < before) journal::fault(filled("a second quick tap costs %s gold", before - gold()));
}

}  // namespace

void tapAt(Point window) {
  stage().notices.clear();
  int requests = stage().requests;
  bool watched = stage().options.cuts != Options::Cuts::none && playing() && foremostWindow();
  press(window, 0);
  if (watched && stage().requests > requests) journal::aside("second_tap", [=] { tapAgain(window); });
  stage().frames(ANSWER);
}

void tap(const Target& target) { tapAt(reach(target)); }

bool tapIfThere(const Target& target) {
  auto at = firstAim(target.all());
  if (!at) return false;
  journal::step("touch " + target.description);
  tapAt(*at);  // without waiting, because something that appears by itself may also disappear by itself
  return true;
}

void doubleTap(const Target& target) {
  Point at = reach(target);
  press(at, 0);
  finger.hurried = true;
  tapAt(at);
  finger.hurried = false;
}

void hold(const Target& target, double seconds) {
  Point at = reach(target);
  stage().notices.clear();
  press(at, static_cast<int>(seconds * Stage::RATE));
  stage().frames(ANSWER);
}

void steer(Point way) {
  constexpr int OTHER_THUMB = 1;
  stage().inOneFrame([] { finger.lift(OTHER_THUMB); });
  if (way == Point{}) return;
  Point at = middleOf(see("padKnob")) + way;
  stage().inOneFrame([at] { finger.press(at, OTHER_THUMB); });
}

void tapOutside() {
  auto [width, height] = app().windowSize();
  for (Point corner : {Point{4, 4}, {width - 4, 4}, {4, height - 4}, {width - 4, height - 4}})
    if (Widget* under = finger.under(corner); under && under->name() == "shade") return tapAt(corner);
  journal::lost("could not tap beside a pop-up: none is open, or it fills the window");
}

void dragAt(Point window, Point way) {
  dragFinger(window, window + way);
  stage().frames(SLIDE);
}

void drag(const Target& target, Point way) { dragAt(reach(target), way); }

void drag(const Target& target, const Target& onto) {
  Point to = middleOf(see(onto));
  dragFinger(reach(target), to);
  stage().frames(ANSWER);
}

void type(const Target& box, const std::string& words) {
  Point at = reach(box);
  WeakRef<EditBox> input = dynamic_cast<EditBox*>(finger.under(at));
  tapAt(at);
  if (!input) journal::lost(box.description + " is no box to type into");
  input->select();
  stage().inOneFrame([&] { words.empty() ? finger.key("backspace") : finger.type(words); });
}

// A button in UNFOLDERS may be hidden until the other one was tapped: outside towns, a tap on the portrait shows the menu button.
void open(const Target& icon) {
  closeAll();
  for (int round = 0; round < 2; ++round)
    for (const char* unfolder : UNFOLDERS) {
      if (firstAim(icon.all())) return tap(icon);
      if (tapIfThere(unfolder)) stage().frames(SLIDE);
    }
  if (!firstAim(icon.all())) tapIfThere("moreIcon");  // comes last, because the icons that it shows cover the others
  tap(icon);
}

void closeAll() {
  constexpr int MOST_WINDOWS = 20;
  for (int closed = 0; Node* window = foremostWindow(); ++closed) {
    if (closed == MOST_WINDOWS) journal::lost(pathOf(*window) + " does not close by its button, nor by a tap beside it");
    WeakRef<Node> closing = window;
    close(*window);
    stage().wait([&] { return foremostWindow() != closing.get() || !closing; }, 0.5);
  }
}

void confirm() { tap("alertPanel/nomalBtn1"); }
void decline() { tap("alertPanel/nomalBtn2"); }

}  // namespace tour
