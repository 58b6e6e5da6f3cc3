/*
 * Shows the spending gifts as a list of tiers, with the amount spent and the amount still missing
 * to the next tier. The whole list is rebuilt from the model and the templates whenever the gift
 * data or the player's money changes, so no row keeps state of its own.
 */
#include "features/gifts/consume_gift_panel.h"

#include "core/events/gifts.h"
#include "core/events/player.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/text/captions.h"

ConsumeGiftPanel::ConsumeGiftPanel()
    : BasePanel("consumeGiftPanel"),
      tiers_(at<ListView>("itemView"),
             {.layout = "consumeGiftItem", .title = "consumeLabel", .button = "getBtn", .mark = "hasgot_icon_Copy0", .note = ""}),
      timeLeft_(at<Label>("time_layer_Copy0"), &models::consumenGiftInfo->endTime, DayCountDown::RED_SECONDS) {
  setCaptions(*this, {{"content", "ConsumeGiftPanel.text1"},
                      {"content1", "ConsumeGiftPanel.text2"},
                      {"content2", "ConsumeGiftPanel.text3"},
                      {"content3", "ConsumeGiftPanel.text4"},
                      {"Label_756481_Copy0", "ConsumeGiftPanel.text5"},
                      {"Label_756481", "ConsumeGiftPanel.text6"}});
  showArt("beautyImg", "outPic/consumeBeautyImg.png");
  models::consumenGiftInfo->addEventListener(GlobalEventType::consumen_infoUpdate, &ConsumeGiftPanel::updateView, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &ConsumeGiftPanel::updateView, this);
  updateView();
}

void ConsumeGiftPanel::updateView() {
  int64_t spent = models::consumenGiftInfo->spent(), toNextTier = 0;
  std::vector<ClaimList::Gift> gifts;
  for (auto& tier : allTemplates::consumenGiftTemplateList->getTemplates()) {
    if (tier.type != ConsumenGiftTemplateInfo::spending) continue;
    Claim state = claimState(tier.consumen <= spent, models::consumenGiftInfo->hasIdList.contains(tier.id));
    // Only the first tier out of reach counts, so the templates must be in ascending order. With
    // 300 spent and tiers of 100, 500 and 1000, this gives 200. Once all tiers are reached it
    // stays 0.
    if (state == Claim::notYet && toNextTier == 0) toNextTier = tier.consumen - spent;
    gifts.push_back({.title = texts("ConsumeGiftItem.text2") + std::to_string(tier.consumen),
                     .rewards = Rewards::ofCareer(tier.itemList, selfInfo().career),
                     .state = state,
                     .onTap = [&tier] { CommonMessageAdder::sendConsumenGet(tier.type, tier.id); }});
  }
  set("spentLabel", spent);
  set("nextLabel", toNextTier);
  // The rows are lined up after their numbers are set, because the width of the text may have
  // changed.
  for (auto row : {"spentRow", "nextRow"}) lineUp(at<Widget>(row), 6, Align::Left);
  tiers_.show(std::move(gifts));
}
