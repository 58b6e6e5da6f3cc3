#pragma once
// A view that is shown above others, on the modal stack or on a layer of the screen. When all data is about to be cleared, it closes
// without sending anything to the server.
#include "ui/kit/view.h"

class PopUp : public View {
 public:
  // The close button, if the layout has one, disposes of the pop-up. Use onTap() to give this button another function.
  explicit PopUp(std::string_view layout, std::string_view closeButton = "closeBtn", Click click = Click::Sound);
  virtual void hideFormClickContainer() {}  // called for a tap outside the topmost pop-up, which closes menus and tooltips
  // Whether the pop-up may open without a tap by the player. It ignores taps meant for the screen below, and NPC dialogs open below it.
  virtual bool canOpenByItself() const { return false; }
  void dispose() override;  // also removes it from the modal stack

 protected:
  // Makes the pop-up close when the map changes, an NPC talks or the player inspects somebody. Do not call it for the results of fights,
  // because they arrive at just these moments.
  void closeOnMapChange();
  void onSceneChange(bool onScene) override;
};
