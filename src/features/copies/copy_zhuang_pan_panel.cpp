/*
 * Runs the prize wheel from a list prepared in advance. The constructor fills the slots, finds the
 * prize and stores which slot is lit in each frame; roll() then starts the ticks, and moveLight()
 * walks through the list until its end, where the prize is claimed. Leaving with the quit button
 * claims it too, without the animation. hasLeftCopy_ decides whether the dungeon still has to be
 * left.
 */
#include "features/copies/copy_zhuang_pan_panel.h"

#include "core/events/copies.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "engine/scene/sprite.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"

namespace {
constexpr int WHEEL_SLOT_COUNT = 6;

// The slot that is lit in each frame. The light runs three laps at each of three speeds, then slowly to the prize, where it rests.
std::vector<int> slotNumberPerFrame(int prizeNumber) {
  constexpr size_t LAST_LAP_FRAMES_PER_SLOT = 8, REST_FRAMES = 60;
  std::vector<int> slotNumbers;
  // The nine laps take 6 * (6 + 12 + 18) = 216 frames. For prize 4, another 4 * 8 frames lead to
  // the slot and 60 frames of rest follow, 308 in all.
  for (size_t frames : {2, 2, 2, 4, 4, 4, 6, 6, 6})
    for (int number = 1; number <= WHEEL_SLOT_COUNT; ++number) slotNumbers.insert(slotNumbers.end(), frames, number);
  for (int number = 1; number <= prizeNumber; ++number) slotNumbers.insert(slotNumbers.end(), LAST_LAP_FRAMES_PER_SLOT, number);
  // Without a prize slot the list ends after the laps. It is never empty, so moveLight() can read
  // its first entry.
  if (prizeNumber > 0) slotNumbers.insert(slotNumbers.end(), REST_FRAMES, prizeNumber);
  return slotNumbers;
}
}  // namespace

CopyZhuangPanPanel::CopyZhuangPanPanel(const CopyWheel& wheel)
    : PopUp("copyOverView2", "quit_btn"), litSlotNumbers_(slotNumberPerFrame(fillSlots(wheel))) {
  constexpr int ROLL_TIMEOUT_SECONDS = 10;
  showArt("background", "outPic/copy_pass_bg2.png", SourceStaticType::clearImmediately);
  show("select_light", false);
  set("exp_label", wheel.exp);
  set("copper_label", wheel.copper);
  set("count_label", 1);
  set("time_label", ROLL_TIMEOUT_SECONDS);
  countDown_.pauseWhileCovered(at<Button>("roll_btn"));
  // Ends at 1. The wheel then goes on waiting for the player, and the prize is not lost.
  countDown_.start(ROLL_TIMEOUT_SECONDS, [this](int secondsLeft) { set("time_label", std::max(secondsLeft, 1)); });

  bus().addEventListener(GlobalEventType::copy_left, &CopyZhuangPanPanel::onCopyLeft, this);
  onTap("roll_btn", [this] { roll(); }, Click::Silent);
  onTap("quit_btn", [this] { claimAndLeave(); });
}

int CopyZhuangPanPanel::fillSlots(const CopyWheel& wheel) {
  auto* plate = allTemplates::copyPlateTemplateList->getTemplate(wheel.copyId);
  int prizeNumber = 0;
  // A missing plate gives 0 slots, and items beyond the sixth are ignored because the wheel has no
  // place for them.
  int slotCount = plate ? std::min(WHEEL_SLOT_COUNT, static_cast<int>(plate->items.size())) : 0;
  // Runs backwards so that the lowest number wins if the prize occurs twice: with the same item in
  // slots 2 and 5, the light stops at 2. Items for another career leave their slot unfilled and
  // cannot be the prize.
  for (int number = slotCount; number >= 1; --number) {
    auto& prize = plate->items[number - 1];
    if (!isForCareer(prize.career)) continue;
    showReward(*this, formatText("slot%s", number), {prize.templateId});
    if (prize.templateId == wheel.item.templateId) prizeNumber = number;
  }
  return prizeNumber;
}

void CopyZhuangPanPanel::roll() {
  // The countdown has no further use once the light runs; its end would not have started the roll.
  countDown_.stop();
  show("select_light", true);
  ticks().addTick(&CopyZhuangPanPanel::moveLight, this);
}

void CopyZhuangPanPanel::moveLight() {
  at<Widget>("select_light").position(at<Widget>(formatText("slot%s", litSlotNumbers_[frame_])).position());
  // The index is compared right after it is raised, so the panel is disposed of before an entry
  // past the end is read.
  if (++frame_ == litSlotNumbers_.size()) claimAndLeave();
}

void CopyZhuangPanPanel::claimAndLeave() {
  // The claim goes out before the request to leave. If the server has already ended the dungeon,
  // that request is left out, since it could take the hero out of the next one.
  SceneMessageSender::sendZhuangPan();
  if (!hasLeftCopy_) SceneMessageSender::sendQuitCopy();
  dispose();
}
