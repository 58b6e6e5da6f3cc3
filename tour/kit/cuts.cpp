#include "tour/kit/cuts.h"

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

constexpr const char *NEXT_HERO = "后来人", *TRACES = "traces.txt";
constexpr double NOTICES_FADE = 3, LOOKS_AFTER = 1.5;  // seconds until notices are gone; seconds from a login to the check
// More heroes than a scenario creates. The new server first creates this many, so that the next hero gets an id that was not in use before.
constexpr int IDS_IN_USE = 10;

Traces ofAnyNewcomer;

void addWhatIsSeen(Traces& traces) {
  for (Node* screen : screens())
    forEachShown(*screen, [&](Node& node) {
      std::string words = ownText(node);
      std::ranges::replace(words, '\n', ' ');
      if (!words.empty()) traces.insert("reads \"" + words + "\" in " + pathOf(node));
      if (!nameOf(node).empty()) traces.insert("sees " + pathOf(node));
    });
}

// Logs in as another hero on an empty server. If anything of the first hero still appears, the client has kept it.
void enterAsNextHero(Traces& traces) {
  stage().away = false;
  stage().newWorld();
  for (int i = 0; i < IDS_IN_USE; ++i) server().store.create("others", Start::first, filled("路人%s", i), 1, 0);
  stage().onMessage = [&traces](int type, std::string_view, bool sent) {
    if (sent) traces.insert("sends " + messageName(type));
  };
  logIn(NEXT_HERO, {.server = Start::first, .keepPopUps = true});
}

void expectFreeLogin() {
  see("loginView");
  pass(NOTICES_FADE);
  for (Node* screen : screens()) {
    if (layoutOf(*screen) == "loginView") break;
    bool something = false;
    forEachShown(*screen, [&](Node& node) { something |= !ownText(node).empty() || !layoutOf(node).empty(); });
    if (something) journal::faultWithPicture(pathOf(*screen) + " is left over the login screen: " + allText(*screen));
  }
}

void expectNothingLeft() {
  expectFreeLogin();
  Traces traces;
  enterAsNextHero(traces);
  pass(LOOKS_AFTER);
  addWhatIsSeen(traces);
  stage().onMessage = {};
  std::string left;
  for (auto& trace : traces)
    if (!ofAnyNewcomer.contains(trace) && !stage().tolerates(trace)) left += "\n" + trace;
  if (!left.empty()) journal::faultWithPicture("something is left of the hero before: the next one" + left);
}

void loggedOut() {
  modules().open(ModuleType::startLib);  // as when a distribution channel's SDK reports a log-out, which can happen on any screen
  expectNothingLeft();
}

void reconnected() {
  int64_t hero = heroId();
  stage().cutLine();
  pass(1);
  confirm();
  arrive();
  pass(1);
  EXPECT(heroId() == hero && serverSocket().connected());
  closeAll();
}

void givenUp() {
  stage().away = true;
  stage().cutLine();
  pass(1);
  confirm();
  decline();
  expectNothingLeft();
}

void gameClosed() {
  app().stop();
  if (Node::living() > 0) journal::fault(filled("%s nodes are still held when the game has ended", Node::living()));
}

// Collects the traces of two heroes, because the server and the client may treat the second hero of a session differently.
void learnTraces() {
  constexpr int LOOKS = 20;
  Traces traces;
  tap("splash");
  for (int hero = 0; hero < 2; ++hero) {
    expectFreeLogin();
    enterAsNextHero(traces);
    for (int look = 0; look < LOOKS; ++look) {
      pass(2 * LOOKS_AFTER / LOOKS);
      addWhatIsSeen(traces);
    }
    modules().open(ModuleType::startLib);
  }
  stage().onMessage = {};
  std::ofstream out(journal::folder() / TRACES);
  for (auto& trace : traces) out << trace << '\n';
}

}  // namespace

const Leg Newcomer::LEG{"newcomer", "newcomer", {.atSplash = true}, learnTraces};

void Newcomer::remember(const std::filesystem::path& folder) {
  std::ifstream in(folder / TRACES);
  for (std::string trace; std::getline(in, trace);) ofAnyNewcomer.insert(trace);
}

// Called at each checkpoint of a scenario. With Cuts::all, tries all CUTS at every checkpoint; with Cuts::some, one of them at each of the
// checkpoints 1, 3, 7, 15 and so on. After the CUTS, also tries to close the game.
void cutAtStation() {
  constexpr std::pair<const char*, void (*)()> CUTS[] = {{"logged_out", loggedOut}, {"reconnected", reconnected}, {"given_up", givenUp}};
  static unsigned stations = 0, made = 0;
  auto wanted = stage().options.cuts;
  if (wanted == Options::Cuts::none || !playing() || !serverSocket().connected()) return;
  if (wanted == Options::Cuts::all) {
    for (auto [name, cut] : CUTS) journal::aside(name, cut);
  } else {
    if (!std::has_single_bit(++stations + 1)) return;
    auto [name, cut] = CUTS[made++ % std::size(CUTS)];
    journal::aside(name, cut);
  }
  journal::aside("game_closed", gameClosed);
}

}  // namespace tour
