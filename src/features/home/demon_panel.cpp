#include "features/home/demon_panel.h"

#include "core/events/copy.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/log.h"
#include "engine/scene/sprite.h"
#include "features/home/home_info.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/scroll_bar.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr int TOWER = CopyId::DEMON, FLOORS = 10, NAMED_CHAPTERS = 5, GOLD_A_FLOOR = 2;
constexpr int TOP_STOREY = FLOORS / 2 - 1;  // counted from 0

int towerPosition(int missionId) {  // position among the tower's missions, counted from 1; 0 = the tower has no such mission
  auto* copy = allTemplates::copyTemplateList->getTemplate(TOWER);
  return copy ? std::max(0, copy->missionIdToIndex(missionId)) : 0;
}
int todayPosition() { return towerPosition(models::copyInfo->getTodayMaxMission(TOWER)); }
int nextPosition() { return std::max(1, todayPosition()); }
int floorsBelow() { return models::copyInfo->ChapterLianyao * FLOORS; }
int beatenFloors() { return nextPosition() - 1 == floorsBelow() + FLOORS ? FLOORS : (nextPosition() - 1) % FLOORS; }
int towerResets() { return models::copyInfo->getCopyInfo(TOWER).restNum; }
int sweepCostOfTower() { return std::max(0, towerPosition(models::copyInfo->getMaxMission(TOWER)) - nextPosition()) * GOLD_A_FLOOR; }
bool nothingBeaten() { return nextPosition() == floorsBelow() + 1; }

const CopyMissionTemplateInfo* missionOnFloor(int floor) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(TOWER);
  return copy ? allTemplates::copyMissionTemplateList->getTemplate(numberAt(copy->missions, floorsBelow() + floor - 1)) : nullptr;
}
const auto* bossOnFloor(int floor) {
  auto* mission = missionOnFloor(floor);
  return allTemplates::monsterTemplateList->getTemplate(mission ? mission->bossId : 0);
}
std::string onFloor(int floor, std::string_view part) { return filled("floor%s/%s", floor, part); }
Rewards firstThree(Rewards rewards) {
  rewards.resize(std::min<size_t>(rewards.size(), 3));
  return rewards;
}
}  // namespace

bool demonTowerHasWork() { return models::homeInfo->hall().towerLevel > 0 && (towerResets() != 0 || beatenFloors() < FLOORS); }

DemonPanel::DemonPanel() : BuildingPanel("demonPanel", Building::tower, "FactoryExchangePanel.text7") {
  set("titleLabel", texts("DemonPanel.text6", models::homeInfo->hall().towerLevel));
  setCaptions(*this, {{"resetBtn", "LeagueBossItemView.text1"},
                      {"sweepBtn", "SceneTryCopyExpeditionPanel.text15"},
                      {"rewardCaption", "DemonPanel.text10"},
                      {"firstCaption", "SceneTryCopyMJItem.text2"},
                      {"resetsCaption", "SceneTryCopyLYPanel.text10"}});
  set("difficultyCaption", texts("DemonPanel.text8"), "：");
  set("bossCaption", texts("DemonPanel.text9"), "：");
  buildStoreys();
  onTap("sweepBtn", [this] { sweep(); });
  onTap("resetBtn", [this] { reset(); });
  onHelpTap(*this, "helpBtn", "10055", WIDE_HELP);
  models::copyInfo->getCopyInfo(TOWER).addEventListener(GlobalEventType::playerInfo_demonRestTime, &DemonPanel::initView, this);
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyEntrus, &DemonPanel::initView, this);
  CommonMessageAdder::sendCopyMissionAwardList(TOWER);
  initView();
}

