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

template <class Kind, class Record>
void handTo(int type, Model<Kind>& model, void (Kind::*store)(const Record&)) {
  serverSocket().on<Record>(type, [&model, store](Record& message) { (model.get()->*store)(message); });
}

}  // namespace

void hearWelfareMessages() {
  using namespace models;
  handTo(MessageType::DAY_AWARD_INFO, welfareInfo, &WelfareInfo::loginUpdate);
  handTo(MessageType::MONTH_AWARD_INFO, welfareInfo, &WelfareInfo::signUpdate);
  handTo(MessageType::PP_LEVEL_AWARD_INFO, welfareInfo, &WelfareInfo::levelAwarderUpdate);
  handTo(MessageType::MONTH_CARD_INFO, welfareInfo, &WelfareInfo::monthCardInfoUpdate);
  handTo(MessageType::WELFARE_EXP_INFO, welfareInfo, &WelfareInfo::expInfoUpdate);
  serverSocket().on<LossInfo>(MessageType::LOSS_INFO, [](auto& loss) { welfareInfo->updateLossExp(loss.exp); });
  serverSocket().onBytes(MessageType::LOSS_FETCH, [](ByteReader&) {
    notice().tip(texts("common.btnlabel76"));
    welfareInfo->updateLossExp(0);
  });

  handTo(MessageType::PP_DAY_PAY_UPDATE, rechargeGifts, &RechargeGifts::setFirstValue);
  handTo(MessageType::GROWUPPROJECT_GET, rechargeGifts, &RechargeGifts::setGrowUpProject);
  serverSocket().on<RedPacketScore>(MessageType::RED_PACKET_SCORE, [](auto& told) { rechargeGifts->redPakectUpdateScore(told.score); });
  handTo(MessageType::CONSUMENGIFTSHOW, consumenGiftInfo, &ConsumenGiftInfo::updateShow);
  handTo(MessageType::CONSUMENGIFTINFO, consumenGiftInfo, &ConsumenGiftInfo::updateInfo);
  handTo(MessageType::CONSUMENEWSERVERGIFT, consumenGiftInfo, &ConsumenGiftInfo::newServerGiftUpdate);

  handTo(MessageType::ZHUANPAN_INFO, zhuanPanInfo, &ZhuanPanInfo::infoUpdate);
  handTo(MessageType::ZHUANPAN_PICK, zhuanPanInfo, &ZhuanPanInfo::pickReturn);
  handTo(MessageType::ZHUANPAN_EXCHANGE, zhuanPanInfo, &ZhuanPanInfo::exchangeUpdate);
  handTo(MessageType::ZHUANPAN_AWARD, zhuanPanInfo, &ZhuanPanInfo::awardListUpdate);
  handTo(MessageType::ZHUANPAN_YUANBAO_ISOPEN, zhuanPanInfo, &ZhuanPanInfo::isOpenUpdate);
  handTo(MessageType::ZHUANPAN_YUANBAO_PICK, zhuanPanInfo, &ZhuanPanInfo::pickAwardReturn);
  handTo(MessageType::ZHUANPAN_YUANBAO_INFO, zhuanPanInfo, &ZhuanPanInfo::getInfoReturnUpdate);

  handTo(MessageType::RANK_INFO, rankInfo, &RankInfo::initRankInfo);
}
