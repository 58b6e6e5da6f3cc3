/*
 * Writes the progress to a target level into labels and a bar that the given view must contain.
 * Without a target it shows a full bar and the caption for the highest level.
 */
#include "features/recharge/vip_progress.h"

#include <algorithm>

#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/welfare/vip_template.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int64_t MIN_BAR_PERCENT = 5;

void showVipProgressBar(View& view, int64_t bought, int64_t required) {
  // A requirement of 0 counts as full, which also avoids a division by zero. Below, any progress
  // from 1 percent on fills at least 5 percent of the bar.
  int64_t percent = required > 0 ? bought * 100 / required : 100;
  view.set("txtPb", bought, "/", required);
  view.showPercent("progressBar", percent <= 0 ? 0 : static_cast<float>(std::clamp<int64_t>(percent, MIN_BAR_PERCENT, 100)));
}

}  // namespace

void showVipProgress(View& view, const VipTemplateInfo* target) {
  setCaptions(view, {{"topLevelLabel", "PayPanel.text2"}, {"yuanLabel", Word::diamonds}});
  view.show("topLevelLabel", !target);
  view.show("chargeInfoView", target != nullptr);
  if (!target) {
    view.set("txtPb", "max");
    return view.showPercent("progressBar", 100);
  }
  int64_t goldBought = selfInfo().moneyInfo.chargeValue;
  bool isReached = selfInfo().vipLevel >= target->level;
  auto* current = allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel);
  // The bar starts at the current level's threshold. With thresholds of 100 and 300 and 150
  // bought, it shows 50/200. For a level already reached, it counts from 0.
  int64_t alreadyCounted = (current && !isReached) ? current->recharge : 0;
  view.set("vipLabel", target->level);
  view.set("rechargeLabel", std::max<int64_t>(0, target->recharge - goldBought));
  lineUp(view.at<Widget>("chargeInfoView"), 5, Align::Left);
  showVipProgressBar(view, goldBought - alreadyCounted, target->recharge - alreadyCounted);
}
