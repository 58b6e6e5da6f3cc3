/*
 * Tests the client with random input: invented messages, touches, links, opened modules, clock
 * jumps and lost connections. storm() first plays single steps, each of which draws one act from a
 * weighted table, and then rounds that send a message of nearly every type and open the pages.
 * Bodies of messages that the stage has received serve as samples for invented ones. From time to
 * time the hero logs in again, which ends the effects of earlier steps.
 */
#include "tour/kit/storm.h"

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
#include "tour/kit/inventor.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/search.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/objects/scene_info.h"

namespace tour {
namespace {

// Ends the process unless it is called again within ten seconds of the process's own processor time.
void windWatchdog() {
  // The interval is zero, so the timer fires once, and each call restarts the countdown.
  // ITIMER_PROF counts the process's user and system time, and its signal, SIGPROF, ends a process
  // that does not handle it.
  constexpr itimerval TEN_SECONDS{{}, {10, 0}};
  setitimer(ITIMER_PROF, &TEN_SECONDS, nullptr);
}

class Storm {
 public:
  explicit Storm(uint64_t seed) : dice_(seed) {
    for (auto& [type, body] : stage().lastReceived) noteSpoken(type);
    stage().onMessage = [this](int type, std::string_view, bool) { noteSpoken(type); };
    stage().tolerated = {""};  // the log and the sandbox may complain about anything here
  }

  void step() {
    constexpr int STEPS_A_LIFE = 500, MOST_STEPS_AWAY = 25, DRAWN_PERCENT = 3;
    windWatchdog();
    stepsAway_ = playing() && serverSocket().connected() ? 0 : stepsAway_ + 1;
    // The 501st step of a life, or the 26th in a row without play or connection, logs in again
    // instead of acting.
    if (++stepsAlive_ > STEPS_A_LIFE || stepsAway_ > MOST_STEPS_AWAY) return comeBack();
    inventor_.lookAround();
    act();
    if (dice_.percent(DRAWN_PERCENT)) stage().drawNext();
    stage().frames(dice_.percent(3) ? 40 : 1);
  }

  // Sends a message of each type to a client in a good state, then opens every page, because a wrong number may do no harm until a page
  // shows it.
  void tellAllAndLook() {
    constexpr double MAP_CHANGES = 5;  // seconds that a change of the map may take
    windWatchdog();
    comeBack();
    for (int type : allMessageTypes())
      if (serverSocket().hears(type) && !endsTheMap(type)) send(type, stage().lastReceived[type], {15, 50});
    for (int tab = PanelTab::bag; tab <= PanelTab::childFazhen; ++tab) {
      if (PanelTab::getTabTitle(tab).empty()) continue;
      // A message may have started a change of the map, so each page waits for play to resume. If
      // that takes longer than 5 seconds, the rest of the round is dropped.
      if (!stage().wait(playing, MAP_CHANGES)) return;
      journal::step(filled("open page %s", tab));
      openPage(tab);
      stage().frames(1);
    }
  }

 private:
  void act() {
    static constexpr struct {
      int share;
      void (Storm::*act)();
    } ACTS[] = {{520, &Storm::sendMessage}, {340, &Storm::touchWidget}, {80, &Storm::touchMap}, {35, &Storm::followLink},
                {15, &Storm::openModule},   {6, &Storm::changeMap},     {2, &Storm::sleep},     {2, &Storm::loseLine}};
    // The shares add up to 1000, so every throw hits an act; if one changes, another has to make
    // up for it. A throw of 900 becomes 380, then 40, then -40, which picks touchMap().
    int64_t thrown = dice_.between(0, 999);
    for (auto& each : ACTS)
      if ((thrown -= each.share) < 0) return (this->*each.act)();
  }

  void noteSpoken(int type) {
    constexpr size_t MOST = 12;
    std::erase(spokenLately_, type);
    spokenLately_.push_back(type);
    if (spokenLately_.size() > MOST) spokenLately_.pop_front();
  }

  static bool endsTheMap(int type) {
    return type == MessageType::LOGIN || type == MessageType::MAP_ENTER || messageName(type).starts_with("ACCOUNT_");
  }

