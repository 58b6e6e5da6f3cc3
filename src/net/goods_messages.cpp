/*
 * Applies the server's messages about goods and money, and tells the player about gains, sales and
 * fusions. Stock and money go into their models, gains into the chat, and a queried item goes out
 * on the event bus.
 */
#include "core/events/goods.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "net/messages.h"
#include "protocol/hero.h"
#include "protocol/items.h"

static void tip(const std::string& text) { notice().showTip(text); }

static void updateMoney(const MoneyRecord& money) {
  auto& purse = selfInfo().moneyInfo;
  // Must be compared before updateMoney() overwrites the old amounts. A drop in one currency is
  // enough: gold going from 500 to 450 counts as a payment even if copper rises.
  bool hasPaid = money.gold < purse.gold || money.bindGold < purse.bindGold || money.copper < purse.copper;
  if (hasPaid) serverSocket().endWaits();
  purse.updateMoney(money);
}

static void announceGain(GoodsGainMsg& message) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(message.templateId);
  if (!goods || message.templateId == CategoryType::copperItem || message.templateId == CategoryType::bindGoldItem)
    return;  // MoneyInfo announces gained money itself
  // Three pieces are written as "3x" followed by the coloured name.
  models::chatItemList->appendGain(texts("PlayerNoticeUtils.text95", formatText("%sx%s", message.count, goods->getColorName())));
}

static void announceSale(GoodsSell& message) {
  // Goods that brought nothing in either price are reported as thrown away, not sold.
  bool isThrownAway = message.price1 == 0 && message.price2 == 0;
  tip(texts("GoodsMessageHandler.text7") + texts(isThrownAway ? Word::throwAway : Word::sell) + message.name);
}

static void showQueriedGoods(GoodsQuery& message) {
  auto goods = make<GoodsInfo>(message.goods);
  // Set before the event, so that listeners receive the item complete with its gem level.
  goods->setBaoshiLevel(message.gemLevel);
  bus().dispatch(GlobalEventType::playerInfo_goodsQuery, goods);
}

void registerGoodsMessages() {
  auto& server = serverSocket();
  server.on(MessageType::ITEM_PLACE_UPDATE, [](auto& update) { models::goodsInfoList->updateGoods(update); });
  server.on(MessageType::UPDATE_SELF_MONEY, updateMoney);
  server.on(MessageType::GOODS_GAIN_MSG, announceGain);
  server.on(MessageType::GOODS_SELL, announceSale);
  server.on(MessageType::GOODS_QUERY, showQueriedGoods);
  server.on(MessageType::GOODS_FUSION,
            [](auto& answer) { tip(texts(answer.success ? "GoodsMessageHandler.text4" : "GoodsMessageHandler.text5")); });
}
