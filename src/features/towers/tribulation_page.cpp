/*
 * Shows the missions of one copy in chapters of nine and lets the player choose, fight or sweep
 * them. The constructor works out the chapter count and the next mission, then setChapterIndex
 * builds the cells and hands a mission to doSelect, whose choice startFight uses. Mission numbers
 * run through all chapters while cell numbers restart in each; missionNumberOf converts between
 * them with chapter_, so chapter_ has to be set before cells are drawn. A level event rebuilds the
 * chapter, and a count event can disable the sweep button.
 */
#include "features/towers/tribulation_page.h"

#include "core/events/copies.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/title_template.h"
#include "data/static/world/effect_template.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"

const CopyMissionTemplateInfo* SceneTryCopyDujiePanel::findMission(int missionNumber) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::DUJIE);
  return copy ? copy->findMission(missionNumber) : nullptr;
}

SceneTryCopyDujiePanel::SceneTryCopyDujiePanel() : View("copyView1") {
  constexpr int MIN_HINT_LEVEL = 32, MAX_HINT_LEVEL = 40;
  showArt("background", "outPic/dujie_bg.png");
  set("fightBtn", texts(Word::challenge));
  set("sweepBtn", texts(Word::welfare));
  bool needsHint = selfInfo().level >= MIN_HINT_LEVEL && selfInfo().level <= MAX_HINT_LEVEL;
  if (needsHint) playEffectOn(at<Widget>("fightBtn"), EffectTemplateList::finger);
  onTap("fightBtn", [this] { startFight(); });
  onTap("sweepBtn", [this] { sweep(); });
  onTap("prevBtn", [this] { setChapterIndex(chapter_ - 1); });
  onTap("nextBtn", [this] { setChapterIndex(chapter_ + 1); });
  at<Widget>("touchArea").onTouch([this](const Touch& touch) { onTouchEnd(touch); });
  if (auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::DUJIE)) {
    // Rounded up so that a partly filled chapter counts: 20 missions make 3 chapters. The minimum
    // of 1 keeps the range valid for the clamp in setChapterIndex even when the copy has no
    // missions.
    chapterCount_ = std::max(1, static_cast<int>(divideUp(copy->missions.size(), MISSIONS_PER_CHAPTER)));
    nextMissionNumber_ = std::max(1, copy->missionIdToIndex(models::copyInfo->getMaxMission(CopyId::DUJIE)));
  }
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyCount, &SceneTryCopyDujiePanel::countUpdate, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneTryCopyDujiePanel::redrawChapter, this);
  // Mission 9 still opens chapter 1 and mission 10 opens chapter 2. If the next mission lies
  // beyond the last one, say 19 of 18, the result 3 is clamped to chapter 2. The call always
  // draws, because chapter_ is still 0.
  setChapterIndex(divideUp(nextMissionNumber_, MISSIONS_PER_CHAPTER));
  countUpdate();
}

void SceneTryCopyDujiePanel::dispose() {
  // The model outlives the page, so what it holds for this copy has to be cleared explicitly.
  models::copyInfo->getCopyInfo(CopyId::DUJIE).clearCopyKingInfo();
  View::dispose();
}

// Passed missions stay open whatever the level, the next one also needs its level, and later ones
// are closed. With 5 as the next mission, 4 is open, 5 depends on the level and 6 is not open.
bool SceneTryCopyDujiePanel::canEnter(int missionNumber) const {
  auto* row = findMission(missionNumber);
  return row && (missionNumber < nextMissionNumber_ || (missionNumber == nextMissionNumber_ && row->needLevel <= selfInfo().level));
}

void SceneTryCopyDujiePanel::setChapterIndex(int chapter) {
  chapter = std::clamp(chapter, 1, chapterCount_);
  // A swipe past the first or last chapter is clamped back to the current one and ends here, which
  // keeps the selection. redrawChapter has to get round this test.
  if (chapter == chapter_) return;
  chapter_ = chapter;
  show("prevBtn", chapter > 1);
  show("nextBtn", chapter < chapterCount_);
  set("titleLabel", texts("SceneTryCopyDujiePanel.text5", chapter));
  // These pointers refer to views inside the panels that the loop empties, so they are dropped
  // first.
  cells_.clear();
  selectedMissionNumber_ = 0;
  int lastOpenMissionNumber = 0;
  bool isLevelShown = false;  // only on the first mission that the player's level locks
  for (int cellNumber = 1; cellNumber <= MISSIONS_PER_CHAPTER; ++cellNumber) {
    clearArea(at<Widget>(formatText("item_panel%s", cellNumber)));
    auto* row = findMission(missionNumberOf(cellNumber));
    if (!row) continue;
    bool isLocked = row->needLevel > selfInfo().level;
    showCell(cellNumber, isLocked && !isLevelShown);
    isLevelShown = isLevelShown || isLocked;
    // The loop runs upwards, so the highest open mission wins. In a chapter without one the value
    // stays 0, which doSelect takes as no selection.
    if (canEnter(missionNumberOf(cellNumber))) lastOpenMissionNumber = missionNumberOf(cellNumber);
  }
  doSelect(lastOpenMissionNumber);
}

