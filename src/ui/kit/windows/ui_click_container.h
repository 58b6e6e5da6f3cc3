#pragma once
// The modal stack: only the topmost pop-up can be touched, and the screen below it may be dimmed. A pop-up that is not enabled yet is
// invisible, but already blocks touches.
#include <vector>

#include "ui/kit/windows/pop_up.h"

class ImageView;

struct StackLook {
  bool centred = true, dimmed = true;
  bool belowQuestions = false;  // for a pop-up that opens by itself: goes below open questions, which are answered first
};

class UIClickContainer : public Widget {  // globalManager.uiClickContainer
 public:
  UIClickContainer();
  void addItem(PopUp& view, StackLook look = {});  // a pop-up that is already shown stays where it is
  void reveal(PopUp& view);                        // shows a pop-up that was added while it was not enabled
  void close(PopUp& view);                         // removes the pop-up, even from below others; its owner may show it again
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
