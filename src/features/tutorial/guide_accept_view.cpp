/*
 * Builds the pop-up that requests and shows a companion, and controls how it closes. A countdown,
 * a tap and the event for closing other panels all end in close(), but taps first pass
 * closeUnlessJustOpened(). The countdown also supplies the age of the pop-up for that check.
 */
#include "features/tutorial/guide_accept_view.h"

#include "core/events/scene.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/companion_template.h"
#include "engine/scene/sprite.h"
#include "features/tutorial/tutorial_parts.h"
#include "protocol/companions.h"
#include "ui/kit/companions/companion_figure.h"

constexpr int COMPANION_SHOWN_SECONDS = 5;

GuideAcceptView::GuideAcceptView(CompanionKind::Kind kind, std::function<void()> onClosed)
    : PopUp("guideAcceptPanel"), onClosed_(std::move(onClosed)) {
  showArt("bg", "outPic/god_compareBG.png");
  showCompanion(kind);
  auto showSecondsLeft = [this](int secondsLeft) { set("accept_btn", texts(Word::claim), secondsLeft); };
  // Sets the caption before the countdown starts, so the button has its text from the beginning.
  showSecondsLeft(COMPANION_SHOWN_SECONDS);
  countDown_.pauseWhileCovered(at<Button>("accept_btn"));
  countDown_.start(COMPANION_SHOWN_SECONDS, showSecondsLeft, [this] { close(); });
  addFinger(at<Widget>("accept_btn"), {48, -8}, 1);
  onTap("accept_btn", [this] { closeUnlessJustOpened(); });
  content().onTap([this] {
    sounds::playSound(sounds::BTN);
    closeUnlessJustOpened();
  });
  bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &GuideAcceptView::close, this);
}

void GuideAcceptView::showCompanion(CompanionKind::Kind kind) {
  // Ordered by kind, starting at kind 1, so the keys are not in numerical order: kind 3 takes
  // text5. A new kind needs an entry here, as the index is not checked.
  constexpr std::array DESCRIPTION_KEYS = {"GuideAcceptView.text2", "GuideAcceptView.text3", "GuideAcceptView.text5",
                                           "GuideAcceptView.text4", "GuideAcceptView.text6"};
  if (kind == CompanionKind::none) return;
  CommonMessageAdder::requestCompanionActivation(kind);
  set("info_label", texts(DESCRIPTION_KEYS[kind - 1]));
  if (auto* row = companionFacts(kind).stageRow(1)) set("name_label", row->name);
  Size area = at<Widget>("show_panel").size();
  put<CompanionFigure>("show_panel", kind, 1, selfInfo().career).position(area.w / 2, area.h / 2);
}

// At first, ignores taps, because they were meant for what the pop-up has covered: often a boss who has just fallen.
void GuideAcceptView::closeUnlessJustOpened() {
  constexpr int LATE_TAP_SECONDS = 2;
  // With 5 seconds at the start, taps count once 3 or fewer are left.
  if (countDown_.getLeftTime() <= COMPANION_SHOWN_SECONDS - LATE_TAP_SECONDS) close();
}

// Takes the callback out of the view first, so that it can run after dispose() without using the
// view's members.
void GuideAcceptView::close() {
  auto onClosed = std::move(onClosed_);
  dispose();
  if (onClosed) onClosed();
}
