/*
 * Shows the slots of the current wheel and runs a light around them. The state is in
 * models::zhuanPanInfo: askToSpin sends the pick and starts the light, and the pick event calls
 * countReturn, which redraws the counters and hands the winning position to lightRun_. The wheel
 * is chosen once, in the constructor; without one the window has no slots, listeners or requests,
 * and just the recharge button works.
 */
#include "features/wheels/zhuanpan3_panel.h"

#include "core/events/wheels.h"
#include "core/global_data.h"
#include "core/markup.h"
#include "core/words.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/zhuan_pan_info.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/wheel_template.h"
#include "engine/base/find.h"
#include "features/wheels/paid_draw.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/no_alert_utils.h"

Zhuanpan3Panel::Zhuanpan3Panel()
    : BasePanel("zhuanpan3Panel"),
      info_(allTemplates::yuanbaoTemplateList->getCurrentTemplate(serverTime(), globalData.openTime)),
      lightRun_(*this, YuanbaoTemplateInfo::SLOTS, [this](int slotNumber) { lightSlot(slotNumber); },
                {ZhuanpanMessageSender::sendYuanbaoGetAward, [this] { refreshButtons(); }}) {
  setCaptions(*this, {{"btn1", Word::drawOnce}, {"titleLabel", "Zhuanpan3Panel.text2"}});
  showArt("bg", "outPic/zhuanpan3Bg.png");
  set("priceLabel", YuanbaoPick::PRICE);
  onTap("btn1", [this] { askToSpin(); });
  onTap("btn2", openRecharge);
  // Must come before the early return, so that the spin button is also locked when there is no
  // wheel.
  refreshButtons();
  if (!info_) return;
  addSlots();
  models::zhuanPanInfo->addEventListener(GlobalEventType::zhuanpan_Yuanbao_pick, &Zhuanpan3Panel::countReturn, this);
  models::zhuanPanInfo->addEventListener(GlobalEventType::zhuanpan_Yuanbao_info, &Zhuanpan3Panel::showWinners, this);
  models::zhuanPanInfo->clearInfo();  // removes the old winners, because the server's answer contains all winners
  ZhuanpanMessageSender::sendYuanbaoGetInfo();
  // Shows the counters from what the model already holds, without waiting for an event.
  countReturn();
}

void Zhuanpan3Panel::addSlots() {
  for (auto& prize : Rewards(info_->awardList)) {
    // The layout has places item1 to item SLOTS, so further prizes in the template are left out.
    if (slots_.size() == YuanbaoTemplateInfo::SLOTS) break;
    auto& slot = put<View>(formatText("item%s", slots_.size() + 1), "zhuanpan3ItemView");
    showReward(slot, "cell", prize);
    if (auto* goods = allTemplates::goodsTemplateList->getTemplate(prize.templateId)) slot.set("infoLabel", goods->name);
    slots_.push_back(&slot);
  }
  lightSlot(0);
}

void Zhuanpan3Panel::lightSlot(int slotNumber) {
  // Each slot is set on every call, so lighting one also darkens the previous one, and nobody has
  // to remember which it was.
  for (auto [number, view] : numbered(slots_)) view->show("selectLight", number == slotNumber);
}

void Zhuanpan3Panel::askToSpin() {
  PaidDraw draw{.noDrawLeftKey = models::zhuanPanInfo->chancesLeft() <= 0 ? "Zhuanpan3Panel.text5" : "",
                .price = YuanbaoPick::PRICE,
                .noGoldKey = "Zhuanpan3Panel.text4",
                .question = texts("Zhuanpan3Panel.text3"),
                .noAlertKey = NoAlertUtils::YUANBAO_ZHUANPAN};
  askForDraw(*this, draw, [this] {
    ZhuanpanMessageSender::sendYuanbaoPickAward();
    // The light starts without waiting for the server; countReturn supplies the position later.
    // The buttons are refreshed last because they depend on isRunning().
    lightRun_.start();
    refreshButtons();
  });
}

void Zhuanpan3Panel::refreshButtons() {
  // Spinning needs a wheel, recharging does not; both wait until the light has stopped.
  at<Widget>("btn1").touchable(info_ && !lightRun_.isRunning());
  at<Widget>("btn2").touchable(!lightRun_.isRunning());
}

void Zhuanpan3Panel::countReturn() {
  // The second text tells how much gold is missing for the next spin. With 500 per spin and 1200
  // bought, 1200 % 500 is 200, so 300 are missing; at exactly 1000 it shows 500, the full way to
  // the next one.
  auto& wheel = *models::zhuanPanInfo;
  set("content1", texts("Zhuanpan3Panel.text6", wheel.chancesLeft()));
  set("content2", texts("Zhuanpan3Panel.text7", YuanbaoPick::GOLD_PER_CHANCE - wheel.rechargeGold % YuanbaoPick::GOLD_PER_CHANCE));
  lightRun_.pickReturn(wheel.position);
}

void Zhuanpan3Panel::showWinners() {
  std::string lines;
  // Winners of an item without a template are skipped. Names are escaped because the lines are
  // shown as rich text.
  for (auto& winner : models::zhuanPanInfo->infoList)
    if (auto* goods = allTemplates::goodsTemplateList->getTemplate(winner.templateId))
      lines += texts("Zhuanpan3Panel.text8", ColorType::TIPTITLE_COLOR_STR, escapeMarkup(winner.name), ColorType::ITEMCOLOR4_STR,
                     goods->name, winner.count) +
               "\n";
  showRichText("contentLabel", lines.empty() ? texts("Zhuanpan3Panel.nobody") : lines);
}
