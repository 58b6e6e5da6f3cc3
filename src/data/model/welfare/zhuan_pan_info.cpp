/*
 * Stores the server's answers about two wheels, and announces them with a separate event for each
 * kind of answer. The data sits in the ZhuanPanState base, so clearAllData can assign a fresh
 * state without touching the EventDispatcher part and its listeners. As the fields are set before
 * the dispatch, handlers can call spinsLeft or chancesLeft at once.
 */
#include "data/model/welfare/zhuan_pan_info.h"

#include <algorithm>

#include "core/events/wheels.h"

Model<ZhuanPanInfo> models::zhuanPanInfo;

void ZhuanPanInfo::infoUpdate(const WheelOffered& message) {
  isShow = message.offered;
  dispatch(GlobalEventType::zhuanpan_infoUpdate);
}

void ZhuanPanInfo::pickReturn(const ZhuanpanPick& message) {
  count = message.count;
  score = message.score;
  // The cell is not stored in the model; it reaches listeners as the event's argument.
  dispatch(GlobalEventType::zhuanpan_pick, message.cell);
}

void ZhuanPanInfo::exchangeUpdate(const ZhuanpanExchange& message) {
  score = message.score;
  // Without this, templates that the new message leaves out would keep their old counts.
  changeCountList.clear();
  for (auto& exchanged : message.exchangeCounts) changeCountList[exchanged.templateId] = exchanged.count;
  exchangeList = message.offers;
  dispatch(GlobalEventType::zhuanpan_exchangeUpdate);
}

void ZhuanPanInfo::awardListUpdate(const ZhuanpanAward& message) {
  awardList = message.prizes;
  dispatch(GlobalEventType::zhuanpan_awardUpdate);
}

void ZhuanPanInfo::isOpenUpdate(const WheelOffered& message) {
  isYuanbaoShow = message.offered;
  dispatch(GlobalEventType::zhuanpan_Yuanbao_infoUpdate);
}

void ZhuanPanInfo::pickAwardReturn(const YuanbaoPick& message) {
  rechargeGold = message.rechargeGold;
  position = message.position;
  hasCount = message.hasCount;
  dispatch(GlobalEventType::zhuanpan_Yuanbao_pick);
}

void ZhuanPanInfo::getInfoReturnUpdate(const YuanbaoWinners& message) {
  // Reversed, so the message's last winner comes first: a list with orders 5, 4 and a message with
  // 6, 7 give 7, 6, 5, 4.
  infoList.insert(infoList.begin(), message.winners.rbegin(), message.winners.rend());
  // Being stable, the sort keeps newly arrived winners ahead of older ones with an equal order.
  // The cut below then drops the lowest orders.
  std::ranges::stable_sort(infoList, std::greater{}, &YuanbaoWinners::Winner::order);
  if (infoList.size() > YuanbaoWinners::MAX_WINNERS) infoList.resize(YuanbaoWinners::MAX_WINNERS);
  dispatch(GlobalEventType::zhuanpan_Yuanbao_info);
}
