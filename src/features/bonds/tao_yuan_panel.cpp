/*
 * Shows the state of the shared tree, its fruits, the members and the dungeon entries, and sends
 * the player's requests. The three models raise events that lead to updateView(), which redraws
 * everything from them; watering and picking only send a message and leave the numbers to the next
 * event. updateView() also stores entriesLeft_, on which enter() bases its choice between a free
 * entry, a paid one and a refusal.
 */
#include "features/bonds/tao_yuan_panel.h"

#include <algorithm>

#include "core/events/bonds.h"
#include "core/events/copies.h"
#include "core/events/goods.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/people/oath_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/people/bond_templates.h"
#include "engine/base/find.h"
#include "features/bonds/oath_pop_ups.h"
#include "protocol/bonds.h"
#include "protocol/copies.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr SeatTitles GARDEN_TITLES{"TaoYuanPanel.text", {13, 15, 17}};

const TaoYuanTemplateList& garden() { return *allTemplates::taoYuanTemplateList; }
int64_t dewCount() { return models::goodsInfoList->getGoodsCount(CategoryType::TAOYUAN_GANLU); }
}  // namespace

TaoYuanItem::TaoYuanItem(int level) : View("TaoYuanItem"), level_(level) {
  onTap("peachIcon", [this] { onTapFruit(); });
}

void TaoYuanItem::update() {
  auto& oath = *models::oathInfo;
  int condition = garden().fruit(level_)->condition;
  // A fruit is grey until the tree's growth reaches its condition. The label shows that condition
  // until the fruit is taken.
  showGrey("peachIcon", oath.growth() < condition);
  show("selectIcon", oath.isCanGetAward(level_));
  set("growLabel", oath.isTaken(level_) ? texts(Word::claimed) : std::to_string(condition));
  showColour("growLabel", oath.isTaken(level_) ? palette::brightGold : palette::ivory);
}

void TaoYuanItem::onTapFruit() {
  auto& fruit = *garden().fruit(level_);
  if (models::oathInfo->isCanGetAward(level_)) {
    BondMessageSender::sendTaoYuanPick(fruit.id);
    // Hides the mark at once instead of waiting for the answer; the next update() sets it from
    // oathInfo again.
    show("selectIcon", false);
  } else if (auto* goods = allTemplates::goodsTemplateList->getTemplate(fruit.describeId)) {
    globalManager.tipsManager->showGoodsTemplate(*goods);
  }
}

TaoYuanPanel::TaoYuanPanel() : PopUp("TaoYuanPanel") {
  showArt("bg", "outPic/taoYuanBg.png");
  for (int line = 1; line <= 7; ++line) set(formatText("content%s", line), texts(formatText("TaoYuanPanel.text%s", line)));
  // Stops at the first level missing from the table, so levels must run from 1 without gaps, and
  // the layout needs a matching slot for each. The items rely on this when they use their fruit
  // without a null check.
  for (int level = 1; garden().fruit(level); ++level) fruits_.push_back(&put<TaoYuanItem>(formatText("fruit%s", level), level));
  put<BaseGrid>("dewCell").setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(CategoryType::TAOYUAN_GANLU));
  onTap("growBtn", [this] { water(); });
  onTap("enterBtn", [this] { enter(); });
  onHelpTap(*this, "tipsBtn", "10031");
  models::oathInfo->addEventListener(GlobalEventType::taoYuanInfoUpdate, &TaoYuanPanel::updateView, this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &TaoYuanPanel::updateView, this);
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyDataUpdate, &TaoYuanPanel::updateView, this);
  // The listeners report only later changes, so the first state is drawn here.
  updateView();
}

void TaoYuanPanel::updateView() {
  showMembers();
  for (auto* fruit : fruits_) fruit->update();
  set("totalGrowValueLabel", models::oathInfo->growth(), "/", garden().maxGrowth());
  set("countLabel", dewCount());
  // A negative count is treated as 0, so the labels never go below zero and enter() can compare
  // with 0.
  entriesLeft_ = std::max(models::copyInfo->getCopyLeftCount(CopyId::TAOYUAN), 0);
  // The first entry of the day is free, so a free one remains only while none is used. If a day
  // had 3 entries, 3 left would show as 1 free and 2 paid, and 2 left as 0 free and 2 paid.
  int freeEntriesLeft = entriesLeft_ == TaoYuanTemplateList::ENTRIES_PER_DAY ? 1 : 0;
  set("freeCountLabel", freeEntriesLeft);
  set("payCountLabel", entriesLeft_ - freeEntriesLeft);
  greyUnless(at<Button>("enterBtn"), entriesLeft_ > 0);
  greyUnless(at<Button>("growBtn"), models::oathInfo->growth() < garden().maxGrowth());
}

void TaoYuanPanel::showMembers() {
  for (int seat = 1; seat <= OathInfo::SEATS; ++seat) {
    // An empty seat gives null here; it still gets a title, that of career1, with a placeholder
    // name and no contribution.
    auto* member = findBy(models::oathInfo->playerInfoList, seat, &OathMember::seat);
    set(formatText("brotherLabel%s", seat), GARDEN_TITLES.title(seat, member ? member->career : CareerType::career1));
    set(formatText("nameLabel%s", seat), member ? member->nick + "：" : texts("TaoYuanPanel.text19"));
    set(formatText("gongXianLabel%s", seat), member ? std::to_string(member->contribution) : "");
  }
}

void TaoYuanPanel::water() {
  // A fully grown tree is reported before the dew is counted, so no dew is spent on it.
  if (models::oathInfo->growth() >= garden().maxGrowth()) return notice().showTip(texts("TaoYuanPanel.text8"));
  if (dewCount() >= TaoYuanTemplateList::DEW_PER_WATERING) return BondMessageSender::sendTaoYuanUpdate();
  checkUpdate();
  // One text is for having no dew at all, the other for having some but less than one watering
  // needs.
  notice().showTip(texts(dewCount() == 0 ? "TaoYuanPanel.text9" : "TaoYuanPanel.text10"));
}

// Asks for the current state, because the other members may have watered the tree since the last answer.
void TaoYuanPanel::checkUpdate() {
  constexpr int64_t MIN_REQUEST_DELAY_MS = 10'000;
  // The limit starts at 0, so the first request passes. One sent at 50,000 ms blocks others until
  // 60,000 ms.
  if (ticks().currentTime() < nextRequestAtMs_) return;
  nextRequestAtMs_ = ticks().currentTime() + MIN_REQUEST_DELAY_MS;
  CommonMessageAdder::sendTaoYuanInfo();
}

void TaoYuanPanel::enter() {
  if (entriesLeft_ == 0) return notice().showTip(texts("TaoYuanPanel.text12"));
  if (entriesLeft_ == TaoYuanTemplateList::ENTRIES_PER_DAY) return sendEnterCopy();
  int price = TaoYuanTemplateList::entryPrice(entriesLeft_);
  auto pay = [this, price] {
    // The purse is checked after the player agrees, against the price that the question named,
    // which the callback holds as a copy.
    if (purse::check({PayType::GOLD, price})) sendEnterCopy();
  };
  Alert::ask(*this, {.text = texts("TaoYuanPanel.text21", price), .onOk = pay});
}

void TaoYuanPanel::sendEnterCopy() {
  SceneMessageSender::sendEnterCopy(CopyId::TAOYUAN);
  // The window closes right after sending, without waiting for an answer.
  dispose();
}
