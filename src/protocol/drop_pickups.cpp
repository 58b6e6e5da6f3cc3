/*
 * Keeps a frame counter for each awaited drop id; tick() raises the counters, sends the requests
 * that are due and forgets them.
 */
#include "protocol/drop_pickups.h"

#include "core/events/scene.h"
#include "core/ticks.h"
#include "protocol/items.h"

constexpr int PICKUP_DELAY_FRAMES = 60;

DropPickups::DropPickups() {
  ticks().addTick(&DropPickups::tick, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &DropPickups::clear, this);
}

void DropPickups::sendGetDrop(int dropId) { waitedFrames_[dropId] = 0; }

void DropPickups::tick() {
  for (auto& [dropId, frames] : waitedFrames_) ++frames;
  std::erase_if(waitedFrames_, [](auto& drop) {
    // A count of 60 still waits, so the request leaves on the 61st tick.
    if (drop.second <= PICKUP_DELAY_FRAMES) return false;
    serverSocket().send(MessageType::PLAYER_GET_DROPITEM, {drop.first});
    return true;
  });
}
