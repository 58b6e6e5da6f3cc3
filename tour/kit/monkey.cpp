/*
 * Plays at random with the client, in a fork, to see whether it survives. The fork first takes
 * single random steps, each with one action and a few frames, and then does rounds in which it
 * sends the message types one after another and opens the pages. What steers the choices is kept
 * in one Monkey: the types received lately, the touches counted by path, and the counters that
 * decide when to log in again. Steps and rounds restart a watchdog on processor time, so a hang
 * ends the fork with a signal that the journal reports.
 */
#include "tour/kit/monkey.h"

#include <sys/resource.h>
#include <sys/time.h>

#include <algorithm>
#include <deque>

#include "core/events/modules.h"
#include "core/modules.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/scroll.h"
#include "protocol/account.h"
#include "protocol/message_type.h"
#include "protocol/world.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/search.h"
#include "tour/kit/stage.h"
#include "tour/kit/value_fuzzer.h"
#include "tour/tour.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/objects/scene_info.h"

namespace tour {
namespace {

// Ends the process unless it is called again within ten seconds of the process's own processor time.
void restartWatchdog() {
  // The first value is the interval: with zero, the timer fires once. It then sends SIGPROF, which
  // ends the process by default. Time spent asleep does not count.
  constexpr itimerval TEN_SECONDS{{}, {10, 0}};
  setitimer(ITIMER_PROF, &TEN_SECONDS, nullptr);
}

class Monkey {
 public:
  explicit Monkey(uint64_t seed) : random_(seed) {
    for (auto& [type, body] : stage().lastReceived) rememberType(type);
    // The callback holds this Monkey, which therefore has to exist as long as messages arrive. The
    // fork ends right after it.
    stage().onMessage = [this](int type, std::string_view, bool) { rememberType(type); };
    stage().allowedComplaints = {""};  // the log and the sandbox may complain about anything here
  }

  void step() {
    constexpr int MAX_STEPS_PER_LOGIN = 500, MAX_STEPS_OFFLINE = 25, DRAWN_PERCENT = 3;
    restartWatchdog();
    // Counts the steps in a row without a map or a connection, and starts again at zero as soon as
    // both are there.
    stepsOffline_ = isOnMap() && serverSocket().isConnected() ? 0 : stepsOffline_ + 1;
    ++stepsSinceLogin_;
    // The 501st step after a login, or the 26th in a row offline, is spent on a new login instead
    // of an action.
    if (stepsSinceLogin_ > MAX_STEPS_PER_LOGIN || stepsOffline_ > MAX_STEPS_OFFLINE) return logInAgain();
    fuzzer_.collectIdsOnMap();
    doSomething();
    if (random_.percent(DRAWN_PERCENT)) stage().drawNextFrame();
    // Mostly a single frame, so that the next action meets the client in the middle of what the
    // last one began. Sometimes 40, so that longer processes get on.
    stage().runFrames(random_.percent(3) ? 40 : 1);
  }

  // Sends a message of each type to a client in a good state, then opens every page, because a wrong number may do no harm until a page
  // shows it.
  void sendAllTypesAndOpenPages() {
    constexpr double MAP_CHANGE_SECONDS = 5;
    // These ten seconds of processor time have to last for the whole round, including the login
    // and the pages.
    restartWatchdog();
    logInAgain();
    // Types that take the hero off the map are left out, because the pages below are opened on the
    // map.
    for (int type : allMessageTypes())
      if (serverSocket().hasHandler(type) && !leavesMap(type)) send(type, stage().lastReceived[type], {15, 50});
    for (int number = PanelTab::bag; number <= PanelTab::childFazhen; ++number) {
      PanelTab::Id tab{number};
      if (PanelTab::getTabTitle(tab).empty()) continue;
      // A message or a page may have started a change of map. If the hero does not arrive in time,
      // the rest of this round is dropped, and the next round begins with a new login.
      if (!stage().runUntil(isOnMap, MAP_CHANGE_SECONDS)) return;
      journal::logStep(formatText("open page %s", tab));
      openPage(tab);
      stage().runFrames(1);
    }
  }

 private:
  void doSomething() {
    // The shares have to add up to 1000, or some draws would do nothing. A draw of 600 leaves 80
    // after the first action and falls below zero at the second, so it touches a widget.
    static constexpr struct {
      int permille;
      void (Monkey::*run)();
    } ACTIONS[] = {{520, &Monkey::sendMessage}, {340, &Monkey::touchWidget}, {80, &Monkey::touchMap},    {35, &Monkey::followLink},
                   {15, &Monkey::openModule},   {6, &Monkey::changeMap},     {2, &Monkey::skipSomeTime}, {2, &Monkey::cutConnection}};
    int64_t remaining = random_.between(0, 999);
    for (auto& action : ACTIONS) {
      remaining -= action.permille;
      if (remaining < 0) return (this->*action.run)();
    }
  }

  // Moves the type to the end, so that each is listed once and the one unused for longest is
  // dropped when there are more than twelve.
  void rememberType(int type) {
    constexpr size_t MAX_TYPES = 12;
    std::erase(recentTypes_, type);
    recentTypes_.push_back(type);
    if (recentTypes_.size() > MAX_TYPES) recentTypes_.pop_front();
  }

