#pragma once
// Asks the server for dropped items. Each request is sent a second late, so that the player sees the item fall before it flies into the
// bag.
#include <map>

#include "engine/base/ref.h"

class DropPickups : public Owner {
 public:
  DropPickups();
  void sendGetDrop(int dropId);  // a repeated call starts the wait again

 private:
  void tick();
  void clear() { waitedFrames_.clear(); }  // the items belonged to the hero who has left
  std::map<int, int> waitedFrames_;        // by drop id
};
