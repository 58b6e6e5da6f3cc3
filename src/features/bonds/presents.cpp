#include "features/bonds/presents.h"

#include "core/events/scene.h"
#include "core/ticks.h"
#include "hud/quiet_moment.h"
#include "protocol/bonds.h"
#include "ui/kit/windows/container_manager.h"

Presents::Presents()
    : flowers_(FLOWER_PRESENTS, GlobalEventType::scene_showReceiveFlowerPanel, MessageType::RECEIVE_FLOWER),
      fireworks_(FIREWORK_PRESENTS, GlobalEventType::scene_showYanhuaReceivePanel, MessageType::SEND_YANHUA) {}

Presents::Screens::Screens(const PresentKind& kind, BusEvent<ReceivedPresent> receivedEvent, ServerMessage<ReceivedPresent> type)
    : kind_(kind) {
  bus().addEventListener(kind.showSendEvent, &Screens::showSendPanel, this);
  bus().addEventListener(kind.ranking.showEvent, &Screens::showRanking, this);
  bus().addEventListener(receivedEvent, &Screens::onReceived, this);
  serverSocket().on(type, [receivedEvent](auto& present) { bus().dispatch(receivedEvent, present); });
}

Presents::ReceivedPresents::ReceivedPresents() {
  bus().addEventListener(GlobalEventType::scene_reConnect, &ReceivedPresents::dropPending, this);
}

void Presents::ReceivedPresents::add(const PresentKind& kind, const ReceivedPresent& present, std::function<void()> onChatOpened) {
  if (panel_ || openPending_) return;
  auto openPanel = [this, &kind, present, onChatOpened = std::move(onChatOpened)] { panel_.open(kind, present, onChatOpened); };
  if (isQuietMoment()) return openPanel();
  openPending_ = openPanel;
  ticks().addTick(&ReceivedPresents::showWhenFree, this);
}

void Presents::ReceivedPresents::showWhenFree() {
  if (!isQuietMoment() || layers().hasWindow()) return;
  auto openPanel = openPending_;
  dropPending();
  openPanel();
}

void Presents::ReceivedPresents::dropPending() {
  openPending_ = nullptr;
  ticks().removeTick(&ReceivedPresents::showWhenFree, this);
}
