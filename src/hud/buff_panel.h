#pragma once
// The local player's buff icons.
#include <map>

#include "engine/scene/scroll.h"

struct BuffItemInfo;

class BuffPanel : public ListView {
 public:
  BuffPanel();

 private:
  void onSelfAdded();
  void addBuff(Ref<BuffItemInfo> buff);
  void removeBuff(Ref<BuffItemInfo> buff);
  void clearAll();
  std::map<int, Ref<Widget>> icons_;  // by the buff's id
};
