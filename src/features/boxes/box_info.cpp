/*
 * Holds the boxes in the slots as the server last reported them.
 */
#include "features/boxes/box_info.h"

#include <algorithm>

#include "core/events/boxes.h"
#include "data/model/server_clock.h"
#include "engine/base/find.h"

Model<BoxInfo> models::boxInfo;

void BoxInfo::init(const BoxUpdate& update) {
  // A slot that the update leaves out is empty afterwards.
  list_.clear();
  for (auto& box : update.slots) list_[box.index] = box;
  dispatch(GlobalEventType::playerInfo_boxInfo);
}

const BoxItemInfo* BoxInfo::getInfo(int slotNumber) const { return findIn(list_, slotNumber); }

int64_t BoxInfo::getSecondsLeft(int slotNumber) const {
  auto* box = getInfo(slotNumber);
  // Both an empty slot and a finished box give 0; getInfo tells them apart.
  return box ? std::max<int64_t>(0, secondsUntil(box->endTime)) : 0;
}
