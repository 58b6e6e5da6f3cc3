/*
 * Shows the current chapter of the demon tower and lets the player fight, sweep or reset. Progress
 * is not stored in the panel: the small functions below compute it from copyInfo at each call.
 * Missions are numbered through the whole tower, floors start at 1 again in each chapter. The
 * constructor builds the floors once; initView redraws them after each event and ends by calling
 * itemSelect for the next floor to beat.
 */
#include "features/home/demon_panel.h"

#include "core/events/copies.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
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
constexpr int DEMON_COPY_ID = CopyId::DEMON, FLOORS_PER_CHAPTER = DemonTowerRules::FLOORS_PER_CHAPTER, NAMED_CHAPTER_COUNT = 5;

int missionNumber(int missionId) {  // counted from 1; 0 = the tower has no such mission
  auto* copy = allTemplates::copyTemplateList->getTemplate(DEMON_COPY_ID);
  // A negative index is cut to 0, the value for a missing mission.
  return copy ? std::max(0, copy->missionIdToIndex(missionId)) : 0;
}
int todaysMissionNumber() { return missionNumber(models::copyInfo->getTodayMaxMission(DEMON_COPY_ID)); }
// With no mission recorded today, the next one is the first.
int nextMissionNumber() { return std::max(1, todaysMissionNumber()); }
int floorsOfPastChapters() { return models::copyInfo->ChapterLianyao * FLOORS_PER_CHAPTER; }
int beatenFloorCount() {  // in the current chapter
  int beaten = nextMissionNumber() - 1;
  // A full chapter needs its own case, because the remainder would be 0. With 10 floors per
  // chapter and 2 past chapters, 23 beaten missions give 3 floors, and 30 give 10 instead of 0.
  bool isChapterComplete = beaten == floorsOfPastChapters() + FLOORS_PER_CHAPTER;
  return isChapterComplete ? FLOORS_PER_CHAPTER : beaten % FLOORS_PER_CHAPTER;
}
int resetsLeft() { return models::copyInfo->getCopyInfo(DEMON_COPY_ID).restNum; }
int sweepPrice() {
  // The price covers the missions from today's next one up to, but not including, the highest one
  // reached. With 5 next and 12 as the highest, 7 floors are paid for. If nothing is left to
  // sweep, the price is 0.
  return std::max(0, missionNumber(models::copyInfo->getMaxMission(DEMON_COPY_ID)) - nextMissionNumber()) *
         DemonTowerRules::GOLD_PER_SWEPT_FLOOR;
}
bool isChapterUntouched() { return nextMissionNumber() == floorsOfPastChapters() + 1; }

const CopyMissionTemplateInfo* findMission(int floor) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(DEMON_COPY_ID);
  // Turns a floor of the chapter into a mission of the tower: with 10 floors per chapter and 2
  // past chapters, floor 3 is mission 23.
  return copy ? copy->findMission(floorsOfPastChapters() + floor) : nullptr;
}
const auto* findBoss(int floor) {
  auto* mission = findMission(floor);
  // Without a mission the lookup uses the id 0; callers must check the result for null.
  return allTemplates::monsterTemplateList->getTemplate(mission ? mission->bossId : 0);
}
std::string floorChild(int floor, std::string_view part) { return formatText("floor%s/%s", floor, part); }
Rewards firstThree(Rewards rewards) {
  // The minimum leaves short lists as they are; a plain resize to 3 would pad them with empty
  // rewards.
  rewards.resize(std::min<size_t>(rewards.size(), 3));
  return rewards;
}
}  // namespace

bool isDemonTowerUnfinished() {
  // A tower of level 0 never counts as unfinished. Otherwise a remaining reset is enough, even if
  // each floor of the chapter is beaten.
  return models::homeInfo->hall().towerLevel > 0 && (resetsLeft() != 0 || beatenFloorCount() < FLOORS_PER_CHAPTER);
}

DemonPanel::DemonPanel() : BuildingPanel("demonPanel", Building::tower, "FactoryExchangePanel.text7") {
  set("titleLabel", texts("DemonPanel.text6", models::homeInfo->hall().towerLevel));
  setCaptions(*this, {{"resetBtn", Synonym::reset},
                      {"sweepBtn", Word::sweepAll},
                      {"rewardCaption", "DemonPanel.text10"},
                      {"firstCaption", Word::firstPassReward},
                      {"resetsCaption", Word::resetsLeftToday}});
  set("difficultyCaption", texts("DemonPanel.text8"), ":");
  set("bossCaption", texts("DemonPanel.text9"), ":");
  // Must come before initView, which finds the floors by names that are given here.
  buildStoreys();
  onTap("sweepBtn", [this] { askToSweep(); });
  onTap("resetBtn", [this] { askToReset(); });
  onHelpTap(*this, "helpBtn", "10055", WIDE_HELP_WIDTH);
  models::copyInfo->getCopyInfo(DEMON_COPY_ID).addEventListener(GlobalEventType::playerInfo_demonRestTime, &DemonPanel::initView, this);
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyEntrus, &DemonPanel::initView, this);
  CommonMessageAdder::sendCopyMissionAwardList(DEMON_COPY_ID);
  initView();
}

