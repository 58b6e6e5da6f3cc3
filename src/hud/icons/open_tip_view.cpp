/*
 * Shows the next unlock and, after a tap, its preview. update() must have found a tip before the
 * bubble can open, because openBubble() reads info_ without a check.
 */
#include "hud/icons/open_tip_view.h"

#include <utility>

#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "hud/icons/open_tips.h"

constexpr int BUBBLE_FRAMES = 300;

OpenTipView::OpenTipView() : View("openTipView") {
  onTap("tipIcon", [this] { toggleBubble(); }, Click::Silent);
  closeBubble();
}

void OpenTipView::update() {
  const OpenTipInfo* next = getOpenTipInfo();
  enabled(next != nullptr);
  // An open bubble would still show the preview of the previous tip.
  if (info_ != next) closeBubble();
  info_ = next;
  if (!info_) return;
  showFrame("tipIcon", info_->icon);
  // A companion can be missing although its level is reached; then the text refers to the story.
  if (selfInfo().level < info_->level) set("txtTip", info_->level, texts(Word::level), texts(info_->tipKey));
  else set("txtTip", texts("OpenTipView.byStory"));
}

void OpenTipView::toggleBubble() {
  if (isBubbleOpen_) closeBubble();
  else openBubble();
}

void OpenTipView::openBubble() {
  OpenTipPreview preview = info_->preview();
  set("infoLabel", preview.name);
  preview_ = preview.figure;
  if (preview_) at<Widget>("previewPlace").add(*preview_);
  show("bubble", true);
  isBubbleOpen_ = true;
  ticks().callAfter(BUBBLE_FRAMES, &OpenTipView::closeBubble, this);
}

void OpenTipView::closeBubble() {
  auto preview = std::exchange(preview_, nullptr);
  if (preview) preview->dispose();
  show("bubble", false);
  isBubbleOpen_ = false;
  // Cancels the pending timer, so that a bubble opened again soon gets its full 300 frames.
  ticks().removeTick(&OpenTipView::closeBubble, this);
}
