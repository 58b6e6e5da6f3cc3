/*
 * Connects the activity windows to the rest of the client: panels, server messages, red dots and a
 * menu icon. Messages go into the models, whose events then make open pages redraw and red dots
 * recount, so no handler here touches a page. Some handlers also show a tip, and two of them must
 * first compare the message with the state that it is about to replace.
 */
#include "features/promotions/install.h"

#include "core/events/companions.h"
#include "core/events/goods.h"
#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/events/promotions.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/activities/open_info.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/activities/open_pages.h"
#include "data/static/activities/operate_template.h"
#include "data/static/goods/exchange_template.h"
#include "features/promotions/combined_active_panel.h"
#include "features/promotions/goods_exchange_list.h"
#include "features/promotions/open_panel.h"
#include "features/promotions/open_rules.h"
#include "features/promotions/operate_active_panel.h"
#include "features/promotions/promotion_models.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/icons/menu_icons.h"
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

// Requests how many players have reached each stage goal, so that the red dot is right before anybody opens the page with the goals.
struct GoalWatcher : Owner {
  GoalWatcher() { models::openInfo->addEventListener(GlobalEventType::playerInfo_openTemplate, &GoalWatcher::requestGoals, this); }
  void requestGoals() { requestStageGoals(); }
};

// The message carries a total and does not say whose gift raised it, so the tip depends on a gift
// that this client has sent and not yet seen confirmed. With one such gift and a known count of
// 40, a total of 41 shows the tip, while another 40 leaves the gift waiting.
void onGiftCount(const NewYearScore& total) {
  auto& event = *models::operateInfo;
  // Worked out before updatePercent() receives the new score, because the comparison needs the
  // previous count. The first total has nothing to be compared with and shows no tip.
  bool isHandedIn = event.unconfirmedGifts > 0 && event.handedInCount && total.score > *event.handedInCount;
  event.updatePercent(total.score);
  if (!isHandedIn) return;
  // One message confirms one gift, even if the total has risen by more.
  --event.unconfirmedGifts;
  notice().showTip(texts("NewSpringOne.text4"));
}

void onWishBoard(const NewYearWishInfo& board) {
  auto& event = *models::operateInfo;
  // The tip belongs to the change from a known pool without wishes to a board with wishes. The
  // first board of a session finds an empty awardList, so wishes made earlier are not announced
  // again. The test has to come before updateAwardList() takes in the board.
  bool isWished = !event.awardList.empty() && event.wishList.empty() && !board.wished.empty();
  event.updateAwardList(board);
  if (isWished) notice().showTip(texts("NewSpringTwo.text12"));
}

// The row may be missing from the client's table, which matters only for the tip that names the
// limit. Results other than these three show nothing here.
void announceExchange(GoodsExchange& answer) {
  auto* row = allTemplates::exchangeTemplateList->getTemplate(answer.exchangeId);
  if (answer.result == GoodsExchange::tooLittle) notice().showTip(texts("GoodsMessageHandler.text2"));
  if (answer.result == GoodsExchange::notOpen) notice().showTip(texts("GoodsMessageHandler.text3"));
  if (answer.result == GoodsExchange::limitReached && row) notice().showTip(texts("GoodsMessageHandler.text9", row->limitCount));
}

void registerPromotionMessages() {
  auto& server = serverSocket();
  server.on(MessageType::ACTIVE_OS_INFO, [](auto& progress) { models::openInfo->setSelfInfo(progress); });
  server.on(MessageType::ACTIVE_OS_RANK, [](auto& rank) { models::openInfo->setRankInfo(rank); });
  server.on(MessageType::ACTIVE_OS_STAGE, [](auto& stage) { models::openInfo->setStageInfo(stage); });
  server.on(MessageType::ACTIVE_OS_TOTAL_PAY, [](auto& total) { models::openInfo->setPeopleNumber(total.people); });
  server.on(MessageType::COMBINEDACTIVE_INFO, [](auto& record) { models::combinedActiveInfo->infoReturn(record); });
  server.on(MessageType::ZHUANPAN_XUNBAO_INFO, [](auto& pick) { models::combinedActiveInfo->pickReturn(pick.slotNumber); });
  server.on(MessageType::GROWUPPROJECT_GET, [](auto& plan) { models::rechargeGifts->setGrowUpProject(plan); });
  server.on(MessageType::RED_PACKET_SCORE, [](auto& packet) { models::rechargeGifts->redPakectUpdateScore(packet.score); });
  server.on(MessageType::GOODS_EXCHANGE_LIST, [](auto& list) { models::goodsExchangeList->apply(list); });
  server.on(MessageType::GOODS_EXCHANGE, announceExchange);
  server.on(MessageType::NEW_YEAR_GET_PERCENT, onGiftCount);
  server.on(MessageType::NEW_YEAR_WISH_INFO, onWishBoard);
  // The text takes tenths of the percentage: 85 becomes 8.5. Dividing by 10.0 instead of 10 keeps
  // the fraction.
  server.on(MessageType::OFF_SALE, [](auto& sale) { notice().showTip(texts("NewSpringTwo.text13", sale.percent / 10.0)); });
}

