#include "features/guard/guard_follow_panel.h"

#include "core/events/copy.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/career_type.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/container_manager.h"

constexpr int LAST_WAVE = 50;

CopySHFollowPanel::CopySHFollowPanel()
    : CopyFollowPanel("DefenedHeroFollowView"),
      clock_(at<Label>("time_layer"), CountDownLabel::Words),
      heroes_(inMiddleOf(&ContainerManager::panelContainer)) {
  using namespace GlobalEventType;
  constexpr int ASK_EVERY = 100;  // frames between two requests for the fairy's health and the scores
  set("label1", texts("CopySHFollowPanel.text1"));
  set("label2", texts("CopySHFollowPanel.text2"));
  set("nameLabel", texts("CopySHFollowPanel.text4"));
  at<Widget>("subLayer").x(app().windowSize().w);
  for (int i = 1; auto& slot : slots_) {
    set(filled("monster%s", i), texts("CopySHFollowPanel.text3"));
    slot.score.emplace(at<Label>(filled("score%s", i++)));
  }
  onTap("callBtn", [this] { heroes_ ? heroes_.close() : void(heroes_.open()); });
  copy().addEventListener(playerInfo_copyMonster, &CopySHFollowPanel::updateWave, this);
  copy().addEventListener(playerInfo_copyTime, &CopySHFollowPanel::updateTime, this);
  copy().addEventListener(defCopy_NpcHpUpdate, &CopySHFollowPanel::updateHp, this);
  copy().addEventListener(defCopy_teamListUpdate, &CopySHFollowPanel::updateTeam, this);
  copy().addEventListener(defCopy_calledListUpdate, &CopySHFollowPanel::updateCalled, this);
  copy().addEventListener(playerInfo_copyComplete, &CopySHFollowPanel::offerLeaving, this);
  updateWave();
  updateTeam();
  updateCalled();
  SceneMessageSender::sendCopyTimeUpdate();
  every(ASK_EVERY, SceneMessageSender::sendCopyNpcHp);
}

void CopySHFollowPanel::dispose() {
  heroes_.close();
  CopyFollowPanel::dispose();
}

// In this dungeon, leftMonster is the number of the current wave.
void CopySHFollowPanel::updateWave() {
  set("numsLabel", texts("CopySHFollowPanel.text7"), copy().leftMonster, "/", LAST_WAVE, texts("CopySHFollowPanel.text8"));
  if (copy().leftMonster < LAST_WAVE) return;
  clock_.stop();
  set("time_layer", texts("common.btnlabel75"));
}

void CopySHFollowPanel::updateTime() {
  if (copy().leftMonster >= LAST_WAVE) return;
  set("time_layer", models::systemDateInfo->secondsToDateString2(std::max(0, copy().leftTime)));
  clock_.start(copy().leftTime);
}

void CopySHFollowPanel::updateHp() { percent("hpBar", static_cast<float>(models::copyInfo->defenesCopyInfo.hp)); }

void CopySHFollowPanel::updateTeam() {
  constexpr int HINT = 37, HINT_FROM_SCORE = 200;
  auto& record = models::copyInfo->defenesCopyInfo;
  if (std::exchange(teamLen_, record.teamList.size()) != record.teamList.size()) assignSlots();
  for (auto& member : record.teamList)
    if (auto slot = std::ranges::find(slots_, member.nick, &Slot::nick); slot != slots_.end()) slot->score->setLabel(member.score);

  bool canCall = record.totalScore >= HINT_FROM_SCORE && record.calledList.size() < CopySHUpdatePanel::MOST_CALLS;
  switchEffect(hint_, canCall, at<Widget>("callBtn"), HINT);
}

// Team members keep their slots when the scores change.
void CopySHFollowPanel::assignSlots() {
  auto& team = models::copyInfo->defenesCopyInfo.teamList;
  for (size_t i = 0; i < slots_.size(); ++i) {
    auto* member = i < team.size() ? &team[i] : nullptr;
    slots_[i].nick = member ? member->nick : "";
    slots_[i].score->setLabel(0);
    frame(filled("headIcon%s", i + 1), member ? CareerType::getHeadPath(member->career) : "headIcons/nobody.png");
    set(filled("levelLabel%s", i + 1), member ? std::to_string(member->level) : "");
    set(filled("monster%s", i + 1), member ? member->nick : texts("CopySHFollowPanel.text5"));
  }
}

void CopySHFollowPanel::updateCalled() {
  auto& called = models::copyInfo->defenesCopyInfo.calledList;
  for (size_t i = 0; i < CopySHUpdatePanel::MOST_CALLS; ++i) {
    std::string icon = filled("buff%s", CopySHUpdatePanel::MOST_CALLS - i);
    show(icon, i < called.size());
    if (i < called.size()) frame(icon, called[i] == 1 ? "icon/ui_buffIcon.png" : "icon/ui_buffIcon1.png");
  }
}

void CopySHFollowPanel::offerLeaving() {
  Alert::ask(*this, {.text = texts("CopySHFollowPanel.text6"), .onOk = SceneMessageSender::sendQuitCopy});
}