  // Sometimes chooses a type that was used recently, because the client may be waiting for an answer of this type.
  int chooseType() {
    // The recent types include those that the client has sent, so hears() has to sort out what it
    // cannot receive. A type that ends the map passes in only about 4 of 100 draws.
    for (;;) {
      int type = dice_.percent(15) ? dice_.oneOf(spokenLately_) : dice_.oneOf(allMessageTypes());
      if (serverSocket().hears(type) && (!endsTheMap(type) || dice_.percent(4))) return type;
    }
  }

  void sendMessage() {
    int type = chooseType();
    send(type, dice_.percent(70) ? stage().lastReceived[type] : "", {0, 4, 15, 50});
  }

  void send(int type, const std::string& sample, std::initializer_list<int> malice) {
    if (!serverSocket().connected()) return;
    inventor_.begin(sample, malice);
    // The type is logged before the delivery, so that the journal names it even if the client
    // crashes on it. What was invented is logged afterwards.
    journal::step("hostile " + messageName(type));
    serverSocket().deliver(type, ByteReader(inventor_));
    journal::step("  was" + inventor_.told());
  }

  // Returns the widgets that can be touched. Those that were touched least come first.
  std::vector<Widget*> widgetsInFront() {
    std::vector<std::pair<int64_t, Widget*>> ranked;
    for (Node* screen : screens()) {
      forEachShown(*screen, [&](Node& node) {
        auto* widget = dynamic_cast<Widget*>(&node);
        // An untouched widget ranks from 0 to 299, one touched twice from 200 to 499, so it may
        // still come first; after three touches it ranks behind all untouched ones. Counting by
        // path keeps the count when a widget is made anew.
        if (widget && widget->touchable()) ranked.emplace_back(touched_[pathOf(node)] * 100 + dice_.between(0, 299), widget);
      });
      auto* whole = dynamic_cast<Widget*>(screen);
      // A touchable screen as large as the window keeps the finger from everything behind it.
      if (whole && whole->touchable() && whole->size() == app().windowSize()) break;
    }
    std::ranges::stable_sort(ranked, {}, [](auto& each) { return each.first; });
    std::vector<Widget*> widgets;
    for (auto& [rank, widget] : ranked) widgets.push_back(widget);
    return widgets;
  }

  void touchWidget() {
    for (Widget* widget : widgetsInFront()) {
      Point at = widget->name() == "shade" ? Point{4, 4} : middleOf(*widget);
      // Skips a widget if the finger would hit something else at this point. A scroll view may be
      // covered there by its own content, so it only needs some point that can be touched.
      if (finger.under(at) != widget && !(dynamic_cast<ScrollView*>(widget) && aimAt(*widget).at)) continue;
      ++touched_[pathOf(*widget)];
      journal::step("touch " + pathOf(*widget));
      return touch(*widget, at);
    }
  }

  void touch(Widget& widget, Point at) {
    if (dynamic_cast<ScrollView*>(&widget) || dice_.percent(3)) return dragFinger(at, at + anyWay(300));
    // This is found out before the tap, because the tap may destroy the widget.
    bool types = dynamic_cast<EditBox*>(&widget);
    tapBriefly(at);
    if (types) stage().inOneFrame([this] { finger.type(utf8::valid(inventor_.anyText())); });
  }

  // Sometimes sends a message between press and lift, which may remove the touched widget.
  void tapBriefly(Point at) {
    stage().inOneFrame([=] { finger.press(at); });
    if (dice_.percent(10)) sendMessage();
    stage().inOneFrame([] { finger.lift(); });
  }

  Point anyWay(int64_t most) { return {static_cast<float>(dice_.between(-most, most)), static_cast<float>(dice_.between(-most, most))}; }

