/*
 * Shows the loot and the entries left, and passes the wish to enter on as an event. The loot
 * follows the days since the server opened, the counter follows model and VIP events. A tap goes
 * through checkLevelAndEnter, but the event newly_enterMaterialCopy goes straight to enterCopy, so
 * the level check applies to taps alone and the check of the entries to both.
 */
#include "features/copies/material_page.h"

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_template.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/text/captions.h"

// Null if the dungeon's row is missing; the callers then skip the loot or the level check.
static const CopyMissionTemplateInfo* findMaterialMission() {
  auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::MATERIAL);
  return copy ? copy->getFirstMission() : nullptr;
}

SceneTryCopyMaterialPanel::SceneTryCopyMaterialPanel() : View("copyView5") {
  showArt("img_bg_Copy0", "outPic/copyMaterialBg.png");
  setCaptions(*this, {{"nameLabel", "SceneTryCopyMaterialPanel.text3"},
                      {"txtCount_Copy2", "SceneTryCopyMaterialPanel.text4"},
                      {"explainLabel", "SceneTryCopyMaterialPanel.text5"},
                      {"txtCount_Copy3", "SceneTryCopyMaterialPanel.text6"},
                      {"awardLabel", "SceneTryCopyMaterialPanel.text7"},
                      {"enter_Continue", "SceneTryCopyMaterialPanel.text8"}});
  showDaily([this] {
    // The day is worked out inside the callback, so that each run uses the current server time;
    // taken outside, it would stay at the day on which the page was built.
    int day = materialDay(daysBegunSinceOpening(serverTime(), globalData.openTime));
    if (auto* mission = findMaterialMission()) showRewards(*this, "awardCell_panel", Rewards(mission->getRewardItems(day)).glance(4));
  });
  showBoss();
  updateCount();

  onTap("enter_Continue", [this] { checkLevelAndEnter(); });
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyDataUpdate, &SceneTryCopyMaterialPanel::updateCount, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &SceneTryCopyMaterialPanel::updateCount, this);
  bus().addEventListener(GlobalEventType::newly_enterMaterialCopy, &SceneTryCopyMaterialPanel::enterCopy, this);
}

void SceneTryCopyMaterialPanel::showBoss() { showFigure(at<Widget>("figurePlace"), "102020"); }

// A negative count is shown as 0; enterCopy refuses both alike.
void SceneTryCopyMaterialPanel::updateCount() {
  set("numLabel", texts(Word::entriesLeftToday, std::max(0, models::copyInfo->getCopyLeftCount(CopyId::MATERIAL))));
}

void SceneTryCopyMaterialPanel::checkLevelAndEnter() {
  auto* mission = findMaterialMission();
  // A level equal to needLevel is enough: a player of level 40 passes a needLevel of 40.
  if (mission && mission->needLevel > selfInfo().level)
    return notice().showTip(texts("SceneTryCopyMaterialPanel.text1", mission->needLevel));
  enterCopy();
}

void SceneTryCopyMaterialPanel::enterCopy() {
  if (models::copyInfo->getCopyLeftCount(CopyId::MATERIAL) <= 0) return notice().showTip(texts("SceneTryCopyMaterialPanel.text2"));
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::MATERIAL, 1});
}
