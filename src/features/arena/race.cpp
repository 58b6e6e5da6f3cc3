/*
 * Runs the two races from the search for opponents to the result. RaceSearch opens the matchmaking
 * pop-up, either on the player's request or on a message from the server. Inside the race,
 * SanDaFollowPanel asks the server for the state at regular intervals and draws it from
 * models::copyInfo, where the message handler has stored it. The award message ends the race by
 * storing the goods and dispatching copy_result. The RACES table holds what differs between the
 * two races.
 */
#include "features/arena/race.h"

#include "core/events/copies.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "engine/scene/scroll.h"
#include "features/arena/matching_panel.h"
#include "hud/copies/copy_panels.h"
#include "hud/copies/damage_board.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {

struct Race {
  static constexpr int BOSSES = SandaCopyInfo::BOSS_COUNT;
  // The bosses of a race have consecutive ids. With three bosses, the first race uses 900807 to
  // 900809, and the second starts at 900810.
  int copyId, firstBossId;
  int choice;  // number of this race on the page of the spirit realm
  // A pointer to the member, not a copy of the time, so isOpen() sees the latest value from the
  // server.
  ServerTime LingJINGInfo::* endsAt;
  bool isOpen() const { return models::copyInfo->lingjingInfo.*endsAt > serverTime(); }
};
constexpr Race RACES[] = {{CopyId::SHU_LINGJING, 900807, 3, &LingJINGInfo::lJShuTime},
                          {CopyId::HUA_LINGJING, 900810, 4, &LingJINGInfo::lJHuaTime}};

class SanDaFollowPanel : public CopyFollowPanel {
 public:
  explicit SanDaFollowPanel(Race race) : CopyFollowPanel("SanDaFollowPanel"), race_(race) {
    constexpr int FRAMES_PER_REQUEST = 120;
    // Centres the row of heads: in a window 1000 wide, a row of 200 starts at 500 - 100 = 400.
    at<Widget>("headView").x(app().windowSize().w / 2 - at<Widget>("headView").size().w / 2);
    for (int boss = 0; boss < Race::BOSSES; ++boss)
      if (auto* row = allTemplates::monsterTemplateList->getTemplate(race.firstBossId + boss))
        showPicture(formatText("headIcon%s", boss + 1), paths::getMonsterHead(toNumber(row->picPath).value_or(0)));
    // Shows the first boss as the current one until the server has answered.
    headIconUpdate(0);
    CommonMessageAdder::sendGetSandaCopyInfo();
    // The panel listens to no event for this state, so it has to poll. setRankInfo() runs right
    // after the request is sent and therefore draws what earlier answers have stored.
    runEvery(FRAMES_PER_REQUEST, [this] {
      CommonMessageAdder::sendGetSandaCopyInfo();
      setRankInfo();
    });
  }

  void onCopyLeft() override {
    // The page is opened before the event is dispatched, so that it can receive the selection. If
    // the race has ended meanwhile, the page keeps its own choice.
    openPage(CopyPage::spiritRealm);
    if (race_.isOpen()) bus().dispatch(GlobalEventType::select_lingjingBtn, race_.choice);
  }

 private:
  void setRankInfo() {
    auto& state = models::copyInfo->copySanDaInfo;
    setCopyTime(static_cast<double>(secondsUntil(state.endTime)));
    std::vector<Damage> damages;
    for (auto& each : state.heartList) damages.push_back({each.id, each.name, each.heartHp});
    board_.setRanking(std::move(damages));
    headIconUpdate(state.sign);
  }

