#pragma once
#include "core/events/copy.h"

class WalkTester;

// Asks for the way into a copy, after the rules that the client knows, and out of it.
class CopyTester : public Owner {
 public:
  explicit CopyTester(WalkTester& walkTester);

 private:
  void enterCopy(const CopyEntry& entry);
  void exitCopy();
  WalkTester& walkTester_;
};
