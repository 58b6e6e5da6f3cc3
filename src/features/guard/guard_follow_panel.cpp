/*
 * Keeps the panel inside the dungeon in step with the copy's data: each event redraws one part,
 * reading the current values from the model rather than from the event. The constructor draws the
 * wave, the team and the called guards at once, asks the server for the time, and goes on asking
 * for the fairy's health at a fixed interval. The wave and time handlers share one label, and the
 * wave number decides which of them may write to it.
 */
#include "features/guard/guard_follow_panel.h"

#include "core/events/copies.h"
#include "core/events/guard.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/career_type.h"
#include "data/static/world/effect_template.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/container_manager.h"

constexpr int LAST_WAVE = GuardCopyInfo::WAVE_COUNT;

CopySHFollowPanel::CopySHFollowPanel()
    : CopyFollowPanel("DefenedHeroFollowView"),
      timeLeft_(at<Label>("time_layer"), CountDownLabel::Words),
      guardsPanel_(*this, inMiddleOf(&ContainerManager::panelContainer)) {
  using namespace GlobalEventType;
  constexpr int REQUEST_INTERVAL_FRAMES = 100;  // for the fairy's health and the scores
  setCaptions(*this,
              {{"label1", "CopySHFollowPanel.text1"}, {"label2", "CopySHFollowPanel.text2"}, {"nameLabel", "CopySHFollowPanel.text4"}});
  at<Widget>("subLayer").x(app().windowSize().w);
  for (auto [number, slot] : numbered(slots_)) {
    set(formatText("monster%s", number), texts("CopySHFollowPanel.text3"));
    // The score label needs a widget of the finished view, which doesn't exist yet when the slots_
    // array is created. That is why it is optional and filled in here; later code uses it without
    // checking.
    slot.score.emplace(at<Label>(formatText("score%s", number)));
  }
  onTap("callBtn", [this] {
    if (guardsPanel_) guardsPanel_.close();
    else guardsPanel_.open();
  });
  copy().addEventListener(playerInfo_copyMonster, &CopySHFollowPanel::updateWave, this);
  copy().addEventListener(playerInfo_copyTime, &CopySHFollowPanel::updateTime, this);
  copy().addEventListener(defCopy_NpcHpUpdate, &CopySHFollowPanel::updateHp, this);
  copy().addEventListener(defCopy_teamListUpdate, &CopySHFollowPanel::updateTeam, this);
  copy().addEventListener(defCopy_calledListUpdate, &CopySHFollowPanel::updateCalledGuards, this);
  copy().addEventListener(playerInfo_copyComplete, &CopySHFollowPanel::askToExit, this);
  // Draws what the model already holds, since the listeners only react to later events. Time and
  // health are not drawn here but requested just below.
  updateWave();
  updateTeam();
  updateCalledGuards();
  SceneMessageSender::sendCopyTimeUpdate();
  runEvery(REQUEST_INTERVAL_FRAMES, SceneMessageSender::sendCopyNpcHp);
}

// In this dungeon, leftMonster is the number of the current wave.
void CopySHFollowPanel::updateWave() {
  set("numsLabel", texts("CopySHFollowPanel.text7"), copy().leftMonster, "/", LAST_WAVE, texts("CopySHFollowPanel.text8"));
  if (copy().leftMonster < LAST_WAVE) return;
  // On the last wave a fixed text replaces the clock. The countdown has to stop first, or its next
  // tick would write over that text.
  timeLeft_.stop();
  set("time_layer", texts(Word::none));
}

void CopySHFollowPanel::updateTime() {
  // A time update during the last wave must not restart the clock that updateWave() has stopped.
  // In earlier waves a negative time is shown as 0.
  if (copy().leftMonster >= LAST_WAVE) return;
  set("time_layer", models::systemDateInfo->secondsToDateString2(std::max(0, copy().leftTime)));
  timeLeft_.start(copy().leftTime);
}

void CopySHFollowPanel::updateHp() { showPercent("hpBar", static_cast<float>(models::copyInfo->defenesCopyInfo.hp)); }

void CopySHFollowPanel::updateTeam() {
  constexpr int MIN_HINT_SCORE = 200;
  auto& record = models::copyInfo->defenesCopyInfo;
  // Slots are handed out again only when the number of members changes. The count starts at 0, so
  // the first list with members in it fills the slots, while an empty one leaves the constructor's
  // texts in place.
  if (shownMemberCount_ != record.teamList.size()) {
    shownMemberCount_ = record.teamList.size();
    assignSlots();
  }
  // Looks up the slot by name and not by position, so a list that arrives in another order still
  // puts each score beside the right member.
  for (auto& member : record.teamList)
    if (auto* slot = findBy(slots_, member.nick, &Slot::nick)) slot->score->setLabel(member.score);

  // The call button is highlighted only while a call is still possible and the team has at least
  // 200 points: 199 points give no hint.
  bool canCall = record.totalScore >= MIN_HINT_SCORE && std::ssize(record.calledList) < CalledGuards::MAX_CALLS;
  switchEffect(callHint_, canCall, at<Widget>("callBtn"), EffectTemplateList::datiEffect);
}

// Team members keep their slots when the scores change.
void CopySHFollowPanel::assignSlots() {
  auto& team = models::copyInfo->defenesCopyInfo.teamList;
  for (auto [number, slot] : numbered(slots_)) {
    // Numbers count from 1, and there is no member for a number past the end of the list. In a
    // team of two, the third slot gets the empty name, the placeholder picture and the placeholder
    // text.
    auto* member = findNth(team, number);
    slot.nick = member ? member->nick : "";
    // The slot may have shown another member's score before. updateTeam() writes the current
    // scores right after this method returns.
    slot.score->setLabel(0);
    showFrame(formatText("headIcon%s", number), member ? CareerType::getHeadPath(member->career) : "headIcons/nobody.png");
    set(formatText("levelLabel%s", number), member ? std::to_string(member->level) : "");
    set(formatText("monster%s", number), member ? member->nick : texts("CopySHFollowPanel.text5"));
  }
}

void CopySHFollowPanel::updateCalledGuards() {
  auto& called = models::copyInfo->defenesCopyInfo.calledList;
  for (int number = 1; number <= CalledGuards::MAX_CALLS; ++number) {
    // Fills the icons from the highest number down: if MAX_CALLS were 5, the first called guard
    // would get buff5 and the fifth buff1. Icons without a called guard are hidden.
    std::string icon = formatText("buff%s", CalledGuards::MAX_CALLS + 1 - number);
    auto* kind = findNth(called, number);
    show(icon, kind);
    if (kind) showFrame(icon, *kind == GuardKind::defender ? "icon/ui_buffIcon.png" : "icon/ui_buffIcon1.png");
  }
}

// Runs when the dungeon is complete. The request to leave is sent only after the player confirms.
void CopySHFollowPanel::askToExit() {
  Alert::ask(*this, {.text = texts("CopySHFollowPanel.text6"), .onOk = SceneMessageSender::sendQuitCopy});
}
