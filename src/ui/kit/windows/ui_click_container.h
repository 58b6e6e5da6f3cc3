#pragma once
// The modal stack: only the topmost pop-up can be touched, what lies below may be dimmed. One that is not enabled yet only keeps the
// fingers off.
#include <vector>

#include "ui/kit/windows/pop_up.h"

class ImageView;

struct StackLook {
  bool centred = true, dimmed = true;
  bool belowQuestions = false;  // it opens by itself, and those that are open are answered first
};

class UIClickContainer : public Widget {  // globalManager.uiClickContainer
 public:
  UIClickContainer();
  void addItem(PopUp& view, StackLook look = {});  // one that is on the stack stays where it is
  void reveal(PopUp& view);                        // one that was added while it was not enabled
  void close(PopUp& view);                         // takes it off, wherever it lies; its owner may show it again
  PopUp* top() const;

 private:
  struct Item {
    Ref<PopUp> view;
    bool dimmed;
  };
  void placeShade();
  std::vector<Item> items_;
  Ref<ImageView> background_;
};
