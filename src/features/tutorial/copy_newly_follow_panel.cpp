/*
 * Turns the dungeon's monster events into the gift of a companion. The ball event notes that the
 * last wave has begun, the monster event then waits until no monster is left, and closing the
 * pop-up makes the player quit the dungeon.
 */
#include "features/tutorial/copy_newly_follow_panel.h"

#include "core/events/copies.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/map_template.h"
#include "features/tutorial/tutorial.h"
#include "protocol/copies.h"

CopyNewlyFollowPanel::CopyNewlyFollowPanel(Tutorial* tutorial)
    : CopyFollowPanel("copyFollowView1"),
      tutorial_(*tutorial),
      companion_(companionOfGift(CopyId::getNewlyCopyType(globalData.currentCopyId))) {
  set("monsterCaption", texts("CopyNewlyFollowPanel.text1"));
  set("timeCaption", texts(Word::timeLeft));
  showClock("time_layer");
  copy().addEventListener(GlobalEventType::playerInfo_copyMonsterBall, &CopyNewlyFollowPanel::monsterBallUpdate, this);
  copy().addEventListener(GlobalEventType::playerInfo_copyMonster, &CopyNewlyFollowPanel::updateMonsterHandler, this);
  // If the talk of this dungeon is marked as seen, it is skipped and the hang-up trigger fires at
  // once. onCopyLeft() clears the mark.
  if (models::tutorialInfo->copyWithSeenTalk() == globalData.currentCopyId) bus().dispatch(GlobalEventType::trigger_hangUp, true);
  else tutorial_.showCopyTalk(CopyId::getTalkId(globalData.currentCopyId), companion_);
}

void CopyNewlyFollowPanel::onCopyLeft() { models::tutorialInfo->setCopyWithSeenTalk(0); }

void CopyNewlyFollowPanel::monsterBallUpdate() {
  set("monster_label", copy().monsterCurrentBall, "/", copy().monsterTotalBall);
  if (copy().monsterCurrentBall == copy().monsterTotalBall) hasLastWaveBegun_ = true;
}

void CopyNewlyFollowPanel::updateMonsterHandler() {
  // No monsters may be left at wave 2 of 3 too, so the last wave must have begun.
  if (isCompanionGiven_ || !hasLastWaveBegun_ || copy().leftMonster > 0) return;
  isCompanionGiven_ = true;
  tutorial_.showAcceptView(companion_, [] {
    // The player may have left the dungeon before the pop-up closes.
    if (isInCopy()) SceneMessageSender::sendQuitCopy();
  });
}
