#include "features/promotions/new_year_pages.h"

#include <algorithm>

#include "core/events/activity.h"
#include "core/events/welfare.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/activities/activity_period.h"
#include "data/static/activities/operate_template.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/text.h"
#include "engine/scene/sprite.h"
#include "features/promotions/promotion_models.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/no_alert_utils.h"

using NewYear = NewYearTemplateInfo;

static void showDetails(View& page, const char* description) {
  page.set("detailsBtn", texts("ChaosPanel.text6"));
  onHelpTap(page, "detailsBtn", description, NARROW_HELP, Click::Silent);
}

static void handInGift() {
  if (models::goodsInfoList->getGoodsCount(NewYear::GIFT_ITEM) < 1) return notice().tip(texts("NewSpringOne.text2"));
  OperateMessageSender::newYearGive();
  notice().tip(texts("NewSpringOne.text4"));
}

NewSpringOne::NewSpringOne() : OpenPage("springFestivalPanelOne") {
  picture("springImg", paths::getUISource("outPic/newSpring.png"));
  for (auto rule : {"upperRule", "lowerRule"}) picture(rule, paths::getUISource("outPic/ui_line12.png"));
  showDetails(*this, "10059");
  showCost(*this, "cell", NewYear::GIFT_ITEM, 1);
  set("giveBtn", texts("NewSpringOne.text1"));
  onTap("giveBtn", handInGift, Click::Silent);
  for (int stage = 1; stage <= NewYear::STAGES; ++stage) {
    auto* row = allTemplates::newYearTemplateList->getAwardByIndex(stage);
    Rewards awards = row ? Rewards(row->awards()) : Rewards();
    if (!awards.empty()) onTap(filled("gift%s", stage), [id = awards.front().goodsId] { showTipOf(id); }, Click::Silent);
  }
  models::operateInfo->addEventListener(GlobalEventType::newYearGiven, &NewSpringOne::updateView, this);
  OperateMessageSender::newYearPercent();
  updateView();
}

void NewSpringOne::updateView() {
  constexpr double LEAST_SHOWN = 5;
  double done = std::min(100.0, models::operateInfo->percent);
  percent("progressBar", static_cast<float>(std::max(LEAST_SHOWN, done)));
  set("percentLabel", texts("NewSpringOne.text3", done, "%"));
  setUsable(at<Button>("giveBtn"), done < 100);
}

static void redealWithItem() {
  if (models::goodsInfoList->getGoodsCount(NewYear::REFRESH_ITEM) < 1) return notice().tip(texts("NewSpringTwo.text8"));
  OperateMessageSender::newYearRandomGoods(NewYearAwardRequest::withItem);
}

static void redealWithGold() {
  if (selfInfo().moneyInfo.gold < NewYear::REFRESH_GOLD) return notice().tip(texts("common.btnlabel11"));
  OperateMessageSender::newYearRandomGoods(NewYearAwardRequest::withGold);
}

NewSpringTwo::NewSpringTwo() : OpenPage("springFestivalPanelTwo") {
  setCaptions(*this, {{"poolCaption", "NewSpringTwo.text1"},
                      {"wishCaption", "NewSpringTwo.text2"},
                      {"leftCaption", "NewSpringTwo.text3"},
                      {"itemBtn", "NewSpringTwo.text4"},
                      {"goldBtn", "NewSpringTwo.text5"},
                      {"confirmBtn", "NewSpringTwo.text6"}});
  showDetails(*this, "10060");
  for (int i = 1; i <= NewYear::POOL; ++i) poolCells_.push_back(&put<BaseGrid>(filled("poolCell%s", i)));
  for (int i = 1; i <= NewYear::WISHES; ++i) wishCells_.push_back(&put<BaseGrid>(filled("wishCell%s", i)));
  onTap("itemBtn", redealWithItem, Click::Silent);
  auto askForGold = [this] {
    Alert::ask(*this, {.text = texts("NewSpringTwo.text9"), .noAlertKey = NoAlertUtils::NEW_YEAR_REDEAL, .onOk = redealWithGold});
  };
  onTap("goldBtn", askForGold, Click::Silent);
  onTap("confirmBtn", [this] { confirm(); }, Click::Silent);
  models::operateInfo->addEventListener(GlobalEventType::newYearWish, &NewSpringTwo::boardUpdate, this);
  beginDay();
}

void NewSpringTwo::beginDay() {
  untilMidnight_.startShown(secondsToMidnight(), [this] { beginDay(); });
  OperateMessageSender::newYearWishInfo();
}

void NewSpringTwo::boardUpdate() {
  auto& wished = models::operateInfo->wishList;
  fixed_ = wished.size() == wishes_.size();
  wishes_ = {};
  picked_.clear();
  for (size_t i = 0; i < std::min(wished.size(), wishes_.size()); ++i) {
    wishes_[i] = wished[i];
    picked_.push_back(wished[i].position);
  }
  updateView();
}

// If `tapped` is empty, a tap shows the item's tooltip.
static void showWish(BaseGrid& cell, const NewYearWishInfo::Prize* prize, std::function<void()> tapped) {
  cell.setGoodsTempInfo(prize ? allTemplates::goodsTemplateList->getTemplate(prize->goodsId) : nullptr);
  cell.setCount(prize ? prize->count : 1);
  cell.setClickHandler(std::move(tapped));
}

void NewSpringTwo::updateView() {
  using Tap = std::function<void()>;
  auto& pool = models::operateInfo->awardList;
  for (int position = 1; auto* cell : poolCells_) {
    auto* prize = pool.contains(position) ? &pool.at(position) : nullptr;
    bool wished = std::ranges::count(picked_, position++) > 0;
    showWish(*cell, prize, prize && !fixed_ && !wished ? Tap([this, wanted = *prize] { wish(wanted); }) : Tap());
    cell->setGray(wished);
  }
  for (size_t place = 0; place < wishes_.size(); ++place) {
    auto* prize = wishes_[place] ? &*wishes_[place] : nullptr;
    showWish(*wishCells_[place], prize, prize && !fixed_ ? Tap([this, place] { takeBack(place); }) : Tap());
  }
  for (auto button : {"itemBtn", "goldBtn", "confirmBtn"}) setUsable(at<Button>(button), !fixed_);
}

void NewSpringTwo::wish(Prize prize) {
  auto free = std::ranges::find_if(wishes_, [](auto& each) { return !each; });
  if (free == wishes_.end()) return;
  *free = prize;
  picked_.push_back(prize.position);
  updateView();
}

void NewSpringTwo::takeBack(size_t place) {
  std::erase(picked_, wishes_[place]->position);
  wishes_[place].reset();
  updateView();
}

void NewSpringTwo::confirm() {
  if (picked_.size() < wishes_.size()) return notice().tip(texts("NewSpringTwo.text11"));
  OperateMessageSender::newYearOK(picked_);
  notice().tip(texts("NewSpringTwo.text12"));
}
