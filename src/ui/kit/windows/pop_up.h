#pragma once
// A view that stands by itself above the others: on the modal stack or on a layer of the screen.
// When all data is about to be cleared, it goes without a word to the server.
#include "ui/kit/view.h"

class PopUp : public View {
 public:
  // Its close button, if the layout has one, disposes of it; onTap gives that button another task.
  explicit PopUp(std::string_view layout, std::string_view closeButton = "closeBtn", Click click = Click::Sound);
  virtual void hideFormClickContainer() {}              // a finger beside the topmost pop-up; menus and tips close then
  virtual bool comesByItself() const { return false; }  // at any time: it takes no touch that was meant for something else
  void dispose() override;                              // closes it

 protected:
  // Also goes when the map changes, an NPC speaks or another window takes its place. Not for results: they arrive just then.
  void closeWithScene();
  void shown(bool onScene) override;
};
