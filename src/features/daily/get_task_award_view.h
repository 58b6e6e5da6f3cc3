#pragma once
// Shows the gift for finishing a daily chain of tasks.
#include "core/events/tasks.h"
#include "ui/kit/windows/pop_up.h"

class GetTaskAwardView : public PopUp {
 public:
  explicit GetTaskAwardView(TaskGift::Gift gift);
  bool canOpenByItself() const override { return true; }
};