  void touchMap() {
    if (!playing()) return;
    auto note = [this](auto& records) {
      if (!records.empty()) places_.push_back(dice_.oneOf(records).second->getPosition() - Point{0, 30});
    };
    places_.resize(std::min<size_t>(places_.size(), 2));  // keeps two earlier places, where a figure may be fading out now
    places_.push_back(selfOnMap()->getPosition() + anyWay(300));
    note(sceneInfo().scenePlayerList.records());
    note(sceneInfo().sceneMonsterList.records());
    note(sceneInfo().sceneNpcList.records());
    note(sceneInfo().sceneDropList.records());
    note(sceneInfo().sceneCollectList.records());
    Point place = dice_.oneOf(places_);
    // Puts the newest places first, so that the resize() of the next call keeps these. From A, B,
    // C, D, with D added last, D and C remain.
    std::ranges::reverse(places_);
    journal::step(filled("touch the map at %s, %s", place.x, place.y));
    tapBriefly(inWindow(place));
  }

  void follow(int type, int action, int64_t first) {
    TriggerInfo link{.type = type, .actionType = action, .describe = "x", .params = {first, inventor_.anyKey(), dice_.between(0, 900)}};
    journal::step("link " + link.toString());
    if (playing()) triggers().handler(link);
  }

  void followLink() {
    using namespace TriggerEventType;
    constexpr int LAST_POPUP = 1850;
    constexpr std::pair<int, int> OTHERS[] = {{walk, walkToNpc},        {walk, walkToMonster},     {walk, walkToCollect},
                                              {walk, walkToPoint},      {fly, flyToPoint},         {moduleEvent, enterCopy},
                                              {moduleEvent, exitCopy},  {moduleEvent, acceptTask}, {moduleEvent, submitTask},
                                              {tips, goodsTemplateTip}, {tips, goodsTip},          {tips, playerMenu2}};
    auto [type, action] = dice_.percent(60) ? std::pair<int, int>(popup, dice_.between(npcStore, LAST_POPUP)) : dice_.oneOf(OTHERS);
    follow(type, action, inventor_.anyKey());
  }

  void changeMap() {
    follow(TriggerEventType::fly, TriggerEventType::flyToMap, dice_.oneOf(allTemplates::mapTemplateList->getTemplates()).mapId);
  }

  void openModule() {
    int type = static_cast<int>(dice_.between(ModuleType::bag.number, ModuleType::childFazhen.number));
    int page = static_cast<int>(dice_.between(0, 11));
    journal::step(filled("open module %s on page %s", type, page));
    if (!playing()) return;
    bus().dispatch(EventType<>{type});
    bus().dispatch(EventType<int>{type}, page);
  }

  void sleep() { jump(dice_.oneOf({MINUTES, HOURS, DAYS})); }
  // If the client does not connect again by itself, step() counts the steps away until comeBack()
  // logs in.
  void loseLine() { stage().cutLine(); }

  // Logs in again, so that the client has the hero's real data instead of the fuzzed ones.
  void comeBack() {
    stepsAlive_ = stepsAway_ = 0;
    modules().open(ModuleType::startLib);
    closeAll();
    logIn(std::string(stage().hero), {.server = stage().start.server, .keepPopUps = true});
  }

  Dice dice_;
  Inventor inventor_{dice_};
  std::deque<int> spokenLately_;
  std::map<std::string, int> touched_;
  std::vector<Point> places_;
  int stepsAlive_ = 0, stepsAway_ = 0;
};

}  // namespace

void storm(int steps) {
  constexpr int STEPS_A_LOOK = 200;
  uint64_t seed = stage().options.seed;
  journal::aside(filled("storm_seed_%s", seed), [=] {
    rlimit endless{RLIM_INFINITY, RLIM_INFINITY};
    // Asks for unlimited processor time, so that a long storm can run to its end; the watchdog
    // still stops a step that hangs.
    setrlimit(RLIMIT_CPU, &endless);
    // The clock and the number of steps go into the seed, so that storms at different moments of a
    // scenario differ. Seed 1, time 5000 and 300 steps give 1005303.
    Storm weather(seed * 1'000'003 + static_cast<uint64_t>(timeMs() + steps));
    for (int step = 0; step < steps; ++step) weather.step();
    // Plays one round for every 200 steps begun: 500 steps give three rounds, with `left` at 500,
    // 300 and 100.
    for (int left = steps; left > 0; left -= STEPS_A_LOOK) weather.tellAllAndLook();
  });
}

}  // namespace tour
