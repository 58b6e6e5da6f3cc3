/*
 * Works out how far the player has climbed in the purgatory tower and runs the page built on that.
 * The page stores no progress of its own: its methods read models::copyInfo anew, mostly through
 * PurgatoryClimb::current(). The constructor requests the chest states and the ranking, then
 * listens; infoUpdate() redraws the progress and the chests, rankUpdate() the best players.
 * Claiming, resetting and sweeping go out as requests, and the labels follow when the model fires
 * its events.
 */
#include "features/towers/purgatory_page.h"

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int FLOORS_PER_CHEST = PurgatoryRules::FLOORS_PER_CHEST, COST_SWEEP = PurgatoryRules::COST_SWEEP;

const CopyTemplateInfo* purgatory() { return allTemplates::copyTemplateList->getTemplate(CopyId::LIANYU); }
CopyLYInfo& purgatoryRecord() { return models::copyInfo->copyLYInfo; }
}  // namespace

// Both stored missions are turned into the number of the next floor to fight, hence the 1 taken
// off for bestFloor: index 38 gives a best floor of 37. Without a template the defaults stand,
// which are no floors at all and next floor 1.
PurgatoryClimb PurgatoryClimb::current() {
  auto* tower = purgatory();
  if (!tower) return {};
  int floorCount = static_cast<int>(tower->missions.size());
  int nextFloorEver = tower->missionIdToIndex(models::copyInfo->getMaxMission(CopyId::LIANYU));
  int nextFloorToday = tower->missionIdToIndex(models::copyInfo->getTodayMaxMission(CopyId::LIANYU));
  return {.floorCount = floorCount, .bestFloor = std::clamp(nextFloorEver - 1, 0, floorCount), .nextFloor = std::max(1, nextFloorToday)};
}

// Chests count from 1. With ten floors per chest, a best floor of 37 reaches chest 3 but not chest
// 4. The best floor ever counts, not today's. A negative state makes no chest claimable, and
// getState() is set for a chest already taken.
bool PurgatoryClimb::isChestClaimable(int chestNumber) const {
  return bestFloor >= chestNumber * FLOORS_PER_CHEST && purgatoryRecord().state >= 0 && !purgatoryRecord().getState(chestNumber);
}

SceneTryCopyLYPanel::SceneTryCopyLYPanel() : View("copyView4") {
  using namespace GlobalEventType;
  using Page = SceneTryCopyLYPanel;
  CommonMessageAdder::sendCopyMissionAwardList(CopyId::LIANYU);
  CommonMessageAdder::sendCopyKingInfo(CopyId::LIANYU, 1, CopyKingInfoRequest::wholeCopy);
  showArt("background", "outPic/lianyu_bg.png");
  if (auto* mission = purgatory() ? purgatory()->getFirstMission() : nullptr)
    showRewards(*this, "rewardArea", Rewards(mission->getRewardItems()).glance(4));
  setCaptions(*this, {{"rankCaption", "SceneTryCopyLYPanel.text8"},
                      {"bestCaption", "SceneTryCopyLYPanel.text9"},
                      {"resetCaption", Word::resetsLeftToday},
                      {"resetBtn", Word::reset},
                      {"sweepBtn", Synonym::sweepAll},
                      {"continueBtn", "SceneTryCopyLYPanel.text13"}});
  for (int buttonIndex = 0; buttonIndex < SHOWN_CHEST_COUNT; ++buttonIndex)
    onTap(formatText("img_box%s", buttonIndex), [this, buttonIndex] { claimOrShowChest(buttonIndex); });
  onTap("continueBtn", [this] { enterOrAskToReset(); });
  onTap("sweepBtn", [this] { askToSweep(); });
  onHelpTap(*this, "infoBtn", "10020");
  onTap("resetBtn", [this] {
    if (purgatoryRecord().restNum > 0) askToReset("SceneTryCopyLYPanel.text2");
    else notice().showTip(texts("SceneTryCopyLYPanel.text1"));
  });
  models::copyInfo->addEventListener(playerInfo_copyMissionAward, &Page::infoUpdate, this);
  models::copyInfo->addEventListener(playerInfo_copyDataUpdate, &Page::infoUpdate, this);
  selfInfo().addEventListener(playerInfo_vip, &Page::infoUpdate, this);
  bus().addEventListener(playerInfo_lianyuCopyUpdate, &Page::rankUpdate, this);
  bus().addEventListener(newly_enterLYCopy, &Page::enterForTutorial, this);
  // Fills in everything but the ranking, which waits for playerInfo_lianyuCopyUpdate.
  infoUpdate();
}

void SceneTryCopyLYPanel::rankUpdate() {
  auto& record = purgatoryRecord();
  for (int rank = 1; rank <= PurgatoryRules::KING_COUNT; ++rank) {
    // Without a template no king is looked up. The purgatory() call for the floor label is made
    // only for a king, so it has a template to work on.
    auto* king = purgatory() ? findNth(record.ranking, rank) : nullptr;
    auto* player = king ? findNth(king->players, 1) : nullptr;
    set(formatText("kingLabel%s", rank), player ? player->nick : "");
    set(formatText("floorLabel%s", rank), king ? texts("SceneTryCopyLYPanel.text16", purgatory()->missionIdToIndex(king->missionId)) : "");
  }
  set("rankLabel", record.myRank > 0 ? std::to_string(record.myRank) : texts("SceneTryCopyLYPanel.text6"));
}

