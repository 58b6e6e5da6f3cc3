/*
 * Shows the missions of the DUJIE dungeon chapter by chapter and starts a fight or a sweep.
 * Positions count through all chapters, places only within one. passed_ is the position to beat
 * next, so only those below it are done. setChapterIndex() rebuilds the cells, finds last_, the
 * highest position of the chapter that can be entered, and selects it. Touches arrive at one area
 * and are sorted into taps and swipes by tapOrSwipe().
 */
#include "features/towers/trial_page.h"

#include "core/events/copy.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/title_template.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"

const CopyMissionTemplateInfo* SceneTryCopyDujiePanel::mission(int position) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::DUJIE);
  return copy ? allTemplates::copyMissionTemplateList->getTemplate(copy->missionIndexToId(position)) : nullptr;
}

SceneTryCopyDujiePanel::SceneTryCopyDujiePanel() : View("copyView1") {
  constexpr int FINGER = 27;
  picture("background", paths::getUISource("outPic/dujie_bg.png"));
  set("fightBtn", texts("SceneTryCopyExpeditionPanel.text14"));
  set("sweepBtn", texts("PanelTabGroupType.text27"));
  if (selfInfo().level > 31 && selfInfo().level < 41) playEffectOn(at<Widget>("fightBtn"), FINGER);
  onTap("fightBtn", [this] { fight(); });
  onTap("sweepBtn", [this] { sweep(); });
  onTap("prevBtn", [this] { setChapterIndex(chapter_ - 1); });
  onTap("nextBtn", [this] { setChapterIndex(chapter_ + 1); });
  at<Widget>("touchArea").onTouch([this](const Touch& touch) { tapOrSwipe(touch); });
  if (auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::DUJIE)) {
    // Rounds up: with ten missions per chapter, 21 missions make three chapters. At least one is
    // kept because setChapterIndex() clamps to a range that starts at 1.
    chapters_ = std::max(1, (static_cast<int>(copy->missions.size()) + PER_CHAPTER - 1) / PER_CHAPTER);
    passed_ = std::max(1, copy->missionIdToIndex(models::copyInfo->getMaxMission(CopyId::DUJIE)));
  }
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyCount, &SceneTryCopyDujiePanel::countUpdate, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneTryCopyDujiePanel::followLevel, this);
  // Opens the chapter that holds passed_. With ten per chapter, position 20 lies in chapter 2 and
  // 21 in chapter 3.
  setChapterIndex((passed_ + PER_CHAPTER - 1) / PER_CHAPTER);
  countUpdate();
}

// The king data lives in the shared model and would outlast the page, so it is cleared here.
void SceneTryCopyDujiePanel::dispose() {
  models::copyInfo->getCopyInfo(CopyId::DUJIE).clearCopyKingInfo();
  View::dispose();
}

// Beaten positions stay open whatever level they need. Only the next one is measured against the
// player's level.
bool SceneTryCopyDujiePanel::canEnter(int position) const {
  auto* row = mission(position);
  return row && (position < passed_ || (position == passed_ && row->needLevel <= selfInfo().level));
}

void SceneTryCopyDujiePanel::setChapterIndex(int chapter) {
  // The buttons and swipes ask for chapter_ plus or minus 1 without looking at the ends. There the
  // clamp gives back the current chapter, and the next line returns before anything is rebuilt.
  chapter = std::clamp(chapter, 1, chapters_);
  if (std::exchange(chapter_, chapter) == chapter) return;
  show("prevBtn", chapter > 1);
  show("nextBtn", chapter < chapters_);
  set("titleLabel", texts("SceneTryCopyDujiePanel.text5", chapter));
  // Emptied first so that doSelect() does not reach cells of the chapter before.
  cells_.clear();
  selected_ = last_ = 0;
  bool levelTold = false;
  for (int place = 1; place <= PER_CHAPTER; ++place) {
    emptied(at<Widget>(filled("item_panel%s", place)));
    auto* row = mission(positionOf(place));
    if (!row) continue;
    // The exchange runs only for a mission above the player's level, so just the first of these
    // tells its level: at level 32, with missions for 30, 35 and 40, the one for 35 does.
    showCell(place, row->needLevel > selfInfo().level && !std::exchange(levelTold, true));
    if (canEnter(positionOf(place))) last_ = positionOf(place);
  }
  doSelect(last_);
}

