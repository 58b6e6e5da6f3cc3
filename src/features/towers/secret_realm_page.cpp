/*
 * Lists the floors of the secret realm and lets the player enter one or sweep several. Two numbers
 * from models::copyInfo decide what is possible: the next floor ever and the next floor today, and
 * the floors between them are the ones a sweep is priced for. The panel keeps the selection and
 * the buttons, while each row listens to the models and redraws its own state. Row ids are floor
 * numbers from 1, so a tapped row hands its floor to selectFloor(), and checkAndEnter() tests that
 * floor.
 */
#include "features/towers/secret_realm_page.h"

#include <numeric>

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/copies/sweep_cost.h"
#include "data/static/hero/career_type.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/windows/alert.h"

namespace {
const CopyTemplateInfo* secretRealm() { return allTemplates::copyTemplateList->getTemplate(CopyId::MIJING); }

const CopyMissionTemplateInfo* findRealmFloor(int floor) { return secretRealm() ? secretRealm()->findMission(floor) : nullptr; }

// A missing template and an index below 1 both give floor 1, so callers can compare the result
// without further tests.
int realmFloorOf(int missionId) { return secretRealm() ? std::max(1, secretRealm()->missionIdToIndex(missionId)) : 1; }
int nextFloorEver() { return realmFloorOf(models::copyInfo->getMaxMission(CopyId::MIJING)); }
// Capped by nextFloorEver(). Thus a floor passed today also counts as passed ever, and the number
// of floors to sweep cannot fall below 0.
int nextFloorToday() { return std::min(nextFloorEver(), realmFloorOf(models::copyInfo->getTodayMaxMission(CopyId::MIJING))); }

class SceneTryCopyMJItem : public View {
 public:
  SceneTryCopyMJItem(int floor, bool selected, std::function<void()> onTapped) : View("copyItemView3"), floor_(floor) {
    using namespace GlobalEventType;
    constexpr int REWARD_GLOW = 6;
    showArt("background", "outPic/mijing_item_bg.png");
    set("nameLabel", "第", floor, "层");
    onTap("background", std::move(onTapped));
    setSelected(selected);
    auto* mission = findRealmFloor(floor);
    // A row without a mission gets no listeners. updateState() and kingInfoUpdate() depend on
    // this, because they use the result of findRealmFloor() unchecked.
    if (!mission) return;
    // If the next floor ever is 8, floor 7 shows its usual reward and floor 8 the one for a first
    // pass.
    Rewards rewards = floor < nextFloorEver() ? Rewards(mission->getRewardItems()) : Rewards::ofAllCareers(mission->firstAwards);
    if (!rewards.empty()) showReward(*this, "awardCell", {rewards.front().templateId}).setQualityEffect(REWARD_GLOW);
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

  // With next floor 4 today and 8 ever, floor 3 gets the pass mark and no text, floor 5 the text
  // for an earlier pass in vermilion, and floor 8 the first-pass text in gold.
  void updateState() {
    int minLevel = findRealmFloor(floor_)->needLevel;
    set("levelLabel", minLevel > selfInfo().level ? formatText("等级达到%s级可挑战", minLevel) : "");
    bool isPassedToday = floor_ < nextFloorToday(), wasEverPassed = floor_ < nextFloorEver();
    show("passMark", isPassedToday);
    set("stateLabel", isPassedToday ? "" : texts(wasEverPassed ? "SceneTryCopyMJItem.text1" : Word::firstPassReward));
    showColour("stateLabel", wasEverPassed ? palette::brightVermilion : palette::brightGold);
  }

  void kingInfoUpdate() {
    // Floors that nobody has an entry for yield null here. A king can only come from an entry, so
    // kings->kingPassTime is read only when there is one.
    auto* kings = findIn(record().copyKings, findRealmFloor(floor_)->missionId);
    auto* king = kings ? findNth(kings->players, 1) : nullptr;
    show("headIcon", king);
    if (king) showFrame("headIcon", CareerType::getHeadPath(king->career));
    set("kingLabel", king ? formatText("%s Lv.%s", king->nick, king->level) : texts(Word::none));
    set("timeLabel", king ? models::systemDateInfo->secondsToDateString2(kings->kingPassTime) : texts(Word::none));
  }

  int floor_;
};
}  // namespace

SceneTryCopyMJPanel::SceneTryCopyMJPanel()
    : View("copyView3"), rows_(at<ListView>("floorList"), [this](int64_t id) {
        int floor = static_cast<int>(id);
        // Compares with selectedFloor_ at the moment the row is made, so a row made after a change
        // of selection starts out right.
        return make<SceneTryCopyMJItem>(floor, floor == selectedFloor_, [this, floor] { selectFloor(floor); });
      }) {
  using namespace GlobalEventType;
  floorCount_ = secretRealm() ? static_cast<int>(secretRealm()->missions.size()) : 0;
  // No row exists yet, so this lights none; it sets the floor that the new rows compare themselves
  // with. If today's next floor lies past the last one, floor 1 is selected.
  selectFloor(nextFloorToday() <= floorCount_ ? nextFloorToday() : 1);
  std::vector<int64_t> floors(floorCount_);
  std::iota(floors.begin(), floors.end(), 1);
  rows_.show(floors);
  at<ListView>("floorList").onScroll([this] { scrollHandler(); });
  onTap("enterBtn", [this] { checkAndEnter(); });
  onTap(
      "sweepBtn",
      [this] {
        Alert::ask(*this, {.text = formatText("确定花费%s钻石立即完成所有已通关副本吗？", sweepCost()), .onOk = [this] { sweep(); }});
      },
      Click::Silent);
  for (auto event : {playerInfo_copyTodayMax, playerInfo_copyDataUpdate})
    models::copyInfo->addEventListener(event, &SceneTryCopyMJPanel::refreshSweepButton, this);
  // Unlike the button, this event goes past the tests in checkAndEnter().
  bus().addEventListener(newly_enterMJCopy, &SceneTryCopyMJPanel::enterCopy, this);
  // The list may still be filling up, so scrolling is tried on each tick until all rows are there;
  // then the tick removes itself.
  ticks().addTick(&SceneTryCopyMJPanel::scrollToSelected, this);
  refreshSweepButton();
  CommonMessageAdder::sendCopyKingInfo(CopyId::MIJING, 0, CopyKingInfoRequest::wholeCopy);
}

void SceneTryCopyMJPanel::selectFloor(int floor) {
  // Either row may not have been made yet. It then gets its light from the constructor.
  if (auto* row = rows_.find<SceneTryCopyMJItem>(selectedFloor_)) row->setSelected(false);
  selectedFloor_ = floor;
  if (auto* row = rows_.find<SceneTryCopyMJItem>(floor)) row->setSelected(true);
  auto* mission = findRealmFloor(floor);
  showRewards(*this, "awardArea", mission ? Rewards(mission->getRewardItems()).glance(4) : Rewards{});
}

void SceneTryCopyMJPanel::scrollToSelected() {
  if (!rows_.isComplete()) return;
  ticks().removeTick(&SceneTryCopyMJPanel::scrollToSelected, this);
  scrollToRow(at<ListView>("floorList"), selectedFloor_ - 1, floorCount_, 2);
  scrollHandler();
}

void SceneTryCopyMJPanel::scrollHandler() {
  auto& list = at<ListView>("floorList");
  // The distance scrolled away from the lower end, with a tolerance of 1. For content 1000 high in
  // a list of 400, only the up arrow shows at 0, only the down arrow at 600, and both in between,
  // such as at 300. Content that fits shows neither arrow at 0.
  float below = std::abs(list.offset().y);
  show("downArrow", below > 1);
  show("upArrow", below < list.inner().size().h - list.size().h - 1);
}

// Only today's next floor can be entered. If that is 4, floor 3 gets the first text and floor 5
// the second. A level that is too low is told before either.
void SceneTryCopyMJPanel::checkAndEnter() {
  auto* mission = findRealmFloor(selectedFloor_);
  if (!mission) return;
  if (mission->needLevel > selfInfo().level) return notice().showTip(formatText("需要%s级才能进入", mission->needLevel));
  if (selectedFloor_ < nextFloorToday()) return notice().showTip(texts("SceneTryCopyMJPanel.text1"));
  if (selectedFloor_ > nextFloorToday()) return notice().showTip(texts("SceneTryCopyMJPanel.text2"));
  enterCopy();
}

void SceneTryCopyMJPanel::enterCopy() { bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::MIJING, selectedFloor_}); }

// With next floor 8 ever and 4 today, the price covers four floors, 4 to 7. Without a template it
// is 0, which also makes the button unusable.
int SceneTryCopyMJPanel::sweepCost() const {
  return secretRealm() ? secretRealmSweepCost(nextFloorEver() - nextFloorToday(), secretRealm()->cost) : 0;
}

void SceneTryCopyMJPanel::refreshSweepButton() { showUsable("sweepBtn", sweepCost() > 0); }

void SceneTryCopyMJPanel::sweep() {
  // The price is worked out again after the player agrees, from the progress at that moment.
  if (!purse::check({PayType::GOLD, sweepCost()})) return;
  // The mission sent is the one that nextFloorEver() is derived from.
  models::copyInfo->sweep(CopyId::MIJING, {{CopyId::MIJING, models::copyInfo->getMaxMission(CopyId::MIJING)}});
}