// The first floor is at the bottom.
void DemonPanel::buildStoreys() {
  auto& list = at<ListView>("floorList");
  for (int floor = 1; floor <= FLOORS_PER_CHAPTER; ++floor) {
    // One storey holds two floors, so it is made at the odd floor, and the even floor finds its
    // child ready. Renaming the sides gives paths such as floor3/head. Inserting at 0 pushes the
    // earlier storeys down.
    if (floor % 2 == 1) {
      auto storey = make<View>("demonItem");
      storey->at<Widget>("side2").name(formatText("floor%s", floor + 1));
      storey->at<Widget>("side1").name(formatText("floor%s", floor));
      list.insert(0, *storey);
    }
    set(floorChild(floor, "floorLabel"), texts("DemonPanel.text7", floor));
    set(floorChild(floor, "fightBtn"), texts(Word::challenge));
    onTap(floorChild(floor, "head"), [this, floor] { itemSelect(floor); });
    onTap(floorChild(floor, "fightBtn"), [this] {
      // After this call the handler uses no member of the panel, only constants and the model.
      dispose();
      bus().dispatch(GlobalEventType::playerInfo_enterCopy, {DEMON_COPY_ID, todaysMissionNumber()});
    });
  }
  at<Widget>("tower").add(*make<ScrollBar>(list));
}

void DemonPanel::initView() {
  int chapter = models::copyInfo->ChapterLianyao + 1;
  // The names are the texts DemonPanel.text1 to DemonPanel.text5. For a chapter outside this range
  // the label stays as it was.
  if (chapter >= 1 && chapter <= NAMED_CHAPTER_COUNT) set("difficultyLabel", texts(formatText("DemonPanel.text%s", chapter)));
  else logLine(formatText("Chapter %s of the demon tower has no name", chapter));
  set("resetsLabel", resetsLeft());
  // askToReset and askToSweep test the same conditions again and tell the player the reason in a
  // tip.
  greyUnless(at<Button>("resetBtn"), resetsLeft() > 0 && !isChapterUntouched());
  greyUnless(at<Button>("sweepBtn"), sweepPrice() > 0);
  for (int floor = 1; floor <= FLOORS_PER_CHAPTER; ++floor) {
    if (auto* boss = findBoss(floor)) showPicture(floorChild(floor, "head"), paths::getMonsterHead(boss->headPath));
    showGrey(floorChild(floor, "head"), floor <= beatenFloorCount());
    show(floorChild(floor, "beaten"), floor <= beatenFloorCount());
  }
  // In a complete chapter the next floor would lie beyond the last one, so the last floor is
  // chosen.
  itemSelect(std::min(beatenFloorCount() + 1, FLOORS_PER_CHAPTER));
  // The list has floor 1 at its end, so progress scrolls upwards. With 10 floors, 0 beaten give
  // 100 percent, 3 give 70, and 10 give 0.
  at<ListView>("floorList").scrollToPercent(0, static_cast<float>(100 - 100 * beatenFloorCount() / FLOORS_PER_CHAPTER));
}

void DemonPanel::itemSelect(int floor) {
  auto* mission = findMission(floor);
  auto* boss = findBoss(floor);
  // Only the first unbeaten floor can be fought. In a complete chapter no floor meets this
  // condition.
  bool isNext = mission && floor == beatenFloorCount() + 1;
  for (int each = 1; each <= FLOORS_PER_CHAPTER; ++each) {
    show(floorChild(each, "ring"), each == floor);
    show(floorChild(each, "fightBtn"), each == floor);
    // The label gives way to the fight button only on the chosen floor, and only if that floor can
    // be fought.
    show(floorChild(each, "floorLabel"), each != floor || !isNext);
  }
  // Has to follow the loop, which shows the chosen floor's button without asking whether the floor
  // can be fought.
  showUsable(floorChild(floor, "fightBtn"), isNext);
  set("bossLabel", boss ? boss->name : "");
  set("chosenLabel", texts("DemonPanel.text7", floor));
  // Empty rewards are passed when the mission is missing, so those of the floor chosen before do
  // not remain.
  showRewards(*this, "rewardArea", mission ? firstThree(mission->getRewardItems()) : Rewards{});
  showRewards(*this, "firstArea", mission ? firstThree(Rewards::ofAllCareers(mission->firstAwards)) : Rewards{});
}

void DemonPanel::askToSweep() {
  int cost = sweepPrice();
  if (cost == 0) return notice().showTip(texts("DemonPanel.text11"));
  // The lambda keeps the price named in the question, so the purse is checked for the amount the
  // player agreed to. The check waits for the OK, as the gold may change in the meantime.
  auto send = [cost] {
    if (!purse::check({PayType::GOLD, cost})) return;
    models::copyInfo->sweep(DEMON_COPY_ID, {{DEMON_COPY_ID, models::copyInfo->getMaxMission(DEMON_COPY_ID)}});
  };
  Alert::ask(*this, {.text = texts(Word::askSweepAll, cost), .onOk = send});
}

void DemonPanel::askToReset() {
  if (resetsLeft() <= 0) return notice().showTip(texts(Word::noResetsLeft));
  if (isChapterUntouched()) return notice().showTip(texts(Word::nothingToReset));
  auto send = [] {
    SceneMessageSender::sendCopyAwardReset(DEMON_COPY_ID);
    CommonMessageAdder::sendCopyMissionAwardList(DEMON_COPY_ID);  // the answer updates the panel
  };
  Alert::ask(*this, {.text = texts(Word::askReset), .onOk = send});
}