  static bool leavesMap(int type) {
    return type == MessageType::LOGIN || type == MessageType::MAP_ENTER || messageName(type).starts_with("ACCOUNT_");
  }

  // Sometimes chooses a type that was used recently, because the client may be waiting for an answer of this type.
  int chooseType() {
    for (;;) {
      int type = random_.percent(15) ? random_.oneOf(recentTypes_) : random_.oneOf(allMessageTypes());
      // Draws again until a type has a handler. Types that leave the map pass in only four of a
      // hundred draws, since each may cost many steps offline.
      if (serverSocket().hasHandler(type) && (!leavesMap(type) || random_.percent(4))) return type;
    }
  }

  void sendMessage() {
    int type = chooseType();
    send(type, random_.percent(70) ? stage().lastReceived[type] : "", {0, 4, 15, 50});
  }

  void send(int type, const std::string& sample, std::initializer_list<int> percentChoices) {
    if (!serverSocket().isConnected()) return;
    fuzzer_.begin(sample, percentChoices);
    // Logged before the delivery, so that the log names the message even if handling it crashes.
    // The values follow only when the handler has returned.
    journal::logStep("hostile " + messageName(type));
    serverSocket().deliver(type, ByteReader(fuzzer_));
    journal::logStep("  was" + fuzzer_.sentValues());
  }

  // Returns the widgets that can be touched. Those that were touched least come first.
  std::vector<Widget*> widgetsInFront() {
    std::vector<std::pair<int64_t, Widget*>> ranked;
    for (Node* screen : screens()) {
      forEachShown(*screen, [&](Node& node) {
        auto* widget = dynamic_cast<Widget*>(&node);
        // A touch weighs 100 and chance up to 299. An untouched widget ranks from 0 to 299 and one
        // touched twice from 200 to 499, so they may swap places. After three touches, a widget
        // comes behind all untouched ones.
        if (widget && widget->touchable()) ranked.emplace_back(touchCounts_[pathOf(node)] * 100 + random_.between(0, 299), widget);
      });
      auto* screenWidget = dynamic_cast<Widget*>(screen);
      // A touchable screen that fills the window catches the touches for everything behind it.
      if (screenWidget && screenWidget->touchable() && screenWidget->size() == app().windowSize()) break;
    }
    // Compares the ranks only. If equal ranks were ordered by pointer, the same seed could lead to
    // different touches.
    std::ranges::stable_sort(ranked, {}, [](auto& each) { return each.first; });
    std::vector<Widget*> widgets;
    for (auto& [rank, widget] : ranked) widgets.push_back(widget);
    return widgets;
  }

  void touchWidget() {
    for (Widget* widget : widgetsInFront()) {
      // The middle of a shade may lie under the window that it belongs to, so it is touched near a
      // corner.
      Point at = widget->name() == "shade" ? Point{4, 4} : middleOf(*widget);
      // Skips widgets that the finger would miss. A list is usually hidden under its own rows, so
      // it is enough that a touch reaches something inside it.
      if (finger.widgetAt(at) != widget && !(dynamic_cast<ScrollView*>(widget) && findTouchPoint(*widget).point)) continue;
      // Counted by path, not by pointer, so that the count outlasts closing and reopening a
      // window. Counting and logging come before the touch, which may destroy the widget.
      ++touchCounts_[pathOf(*widget)];
      journal::logStep("touch " + pathOf(*widget));
      return touch(*widget, at);
    }
  }

  void touch(Widget& widget, Point at) {
    if (dynamic_cast<ScrollView*>(&widget) || random_.percent(3)) return dragFinger(at, at + randomOffset(300));
    // Has to be found out before the tap, because the widget may be gone afterwards.
    bool isTextBox = dynamic_cast<EditBox*>(&widget);
    tapBriefly(at);
    if (isTextBox) stage().runFrameWith([this] { finger.type(utf8::replaceInvalid(fuzzer_.randomText())); });
  }

  // Sometimes sends a message between press and lift, which may remove the touched widget.
  void tapBriefly(Point at) {
    stage().runFrameWith([=] { finger.press(at); });
    if (random_.percent(10)) sendMessage();
    stage().runFrameWith([] { finger.lift(); });
  }

  Point randomOffset(int64_t maxDistance) {
    return {static_cast<float>(random_.between(-maxDistance, maxDistance)), static_cast<float>(random_.between(-maxDistance, maxDistance))};
  }

