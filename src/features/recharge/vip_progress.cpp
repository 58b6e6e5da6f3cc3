#include "features/recharge/vip_progress.h"

#include <algorithm>

#include "data/model/hero/self_player_info.h"
#include "data/static/welfare/vip_template.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int64_t SHORTEST_BAR = 5;  // percent

void showBar(View& view, int64_t done, int64_t needed) {
  int64_t percent = needed > 0 ? done * 100 / needed : 100;
  view.set("txtPb", done, "/", needed);
  view.percent("progressBar", percent <= 0 ? 0 : static_cast<float>(std::clamp<int64_t>(percent, SHORTEST_BAR, 100)));
}

}  // namespace

void showVipProgress(View& view, const VipTemplateInfo* target) {
  setCaptions(view, {{"topLevelLabel", "PayPanel.text2"}, {"yuanLabel", "common.btnlabel58"}});
  view.show("topLevelLabel", !target);
  view.show("chargeInfoView", target != nullptr);
  if (!target) {
    view.set("txtPb", "max");
    return view.percent("progressBar", 100);
  }
  int64_t charged = selfInfo().moneyInfo.chargeValue;
  bool reached = selfInfo().vipLevel >= target->level;
  auto* own = allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel);
  int64_t from = own && !reached ? own->recharge : 0;
  view.set("vipLabel", target->level);
  view.set("rechargeLabel", std::max<int64_t>(0, target->recharge - charged));
  lineUp(view.at<Widget>("chargeInfoView"), 5, Align::Left);
  showBar(view, charged - from, target->recharge - from);
}
