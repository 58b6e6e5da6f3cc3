#include "net/goods_messages.h"

#include "core/events/goods.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_exchange_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/exchange_template.h"
#include "data/static/goods/goods_template.h"
#include "protocol/forge.h"
#include "protocol/gems.h"
#include "protocol/hero.h"
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "ui/kit/text/wording.h"

static void tip(const std::string& text) { notice().showTip(text); }

static void updateMoney(const MoneyRecord& money) {
  auto& purse = selfInfo().moneyInfo;
  bool hasPaid = money.gold < purse.gold || money.bindGold < purse.bindGold || money.copper < purse.copper;
  if (hasPaid) serverSocket().endWaits();
  purse.updateMoney(money);
}

static void announceGain(GoodsGainMsg& message) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(message.templateId);
  if (!goods || message.templateId == CategoryType::copperItem || message.templateId == CategoryType::bindGoldItem)
    return;  // MoneyInfo announces gained money itself
  models::chatItemList->appendGain(texts("PlayerNoticeUtils.text95", withCount(goods->getColorName(), message.count)));
}

static void announceSale(GoodsSell& message) {
  bool isThrownAway = message.price1 == 0 && message.price2 == 0;
  tip(texts("GoodsMessageHandler.text7") + texts(isThrownAway ? "GoodsInfoTester.text3" : "common.btnlabel49") + message.name);
}

static void showQueriedGoods(GoodsQuery& message) {
  auto goods = make<GoodsInfo>(message.goods);
  goods->setBaoshiLevel(message.gemLevel);
  bus().dispatch(GlobalEventType::playerInfo_goodsQuery, goods);
}

static void announceExchange(GoodsExchange& answer) {
  auto* row = allTemplates::exchangeTemplateList->getTemplate(answer.id);
  if (answer.result == GoodsExchange::tooLittle) tip(texts("GoodsMessageHandler.text2"));
  if (answer.result == GoodsExchange::notOpen) tip(texts("GoodsMessageHandler.text3"));
  if (answer.result == GoodsExchange::limitReached && row) tip(texts("GoodsMessageHandler.text9", row->limitCount));
}

static void announceBlessing(BlessUse& answer) {
  constexpr std::string_view COMPANION_KEYS[] = {"common.btnlabel14", "common.btnlabel15", "common.btnlabel59", "common.btnlabel16",
                                                 "common.btnlabel19", "common.btnlabel20", "common.btnlabel21"};
  if (answer.kind >= 1 && answer.kind <= std::ssize(COMPANION_KEYS))
    tip(texts("GoodsMessageHandler.text8", texts(COMPANION_KEYS[answer.kind - 1]), answer.value));
}

static void updateCompanionGear(SpecialInfo& info) {
  int64_t newProgress = models::fiveEquipList->countNewProgress(info);
  models::fiveEquipList->addEquipList(info);
  if (newProgress > 0) tip(texts("FiveEquipTip.text20", newProgress));
}

void registerGoodsMessages() {
  auto& server = serverSocket();
  server.on<ItemPlaceUpdate>(MessageType::ITEM_PLACE_UPDATE, [](auto& update) { models::goodsInfoList->updateGoods(update); });
  server.on<MoneyRecord>(MessageType::UPDATE_SELF_MONEY, updateMoney);
  server.on<GoodsExchangeListRecord>(MessageType::GOODS_EXCHANGE_LIST, [](auto& list) { models::goodsExchangeList->apply(list); });
  server.on<GoodsGainMsg>(MessageType::GOODS_GAIN_MSG, announceGain);
  server.on<GoodsExchange>(MessageType::GOODS_EXCHANGE, announceExchange);
  server.on<BlessUse>(MessageType::BLESS_USE, announceBlessing);
  server.on<SpecialInfo>(MessageType::SPECIAL_INFO, updateCompanionGear);
  server.on<GoodsSell>(MessageType::GOODS_SELL, announceSale);
  server.on<GoodsQuery>(MessageType::GOODS_QUERY, showQueriedGoods);
  server.on<GoodsAnswer>(MessageType::GOODS_FUSION,
                         [](auto& answer) { tip(texts(answer.success ? "GoodsMessageHandler.text4" : "GoodsMessageHandler.text5")); });
  server.on<GemPlaceRecord>(MessageType::BAOSHI_UPGRADE, [](auto& record) { models::baoshiInfo->upgrade(record); });
  server.on<BaoshiList>(MessageType::BAOSHI_LIST, [](auto& list) { models::baoshiInfo->updateAll(list); });
}
