/*
 * Covers the mine sweeper from the entry page to the result, with a window that lists the rewards
 * by score and day. MINE_SWEEP_INFO updates copyMineSweepInfo, from which the follow panel redraws
 * its mines and skill uses when sweepSkillTime arrives. MINE_SWEEP_RESULT_INFO stores the award in
 * the same place and then dispatches copy_result. The page and the red dot take the entries left
 * from one function, so they agree.
 */
#include "features/copies/mine_sweeper.h"

#include "core/events/copies.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/copies/copy_template.h"
#include "data/static/copies/mine_sweeper_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/text/captions.h"

// The window has labels for five score bands, in rows 2 to 6; further bands in the table are not
// shown.
constexpr size_t SCORE_BAND_COUNT = 5;

static int mineSweeperEntriesLeft() { return std::max(0, models::copyInfo->getCopyLeftCount(CopyId::MINESWEEPER)); }

SceneTryCopyMineSweeperPanel::SceneTryCopyMineSweeperPanel() : View("copyView5") {
  showArt("img_bg_Copy0", "outPic/mineSweeper.png");
  set("txtCount_Copy2", texts("SceneTryCopyMaterialPanel.text4"));
  set("explainLabel", descriptions("10061"));
  set("txtCount_Copy3", texts("SceneTryCopyMaterialPanel.text6"));
  set("awardLabel", descriptions("10062"));
  set("enter_Continue", texts("SceneTryCopyMaterialPanel.text8"));
  auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::MINESWEEPER);
  if (auto* mission = copy ? copy->getFirstMission() : nullptr) {
    set("nameLabel", copy->name);
    showRewards(*this, "awardCell_panel", Rewards(mission->getRewardItems()).glance(4));
  }
  onTap("enter_Continue", [] { bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::MINESWEEPER, 1}); }, Click::Silent);
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyDataUpdate, &SceneTryCopyMineSweeperPanel::updateCount, this);
  updateCount();
}

void SceneTryCopyMineSweeperPanel::updateCount() { set("numLabel", texts(Word::entriesLeftToday, mineSweeperEntriesLeft())); }

MineSweeperRewardView::MineSweeperRewardView() : PopUp("mineSweeperAwardPanel", "close_btn", Click::Silent) {
  closeOnMapChange();
  auto exps = allTemplates::mineSweeperTemplateList->getExpListByScore();
  // Labels are named by row and column. Column 2 holds the experience, and band + 2 leaves row 1
  // to the names of the goods.
  for (size_t band = 0; band < std::min(SCORE_BAND_COUNT, exps.size()); ++band) set(formatText("Label%s-2", band + 2), exps[band]);
  for (int day = 1; day <= 7; ++day) showDay(day);
}

// Fills the column of one day, 1 to 7, which is column day + 2: day 7 with band 4 goes to
// Label6-9. The seventh day is written 日, since Chinese does not number Sunday. The count shown is
// that of a band's first goods, so each band needs at least one entry.
void MineSweeperRewardView::showDay(int day) {
  set(formatText("week_%s", day), "周", day == 7 ? "日" : numeral(day));
  auto bands = allTemplates::mineSweeperTemplateList->getGoodsNumListByDay(day);
  for (size_t band = 0; band < std::min(SCORE_BAND_COUNT, bands.size()); ++band)
    set(formatText("Label%s-%s", band + 2, day + 2), bands[band][0].count);
  // One name stands for the whole column and is taken from the first band, so it fits only if all
  // bands of a day give the same goods.
  if (auto* goods = bands.empty() ? nullptr : allTemplates::goodsTemplateList->getTemplate(bands[0][0].templateId))
    set(formatText("Label1-%s", day + 2), goods->name);
}

CopyMineSweeperFollowPanel::CopyMineSweeperFollowPanel() : CopyFollowPanel("sweeperFollowView") {
  setCaptions(*this, {{"num_label1", "CopyMineSweeperFollowPanel.text1"},
                      {"num_label2", "CopyMineSweeperFollowPanel.text2"},
                      {"num_label3", "CopyMineSweeperFollowPanel.text3"},
                      {"count_label4", "CopyMineSweeperFollowPanel.text4"},
                      {"Label_951966", "CopyMineSweeperFollowPanel.text5"}});
  onTap("Label_951966", [this] { rewards_.open(); }, Click::Silent);
  showClock("count_label3");
  constexpr int MINE_LEAVE_DELAY_FRAMES = 300;
  leaveWhenCleared(MINE_LEAVE_DELAY_FRAMES);
  // Each new panel starts with the skill enabled; refreshMines disables it when no uses are left
  // and does not enable it again.
  models::skillList->setSweepSkillEnable(true);
  copy().addEventListener(GlobalEventType::playerInfo_score, &CopyMineSweeperFollowPanel::updateScore, this);
  // Listens to the last event of a report from the server, because all values are stored by then.
  copy().addEventListener(GlobalEventType::sweepSkillTime, &CopyMineSweeperFollowPanel::refreshMines, this);
}

void CopyMineSweeperFollowPanel::updateScore() { set("count_label2", copy().score); }

void CopyMineSweeperFollowPanel::refreshMines() {
  auto& mines = models::copyInfo->copyMineSweepInfo;
  set("count_label1", mines.leftMonster);
  set("num_label4", mines.skillTimes);
  if (mines.skillTimes == 0) models::skillList->setSweepSkillEnable(false);
}

void addMineSweeper() {
  serverSocket().on(MessageType::MINE_SWEEP_INFO, [](auto& message) { models::copyInfo->copyMineSweepInfo.update(message); });
  serverSocket().on(MessageType::MINE_SWEEP_RESULT_INFO, [](auto& message) {
    auto& mines = models::copyInfo->copyMineSweepInfo;
    // The award has to be stored before copy_result is dispatched, or a result built in answer to
    // the event would lack it.
    mines.setAwardInfo({.exp = message.exp, .goods = message.goods});
    bus().dispatch(GlobalEventType::copy_result, mines.copyId);
  });
  copyPages().add<SceneTryCopyMineSweeperPanel>(
      CopyPage::mineSweeper, {"SceneTryCopyPanel.text6", NewModuleLevelConfig::mineSweeperLevel, {PopType::copy5, Dot::mineSweeper}});
  copyPanels().add<CopyMineSweeperFollowPanel>(CopyId::MINESWEEPER);
  copyPanels().onResult(CopyId::MINESWEEPER, [](const CopyInfoBase& copy) {
    auto result = CopyResult::ofAward(copy);
    result.captions = CONTEST_CAPTIONS;
    return result;
  });
  // Uses the same type, part and level as the page above, so a change has to be made in both
  // places.
  playerInfoTester()
      .add({.type = PopType::copy5,
            .part = Dot::mineSweeper,
            .level = NewModuleLevelConfig::mineSweeperLevel,
            .count = mineSweeperEntriesLeft})
      .on(*models::copyInfo, GlobalEventType::playerInfo_copyDataUpdate, GlobalEventType::playerInfo_copyCount);
}