// Setting chapter_ to 0 makes the same chapter count as a new one; otherwise setChapterIndex()
// would return without redrawing.
void SceneTryCopyDujiePanel::followLevel() { setChapterIndex(std::exchange(chapter_, 0)); }

void SceneTryCopyDujiePanel::showCell(int place, bool tellsLevel) {
  constexpr int FIRST_GLOW = 6;
  // Needs a mission at this place, which setChapterIndex() has checked. Calls must come in order
  // of place, because doSelect() counts the places along cells_.
  auto& row = *mission(positionOf(place));
  auto& cell = *cells_.emplace_back(&put<View>(filled("item_panel%s", place), "copyItemView1"));
  // First-pass awards show only on positions still closed; an open one, even if not beaten yet,
  // shows its number.
  auto awards = canEnter(positionOf(place)) ? Rewards{} : Rewards::ofCareer(row.firstAwards, selfInfo().career);
  cell.set("numberLabel", awards.empty() ? std::to_string(place) : "");
  cell.show("awardMark", !awards.empty());
  if (!awards.empty()) showReward(cell, "awardPlace", {awards.front().goodsId}).setQualityEffect(FIRST_GLOW);
  if (tellsLevel) cell.set("levelLabel", row.needLevel, texts("common.btnlabel47"));
}

int SceneTryCopyDujiePanel::placeAt(Point window) {
  for (int place = 1; place <= PER_CHAPTER; ++place)
    if (at<Widget>(filled("item_panel%s", place)).windowRect().holds(window)) return place;
  return 0;
}

void SceneTryCopyDujiePanel::tapOrSwipe(const Touch& touch) {
  constexpr float SWIPE = 150;
  if (touch.phase != Phase::Ended) return;
  // A move of more than 150 to the left opens the next chapter, one to the right the previous.
  // Anything shorter, 150 included, is treated as a tap.
  if (float way = touch.now.x - touch.start.x; std::abs(way) > SWIPE) return setChapterIndex(chapter_ + (way < 0 ? 1 : -1));
  int place = placeAt(touch.start);
  // A tap counts only if it begins and ends on the same cell and the cell has a mission.
  if (place == 0 || place != placeAt(touch.now) || !mission(positionOf(place))) return;
  canEnter(positionOf(place)) ? doSelect(positionOf(place)) : notice().tip(texts("SceneTryCopyDujiePanel.text4"));
}

void SceneTryCopyDujiePanel::doSelect(int position) {
  selected_ = position;
  for (int place = 1; auto* cell : cells_) cell->show("selectLight", positionOf(place++) == position);
  auto* row = mission(position);
  auto* title = row ? allTemplates::titleTemplateList->getTemplate(row->firstTitleId) : nullptr;
  show("passMark", row && position < passed_);
  // Only positions that canEnter() allows get selected, or 0 if there is none, so in effect this
  // leaves passed_ as the one position to fight.
  setUsable(at<Button>("fightBtn"), row && position >= passed_);
  set("levelLabel", row ? texts("SceneTryCopyDujiePanel.text6", position - positionOf(0)) : "");
  set("rewardLabel", title ? title->name : "");
  showRewards(*this, "awardArea", row ? Rewards(row->getRewardItems()).glance(3) : Rewards{});
}

void SceneTryCopyDujiePanel::countUpdate() {
  // Below 1 the button is left as it is. From 1 on it gets another text and is switched off.
  if (models::copyInfo->getCopyCount(CopyId::DUJIE) < 1) return;
  set("sweepBtn", texts("common.btnlabel63"));
  setUsable(at<Button>("sweepBtn"), false);
}

void SceneTryCopyDujiePanel::fight() {
  // canEnter() tests the level too, but this comes first so that the player is told which level is
  // needed.
  if (auto* row = mission(selected_); row && row->needLevel > selfInfo().level)
    return notice().tip(texts("SceneTryCopyDujiePanel.text1", row->needLevel));
  if (!canEnter(selected_)) return notice().tip(texts("SceneTryCopyDujiePanel.text2"));
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::DUJIE, selected_});
}

void SceneTryCopyDujiePanel::sweep() {
  // last_ belongs to the chapter on show and is 0 if nothing there can be entered, so this also
  // ensures that mission(last_) exists. The id sent is one below that mission's id.
  if (last_ <= 1) return notice().tip(texts("SceneTryCopyDujiePanel.text3"));
  CommonMessageAdder::sendCopySweep(CopyId::DUJIE, mission(last_)->missionId - 1, 1);
}
