#include "features/towers/secret_realm_page.h"

#include <numeric>

#include "core/events/copy.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/copies/sweep_cost.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/alert.h"

namespace {
const CopyTemplateInfo* secretRealm() { return allTemplates::copyTemplateList->getTemplate(CopyId::MIJING); }

const CopyMissionTemplateInfo* realmFloor(int floor) {
  return secretRealm() ? allTemplates::copyMissionTemplateList->getTemplate(secretRealm()->missionIndexToId(floor)) : nullptr;
}

int realmFloorOf(int missionId) { return secretRealm() ? std::max(1, secretRealm()->missionIdToIndex(missionId)) : 1; }
int nextFloorEver() { return realmFloorOf(models::copyInfo->getMaxMission(CopyId::MIJING)); }
int nextFloorToday() { return std::min(nextFloorEver(), realmFloorOf(models::copyInfo->getTodayMaxMission(CopyId::MIJING))); }

class SceneTryCopyMJItem : public View {
 public:
  SceneTryCopyMJItem(int floor, bool selected, std::function<void()> tapped) : View("copyItemView3"), floor_(floor) {
    using namespace GlobalEventType;
    picture("background", paths::getUISource("outPic/mijing_item_bg.png"));
    set("nameLabel", "第", floor, "层");
    onTap("background", std::move(tapped));
    setSelected(selected);
    auto* mission = realmFloor(floor);
    if (!mission) return;
    Rewards rewards = floor < nextFloorEver() ? mission->getRewardItems() : mission->firstAwards;
    if (!rewards.empty()) showReward(*this, "awardCell", {rewards.front().goodsId}).setQualityEffect(6);
    models::copyInfo->addEventListener(playerInfo_copyTodayMax, &SceneTryCopyMJItem::updateState, this);
    models::copyInfo->addEventListener(playerInfo_copyDataUpdate, &SceneTryCopyMJItem::updateState, this);
    selfInfo().addEventListener(playerInfo_level, &SceneTryCopyMJItem::updateState, this);
    record().addEventListener(playerInfo_copyKing, &SceneTryCopyMJItem::kingInfoUpdate, this);
    updateState();
    kingInfoUpdate();
  }

  void setSelected(bool selected) { show("selectLight", selected); }

 private:
  static CopyInfoBase& record() { return models::copyInfo->getCopyInfo(CopyId::MIJING); }

  void updateState() {
    int from = realmFloor(floor_)->needLevel;
    set("levelLabel", from > selfInfo().level ? filled("等级达到%s级可挑战", from) : "");
    bool passedToday = floor_ < nextFloorToday(), passedBefore = floor_ < nextFloorEver();
    show("passMark", passedToday);
    set("stateLabel", passedToday ? "" : texts(passedBefore ? "SceneTryCopyMJItem.text1" : "SceneTryCopyMJItem.text2"));
    at<Label>("stateLabel").tint(passedBefore ? palette::brightVermilion : palette::brightGold);
  }

  void kingInfoUpdate() {
    auto found = record().copyKings.find(realmFloor(floor_)->missionId);
    auto* king = found == record().copyKings.end() || found->second.players.empty() ? nullptr : &found->second.players.front();
    show("headIcon", king);
    if (king) frame("headIcon", CareerType::getHeadPath(king->career));
    set("kingLabel", king ? filled("%s Lv.%s", king->nick, king->level) : texts("common.btnlabel75"));
    set("timeLabel", king ? models::systemDateInfo->secondsToDateString2(found->second.kingPassTime) : texts("common.btnlabel75"));
  }

  int floor_;
};
}  // namespace

SceneTryCopyMJPanel::SceneTryCopyMJPanel()
    : View("copyView3"), rows_(at<ListView>("floorList"), [this](int64_t id) {
        int floor = static_cast<int>(id);
        return make<SceneTryCopyMJItem>(floor, floor == selected_, [this, floor] { select(floor); });
      }) {
  using namespace GlobalEventType;
  floors_ = secretRealm() ? static_cast<int>(secretRealm()->missions.size()) : 0;
  select(nextFloorToday() <= floors_ ? nextFloorToday() : 1);
  std::vector<int64_t> floors(static_cast<size_t>(floors_));
  std::iota(floors.begin(), floors.end(), 1);
  rows_.show(floors);
  at<ListView>("floorList").onScroll([this] { scrollHandler(); });
  onTap("enterBtn", [this] { tapEnter(); });
  onTap(
      "sweepBtn",
      [this] { Alert::ask(*this, {.text = filled("确定花费%s钻石立即完成所有已通关副本吗？", sweepCost()), .onOk = [this] { sweep(); }}); },
      Click::Silent);
  for (auto event : {playerInfo_copyTodayMax, playerInfo_copyDataUpdate})
    models::copyInfo->addEventListener(event, &SceneTryCopyMJPanel::updateSweep, this);
  bus().addEventListener(newly_enterMJCopy, &SceneTryCopyMJPanel::enterCopy, this);
  ticks().addTick(&SceneTryCopyMJPanel::scrollToSelected, this);
  updateSweep();
  CommonMessageAdder::sendCopyKingInfo(CopyId::MIJING, 0, 2);
}

void SceneTryCopyMJPanel::select(int floor) {
  if (auto* row = rows_.find<SceneTryCopyMJItem>(selected_)) row->setSelected(false);
  if (auto* row = rows_.find<SceneTryCopyMJItem>(selected_ = floor)) row->setSelected(true);
  auto* mission = realmFloor(floor);
  showRewards(*this, "awardArea", mission ? Rewards(mission->getRewardItems()).glance(4) : Rewards{});
}

void SceneTryCopyMJPanel::scrollToSelected() {
  if (!rows_.complete()) return;
  ticks().removeTick(&SceneTryCopyMJPanel::scrollToSelected, this);
  scrollToRow(at<ListView>("floorList"), selected_ - 1, static_cast<size_t>(floors_), 2);
  scrollHandler();
}

void SceneTryCopyMJPanel::scrollHandler() {
  auto& list = at<ListView>("floorList");
  float below = std::abs(list.offset().y);
  show("downArrow", below > 1);
  show("upArrow", below < list.inner().size().h - list.size().h - 1);
}

void SceneTryCopyMJPanel::tapEnter() {
  auto* mission = realmFloor(selected_);
  if (!mission) return;
  if (mission->needLevel > selfInfo().level) return notice().tip(filled("需要%s级才能进入", mission->needLevel));
  if (selected_ < nextFloorToday()) return notice().tip(texts("SceneTryCopyMJPanel.text1"));
  if (selected_ > nextFloorToday()) return notice().tip(texts("SceneTryCopyMJPanel.text2"));
  enterCopy();
}

void SceneTryCopyMJPanel::enterCopy() { bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::MIJING, selected_}); }

int SceneTryCopyMJPanel::sweepCost() const {
  return secretRealm() ? secretRealmSweepCost(nextFloorEver() - nextFloorToday(), secretRealm()->cost) : 0;
}

void SceneTryCopyMJPanel::updateSweep() { setUsable(at<Button>("sweepBtn"), sweepCost() > 0); }

void SceneTryCopyMJPanel::sweep() {
  if (!purse::check({PayType::GOLD, sweepCost()})) return;
  models::copyInfo->sweep(CopyId::MIJING, {{CopyId::MIJING, models::copyInfo->getMaxMission(CopyId::MIJING)}});
}
