/*
 * Shows the gift from the "charge" row of the gift table, with its rewards, their total worth, and
 * one button that either claims the gift or leads to the recharge page. The gift is looked up
 * once, on construction, and may be missing. The state of the button is worked out anew from
 * consumenGiftInfo at each recharge or money event, and a tap reads that model again instead of
 * relying on what the button shows.
 */
#include "features/gifts/zhuan_xiang_welfare_panel.h"

#include <algorithm>

#include "core/events/gifts.h"
#include "core/events/player.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int EXCLUSIVE_GIFT_CELLS = 4, BRIGHTEST_GLOW = 6;

// The result may be nullptr when no row has this type, so users of gift_ check it first.
const ConsumenGiftTemplateInfo* exclusiveGift() {
  auto& rows = allTemplates::consumenGiftTemplateList->getTemplates();
  return findBy(rows, ConsumenGiftTemplateInfo::charge, &ConsumenGiftTemplateInfo::type);
}

}  // namespace

ZhuanXiangWelfarePanel::ZhuanXiangWelfarePanel()
    : PopUp("zhuanXiangWelfarePanel"),
      gift_(exclusiveGift()),
      timeLeft_(at<Label>("countDownLabel"), &models::consumenGiftInfo->chargeEndTime) {
  setCaptions(*this, {{"titleLabel", "ZhuanXiangWelfarePanel.text1"},
                      {"Label_756432", "ZhuanXiangWelfarePanel.text3"},
                      {"Label_756436", "ZhuanXiangWelfarePanel.text4"}});
  showArt("bgImg", "outPic/vip_bg.png");
  showArt("bgImg2", "outPic/zhuanxiangWelfareBg.png");
  onTap("ok_btn_Copy1", [this] { claimOrRecharge(); });
  models::consumenGiftInfo->addEventListener(GlobalEventType::charge_infoUpdate, &ZhuanXiangWelfarePanel::updateView, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &ZhuanXiangWelfarePanel::updateView, this);
  showGift();
  updateView();
}

void ZhuanXiangWelfarePanel::showGift() {
  // Without a gift the list is empty: no cell is filled, the sum stays 0 and the "worth" widget is
  // hidden.
  Rewards rewards = gift_ ? Rewards::ofAllCareers(gift_->itemList) : Rewards();
  int64_t worth = 0;
  int cell = 0;
  for (auto& reward : rewards) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(reward.templateId);
    // Rewards without a goods template are skipped without using up a cell. Once the four cells
    // are full, the rest is left out of the total too, so the sum matches what is visible. Of six
    // rewards with the second unknown, the first, third, fourth and fifth are shown and counted.
    if (!goods || cell == EXCLUSIVE_GIFT_CELLS) continue;
    ++cell;
    showReward(*this, formatText("reward%s", cell), reward).setQualityEffect(BRIGHTEST_GLOW);
    // Adds the worth of the whole stack: 3 pieces worth 200 each add 600.
    worth += goods->worth() * reward.count;
  }
  show("worth", worth > 0);
  set("LabelBMFont_756434", worth, texts(Word::diamonds));
}

void ZhuanXiangWelfarePanel::updateView() {
  auto& events = *models::consumenGiftInfo;
  Claim state = events.chargeTaken ? Claim::taken : Claim::ready;
  // Comes last so that it overrides the line above: without a recharge the button leads to the
  // recharge page, whatever chargeTaken says.
  if (!events.hasRecharged()) state = Claim::leads;
  set("ok_btn_Copy1", texts(state == Claim::leads ? "ZhuanXiangWelfarePanel.text7" : Word::claimable));
  showClaim(*this, "ok_btn_Copy1", "takenMark", state);
}

// Closes the panel in either case and doesn't wait for the server's answer. If the player has
// recharged but the table has no gift, nothing is sent and the panel just closes.
void ZhuanXiangWelfarePanel::claimOrRecharge() {
  bool hasRecharged = models::consumenGiftInfo->hasRecharged();
  if (hasRecharged && gift_) CommonMessageAdder::sendConsumenGet(gift_->type, gift_->id);
  dispose();
  if (!hasRecharged) openRecharge();
}
