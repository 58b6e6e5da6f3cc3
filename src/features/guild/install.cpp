/*
 * Installs the guild windows, the message handlers, the red dots and the logout reminder.
 * GuildWatch asks the server for data at set moments; the answers reach models::leagueInfo through
 * the handlers of registerGuildMessages(), and the events of that model make the red dots count
 * again. GuildWatch also handles the one message those handlers leave out, the award after a boss
 * fight.
 */
#include "features/guild/install.h"

#include "core/events/copies.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "core/logout_reminder.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/guild/guild_messages.h"
#include "features/guild/league_boss_result_view.h"
#include "features/guild/league_list_panel.h"
#include "features/guild/league_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

// Requests the guild's bosses and applicants for the red dots, and shows the result of a boss fight.
class GuildWatch : public Owner {
 public:
  GuildWatch() {
    using namespace NewModuleLevelConfig;
    // The bosses are requested again after joining a guild and when the guild's level changes, as
    // the answer from login no longer fits then.
    bus().addEventListener(GlobalEventType::league_join, &GuildWatch::requestBosses, this);
    models::leagueInfo->addEventListener(GlobalEventType::league_level, &GuildWatch::requestBosses, this);
    playerInfoTester().at(Moment::longAfterLogin, [this] { requestBosses(); });
    playerInfoTester().at(Moment::everyHalfMinute, [this] { requestApplicants(); }, std::max<int>(warLevel, zhanXianLevel));
    serverSocket().on(MessageType::CLUBCOPY_AWARD, [this](auto& award) { result_.reopen(award); });
  }

 private:
  static constexpr int HALF_MINUTES_PER_REQUEST = 11;

  void requestBosses() {
    // Without a guild the id is 0, so nothing is sent.
    if (selfInfo().level >= NewModuleLevelConfig::clubLevel && models::leagueInfo->id > 0) CommonMessageAdder::sendLeagueBossInfoList();
  }

  void requestApplicants() {
    // The counter goes up before the test, so the first request comes on the 11th call, after five
    // and a half minutes, and then on the 22nd, the 33rd and so on.
    if (++halfMinutes_ % HALF_MINUTES_PER_REQUEST != 0) return;
    // Plain members and players without a guild send no request; their dot is set to 0 at the same
    // interval, which also clears it after a loss of rank.
    if (selfInfo().uniteId > 0 && selfInfo().uniteJob > GuildJob::member) CommonMessageAdder::getRequestList();
    else redDots().set(PopType::league, 0);
  }

  int halfMinutes_ = 0;
  PanelSlot<LeagueBossResultView> result_{onStack({.dimmed = false})};
};

void addGuildDots() {
  using namespace GlobalEventType;
  auto& guild = *models::leagueInfo;
  playerInfoTester()
      .add({.type = PopType::league, .count = [&guild] { return static_cast<int>(guild.applyList.size()); }})
      .on(guild, league_requestList, league_quit);
  // The entries left can change with the guild's bosses as well as with the player's own dungeon
  // counts, so events of both models trigger a new count.
  playerInfoTester()
      .add({.type = PopType::leagueBoss, .count = [&guild] { return guild.bossEntriesLeft(); }})
      .on(guild, league_bossHp, league_quit)
      .on(*models::copyInfo, playerInfo_copyDataUpdate, playerInfo_copyCount)
      .at(Moment::bag);
  // The list stays empty when no boss entries are left, so the reminder has no line about them.
  logoutReminder().add(LogoutReminder::guildBoss, [&guild] {
    std::vector<LogoutReminder::Task> lines;
    if (guild.bossEntriesLeft() > 0) lines.push_back(LogoutReminder::task("SignOutTipsView.text10"));
    return lines;
  });
}

}  // namespace

void installGuild(Game& game) {
  game.install<PanelSlot<LeaguePanel>>(ModuleType::league, inTab(PanelTab::league));
  game.install<PanelSlot<LeagueListPanel>>(ModuleType::leagueList, inTab(PanelTab::leagueList));
  game.install<GuildWatch>();
  registerGuildMessages();
  addGuildDots();
}