// Gives a page's dot the two triggers that all these pages share, and returns the check so that
// the caller can chain further ones. The show type is captured by value because the check runs
// long after this call.
RedDotCheck& addOpenDot(int showType) {
  return playerInfoTester()
      .add({.type = PopType::open, .part = showType, .count = [=] { return claimableCount(showType); }})
      .on(*models::openInfo, GlobalEventType::playerInfo_openTemplate, GlobalEventType::playerInfo_openInfo);
}

// The triggers of a dot must cover everything its count depends on, or the dot keeps an old state
// until some other trigger fires.
void addOpenDots() {
  using namespace GlobalEventType;
  // Buying and spending gold both change the purse, so its event prompts the recount.
  for (int page : {OpenPageType::recharge, OpenPageType::spending}) addOpenDot(page).on(selfInfo().moneyInfo, playerInfo_money);
  // Each kind of companion has its own page of stages and listens only to companions of that kind.
  for (auto& pages : COMPANION_PAGES) addOpenDot(pages.stages).on(models::companions->of(pages.kind), companion_added, companion_stage);
  // A goal's gift depends on the number of players who reached the stage and on the player's own
  // VIP level.
  addOpenDot(OpenPageType::stageGoals).on(*models::openInfo, playerInfo_rechargeStage).on(selfInfo(), playerInfo_vip);
  // An exchange needs items from the bag and must not be used up for today.
  addOpenDot(OpenPageType::exchange).on(*models::goodsExchangeList, playerInfo_goodsExchange).at(Moment::bag);
  addOpenDot(OpenPageType::prestigeTitle).on(selfInfo(), playerInfo_vip, playerInfo_combat);
  addOpenDot(OpenPageType::growthPlan).on(*models::rechargeGifts, playerInfo_growUpPlaneUpdate).at(Moment::levelUp);
}

}  // namespace

void installPromotions(Game& game) {
  game.install<PanelSlot<OpenPanel>>(ModuleType::open, inTab(PanelTab::open));
  game.install<PanelSlot<CombinedActivePanel>>(ModuleType::combinedActive, inTab(PanelTab::combinedActive));
  game.install<PanelSlot<OperateActivePanel>>(ModuleType::operateActive, inTab(PanelTab::operateActive));
  // Kept apart from the panel, because the goal counts are needed even while the window is closed.
  game.install<GoalWatcher>();
  registerPromotionMessages();

  // Calls the hourly handler once after login, so that its work does not wait for the next hour.
  playerInfoTester().at(Moment::afterLogin, [] { models::openInfo->systemHourUpdateHandler(); });
  addOpenDots();
  // Each kind gets a separate dot. The templates are a trigger too, not just the player's
  // progress.
  for (int kind : {CombinedActiveRecord::rebate, CombinedActiveRecord::guildRanking, CombinedActiveRecord::mergeGift})
    playerInfoTester()
        .add({.type = PopType::combined, .part = kind, .count = [=] { return models::combinedActiveInfo->canClaim(kind); }})
        .on(*models::combinedActiveInfo, GlobalEventType::combined_Active_Info)
        .on(*models::openInfo, GlobalEventType::playerInfo_openTemplate);
  // An offer can become available through gold, through the bag or through a new list of used-up
  // exchanges, so the check listens to all three.
  playerInfoTester()
      .add({.type = PopType::operate, .count = canExchangeOperatorOffer})
      .on(selfInfo().moneyInfo, GlobalEventType::playerInfo_money)
      .on(*models::goodsExchangeList, GlobalEventType::playerInfo_goodsExchange)
      .at(Moment::afterLogin, Moment::bag);
  // The icon's state is worked out from the server's calendar whenever it is asked for, and
  // checkOperate is the signal to ask again.
  menuIcons()
      .supply(ActivityIcon::operate, [] { return IconState{allTemplates::operateActiveTemplateList->isCanShow(serverCalendar())}; })
      .on(bus(), GlobalEventType::checkOperate);
}