  void touchMap() {
    if (!isOnMap()) return;
    auto addPlaceOf = [this](auto& records) {
      if (!records.empty()) places_.push_back(random_.oneOf(records).second->getPosition() - Point{0, 30});
    };
    // The list was reversed at the end of the last call, so its first two places are the two added
    // last: of A B C D E, E and D remain.
    places_.resize(std::min<size_t>(places_.size(), 2));  // keeps two earlier places, where a figure may be fading out now
    places_.push_back(selfOnMap()->getPosition() + randomOffset(300));
    addPlaceOf(sceneInfo().scenePlayerList.records());
    addPlaceOf(sceneInfo().sceneMonsterList.records());
    addPlaceOf(sceneInfo().sceneNpcList.records());
    addPlaceOf(sceneInfo().sceneDropList.records());
    addPlaceOf(sceneInfo().sceneCollectList.records());
    Point place = random_.oneOf(places_);
    std::ranges::reverse(places_);
    journal::logStep(formatText("touch the map at %s, %s", place.x, place.y));
    tapBriefly(mapToWindow(place));
  }

  // Builds and logs the link even when the hero is not on a map, but follows it only on one.
  void follow(TriggerEventType::Type type, TriggerEventType::Action action, int64_t first) {
    TriggerInfo link{.type = type, .actionType = action, .describe = "x", .params = {first, fuzzer_.randomKey(), random_.between(0, 900)}};
    journal::logStep("link " + link.toString());
    if (isOnMap()) triggers().handler(link);
  }

  void followLink() {
    using namespace TriggerEventType;
    constexpr int LAST_POPUP_ACTION = 1850;
    using TriggerEventType::Action;
    constexpr std::pair<Type, Action> OTHER_LINKS[] = {{walk, walkToNpc},        {walk, walkToMonster},     {walk, walkToCollect},
                                                       {walk, walkToPoint},      {fly, flyToPoint},         {moduleEvent, enterCopy},
                                                       {moduleEvent, exitCopy},  {moduleEvent, acceptTask}, {moduleEvent, submitTask},
                                                       {tips, goodsTemplateTip}, {tips, goodsTip},          {tips, playerMenu2}};
    // In 60 of 100 cases, takes any number from the range of pop-ups, otherwise one of the pairs
    // above.
    auto [type, action] = random_.percent(60) ? std::pair(popup, static_cast<Action>(random_.between(npcStore, LAST_POPUP_ACTION)))
                                              : random_.oneOf(OTHER_LINKS);
    follow(type, action, fuzzer_.randomKey());
  }

  void changeMap() {
    follow(TriggerEventType::fly, TriggerEventType::flyToMap, random_.oneOf(allTemplates::mapTemplateList->getTemplates()).mapId);
  }

  void openModule() {
    int type = static_cast<int>(random_.between(ModuleType::bag.number, ModuleType::childFazhen.number));
    int page = static_cast<int>(random_.between(0, 11));
    journal::logStep(formatText("open module %s on page %s", type, page));
    if (!isOnMap()) return;
    // The number does not tell which kind of page a module expects, so the event is sent without a
    // page and then with each of three kinds.
    bus().dispatch(BusEvent<>{type});
    bus().dispatch(BusEvent<ShopPage::Page>{type}, ShopPage::Page{page});
    bus().dispatch(BusEvent<ChatTab::Tab>{type}, ChatTab::Tab{page});
    bus().dispatch(BusEvent<CompanionPage>{type}, CompanionPage{page});
  }

  void skipSomeTime() { advanceClock(random_.oneOf({MINUTES, HOURS, DAYS})); }
  void cutConnection() { stage().cutConnection(); }

  // Logs in again, so that the client has the hero's real data instead of the fuzzed ones.
  void logInAgain() {
    stepsSinceLogin_ = 0;
    stepsOffline_ = 0;
    // logOut() has to find its buttons, which may be out of reach after random steps, so the start
    // module is opened directly.
    modules().open(ModuleType::startLib);
    closeAll();
    // With keepPopUps, logIn() returns right after the arrival and leaves the pop-ups for the
    // monkey to touch.
    logIn(std::string(stage().heroName), {.server = stage().start.server, .keepPopUps = true});
  }

  RandomSource random_;
  ValueFuzzer fuzzer_{random_};
  std::deque<int> recentTypes_;
  std::map<std::string, int> touchCounts_;
  std::vector<Point> places_;
  int stepsSinceLogin_ = 0, stepsOffline_ = 0;
};

}  // namespace

void runMonkeyTest(int steps) {
  constexpr int STEPS_PER_PAGE_ROUND = 200;
  uint64_t seed = stage().options.seed;
  journal::playInFork(formatText("monkey_seed_%s", seed), [=] {
    // The fork inherits the scenario's limit on processor time, which a long test would exceed. It
    // can be lifted because the runner leaves the hard limit infinite. Hangs are still found by
    // the watchdog.
    rlimit endless{RLIM_INFINITY, RLIM_INFINITY};
    setrlimit(RLIMIT_CPU, &endless);
    // The time and the number of steps are mixed in, so that several tests in one scenario differ
    // although they share the seed.
    Monkey monkey(seed * 1'000'003 + static_cast<uint64_t>(timeMs() + steps));
    for (int step = 0; step < steps; ++step) monkey.step();
    // Rounds up: 500 steps are followed by three rounds, with 500, 300 and 100 left.
    for (int left = steps; left > 0; left -= STEPS_PER_PAGE_ROUND) monkey.sendAllTypesAndOpenPages();
  });
}

}  // namespace tour