void SceneTryCopyDujiePanel::redrawChapter() {
  // Chapter 0 never equals a clamped chapter, so setChapterIndex cannot return early and rebuilds
  // the same chapter. The selection is worked out anew as well.
  int chapter = std::exchange(chapter_, 0);
  setChapterIndex(chapter);
}

// The mission must exist, since the row is dereferenced unchecked; setChapterIndex skips the
// others. Each call appends one cell, and doSelect takes the place in cells_ as the cell number,
// so missing missions may only come at the end of a chapter.
void SceneTryCopyDujiePanel::showCell(int cellNumber, bool showsMinLevel) {
  constexpr int FIRST_GLOW = 6;
  auto& row = *findMission(missionNumberOf(cellNumber));
  auto& cell = *cells_.emplace_back(&put<View>(formatText("item_panel%s", cellNumber), "copyItemView1"));
  // Only a mission that cannot be entered yet previews its first award. An open mission, or one
  // whose award list is empty for this career, shows its number instead.
  auto awards = canEnter(missionNumberOf(cellNumber)) ? Rewards{} : Rewards::ofCareer(row.firstAwards, selfInfo().career);
  cell.set("numberLabel", awards.empty() ? std::to_string(cellNumber) : "");
  cell.show("awardMark", !awards.empty());
  if (!awards.empty()) showReward(cell, "awardPlace", {awards.front().templateId}).setQualityEffect(FIRST_GLOW);
  if (showsMinLevel) cell.set("levelLabel", row.needLevel, texts(Synonym::level));
}

int SceneTryCopyDujiePanel::cellNumberAt(Point window) {
  for (int cellNumber = 1; cellNumber <= MISSIONS_PER_CHAPTER; ++cellNumber)
    if (at<Widget>(formatText("item_panel%s", cellNumber)).windowRect().contains(window)) return cellNumber;
  return 0;
}

void SceneTryCopyDujiePanel::onTouchEnd(const Touch& touch) {
  constexpr float MIN_SWIPE_DISTANCE = 150;
  if (touch.phase != Phase::Ended) return;
  float distance = touch.now.x - touch.start.x;
  // A finger that moves 200 to the left gives -200 and turns to the next chapter; a move of 150 or
  // less in either direction is treated as a tap.
  if (std::abs(distance) > MIN_SWIPE_DISTANCE) return setChapterIndex(chapter_ + (distance < 0 ? 1 : -1));
  int cellNumber = cellNumberAt(touch.start);
  // A tap counts only if it starts and ends in the same cell, so sliding off a cell cancels it.
  if (cellNumber == 0 || cellNumber != cellNumberAt(touch.now) || !findMission(missionNumberOf(cellNumber))) return;
  if (canEnter(missionNumberOf(cellNumber))) doSelect(missionNumberOf(cellNumber));
  else notice().showTip(texts("SceneTryCopyDujiePanel.text4"));
}

void SceneTryCopyDujiePanel::doSelect(int missionNumber) {
  selectedMissionNumber_ = missionNumber;
  for (auto [cellNumber, cell] : numbered(cells_)) cell->show("selectLight", missionNumberOf(cellNumber) == missionNumber);
  // Mission 0 has no row, which empties the labels and rewards and disables the fight button. The
  // level label subtracts missionNumberOf(0), the last number of the chapter before: mission 12 in
  // chapter 2 is shown as 12 - 9 = 3.
  auto* row = findMission(missionNumber);
  auto* title = row ? allTemplates::titleTemplateList->getTemplate(row->firstTitleId) : nullptr;
  show("passMark", row && missionNumber < nextMissionNumber_);
  showUsable("fightBtn", row && missionNumber >= nextMissionNumber_);
  set("levelLabel", row ? texts("SceneTryCopyDujiePanel.text6", missionNumber - missionNumberOf(0)) : "");
  set("rewardLabel", title ? title->name : "");
  showRewards(*this, "awardArea", row ? Rewards(row->getRewardItems()).glance(3) : Rewards{});
}

void SceneTryCopyDujiePanel::countUpdate() {
  if (models::copyInfo->getCopyCount(CopyId::DUJIE) < 1) return;
  set("sweepBtn", texts(Word::claimed));
  showUsable("sweepBtn", false);
}

void SceneTryCopyDujiePanel::startFight() {
  // Tested before canEnter, which also fails on a low level but could not tell the player which
  // level is needed.
  if (auto* row = findMission(selectedMissionNumber_); row && row->needLevel > selfInfo().level)
    return notice().showTip(texts("SceneTryCopyDujiePanel.text1", row->needLevel));
  if (!canEnter(selectedMissionNumber_)) return notice().showTip(texts("SceneTryCopyDujiePanel.text2"));
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::DUJIE, selectedMissionNumber_});
}

void SceneTryCopyDujiePanel::sweep() {
  // The sweep ignores the selection and takes the mission just before the next one. While the next
  // mission is 1, this looks up number 0, finds nothing and ends in the tip.
  auto* lastPassed = findMission(nextMissionNumber_ - 1);
  if (!lastPassed) return notice().showTip(texts("SceneTryCopyDujiePanel.text3"));
  CommonMessageAdder::sendCopySweep(CopyId::DUJIE, lastPassed->missionId, 1);
}
