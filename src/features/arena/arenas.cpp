#include "features/arena/arenas.h"

#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/unfinished.h"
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
  ArenaScreens(ArenaInfo& arena, ArenaFightBehavior& replay, int tab, EventType<> shown)
      : arena_(arena), replay_(replay), lobby_(inTab(tab)) {
    bus().addEventListener(shown, &ArenaScreens::showLobby, this);
    arena.addEventListener(GlobalEventType::arenaInfo_fightReturn, &ArenaScreens::fought, this);
  }

 private:
  void showLobby() { lobby_.open(arena_, replay_); }
  void fought(const ArenaFight& fight) {
    replay_.init(fight, arena_);
    CommonMessageAdder::sendArenaInfo(arena_.type);
    if (lobby_) CommonMessageAdder::sendArenaRank(0, arena_.type);
  }

  ArenaInfo& arena_;
  ArenaFightBehavior& replay_;
  PanelSlot<ArenaPanel> lobby_;
};

void hearArenaMessages() {
  using models::arenaOf;
  auto& server = serverSocket();
  server.on<ArenaInfoRecord>(MessageType::ARENA_INFO, [](auto& message) { arenaOf(message.kind).update(message); });
  server.on<ArenaRank>(MessageType::ARENA_RANK, [](auto& message) { arenaOf(message.kind).setRankData(message); });
  server.on<ArenaFightRecord>(MessageType::ARENA_FIGHT,
                              [](auto& message) { arenaOf(message.kind).dispatch(GlobalEventType::arenaInfo_fightReturn, message.fight); });
  server.on<ArenaActive>(MessageType::ARENA_ACTIVE, [](auto& message) {
    notice().tip(texts(message.result == 0 ? "ArenaMessageReceiver.text2" : "ArenaMessageReceiver.text3"));
    if (message.result == 0) arenaOf(message.kind).dispatch(GlobalEventType::arenaInfo_scucessUpdate);
  });
}

void watchArena(ArenaInfo& arena, int part, int level, Unfinished::Source source, const char* reminder) {
  using namespace GlobalEventType;
  constexpr int REFILL_AFTER = 900;  // s
  auto full = [&arena] { return arena.times >= ArenaInfo::MOST_TRIES; };
  auto ask = [&arena] {
    CommonMessageAdder::sendArenaInfo(arena.type);
    if (arena.type == ArenaKind::honour) CommonMessageAdder::sendArenaRank(0, arena.type);
  };
  auto refill = [&arena] {
    if (arena.cdTime <= serverSeconds()) arena.addTry(arena.cdTime + REFILL_AFTER);
  };
  auto& checks = playerInfoTester();
  checks.add({.type = PopType::arenaFight, .part = part, .level = level, .count = [&arena] { return arena.times; }})
      .on(arena, arenaInfo_max);
  checks.add({.type = PopType::arena, .part = part, .level = level, .count = [&arena, full] { return arena.canGainAward || full(); }})
      .on(arena, arenaInfo_canAward, arenaInfo_max);
  checks.at(Moment::longAfterLogin, ask, level);
  checks.at(Moment::longTick, refill, level);
  unfinished().add(source, [&arena, full, level, reminder] {
    std::vector<Unfinished::Line> lines;
    if (selfInfo().level >= level && full()) lines.push_back({texts(reminder, arena.times)});
    return lines;
  });
}

}  // namespace

void addArenas(Game& game) {
  using namespace NewModuleLevelConfig;
  auto& replay = game.keep<ArenaFightBehavior>();
  ArenaInfo &honour = *models::arenaInfo, &prestige = *models::arena1Info;
  game.keep<ArenaScreens>(honour, replay, PanelTab::arena, GlobalEventType::scene_showArenaPanel);
  game.keep<ArenaScreens>(prestige, replay, PanelTab::arena2, GlobalEventType::scene_showArena2Panel);
  hearArenaMessages();
  watchArena(honour, 0, warLevel, Unfinished::arena, "SignOutTipsView.text3");
  watchArena(prestige, 1, zhanXianLevel, Unfinished::secondArena, "SignOutTipsView.text4");
}
