/*
 * Shows the state of models::copyYCInfo during the butterfly hunt. The constructor fills the fixed
 * texts, subscribes to two bus events and then requests the current state. After that, yichui_info
 * redraws the score, the catches and the tier, and yichui_monster restarts the countdown to the
 * next swarm. The countdown is in a separate tip on another layer, which this panel owns and
 * disposes of.
 */
#include "features/event_copies/butterfly_hunt.h"

#include "core/events/event_copies.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/activities/activity_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/yi_chui_template.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/event_copies/event_records.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/tips/tips_manager.h"

// swarmCountDown_ takes its label from swarmTip_, so swarmTip_ has to stay declared before it in
// the class. expFactor_ is read once, when the panel is built.
CopyYiChuiFollowPanel::CopyYiChuiFollowPanel()
    : CopyFollowPanel("yiChuiFollowPanel"),
      expFactor_(models::activityInfo->isDoubled(DoubleWelfare::butterflyExp) ? 2 : 1),
      swarmCountDown_(swarmTip_->at<Label>("timeLabel")) {
  for (int i = 1; i <= 4; ++i) set(formatText("caption%s", i), texts(formatText("CopyYiChuiFollowPanel.text%s", i)));
  for (auto [number, monsterId] : numbered(YiChuiTemplateInfo::MONSTERS)) {
    auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId);
    set(formatText("kindLabel%s", number), monster ? monster->name : "");
  }
  swarmTip_->set("captionLabel", texts("CopyYiChuiFollowPanel.text5"));
  onTap("awardBtn", [this] { rewardTable_.open(); }, Click::Silent);
  onTap("tipBtn", [] { globalManager.tipsManager->showString(texts("CopyYiChuiFollowPanel.text8")); }, Click::Silent);
  showEventTime({ActivityIconList::HUDIE});
  bus().addEventListener(GlobalEventType::yichui_info, &CopyYiChuiFollowPanel::yiChuiInfoUpdate, this);
  bus().addEventListener(GlobalEventType::yichui_monster, &CopyYiChuiFollowPanel::yiChuiMonTimeUpdate, this);
  // The time of the next swarm may have arrived before this panel existed, so the tip is brought
  // up to date without waiting for an event.
  yiChuiMonTimeUpdate();
  CommonMessageAdder::yichuiInfo();
}

// swarmTip_ is placed on fixUIContainer and not inside this panel, so it needs its own dispose.
void CopyYiChuiFollowPanel::dispose() {
  swarmTip_->dispose();
  CopyFollowPanel::dispose();
}

void CopyYiChuiFollowPanel::yiChuiMonTimeUpdate() {
  constexpr int64_t MAX_SWARM_SECONDS = 1'000'000;
  int64_t secondsLeft = secondsUntil(models::copyYCInfo->monsterTime);
  // A time that has passed, or one at least a million seconds away (more than 11 days), counts as
  // no swarm to announce.
  if (secondsLeft <= 0 || secondsLeft >= MAX_SWARM_SECONDS) return swarmCountDown_.start(0);
  swarmTip_->set("timeLabel", models::systemDateInfo->secondsToDateString(secondsLeft));
  swarmCountDown_.start(static_cast<double>(secondsLeft));
  // Centres the tip horizontally: a window 1000 wide and a tip 200 wide give an x of 400.
  onLayer(&ContainerManager::fixUIContainer, {(app().windowSize().w - swarmTip_->size().w) / 2, 150}, 3)(*swarmTip_);
}

// The experience is worked out here from the score, the level, EXP_PER_POINT and expFactor_. The
// score is widened to 64 bits first, so that the product is not calculated in int.
void CopyYiChuiFollowPanel::yiChuiInfoUpdate() {
  auto& hunt = *models::copyYCInfo;
  set("scoreLabel", hunt.currentScore, "/", YcdyInfo::MAX_SCORE);
  set("expLabel", int64_t{hunt.currentScore} * selfInfo().level * YcdyInfo::EXP_PER_POINT * expFactor_);
  for (auto [number, monsterId] : numbered(YiChuiTemplateInfo::MONSTERS))
    set(formatText("tallyLabel%s", number), "(", hunt.catchCount(monsterId), ")");
  showNextTier();
}

// Each pass overwrites the same two labels, and the loop ends at the first tier that is not
// claimed. With the first tier claimed and the second not, the labels end up showing the second.
// If all are claimed, the last one stays, marked as done. The templates therefore have to be in
// the order of the tiers.
void CopyYiChuiFollowPanel::showNextTier() {
  for (auto& tier : allTemplates::yichuiTemplate->getTemplates()) {
    bool isClaimed = models::copyYCInfo->awardList.contains(tier.id);
    set("tierLabel", tier.name);
    set("stateLabel", texts(isClaimed ? Word::done : "CopyYiChuiFollowPanel.text7"));
    showColour("stateLabel", isClaimed ? palette::brightLeaf : palette::brightVermilion);
    if (!isClaimed) return;
  }
}
