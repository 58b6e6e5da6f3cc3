#include "features/home/demon_panel.h"

#include "core/events/copy.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "engine/scene/sprite.h"
#include "features/home/home_info.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr int TOWER = CopyId::DEMON, FLOORS = 10, NAMED_CHAPTERS = 5, GOLD_A_FLOOR = 2;

int towerPosition(int missionId) {  // among all missions, from 1; 0: none
  auto* copy = allTemplates::copyTemplateList->getTemplate(TOWER);
  return copy ? std::max(0, copy->missionIdToIndex(missionId)) : 0;
}
int nextPosition() { return std::max(1, towerPosition(models::copyInfo->getTodayMaxMission(TOWER))); }
int floorsBelow() { return models::copyInfo->ChapterLianyao * FLOORS; }
int beatenFloors() { return std::clamp(nextPosition() - 1 - floorsBelow(), 0, FLOORS); }
int towerResets() { return models::copyInfo->getCopyInfo(TOWER).restNum; }

const CopyMissionTemplateInfo* missionOnFloor(int floor) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(TOWER);
  return copy ? allTemplates::copyMissionTemplateList->getTemplate(numberAt(copy->missions, floorsBelow() + floor - 1)) : nullptr;
}
const auto* bossOnFloor(int floor) {
  auto* mission = missionOnFloor(floor);
  return allTemplates::monsterTemplateList->getTemplate(mission ? mission->bossId : 0);
}
Rewards firstThree(Rewards rewards) {
  rewards.resize(std::min<size_t>(rewards.size(), 3));
  return rewards;
}
}  // namespace

bool demonTowerHasWork() { return models::homeInfo->hall().towerLevel > 0 && (towerResets() != 0 || beatenFloors() < FLOORS); }

DemonPanel::DemonPanel() : BuildingPanel("demonPanel", Building::tower, "FactoryExchangePanel.text7") {
  set("titleLabel", texts("DemonPanel.text6", models::homeInfo->hall().towerLevel));
  for (int floor = 1; floor <= FLOORS; ++floor) {
    set(format("floor%s/floorLabel", floor), texts("DemonPanel.text7", floor));
    onTap(format("floor%s/head", floor), [this, floor] { itemSelect(floor); });
  }
  onTap("fightBtn", [this] {
    dispose();
    bus().dispatch(GlobalEventType::playerInfo_enterCopy, {TOWER, nextPosition()});
  });
  onTap("sweepBtn", [this] { sweep(); });
  onTap("resetBtn", [this] { reset(); });
  onHelpTap(*this, "helpBtn", "10055");
  models::copyInfo->getCopyInfo(TOWER).addEventListener(GlobalEventType::playerInfo_demonRestTime, &DemonPanel::initView, this);
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyEntrus, &DemonPanel::initView, this);
  CommonMessageAdder::sendCopyMissionAwardList(TOWER);
  initView();
}

void DemonPanel::initView() {
  int chapter = models::copyInfo->ChapterLianyao + 1;
  if (chapter >= 1 && chapter <= NAMED_CHAPTERS) set("difficultyLabel", texts(format("DemonPanel.text%s", chapter)));
  set("resetsLabel", towerResets());
  for (int floor = 1; floor <= FLOORS; ++floor) {
    auto head = format("floor%s/head", floor);
    if (auto* boss = bossOnFloor(floor)) picture(head, paths::getMonsterHead(boss->headPath));
    at<Sprite>(head).grey(floor <= beatenFloors());
    show(format("floor%s/beaten", floor), floor <= beatenFloors());
  }
  itemSelect(std::min(beatenFloors() + 1, FLOORS));
}

void DemonPanel::itemSelect(int floor) {
  for (int each = 1; each <= FLOORS; ++each) show(format("floor%s/ring", each), each == floor);
  auto* mission = missionOnFloor(floor);
  auto* boss = bossOnFloor(floor);
  setUsable(at<Button>("fightBtn"), mission && floor == beatenFloors() + 1);
  set("bossLabel", texts("DemonPanel.text7", floor), "  ", boss ? boss->name : "");
  showRewards(*this, "rewardArea", mission ? firstThree(mission->getRewardItems()) : Rewards{});
  showRewards(*this, "firstArea", mission ? firstThree(mission->firstAwards) : Rewards{});
}

void DemonPanel::sweep() {
  int cost = (towerPosition(models::copyInfo->getMaxMission(TOWER)) - nextPosition()) * GOLD_A_FLOOR;
  if (cost <= 0) return homeTip("DemonPanel.text11");
  auto send = [cost] {
    if (purse::check({PayType::GOLD, cost})) CommonMessageAdder::sendCopyEntrust(TOWER);
  };
  Alert::ask(*this, {.text = texts("SceneTryCopyExpeditionPanel.text16", cost), .onOk = send});
}

void DemonPanel::reset() {
  if (towerResets() <= 0) return homeTip("SceneTryCopyExpeditionPanel.text6");
  if (beatenFloors() == 0) return homeTip("DemonPanel.nothingToReset");
  auto send = [] {
    SceneMessageSender::sendCopyAwardReset(TOWER);
    CommonMessageAdder::sendCopyMissionAwardList(TOWER);  // its answer redraws
  };
  Alert::ask(*this, {.text = texts("SceneTryCopyExpeditionPanel.text5"), .onOk = send});
}
