/*
 * Joins two flows that share the score in models::zhuanPanInfo. A spin goes from askToSpin to the
 * server, comes back through infoReturn with the cell for the arrow, and its prizes arrive in
 * awardReturn. An exchange starts in a ZhuanpanItem row, which checks its offer and sends the
 * request; the rows then refresh themselves from the model's events. showWheel sets what depends
 * on the day, and the rows see a new wheel through a reference to the panel's info_.
 */
#include "features/wheels/zhuanpan_panel.h"

#include <algorithm>

#include "core/events/wheels.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/words.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/zhuan_pan_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/wheel_template.h"
#include "engine/base/find.h"
#include "features/wheels/paid_draw.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace {

// One row of the exchange list. It keeps a copy of its offer and renews it after an exchange and
// also after a spin, because a spin can change the score that the price is compared with.
class ZhuanpanItem : public View {
 public:
  ZhuanpanItem(int templateId, const ZhuanPanTemplateInfo* const& wheel) : View("zhuanpanItemView"), info_(wheel) {
    // The id is the row's key and must be set before refreshOffer, which looks up the rest of the
    // offer by it.
    offer_.templateId = templateId;
    setCaptions(*this, {{"changeBtn", Word::exchange}, {"Label_701598", "ZhuanpanItem.text1"}});
    onTap("changeBtn", [this] { checkAndExchange(); });
    models::zhuanPanInfo->addEventListener(GlobalEventType::zhuanpan_exchangeUpdate, &ZhuanpanItem::refreshOffer, this);
    models::zhuanPanInfo->addEventListener(GlobalEventType::zhuanpan_pick, &ZhuanpanItem::refreshOffer, this);
    refreshOffer();
  }

 private:
  void refreshOffer() {
    auto& wheel = *models::zhuanPanInfo;
    auto* listed = findBy(wheel.exchangeList, offer_.templateId, &ZhuanpanExchange::Offer::templateId);
    // An offer that has left the list keeps its last look; exchangeReturn replaces the rows when
    // the ids change.
    if (!listed) return;
    // Compared before offer_ is overwritten below. The cell is rebuilt just for a new count, not
    // on each event.
    bool isChanged = listed->count != offer_.count;
    offer_ = *listed;
    // With a maximum of 5 and 2 exchanges made, 3 remain. The result can fall below zero if the
    // maximum drops; the label then shows 0, and the checks treat it like none left.
    remainNum_ = offer_.maxExchanges - wheel.changeCountList[offer_.templateId];
    if (isChanged) showReward(*this, "cell", {offer_.templateId, offer_.count});
    if (auto* goods = allTemplates::goodsTemplateList->getTemplate(offer_.templateId)) showGoodsName(at<Label>("goodsNameLabel"), *goods);
    set("priceLabel", offer_.price);
    showColour("priceLabel", offer_.price > wheel.score ? palette::vermilion : palette::ink);
    set("remainLabel", texts("ZhuanpanItem.text5", std::max(0, remainNum_)));
    greyUnless(at<Button>("changeBtn"), remainNum_ > 0);
  }

  // The limit is checked before the points, so an offer that is used up says so even if the player
  // is also short of points. Nothing is deducted here: the row changes when the server's update
  // arrives. Without a wheel the id sent is 0.
  void checkAndExchange() {
    if (remainNum_ <= 0) notice().showTip(texts("ZhuanpanItem.text3"));
    else if (offer_.price > models::zhuanPanInfo->score) notice().showTip(texts(Word::notEnoughPoints));
    else ZhuanpanMessageSender::sendExchange(info_ ? info_->id : 0, offer_.templateId);
  }

  ZhuanpanExchange::Offer offer_;
  // A reference to the panel's pointer, not a copy of it, so an exchange names the wheel that is
  // current at the tap. The panel must therefore outlive the row.
  const ZhuanPanTemplateInfo* const& info_;  // today's wheel
  int remainNum_ = 0;
};

}  // namespace