void SceneTryCopyLYPanel::infoUpdate() {
  constexpr int PERCENT_PER_FLOOR = 2;
  auto climb = PurgatoryClimb::current();
  int first = purgatoryRecord().getAwardLevel();
  set("bestLabel", texts("SceneTryCopyLYPanel.text17", climb.bestFloor));
  set("resetLabel", std::min(1, purgatoryRecord().restNum), texts("SceneTryCopyLYPanel.text7"));
  greyUnless(at<Button>("resetBtn"), purgatoryRecord().restNum > 0);
  set("continueLabel", texts("SceneTryCopyLYPanel.text14", climb.bestFloor));
  // The first condition holds only while today's climb is behind the best one: with a best floor
  // of 37, up to next floor 36.
  showUsable("sweepBtn", climb.bestFloor > climb.nextFloor, selfInfo().vipLevel >= PurgatoryRules::MIN_VIP_LEVEL_FOR_SWEEP);
  // Floors beaten today, counted from where the first shown chest begins. If that is chest 3 of
  // ten floors each and the next floor is 38, then 37 - 20 = 17 floors make 34 percent. The
  // minimum keeps a next floor beyond the top from adding to the bar.
  int beatenFloors = std::min(climb.floorCount, climb.nextFloor - 1) - FLOORS_PER_CHEST * (first - 1);
  showPercent("progressBar", static_cast<float>(PERCENT_PER_FLOOR * beatenFloors));
  for (int buttonIndex = 0; buttonIndex < SHOWN_CHEST_COUNT; ++buttonIndex) {
    // Grey stands for a floor not reached yet. A chest already taken is told apart by the mark
    // that showChest() sets.
    showGrey(formatText("img_box%s", buttonIndex), climb.bestFloor < (first + buttonIndex) * FLOORS_PER_CHEST);
    showChest(buttonIndex, first + buttonIndex, climb.isChestClaimable(first + buttonIndex));
  }
}

void SceneTryCopyLYPanel::showChest(int buttonIndex, int chestNumber, bool isClaimable) {
  set(formatText("boxLabel%s", buttonIndex), texts("SceneTryCopyLYPanel.text17", chestNumber * FLOORS_PER_CHEST));
  show(formatText("takenMark%s", buttonIndex), purgatoryRecord().getState(chestNumber));
  // The ring is kept per button, not per chest, because the same button stands for another chest
  // once getAwardLevel() changes.
  switchEffect(glows_[buttonIndex], isClaimable, at<Widget>(formatText("img_box%s", buttonIndex)), EffectTemplateList::chestRing);
}

void SceneTryCopyLYPanel::claimOrShowChest(int buttonIndex) {
  // Worked out at the tap, since the first shown chest may have moved on after the button was set
  // up.
  int chestNumber = purgatoryRecord().getAwardLevel() + buttonIndex;
  show("selectLight", true);
  at<Widget>("selectLight").position(at<Widget>(formatText("img_box%s", buttonIndex)).position());
  // The claim names the floor after the chest's own, just as the stored progress names the next
  // floor: chest 3 with ten floors per chest sends 31.
  if (PurgatoryClimb::current().isChestClaimable(chestNumber))
    return SceneMessageSender::sendCopyAwardGet(CopyId::LIANYU, chestNumber * FLOORS_PER_CHEST + 1);
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(CopyLYInfo::getAwardId(chestNumber)))
    globalManager.tipsManager->showGoodsTemplate(*goods);
}

// Without a template the first branch is not taken either, because floorCount is then 0 and
// nextFloor 1. The event carries 1 whatever the next floor is.
void SceneTryCopyLYPanel::enterOrAskToReset() {
  auto climb = PurgatoryClimb::current();
  if (climb.nextFloor <= climb.floorCount) bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::LIANYU, 1});
  else if (purgatoryRecord().restNum > 0) askToReset("SceneTryCopyLYPanel.text4");
  else globalManager.tipsManager->showString(texts("SceneTryCopyLYPanel.text3"));
}

// Sends the request directly, without the test for a finished tower that the button makes.
void SceneTryCopyLYPanel::enterForTutorial() { SceneMessageSender::sendEnterCopy(CopyId::LIANYU); }

void SceneTryCopyLYPanel::askToReset(std::string_view questionKey) {
  Alert::ask(*this, {.text = texts(questionKey), .onOk = [] { SceneMessageSender::sendCopyAwardReset(CopyId::LIANYU); }});
}

// The VIP level is tested before the question is asked, the gold only after the player agrees.
void SceneTryCopyLYPanel::askToSweep() {
  if (selfInfo().vipLevel < PurgatoryRules::MIN_VIP_LEVEL_FOR_SWEEP) return notice().showTip(texts("SceneTryCopyLYPanel.text5"));
  Alert::ask(*this,
             {.text = texts("SceneTryCopyLYPanel.text15", PurgatoryClimb::current().bestFloor, COST_SWEEP), .onOk = [this] { sweep(); }});
}

void SceneTryCopyLYPanel::sweep() {
  if (!purse::check({PayType::GOLD, COST_SWEEP})) return;
  // The best floor is read again here, so progress that arrived while the question was open
  // counts.
  models::copyInfo->sweep(CopyId::LIANYU, {{CopyId::LIANYU, purgatory()->missionIndexToId(PurgatoryClimb::current().bestFloor)}});
}
