#include "features/copies/copy_zhuang_pan_panel.h"

#include "core/events/copy.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/sprite.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"

namespace {
constexpr int WHEEL_SLOTS = 6;

// The slot that is lit in each frame. The light runs three laps at each of three speeds, then slowly to the prize, where it rests.
std::vector<int> rollScript(int stopSlot) {
  constexpr size_t LAST_LAP = 8, REST = 60;
  std::vector<int> script;
  for (size_t frames : {2, 2, 2, 4, 4, 4, 6, 6, 6})
    for (int slot = 1; slot <= WHEEL_SLOTS; ++slot) script.insert(script.end(), frames, slot);
  for (int slot = 1; slot <= stopSlot; ++slot) script.insert(script.end(), LAST_LAP, slot);
  if (stopSlot > 0) script.insert(script.end(), REST, stopSlot);
  return script;
}
}  // namespace

CopyZhuangPanPanel::CopyZhuangPanPanel(const CopyWheel& wheel) : PopUp("copyOverView2", "quit_btn"), script_(rollScript(fillSlots(wheel))) {
  constexpr int SECONDS = 10;
  picture("background", paths::getUISource("outPic/copy_pass_bg2.png"), SourceStaticType::clearImmediately);
  show("select_light", false);
  set("exp_label", wheel.exp);
  set("copper_label", wheel.copper);
  set("count_label", 1);
  set("time_label", SECONDS);
  count_.restWithout(at<Button>("roll_btn"));
  count_.start(SECONDS, [this](int left) { set("time_label", std::max(left, 1)); });

  bus().addEventListener(GlobalEventType::copy_left, &CopyZhuangPanPanel::dispose, this);
  onTap("roll_btn", [this] { roll(); }, Click::Silent);
  onTap("quit_btn", [this] { claimAndLeave(); });
}

int CopyZhuangPanPanel::fillSlots(const CopyWheel& wheel) {
  auto* plate = allTemplates::copyPlateTemplateList->getTemplate(wheel.copyId);
  int stopSlot = 0;
  for (int slot = plate ? std::min(WHEEL_SLOTS, static_cast<int>(plate->items.size())) : 0; slot >= 1; --slot) {
    auto& entry = plate->items[static_cast<size_t>(slot - 1)];
    int64_t goodsId = numberAt(entry, 0), career = numberAt(entry, 3);
    if (career != 0 && career != CareerType::getCareer(selfInfo().career)) continue;
    showReward(*this, filled("slot%s", slot), {static_cast<int>(goodsId)});
    if (goodsId == wheel.item.goodsId) stopSlot = slot;
  }
  return stopSlot;
}

void CopyZhuangPanPanel::roll() {
  count_.stop();
  show("select_light", true);
  ticks().addTick(&CopyZhuangPanPanel::moveLight, this);
}

void CopyZhuangPanPanel::moveLight() {
  at<Widget>("select_light").position(at<Widget>(filled("slot%s", script_[step_])).position());
  if (++step_ == script_.size()) claimAndLeave();
}

void CopyZhuangPanPanel::claimAndLeave() {
  SceneMessageSender::sendZhuangPan();
  SceneMessageSender::sendQuitCopy();
  dispose();
}
