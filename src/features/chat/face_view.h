#pragma once
// The emoji picker. Each tap on an emoji adds it to the input; a tap beside the picker closes it.
#include "ui/kit/windows/pop_up.h"

class EditBox;

class FaceView : public PopUp {
 public:
  FaceView(EditBox& input, int maxContentLen);
  static void showAboveInput(FaceView& picker);
  void hideFormClickContainer() override;

 private:
  void faceSelected(int face);
  WeakRef<EditBox> input_;
  int maxContentLen_;
};