  // The bosses are fought in order, so the count of defeated ones also tells the current one. With
  // 1 defeated, the label names the second boss and the first head is grey and marked. With all
  // three defeated, the clamp keeps the name of the last boss instead of reading an id beyond the
  // race.
  void headIconUpdate(int defeatedCount) {
    int currentBoss = std::clamp(defeatedCount, 0, Race::BOSSES - 1);
    if (auto* row = allTemplates::monsterTemplateList->getTemplate(race_.firstBossId + currentBoss)) set("bossLabel", row->name);
    for (int boss = 1; boss <= Race::BOSSES; ++boss) {
      showGrey(formatText("headIcon%s", boss), boss <= defeatedCount);
      show(formatText("dieFlag%s", boss), boss <= defeatedCount);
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
    bus().addEventListener(GlobalEventType::copy_raceMatching, &RaceSearch::startSearch, this);
    bus().addEventListener(GlobalEventType::scene_reConnect, &RaceSearch::onConnectionLost, this);
  }

  void onServerSearch() {
    // A search by the player at 100,000 ms makes this ignore server messages until 130,000 ms. The
    // window is not closed by the first message, so repeated ones are ignored too.
    if (timeMs() < ownSearchUntilMs_) return;
    // The message does not say which race is meant. The second is chosen when it alone is open; in
    // all other cases the first is.
    bool isSecondRace = !RACES[0].isOpen() && RACES[1].isOpen();
    show(RACES[isSecondRace ? 1 : 0], true);
  }

 private:
  // After a reconnection no confirmation is expected any more. With 0 here, the next message from
  // the server opens the pop-up.
  void onConnectionLost() { ownSearchUntilMs_ = 0; }
  void startSearch(int copyId) {
    constexpr int64_t CONFIRMATION_TIMEOUT_MS = 30'000;
    // Set before the pop-up opens, so that the server's reply is already recognised as a
    // confirmation.
    ownSearchUntilMs_ = timeMs() + CONFIRMATION_TIMEOUT_MS;
    show(RACES[copyId == RACES[1].copyId ? 1 : 0]);
  }

  void show(const Race& race, bool isStartedByServer = false) {
    // race may be captured by reference because both callers pass an element of RACES, which
    // exists for the whole run of the program.
    auto checkOver = [&race] {
      if (race.isOpen()) return false;
      notice().showTip(texts(Synonym::eventOver));
      // The cancellation is sent here because MatchingPanel only disposes itself when checkOver()
      // returns true; it does not call cancel.
      CommonMessageAdder::sendCancelSanDaMatching();
      return true;
    };
    panel_.open(MatchingPanel::Search{.captionKey = "SanDaMatchingPanel.text1",
                                      .cancel = CommonMessageAdder::sendCancelSanDaMatching,
                                      .checkOver = checkOver,
                                      .isStartedByServer = isStartedByServer});
  }

  int64_t ownSearchUntilMs_ = 0;  // until then, a message from the server counts as the confirmation
  PanelSlot<MatchingPanel> panel_;
};

}  // namespace

void addRace(Game& game) {
  auto& search = game.install<RaceSearch>();
  // The handler keeps a reference to the installed object, so that object must live as long as the
  // handler can be called.
  serverSocket().on(MessageType::SANDA_MATCHING, [&search] { search.onServerSearch(); });
  serverSocket().on(MessageType::SANDA_COPY_INFO, [](auto& message) { models::copyInfo->copySanDaInfo.initSanDaHeartList(message); });
  serverSocket().on(MessageType::SANDA_AWARD, [](auto& message) {
    auto& race = models::copyInfo->copySanDaInfo;
    // The award is stored before the event, because the result is built from the stored dungeon
    // data.
    race.setAwardInfo({.goods = message.goods});
    bus().dispatch(GlobalEventType::copy_result, race.copyId);
  });
  for (auto& race : RACES) {
    copyPanels().add<SanDaFollowPanel>(race.copyId, race);
    copyPanels().onResult(race.copyId, [](const CopyInfoBase& copy) {
      auto result = CopyResult::ofAward(copy);
      // The captions are a copy, so the changes below do not affect other users of
      // CONTEST_CAPTIONS.
      result.captions = CONTEST_CAPTIONS;
      result.captions.exp = {};
      result.captions.button = Word::okWithSeconds;
      return result;
    });
  }
}
