#pragma once
// The three slots in which treasure boxes are opened, which takes time. Boxes that are not in a slot yet are in the goods list.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/boxes.h"

class BoxInfo : public EventDispatcher {
 public:
  void init(const BoxUpdate& update);
  void clearAllData() { list_.clear(); }
  const BoxItemInfo* getInfo(int slotNumber) const;  // nullptr for an empty slot
  int64_t getSecondsLeft(int slotNumber) const;      // 0 if the box is ready or the slot is empty

 private:
  std::map<int, BoxItemInfo> list_;
};

namespace models {
extern Model<BoxInfo> boxInfo;
}
