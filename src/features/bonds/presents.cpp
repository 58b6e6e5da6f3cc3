#include "features/bonds/presents.h"

#include "core/events/scene.h"
#include "core/ticks.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "protocol/bonds.h"
#include "ui/kit/windows/container_manager.h"

Presents::Presents()
    : flowers_(FLOWER_PRESENTS, GlobalEventType::scene_showReceiveFlowerPanel, MessageType::RECEIVE_FLOWER),
      fireworks_(FIREWORK_PRESENTS, GlobalEventType::scene_showYanhuaReceivePanel, MessageType::SEND_YANHUA) {
  serverSocket().on<CrossRank>(MessageType::CROSS_RECHARGE_RANK_INFO,
                               [](auto& reply) { models::crossRechargeRankInfo->updateInfo(reply); });
}

Presents::Screens::Screens(const PresentKind& kind, EventType<Gift> received, int message) : kind_(kind) {
  bus().addEventListener(kind.showSend, &Screens::showSend, this);
  bus().addEventListener(kind.rank.show, &Screens::showRank, this);
  bus().addEventListener(received, &Screens::receive, this);
  serverSocket().on<PresentRecord>(message, [received](auto& gift) { bus().dispatch(received, gift); });
}

Presents::Receipts::Receipts() { bus().addEventListener(GlobalEventType::scene_reConnect, &Receipts::forget, this); }

void Presents::Receipts::add(const PresentKind& kind, const Gift& gift, std::function<void()> leftForChat) {
  if (shown_ || waiting_) return;
  auto show = [this, &kind, gift, leftForChat = std::move(leftForChat)] { shown_.open(kind, gift, leftForChat); };
  if (layers().mayInterrupt()) return show();
  waiting_ = show;
  ticks().addTick(&Receipts::showWaiting, this);
}

// Shows the waiting present once no other window is open.
void Presents::Receipts::showWaiting() {
  if (!layers().mayInterrupt() || layers().hasWindow()) return;
  auto show = waiting_;
  forget();
  show();
}

void Presents::Receipts::forget() {
  waiting_ = nullptr;
  ticks().removeTick(&Receipts::showWaiting, this);
}
