/*
 * Connects server messages and bus events to the pop-ups for both kinds of present, with separate
 * panels and a separate waiting list for each kind. A received present goes from the socket
 * through modules() to onReceived and then to add(), which shows it, postpones it or drops it.
 * Postponed ones are opened one by one from a tick.
 */
#include "features/bonds/presents.h"

#include "core/events/scene.h"
#include "core/modules.h"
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
  serverSocket().on(type, [receivedEvent](auto& present) { modules().open(receivedEvent, present); });
}

Presents::ReceivedPresents::ReceivedPresents() {
  bus().addEventListener(GlobalEventType::scene_reConnect, &ReceivedPresents::dropPending, this);
}

void Presents::ReceivedPresents::add(const PresentKind& kind, const ReceivedPresent& present, std::function<void()> onChatOpened) {
  // Dropped, not postponed.
  if (panel_) return;
  // The present and the callback are copied, since the function may run long after add() has
  // returned.
  auto openPanel = [this, &kind, present, onChatOpened = std::move(onChatOpened)] { panel_.open(kind, present, onChatOpened); };
  if (openPending_.empty() && isQuietMoment()) return openPanel();
  // Keeps the first waiting present of each giver; later ones from the same giver are ignored.
  openPending_.try_emplace(present.userId, openPanel);
  ticks().addTick(&ReceivedPresents::showWhenFree, this);
}

void Presents::ReceivedPresents::showWhenFree() {
  // Stricter than add(): an open window also delays the announcement.
  if (!isQuietMoment() || layers().hasWindow()) return;
  // Takes the lowest giver ID, not the earliest arrival. The tick runs only while something is
  // waiting, so begin() is valid.
  auto next = openPending_.extract(openPending_.begin());
  if (openPending_.empty()) dropPending();
  // The extracted node owns its function, so dropPending() cannot destroy it before this call.
  next.mapped()();
}

void Presents::ReceivedPresents::dropPending() {
  openPending_.clear();
  ticks().removeTick(&ReceivedPresents::showWhenFree, this);
}
