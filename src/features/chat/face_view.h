#pragma once
// The faces to choose from. Each one that is tapped goes into the input, until a tap beside the picker closes it.
#include "ui/kit/windows/pop_up.h"

class EditBox;

class FaceView : public PopUp {
 public:
  FaceView(EditBox& input, int maxContentLen);
  static void aboveInput(FaceView& picker);  // its place, for a PanelSlot
  void hideFormClickContainer() override;

 private:
  void faceSelected(int face);
  WeakRef<EditBox> input_;
  int maxContentLen_;  // characters
};
