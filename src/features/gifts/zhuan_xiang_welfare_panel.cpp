#include "features/gifts/zhuan_xiang_welfare_panel.h"

#include <algorithm>

#include "core/events/player.h"
#include "core/events/welfare.h"
#include "core/paths.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/shared/claim.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int EXCLUSIVE_GIFT_CELLS = 4, BRIGHTEST_GLOW = 6;
constexpr size_t WORTH_PROPERTY_INDEX = 7;  // in gold

const ConsumenGiftTemplateInfo* exclusiveGift() {
  auto& rows = allTemplates::consumenGiftTemplateList->getTemplates();
  auto found = std::ranges::find(rows, int{ConsumenGiftTemplateInfo::charge}, &ConsumenGiftTemplateInfo::type);
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace

ZhuanXiangWelfarePanel::ZhuanXiangWelfarePanel()
    : PopUp("zhuanXiangWelfarePanel"),
      gift_(exclusiveGift()),
      timeLeft_(at<Label>("countDownLabel"), models::consumenGiftInfo->chargeEndTime) {
  setCaptions(*this, {{"titleLabel", "ZhuanXiangWelfarePanel.text1"},
                      {"Label_756432", "ZhuanXiangWelfarePanel.text3"},
                      {"Label_756436", "ZhuanXiangWelfarePanel.text4"}});
  showPicture("bgImg2", paths::getUISource("outPic/zhuanxiangWelfareBg.png"));
  onTap("ok_btn_Copy1", [this] { claimOrRecharge(); });
  models::consumenGiftInfo->addEventListener(GlobalEventType::charge_infoUpdate, &ZhuanXiangWelfarePanel::updateView, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &ZhuanXiangWelfarePanel::updateView, this);
  showGift();
  updateView();
}

void ZhuanXiangWelfarePanel::showGift() {
  int64_t worth = 0;
  int cell = 0;
  for (auto& reward : gift_ ? Rewards(gift_->itemList) : Rewards()) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(reward.goodsId);
    if (!goods || cell == EXCLUSIVE_GIFT_CELLS) continue;
    showReward(*this, formatText("reward%s", ++cell), reward).setQualityEffect(BRIGHTEST_GLOW);
    worth += goods->property[WORTH_PROPERTY_INDEX] * reward.count;
  }
  show("worth", worth > 0);
  set("LabelBMFont_756434", worth, texts("common.btnlabel58"));
}

void ZhuanXiangWelfarePanel::updateView() {
  auto& events = *models::consumenGiftInfo;
  Claim state = events.chargeTaken ? Claim::taken : Claim::ready;
  if (!events.hasRecharged()) state = Claim::leads;
  set("ok_btn_Copy1", texts(state == Claim::leads ? "ZhuanXiangWelfarePanel.text7" : "common.btnlabel36"));
  showClaim(*this, "ok_btn_Copy1", "takenMark", state);
}

void ZhuanXiangWelfarePanel::claimOrRecharge() {
  bool hasRecharged = models::consumenGiftInfo->hasRecharged();
  if (hasRecharged && gift_) CommonMessageAdder::sendConsumenGet(gift_->type, gift_->id);
  dispose();
  if (!hasRecharged) openRecharge();
}
