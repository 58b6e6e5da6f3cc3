#include "protocol/drop_pickups.h"

#include "core/events/scene.h"
#include "core/ticks.h"
#include "protocol/items.h"

constexpr int WAIT = 60;  // frames from sendGetDrop() to the request to the server

DropPickups::DropPickups() {
  ticks().addTick(&DropPickups::tick, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &DropPickups::forget, this);
}

void DropPickups::sendGetDrop(int dropId) { waited_[dropId] = 0; }

void DropPickups::tick() {
  for (auto& [dropId, frames] : waited_) ++frames;
  std::erase_if(waited_, [](auto& drop) {
    if (drop.second <= WAIT) return false;
    serverSocket().send(MessageType::PLAYER_GET_DROPITEM, PlayerGetDropitemRequest{drop.first});
    return true;
  });
}
