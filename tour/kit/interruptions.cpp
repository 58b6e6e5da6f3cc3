#include "tour/kit/interruptions.h"

#include <algorithm>
#include <bit>
#include <fstream>

#include "core/events/modules.h"
#include "core/modules.h"
#include "engine/app/app.h"
#include "sandbox/sandbox.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"

namespace tour {
namespace {

// The widgets and texts that a hero sees and the requests that the client sends, as lines: "sees ...", "reads ...", "sends ...".
using Traces = std::set<std::string>;

constexpr const char *NEXT_HERO_NAME = "后来人", *TRACES_FILE_NAME = "traces.txt";
constexpr double NOTICE_SECONDS = 3, CHECK_DELAY_SECONDS = 1.5;
// More heroes than a scenario creates. The new server first creates this many, so that the next hero gets an id that was not in use before.
constexpr int USED_ID_COUNT = 10;

Traces newcomerTraces;

void addVisibleTraces(Traces& traces) {
  for (Node* screen : screens())
    forEachShown(*screen, [&](Node& node) {
      std::string words = ownText(node);
      std::ranges::replace(words, '\n', ' ');
      if (!words.empty()) traces.insert("reads \"" + words + "\" in " + pathOf(node));
      if (!nameOf(node).empty()) traces.insert("sees " + pathOf(node));
    });
}

// Logs in as another hero on an empty server. If anything of the first hero still appears, the client has kept it.
void logInAsNextHero(Traces& traces) {
  stage().isServerUnreachable = false;
  stage().resetServer();
  for (int i = 0; i < USED_ID_COUNT; ++i) server().store.create("others", Start::first, formatText("路人%s", i), Career{1}, 0);
  stage().onMessage = [&traces](int type, std::string_view, bool sent) {
    if (sent) traces.insert("sends " + messageName(type));
  };
  logIn(NEXT_HERO_NAME, {.server = Start::first, .keepPopUps = true});
}

void checkLoginScreen() {
  waitFor("loginView");
  waitSeconds(NOTICE_SECONDS);
  for (Node* screen : screens()) {
    if (layoutOf(*screen) == "loginView") break;
    bool hasContent = false;
    forEachShown(*screen, [&](Node& node) { hasContent |= !ownText(node).empty() || !layoutOf(node).empty(); });
    if (hasContent) journal::reportFaultWithPicture(pathOf(*screen) + " is left over the login screen: " + allText(*screen));
  }
}

void checkNextHero() {
  checkLoginScreen();
  Traces traces;
  logInAsNextHero(traces);
  waitSeconds(CHECK_DELAY_SECONDS);
  addVisibleTraces(traces);
  stage().onMessage = {};
  std::string leftovers;
  for (auto& trace : traces)
    if (!newcomerTraces.contains(trace) && !stage().isAllowed(trace)) leftovers += "\n" + trace;
  if (!leftovers.empty()) journal::reportFaultWithPicture("something is left of the hero before: the next one" + leftovers);
}

void testLogOut() {
  modules().open(ModuleType::startLib);  // as when a distribution channel's SDK reports a log-out, which can happen on any screen
  checkNextHero();
}

void testReconnection() {
  int64_t hero = heroId();
  stage().cutConnection();
  waitSeconds(1);
  confirm();
  waitForArrival();
  waitSeconds(1);
  EXPECT_SOON(heroId() == hero && serverSocket().isConnected());
  if (tapIfThere("SHInvitePanel/closeBtn")) confirm();  // the room has opened again, and asks before the player leaves it
  closeAll();
}

void testLostServer() {
  stage().isServerUnreachable = true;
  stage().cutConnection();
  waitSeconds(1);
  confirm();
  decline();
  checkNextHero();
}

void testClosingGame() {
  app().stop();
  if (Node::existingCount() > 0) journal::reportFault(formatText("%s nodes are still held when the game has ended", Node::existingCount()));
}

// Collects the traces of two heroes, because the server and the client may treat the second hero of a session differently.
void recordTraces() {
  constexpr int CHECK_COUNT = 20;
  Traces traces;
  tap("splash");
  for (int hero = 0; hero < 2; ++hero) {
    checkLoginScreen();
    logInAsNextHero(traces);
    for (int check = 0; check < CHECK_COUNT; ++check) {
      waitSeconds(2 * CHECK_DELAY_SECONDS / CHECK_COUNT);
      addVisibleTraces(traces);
    }
    modules().open(ModuleType::startLib);
  }
  stage().onMessage = {};
  std::ofstream out(journal::folder() / TRACES_FILE_NAME);
  for (auto& trace : traces) out << trace << '\n';
}

}  // namespace

const Scenario Newcomer::SCENARIO{"newcomer", "newcomer", {.atSplash = true}, recordTraces};

void Newcomer::loadTraces(const std::filesystem::path& folder) {
  std::ifstream in(folder / TRACES_FILE_NAME);
  for (std::string trace; std::getline(in, trace);) newcomerTraces.insert(trace);
}

// Called at each screenshot of a scenario. With Interruptions::all, tries all INTERRUPTIONS at every screenshot; with Interruptions::some,
// one of them at each of the screenshots 1, 3, 7, 15 and so on. Afterwards, also tries to close the game.
void testInterruptions() {
  constexpr std::pair<const char*, void (*)()> INTERRUPTIONS[] = {
      {"logged_out", testLogOut}, {"reconnected", testReconnection}, {"given_up", testLostServer}};
  static unsigned screenshotCount = 0, interruptionCount = 0;
  auto wanted = stage().options.interruptions;
  if (wanted == Options::Interruptions::none || !isOnMap() || !serverSocket().isConnected()) return;
  if (wanted == Options::Interruptions::all) {
    for (auto [name, interruption] : INTERRUPTIONS) journal::playInFork(name, interruption);
  } else {
    ++screenshotCount;
    if (!std::has_single_bit(screenshotCount + 1)) return;
    auto [name, interruption] = INTERRUPTIONS[interruptionCount % std::size(INTERRUPTIONS)];
    ++interruptionCount;
    journal::playInFork(name, interruption);
  }
  journal::playInFork("game_closed", testClosingGame);
}

}  // namespace tour