ZhuanpanPanel::ZhuanpanPanel()
    : BasePanel("zhuanpanPanel"),
      spin_(*this, at<Widget>("arrowIcon"), {}, {ZhuanpanMessageSender::sendGetAward, [this] { refreshButtons(); }}),
      offers_(at<ListView>("itemList"), [this](int64_t templateId) { return make<ZhuanpanItem>(static_cast<int>(templateId), info_); }) {
  setCaptions(*this, {{"Label_698252", "ZhuanpanPanel.text1"},
                      {"Label_698253", "ZhuanpanPanel.text2"},
                      {"Label_698253_Copy0", "ZhuanpanPanel.text3"},
                      {"Label_698253_Copy1", "ZhuanpanPanel.text4"}});
  showArt("bg", "outPic/zhuanpanBg.png");
  onTap("btn1", [this] { askToSpin(1); });
  onTap("btn2", [this] { askToSpin(10); });
  onTap("rechargeBtn_Copy0", openRecharge);
  showDaily([this] { showWheel(); });
  // The listeners are in place before requestState, so its answers are not missed.
  models::zhuanPanInfo->addEventListener(GlobalEventType::zhuanpan_pick, &ZhuanpanPanel::infoReturn, this);
  models::zhuanPanInfo->addEventListener(GlobalEventType::zhuanpan_exchangeUpdate, &ZhuanpanPanel::exchangeReturn, this);
  models::zhuanPanInfo->addEventListener(GlobalEventType::zhuanpan_awardUpdate, &ZhuanpanPanel::awardReturn, this);
  ZhuanpanMessageSender::requestState();
}

// Can run again for another day: it picks the wheel anew and refills the cells, which become empty
// if there is no wheel. The buttons come last because they depend on info_.
void ZhuanpanPanel::showWheel() {
  info_ = allTemplates::zhuanpanTemplateList->getCurrentTemplate(serverTime(), globalData.openTime);
  fillCells(*this, "cell", WHEEL_CELLS, info_ ? Rewards(info_->itemList) : Rewards());
  if (info_) {
    set("priceLabel1", info_->money);
    set("priceLabel2", info_->money * 10);
  }
  set("timeLabel", models::systemDateInfo->secondsToDateString4(secondsToMidnight()));
  refreshButtons();
}

void ZhuanpanPanel::askToSpin(int times) {
  // Needs a wheel; refreshButtons keeps both buttons locked while info_ is null. At 50 per spin,
  // ten cost 500, with no discount.
  int price = info_->money * times;
  // Ten spins need ten left, so 9 are refused. One and ten have separate "do not ask again"
  // settings, so silencing the cheap question leaves the expensive one.
  PaidDraw draw{.noDrawLeftKey = models::zhuanPanInfo->spinsLeft() < times ? "ZhuanpanPanel.text5" : "",
                .price = price,
                .question = texts(times == 1 ? Word::askDraw : "ZhuanpanPanel.text7", price),
                .noAlertKey = times == 1 ? NoAlertUtils::ZHUANPAN_UPDATE : NoAlertUtils::ZHUANPAN_UPDATE_TEN};
  askForDraw(*this, draw, [this, times] {
    ZhuanpanMessageSender::sendPick(times);
    spin_.start();
    refreshButtons();
  });
}

void ZhuanpanPanel::refreshButtons() {
  for (auto* button : {"btn1", "btn2"}) at<Widget>(button).touchable(info_ && !spin_.isRunning());
}

void ZhuanpanPanel::infoReturn(int cell) {
  set("numLabel", models::zhuanPanInfo->score);
  set("countLabel", models::zhuanPanInfo->spinsLeft());
  // The same event brings the new totals and the cell where the arrow has to stop.
  spin_.pickReturn(cell);
}

void ZhuanpanPanel::exchangeReturn() {
  set("numLabel", models::zhuanPanInfo->score);
  std::vector<int64_t> templateIds;
  for (auto& offer : models::zhuanPanInfo->exchangeList) templateIds.push_back(offer.templateId);
  // Rows are rebuilt if the ids or their order changed. Otherwise the existing rows stay and
  // update themselves through their own listeners.
  if (templateIds != offers_.ids()) offers_.show(templateIds);
}

void ZhuanpanPanel::awardReturn() {
  auto& won = models::zhuanPanInfo->awardList;
  // A single prize opens no award window.
  if (won.size() > 1) awardPanel_.reopen().show(won);
}
