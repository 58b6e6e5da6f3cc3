#pragma once
// The three slots in which treasure boxes wait for their time. Boxes that wait for a slot are in the goods list.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/boxes.h"

class BoxInfo : public EventDispatcher {
 public:
  void init(const BoxUpdate& update);
  void clearAllData() { list_.clear(); }
  const BoxItemInfo* getInfo(int slot) const;  // from 1; none = empty
  int64_t getSecondsLeft(int slot) const;      // 0: ready, or empty

 private:
  std::map<int, BoxItemInfo> list_;
};

namespace models {
extern Model<BoxInfo> boxInfo;
}
