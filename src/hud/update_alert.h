#pragma once
// Asks the player before the large packs of pictures are downloaded.
#include "ui/kit/windows/pop_up.h"

class UpdateAlert : public PopUp {
 public:
  explicit UpdateAlert(std::function<void()> confirmed);
};
