/*
 * Connects the two arenas to the server, their lobbies and the reminders. Messages are routed by
 * their kind to the matching ArenaInfo, whose events then reach the windows, the replay and the
 * red dots. Both arenas share one ArenaFightBehavior, so a result from one replaces a running
 * replay of the other. watchArena() adds due attempts and keeps the reminders current even while
 * no lobby is open.
 */
#include "features/arena/arenas.h"

#include "core/events/arena.h"
#include "core/game.h"
#include "core/logout_reminder.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/arena/arena_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "ui/panel_tab.h"

namespace {

// Opens the lobby of one arena, and replays the player's challenges, even if the lobby is closed before the result arrives.
class ArenaScreens : public Owner {
 public:
  ArenaScreens(ArenaInfo& arena, ArenaFightBehavior& replay, PanelTab::Id tab, BusEvent<> shown)
      : arena_(arena), replay_(replay), lobby_(inTab(tab)) {
    bus().addEventListener(shown, &ArenaScreens::showLobby, this);
    arena.addEventListener(GlobalEventType::arenaInfo_fightReturn, &ArenaScreens::onFightResult, this);
  }

 private:
  void showLobby() { lobby_.open(arena_, replay_); }
  void onFightResult(const ArenaFight& fight) {
    // init() comes first because it looks up the opponent in the ranking that the requests then
    // renew.
    replay_.init(fight, arena_);
    CommonMessageAdder::sendArenaInfo(arena_.type);
    // The lobby requests the ranking itself when it opens, so a closed one can wait.
    if (lobby_) CommonMessageAdder::sendArenaRank(0, arena_.type);
  }

  ArenaInfo& arena_;
  ArenaFightBehavior& replay_;
  PanelSlot<ArenaPanel> lobby_;
};

void registerArenaMessages() {
  using models::arenaOf;
  auto& server = serverSocket();
  server.on(MessageType::ARENA_INFO, [](auto& message) { arenaOf(message.kind).update(message); });
  server.on(MessageType::ARENA_RANK, [](auto& message) { arenaOf(message.kind).setRankData(message); });
  // Passed on as an event of one arena, so only that arena's ArenaScreens starts a replay.
  server.on(MessageType::ARENA_FIGHT, [](auto& fight) { arenaOf(fight.kind).dispatch(GlobalEventType::arenaInfo_fightReturn, fight); });
  server.on(MessageType::ARENA_ACTIVE, [](auto& message) {
    notice().showTip(texts(message.result == ArenaActive::done ? "ArenaMessageReceiver.text2" : "ArenaMessageReceiver.text3"));
    // Any other result shows its tip and signals no change.
    if (message.result == ArenaActive::done) arenaOf(message.kind).dispatch(GlobalEventType::arenaInfo_scucessUpdate);
  });
}

void watchArena(ArenaInfo& arena, Dot::Part part, int level, LogoutReminder::Source source, const char* reminder) {
  using namespace GlobalEventType;
  // While no lobby is open, the client expects attempts later than ArenaInfo::ATTEMPT_RECOVERY_SECONDS. A reminder thus never promises an
  // attempt that a slower server does not grant yet. ARENA_INFO corrects the number at any time.
  constexpr int ATTEMPT_INTERVAL_SECONDS = 900;
  auto isFull = [&arena] { return arena.times >= ArenaInfo::MAX_ATTEMPTS; };
  auto requestState = [&arena] {
    CommonMessageAdder::sendArenaInfo(arena.type);
    if (arena.type == ArenaKind::honour) CommonMessageAdder::sendArenaRank(0, arena.type);
  };
  auto addDueAttempt = [&arena] {
    // The next time counts from cdTime rather than from now, so delays of the check don't add up:
    // due at 1000 and checked at 1020, the next is due at 1900. One check adds one attempt at
    // most.
    if (arena.cdTime <= serverTime()) arena.addAttempt(arena.cdTime + ATTEMPT_INTERVAL_SECONDS);
  };
  auto& checks = playerInfoTester();
  checks.add({.type = PopType::arenaFight, .part = part, .level = level, .count = [&arena] { return arena.times; }})
      .on(arena, arenaInfo_max);
  // The count is 1 while an award waits or all attempts are unused, otherwise 0.
  checks.add({.type = PopType::arena, .part = part, .level = level, .count = [&arena, isFull] { return arena.canGainAward || isFull(); }})
      .on(arena, arenaInfo_canAward, arenaInfo_max);
  checks.at(Moment::longAfterLogin, requestState, level);
  checks.at(Moment::everyHalfMinute, addDueAttempt, level);
  logoutReminder().add(source, [&arena, isFull, level, reminder] {
    std::vector<LogoutReminder::Task> lines;
    // The level is tested here because add() isn't given it, unlike the checks above. Below it, or
    // with attempts already used, the list stays empty.
    if (selfInfo().level >= level && isFull()) lines.push_back(LogoutReminder::task(reminder, arena.times));
    return lines;
  });
}

}  // namespace

void addArenas(Game& game) {
  using namespace NewModuleLevelConfig;
  // Created first, since both ArenaScreens keep a reference to it.
  auto& replay = game.install<ArenaFightBehavior>();
  ArenaInfo &honour = *models::arenaInfo, &prestige = *models::arena1Info;
  game.install<ArenaScreens>(honour, replay, PanelTab::arena, GlobalEventType::scene_showArenaPanel);
  game.install<ArenaScreens>(prestige, replay, PanelTab::arena2, GlobalEventType::scene_showArena2Panel);
  registerArenaMessages();
  watchArena(honour, Dot::honourArena, warLevel, LogoutReminder::arena, "SignOutTipsView.text3");
  watchArena(prestige, Dot::prestigeArena, zhanXianLevel, LogoutReminder::secondArena, "SignOutTipsView.text4");
}
