#include "features/arena/race.h"

#include "core/events/copy.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "features/arena/common.h"
#include "features/arena/matching_panel.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"
#include "hud/copies/damage_board.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

struct Race {
  static constexpr int BOSSES = 3;
  int copyId, firstBoss;
  int choice;  // number of this race on the page of the spirit realm
  int64_t LingJINGInfo::* ends;
  bool isOpen() const { return models::copyInfo->lingjingInfo.*ends > serverSeconds(); }
};
constexpr Race RACES[] = {{CopyId::SHU_LINGJING, 900807, 3, &LingJINGInfo::lJShuTime},
                          {CopyId::HUA_LINGJING, 900810, 4, &LingJINGInfo::lJHuaTime}};

class SanDaFollowPanel : public CopyFollowPanel {
 public:
  explicit SanDaFollowPanel(Race race) : CopyFollowPanel("SanDaFollowPanel"), race_(race) {
    constexpr int POLL = 120;  // frames between two requests for the damage of the players
    at<Widget>("headView").x(app().windowSize().w / 2 - at<Widget>("headView").size().w / 2);
    for (int boss = 0; boss < Race::BOSSES; ++boss)
      if (auto* row = allTemplates::monsterTemplateList->getTemplate(race.firstBoss + boss))
        picture(filled("headIcon%s", boss + 1), paths::getMonsterHead(toNumber(row->picPath).value_or(0)));
    headIconUpdate(0);
    CommonMessageAdder::sendGetSandaCopyInfo();
    every(POLL, [this] {
      CommonMessageAdder::sendGetSandaCopyInfo();
      setRankInfo();
    });
  }

  void copyLeft() override {
    openCopyPage(CopyPage::spiritRealm);
    if (race_.isOpen()) bus().dispatch(GlobalEventType::select_lingjingBtn, race_.choice);
  }

 private:
  void setRankInfo() {
    auto& state = models::copyInfo->copySanDaInfo;
    setCopyTime(static_cast<double>(state.endTime - serverSeconds()));
    std::vector<Damage> damages;
    for (auto& each : state.heartList) damages.push_back({each.id, each.name, each.heartHp});
    board_.setRanking(std::move(damages));
    headIconUpdate(state.sign);
  }

  void headIconUpdate(int beaten) {
    if (auto* row = allTemplates::monsterTemplateList->getTemplate(race_.firstBoss + std::clamp(beaten, 0, Race::BOSSES - 1)))
      set("bossLabel", row->name);
    for (int boss = 1; boss <= Race::BOSSES; ++boss) {
      at<Sprite>(filled("headIcon%s", boss)).grey(boss <= beaten);
      show(filled("dieFlag%s", boss), boss <= beaten);
    }
  }

  Race race_;
  DamageBoard board_{at<ListView>("rankPanel"), at<Widget>("ownRow"), {.rows = 20}};
};

// The matchmaking pop-up opens when the page asks for a search. The server's confirmation must not open it again, because the player may
// already have cancelled the search. A search that the server starts by itself also opens the pop-up.
class RaceSearch : public Owner {
 public:
  RaceSearch() {
    bus().addEventListener(GlobalEventType::copy_raceMatching, &RaceSearch::ask, this);
    bus().addEventListener(GlobalEventType::scene_reConnect, &RaceSearch::forget, this);
  }

  void searching() {
    if (timeMs() >= confirmedBy_) show(RACES[!RACES[0].isOpen() && RACES[1].isOpen()], true);
  }

 private:
  void forget() { confirmedBy_ = 0; }
  void ask(int copyId) {
    constexpr int64_t PATIENCE = 30'000;  // ms within which the server confirms the search
    confirmedBy_ = timeMs() + PATIENCE;
    show(RACES[copyId == RACES[1].copyId]);
  }

  void show(const Race& race, bool called = false) {
    auto over = [&race] {
      if (race.isOpen()) return false;
      notice().tip(texts("OpenPanel.text29"));
      CommonMessageAdder::sendCancelSanDaMatching();
      return true;
    };
    panel_.open(MatchingPanel::Search{
        .waiting = "SanDaMatchingPanel.text1", .cancel = CommonMessageAdder::sendCancelSanDaMatching, .over = over, .called = called});
  }

  int64_t confirmedBy_ = 0;  // time in ms until which a message from the server counts as the confirmation
  PanelSlot<MatchingPanel> panel_;
};

}  // namespace

void addRace(Game& game) {
  auto& search = game.keep<RaceSearch>();
  serverSocket().onBytes(MessageType::SANDA_MATCHING, [&search](auto&) { search.searching(); });
  for (auto& race : RACES) {
    copyPanels().add<SanDaFollowPanel>(race.copyId, race);
    copyPanels().onResult(race.copyId, [](const CopyInfoBase& copy, int) {
      auto result = CopyResult::ofAward(copy);
      result.captions = {.heading = "StarcraftCompletePanel.text2",
                         .copper = "StarcraftCompletePanel.text3",
                         .exp = {},
                         .button = "WorldBossVipCompletePanel.text1"};
      return result;
    });
  }
}
