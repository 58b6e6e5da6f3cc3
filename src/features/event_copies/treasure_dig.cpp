/*
 * Keeps the treasure-dig screens in step with the server. Messages are written into the shared
 * models::copyTBInfo, and the panels read only that model, redrawing when its update events
 * arrive. Standings take a detour through onStanding, which compares the old and new amounts
 * before the model is overwritten. The follow panel requests standings repeatedly, the ranking
 * window requests its list when the model needs one, and the closing summary is opened by a global
 * event. addTreasureDig connects all of this.
 */
#include "features/event_copies/treasure_dig.h"

#include "core/events/event_copies.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/activities/activity_info.h"
#include "data/static/copies/copy_id.h"
#include "engine/base/find.h"
#include "features/event_copies/event_records.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"
#include "world/objects/scene_info.h"

namespace {
struct CopyTanBaoRankItem : View {
  explicit CopyTanBaoRankItem(const TbRank::Digger& digger) : View("tabBaoRankItemView") {
    showRank(*this, "rank_icon", "rank_label", digger.rank);
    set("name_label", digger.name);
    set("dead_label", digger.count);
    set("gold_label", digger.copper);
  }
};

// Everything is read in the constructor and no reference to the model is kept, so later changes to
// the model do not reach an open summary.
struct CopyTanBaoCompletePanel : PopUp {
  explicit CopyTanBaoCompletePanel(const CopyTBInfo& dig) : PopUp("tanbaoOverView", "quit_btn") {
    constexpr size_t CELLS = 3;
    setCaptions(*this, {{"rankLabel_Copy1", "CopyTanBaoCompletePanel.text1"},
                        {"rankLabel_Copy3", "CopyTanBaoCompletePanel.text2"},
                        {"quit_btn", Synonym::ok}});
    set("count_label", dig.standing.rank);
    set("rank_label", dig.standing.copper);
    // At most three rewards are shown, in item1_cell to item3_cell. With fewer goods, the
    // remaining cells are left as the layout has them.
    for (size_t i = 0; i < std::min(CELLS, dig.goodsList.size()); ++i)
      showReward(*this, formatText("item%s_cell", i + 1), {dig.goodsList[i].templateId, dig.goodsList[i].count});
  }
  bool canOpenByItself() const override { return true; }
  void hideFormClickContainer() override { dispose(); }
};

// Shows a tip when the player's copper has grown since the last standing and a gathered chest is
// remembered. If copper goes from 30 to 50 while lastGatheredId is 7, the tip appears and the id
// becomes 0, so a later rise to 60 without a new chest stays silent.
void onStanding(const TbInfo& message) {
  auto& dig = *models::copyTBInfo;
  int64_t& lastChestId = sceneInfo().sceneCollectList.lastGatheredId;
  // Must be worked out before initInfo, which takes over the new amounts and would leave nothing
  // to compare with.
  bool isChestMine = lastChestId != 0 && message.copper > dig.standing.copper;
  dig.initInfo(message);
  if (!isChestMine) return;
  lastChestId = 0;
  notice().showTip(texts("scene.attackTips7"));
}

// Holds no data. It exists so that the listener on the global bus has an owner.
class DigResults : public Owner {
 public:
  DigResults() { bus().addEventListener(GlobalEventType::tanbao_overView, &DigResults::show, this); }

 private:
  void show(const Ref<CopyTBInfo>& dig) { globalManager.uiClickContainer->addItem(*make<CopyTanBaoCompletePanel>(*dig)); }
};
}  // namespace

CopyTanBaoRankPanel::CopyTanBaoRankPanel()
    : PopUp("tanBaoRankPanel"), rows_(at<ListView>("list_panel"), [this](int64_t i) { return make<CopyTanBaoRankItem>(diggers_[i]); }) {
  setCaptions(*this, {{"content1", "CopyTanBaoRankPanel.text1"},
                      {"content2", "CopyTanBaoRankPanel.text2"},
                      {"content3", Word::player},
                      {"content4", Word::rank}});
  closeOnMapChange();
  // Listens before requesting, so the answer cannot be missed. If no request is needed, the
  // ranking already in the model is drawn at once.
  models::copyTBInfo->addEventListener(GlobalEventType::tanbao_rankUpdate, &CopyTanBaoRankPanel::rankUpdate, this);
  if (models::copyTBInfo->requireRank()) SceneMessageSender::sendTanbaoRank();
  else rankUpdate();
}

void CopyTanBaoRankPanel::rankUpdate() {
  // Rows are identified by their position in the list, which stays the same when the data changes.
  // Emptying the list first drops the rows made from the old ranking.
  rows_.show({});
  diggers_ = models::copyTBInfo->ranks->diggers;
  rows_.show(allIndexes(diggers_.size()));
}

// The experience factor, 2 or 1, is read once, when the panel is created.
CopyTanBaoFollowPanel::CopyTanBaoFollowPanel()
    : CopyFollowPanel("tanBaoFollowPanel"), expFactor_(models::activityInfo->isDoubled(DoubleWelfare::treasureDigExp) ? 2 : 1) {
  constexpr int REQUEST_INTERVAL_FRAMES = 600;
  setCaptions(*this, {{"Label_359589", "CopyTanBaoFollowPanel.text3"},
                      {"Label_359589_Copy2", "CopyTanBaoFollowPanel.text4"},
                      {"Label_359597", Word::ownRank},
                      {"Label_359595", Word::gainedExp}});
  set("gold_label", texts(Word::copperAmount, 0));
  onTap("info_btn", [this] { ranking_.open(); });
  onHelpTap(*this, "info_btn_Copy0", "10036");
  showEventTime({ActivityIconList::TANBAO});
  copy().addEventListener(GlobalEventType::tanbao_infoUpdate, &CopyTanBaoFollowPanel::tanbaoInfoUpdate, this);
  SceneMessageSender::sendTanbaoInfo();
  runEvery(REQUEST_INTERVAL_FRAMES, SceneMessageSender::sendTanbaoInfo);
}

// The experience is widened to 64 bits before it is multiplied, so doubling cannot overflow a
// narrower type. With factor 2, 1500 is shown as 3000.
void CopyTanBaoFollowPanel::tanbaoInfoUpdate() {
  auto& standing = models::copyTBInfo->standing;
  set("rank_label", standing.rank);
  set("gold_label", texts(Word::copperAmount, standing.copper));
  set("exp_label", int64_t{standing.exp} * expFactor_);
  // Lines count from 1, as findNth does. A line without a leader is set to empty text, which
  // removes a name left from an earlier update.
  for (int line = 1; line <= TbInfo::LEADER_COUNT; ++line) {
    auto* leader = findNth(standing.leaders, line);
    set(formatText("name_label%s", line), leader ? formatText("%s  %s", leader->rank, leader->name) : "");
    set(formatText("gold_label%s", line), leader ? texts(Word::copperAmount, leader->copper) : "");
  }
}

void addTreasureDig(Game& game) {
  auto& server = serverSocket();
  server.on(MessageType::TB_INFO, onStanding);
  server.on(MessageType::TB_RANK, [](auto& message) { models::copyTBInfo->initRank(message); });
  server.on(MessageType::TB_AWARD, [](auto& award) { models::copyTBInfo->initOver(award); });
  game.install<DigResults>();
  copyPanels().add<CopyTanBaoFollowPanel>(CopyId::TANBAO);
}
