/*
 * Shows a row for each step of the growth plan, whose button either buys the plan or claims the
 * step's gift. The optional list in models::rechargeGifts decides which: without a value the plan
 * is not bought, otherwise it holds the ids of the claimed steps. Taps only send requests, and the
 * page is redrawn when the model reports a change of the plan.
 */
#include "features/promotions/growth_plan_page.h"

#include "core/events/player.h"
#include "core/events/promotions.h"
#include "core/events/welfare.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/activities/operate_template.h"
#include "data/static/goods/color_type.h"
#include "protocol/welfare.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

OpenView12::OpenView12() : BaseOpenView("openView12Item") {
  models::rechargeGifts->addEventListener(GlobalEventType::playerInfo_growUpPlaneUpdate, &OpenView12::updateView, this);
  // The level decides which gifts can be claimed, so the rows must follow it.
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &OpenView12::updateItem, this);
  updateView();
}

void OpenView12::updateView() {
  showRows(allTemplates::growUpProjectTemplateList->getTemplates().size());
  setScroll();
}

// Without the plan no step counts as claimed.
bool OpenView12::getIsAccept(size_t index) const {
  auto& taken = models::rechargeGifts->hasGrowUpProjectList;
  return taken && taken->contains(allTemplates::growUpProjectTemplateList->getTemplates()[index].growUpId);
}

void OpenView12::fillRow(View& row, size_t index) {
  auto& step = allTemplates::growUpProjectTemplateList->getTemplates()[index];
  bool hasPlan = models::rechargeGifts->hasGrowUpProjectList.has_value();
  // A step for level 30 is reached at level 30 itself.
  bool hasLevel = selfInfo().level >= step.condition;
  setCaptions(
      row,
      {{"reachLabel", "OpenView12Item.text2"}, {"giftLabel", "OpenView12Item.text3"}, {"claimBtn", hasPlan ? Word::claim : Word::buy}});
  row.set("levelLabel", step.condition, texts(Word::level));
  row.showColour("levelLabel", hasLevel ? palette::jade : palette::vermilion);
  fillCells(row, "cell", 3, step.itemList);
  // The captured hasPlan matches the button's caption. After a purchase updateView() has to fill
  // the rows again to replace this handler.
  row.onTap("claimBtn", [this, hasPlan, &step] {
    if (hasPlan) CommonMessageAdder::sendGrowUpPlane(step.growUpId);
    else askToBuy(step.price);
  });
  // Without the plan the button leads to the purchase in every row, whatever the player's level.
  showClaim(row, "claimBtn", "takenMark", hasPlan ? claimState(hasLevel, getIsAccept(index)) : Claim::leads);
}

void OpenView12::askToBuy(int price) {
  // The question appears only if the purse check passes, and only its OK sends the purchase.
  if (!purse::check({PayType::GOLD, price})) return;
  Alert::ask(*this, {.text = texts("OpenView12Item.text1", ColorType::ITEMCOLOR5_STR, price), .onOk = CommonMessageAdder::sendGrowUpBuy});
}
