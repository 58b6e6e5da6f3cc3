#pragma once
// Asks for drops. Each request waits a second, so that the player sees the drop fall before it flies into the bag.
#include <map>

#include "engine/base/ref.h"

class DropPickups : public Owner {
 public:
  DropPickups();
  void sendGetDrop(int dropId);  // once more: the wait begins anew

 private:
  void tick();
  void forget() { waited_.clear(); }  // they were those of the role that has left
  std::map<int, int> waited_;         // frames
};
