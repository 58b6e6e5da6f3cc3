/*
 * Routes messages about awards, payments, wheels and rankings into their models. Most go through
 * storeIn, which ties a message type to one method of one model. The handlers written out by hand
 * are those that need a single field of the message or ignore its content.
 */
#include "net/welfare_messages.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/rank/rank_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/model/welfare/welfare_info.h"
#include "data/model/welfare/zhuan_pan_info.h"
#include "protocol/promotions.h"

namespace {

// The record type is deduced from the method's parameter, so the method given also decides how the
// message is read. A method paired with the wrong message type would still compile. The model is
// captured by reference and must outlive the handler; its object is fetched anew for each message.
template <class Kind, class Record>
void storeIn(int type, Model<Kind>& model, void (Kind::*store)(const Record&)) {
  serverSocket().on<Record>(type, [&model, store](Record& message) { (model.get()->*store)(message); });
}

}  // namespace

void registerWelfareMessages() {
  using namespace models;
  storeIn(MessageType::DAY_AWARD_INFO, welfareInfo, &WelfareInfo::loginUpdate);
  storeIn(MessageType::MONTH_AWARD_INFO, welfareInfo, &WelfareInfo::signUpdate);
  storeIn(MessageType::PP_LEVEL_AWARD_INFO, welfareInfo, &WelfareInfo::levelAwarderUpdate);
  storeIn(MessageType::MONTH_CARD_INFO, welfareInfo, &WelfareInfo::monthCardInfoUpdate);
  storeIn(MessageType::WELFARE_EXP_INFO, welfareInfo, &WelfareInfo::expInfoUpdate);
  // The model's method takes a plain value instead of the record, so storeIn does not fit here.
  serverSocket().on<LossInfo>(MessageType::LOSS_INFO, [](auto& loss) { welfareInfo->updateLossExp(loss.exp); });
  // The content of this answer is ignored: its arrival alone shows the tip and sets the stored
  // experience to zero.
  serverSocket().onBytes(MessageType::LOSS_FETCH, [](ByteReader&) {
    notice().showTip(texts("common.btnlabel76"));
    welfareInfo->updateLossExp(0);
  });

  storeIn(MessageType::PP_DAY_PAY_UPDATE, rechargeGifts, &RechargeGifts::setFirstValue);
  storeIn(MessageType::GROWUPPROJECT_GET, rechargeGifts, &RechargeGifts::setGrowUpProject);
  serverSocket().on<RedPacketScore>(MessageType::RED_PACKET_SCORE, [](auto& packet) { rechargeGifts->redPakectUpdateScore(packet.score); });
  storeIn(MessageType::CONSUMENGIFTSHOW, consumenGiftInfo, &ConsumenGiftInfo::updateShow);
  storeIn(MessageType::CONSUMENGIFTINFO, consumenGiftInfo, &ConsumenGiftInfo::updateInfo);
  storeIn(MessageType::CONSUMENEWSERVERGIFT, consumenGiftInfo, &ConsumenGiftInfo::newServerGiftUpdate);

  storeIn(MessageType::ZHUANPAN_INFO, zhuanPanInfo, &ZhuanPanInfo::infoUpdate);
  storeIn(MessageType::ZHUANPAN_PICK, zhuanPanInfo, &ZhuanPanInfo::pickReturn);
  storeIn(MessageType::ZHUANPAN_EXCHANGE, zhuanPanInfo, &ZhuanPanInfo::exchangeUpdate);
  storeIn(MessageType::ZHUANPAN_AWARD, zhuanPanInfo, &ZhuanPanInfo::awardListUpdate);
  storeIn(MessageType::ZHUANPAN_YUANBAO_ISOPEN, zhuanPanInfo, &ZhuanPanInfo::isOpenUpdate);
  storeIn(MessageType::ZHUANPAN_YUANBAO_PICK, zhuanPanInfo, &ZhuanPanInfo::pickAwardReturn);
  storeIn(MessageType::ZHUANPAN_YUANBAO_INFO, zhuanPanInfo, &ZhuanPanInfo::getInfoReturnUpdate);

  storeIn(MessageType::RANK_INFO, rankInfo, &RankInfo::initRankInfo);
}
