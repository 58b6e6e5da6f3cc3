#include "features/event_copies/butterfly_hunt.h"

#include "core/events/copy.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/activities/activity_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/yi_chui_template.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "features/event_copies/event_records.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/tips/tips_manager.h"

CopyYiChuiFollowPanel::CopyYiChuiFollowPanel()
    : CopyFollowPanel("yiChuiFollowPanel"),
      expTimes_(models::activityInfo->isDoubled(ActivityInfo::butterflyExp) ? 2 : 1),
      swarm_(tip_->at<Label>("timeLabel")) {
  for (int i = 1; i <= 4; ++i) set(filled("caption%s", i), texts("CopyYiChuiFollowPanel.text" + std::to_string(i)));
  for (int i = 1; int monsterId : YiChuiTemplateInfo::MONSTERS) {
    auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId);
    set(filled("kindLabel%s", i++), monster ? monster->name : "");
  }
  tip_->set("captionLabel", texts("CopyYiChuiFollowPanel.text5"));
  onTap("awardBtn", [this] { table_.open(); }, Click::Silent);
  onTap("tipBtn", [] { globalManager.tipsManager->showString(texts("CopyYiChuiFollowPanel.text8")); }, Click::Silent);
  showEventTime({ActivityIconList::HUDIE});
  bus().addEventListener(GlobalEventType::yichui_info, &CopyYiChuiFollowPanel::yiChuiInfoUpdate, this);
  bus().addEventListener(GlobalEventType::yichui_monster, &CopyYiChuiFollowPanel::yiChuiMonTimeUpdate, this);
  yiChuiMonTimeUpdate();
  CommonMessageAdder::yichuiInfo();
}

void CopyYiChuiFollowPanel::dispose() {
  tip_->dispose();
  CopyFollowPanel::dispose();
}

void CopyYiChuiFollowPanel::yiChuiMonTimeUpdate() {
  constexpr int64_t NEVER = 1'000'000;
  int64_t left = secondsUntil(models::copyYCInfo->monsterTime);
  if (left <= 0 || left >= NEVER) return swarm_.start(0);
  tip_->set("timeLabel", models::systemDateInfo->secondsToDateString(left));
  swarm_.start(static_cast<double>(left));
  onLayer(&ContainerManager::fixUIContainer, {(app().windowSize().w - tip_->size().w) / 2, 150}, 3)(*tip_);
}

void CopyYiChuiFollowPanel::yiChuiInfoUpdate() {
  auto& hunt = *models::copyYCInfo;
  set("scoreLabel", hunt.currentScore, "/", YcdyInfo::GOAL);
  set("expLabel", int64_t{hunt.currentScore} * selfInfo().level * YcdyInfo::EXP_FOR_A_POINT * expTimes_);
  for (int i = 1; int monsterId : YiChuiTemplateInfo::MONSTERS) set(filled("tallyLabel%s", i++), "(", hunt.caught(monsterId), ")");
  showNextTier();
}

void CopyYiChuiFollowPanel::showNextTier() {
  for (auto& tier : allTemplates::yichuiTemplate->getTemplates()) {
    bool claimed = models::copyYCInfo->awardList.contains(tier.id);
    set("tierLabel", tier.name);
    set("stateLabel", texts(claimed ? "ActivityAchievementItem.text1" : "CopyYiChuiFollowPanel.text7"));
    at<Label>("stateLabel").tint(claimed ? palette::brightLeaf : palette::brightVermilion);
    if (!claimed) return;
  }
}
