#include "features/bonds/presents.h"

#include "data/model/rank/cross_recharge_rank_info.h"
#include "protocol/bonds.h"

Presents::Presents()
    : flowers_(FLOWER_PRESENTS, GlobalEventType::scene_showReceiveFlowerPanel, MessageType::RECEIVE_FLOWER),
      fireworks_(FIREWORK_PRESENTS, GlobalEventType::scene_showYanhuaReceivePanel, MessageType::SEND_YANHUA) {
  serverSocket().on<CrossRank>(MessageType::CROSS_RECHARGE_RANK_INFO,
                               [](auto& reply) { models::crossRechargeRankInfo->updateInfo(reply); });
}

Presents::Screens::Screens(const PresentKind& kind, EventType<Gift> received, int message) : kind_(kind) {
  bus().addEventListener(kind.showSend, &Screens::showSend, this);
  bus().addEventListener(kind.rank.show, &Screens::showRank, this);
  bus().addEventListener(received, &Screens::showReceipt, this);
  serverSocket().on<PresentRecord>(message, [received](auto& gift) { bus().dispatch(received, gift); });
}

void Presents::Screens::showReceipt(const Gift& gift) {
  receipt_.open(kind_, gift, [this] { send_.close(); });
}