// The first floor is at the bottom.
void DemonPanel::buildStoreys() {
  auto& list = at<ListView>("floorList");
  for (int floor = 1; floor <= FLOORS; ++floor) {
    if (floor % 2 == 1) {
      auto storey = make<View>("demonItem");
      storey->at<Widget>("side2").name(filled("floor%s", floor + 1));
      storey->at<Widget>("side1").name(filled("floor%s", floor));
      list.insert(0, *storey);
    }
    set(onFloor(floor, "floorLabel"), texts("DemonPanel.text7", floor));
    set(onFloor(floor, "fightBtn"), texts("SceneTryCopyExpeditionPanel.text14"));
    onTap(onFloor(floor, "head"), [this, floor] { itemSelect(floor); });
    onTap(onFloor(floor, "fightBtn"), [this] {
      dispose();
      bus().dispatch(GlobalEventType::playerInfo_enterCopy, {TOWER, todayPosition()});
    });
  }
  at<Widget>("tower").add(*make<ScrollBar>(list));
}

void DemonPanel::initView() {
  int chapter = models::copyInfo->ChapterLianyao + 1;
  if (chapter >= 1 && chapter <= NAMED_CHAPTERS) set("difficultyLabel", texts(filled("DemonPanel.text%s", chapter)));
  else logLine(filled("Chapter %s of the demon tower has no name", chapter));
  set("resetsLabel", towerResets());
  lookUsable(at<Button>("resetBtn"), towerResets() > 0 && !nothingBeaten());
  lookUsable(at<Button>("sweepBtn"), sweepCostOfTower() > 0);
  for (int floor = 1; floor <= FLOORS; ++floor) {
    if (auto* boss = bossOnFloor(floor)) picture(onFloor(floor, "head"), paths::getMonsterHead(boss->headPath));
    at<Sprite>(onFloor(floor, "head")).grey(floor <= beatenFloors());
    show(onFloor(floor, "beaten"), floor <= beatenFloors());
  }
  itemSelect(std::min(beatenFloors() + 1, FLOORS));
  int storeysBeaten = std::min(beatenFloors() / 2, TOP_STOREY);
  at<ListView>("floorList").jump(0, static_cast<float>(100 - 100 * storeysBeaten / TOP_STOREY));
}

void DemonPanel::itemSelect(int floor) {
  auto* mission = missionOnFloor(floor);
  auto* boss = bossOnFloor(floor);
  bool isNext = mission && floor == beatenFloors() + 1;
  for (int each = 1; each <= FLOORS; ++each) {
    show(onFloor(each, "ring"), each == floor);
    show(onFloor(each, "fightBtn"), each == floor);
    show(onFloor(each, "floorLabel"), each != floor || !isNext);
  }
  setUsable(at<Button>(onFloor(floor, "fightBtn")), isNext);
  set("bossLabel", boss ? boss->name : "");
  set("chosenLabel", texts("DemonPanel.text7", floor));
  showRewards(*this, "rewardArea", mission ? firstThree(mission->getRewardItems()) : Rewards{});
  showRewards(*this, "firstArea", mission ? firstThree(mission->firstAwards) : Rewards{});
}

void DemonPanel::sweep() {
  int cost = sweepCostOfTower();
  if (cost == 0) return notice().tip(texts("DemonPanel.text11"));
  auto send = [cost] {
    if (!purse::check({PayType::GOLD, cost})) return;
    models::copyInfo->sweep(TOWER, {{TOWER, models::copyInfo->getMaxMission(TOWER)}});
  };
  Alert::ask(*this, {.text = texts("SceneTryCopyExpeditionPanel.text16", cost), .onOk = send});
}

void DemonPanel::reset() {
  if (towerResets() <= 0) return notice().tip(texts("SceneTryCopyExpeditionPanel.text6"));
  if (nothingBeaten()) return notice().tip(texts("SceneTryCopyExpeditionPanel.text4"));
  auto send = [] {
    SceneMessageSender::sendCopyAwardReset(TOWER);
    CommonMessageAdder::sendCopyMissionAwardList(TOWER);  // the answer updates the panel
  };
  Alert::ask(*this, {.text = texts("SceneTryCopyExpeditionPanel.text5"), .onOk = send});
}
