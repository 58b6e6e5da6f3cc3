#include "features/bonds/presents.h"

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/ticks.h"
#include "data/model/hero/role_state_info.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "data/model/tasks/tutorial_info.h"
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
  bus().addEventListener(GlobalEventType::scene_reConnect, &Screens::forget, this);
  serverSocket().on<PresentRecord>(message, [received](auto& gift) { bus().dispatch(received, gift); });
}

// None falls between the hero and his foe, or hides what a lesson points at.
bool Presents::Screens::isBusy() const {
  auto* state = globalData.selfStateInfo;
  bool fights = state && state->getIsFight() && !state->getAfk();
  return receipt_ || fights || models::tutorialInfo->teaches();
}

void Presents::Screens::receive(const Gift& gift) {
  if (waiting_.empty() && !isBusy()) return show(gift);
  waiting_.push_back(gift);
  ticks().addTick(&Screens::showNext, this);
}

// What had to wait leaves him the window in which he answers the one before.
void Presents::Screens::showNext() {
  if (isBusy() || layers().hasWindow()) return;
  auto gift = waiting_.front();
  waiting_.pop_front();
  if (waiting_.empty()) ticks().removeTick(&Screens::showNext, this);
  show(gift);
}

void Presents::Screens::forget() {
  waiting_.clear();
  ticks().removeTick(&Screens::showNext, this);
}
