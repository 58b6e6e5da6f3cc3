#pragma once
#include "core/events/copies.h"

class WalkTester;

// Asks the server to let the player into a dungeon or out of it. First checks the rules that the client knows.
class CopyTester : public Owner {
 public:
  explicit CopyTester(WalkTester& walkTester);

 private:
  void enterCopy(const CopyEntry& entry);
  void exitCopy();
  WalkTester& walkTester_;
};
