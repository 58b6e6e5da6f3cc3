/*
 * Fills a pop-up with one tappable item per emoji and writes the chosen code into the input, to
 * which it holds only a weak reference.
 */
#include "features/chat/face_view.h"

#include "core/global_manager.h"
#include "data/static/people/face_info.h"
#include "engine/scene/edit_box.h"
#include "features/chat/keyboard.h"
#include "ui/kit/text/face_item.h"
#include "ui/kit/windows/ui_click_container.h"

FaceView::FaceView(EditBox& input, int maxContentLen) : PopUp("faceView"), input_(input), maxContentLen_(maxContentLen) {
  for (int face = 1; face <= FaceInfo::COUNT; ++face) {
    auto widgetName = formatText("face%s", face);
    put<FaceItem>(widgetName, face).scale(2);
    onTap(widgetName, [this, face] { faceSelected(face); });
  }
}

void FaceView::showAboveInput(FaceView& picker) {
  Rect input = picker.input_->windowRect();
  // Half a picker's width left of the input's right edge: 100 + 400 - 300 / 2 = 350.
  picker.position(input.x + input.w - picker.size().w / 2, input.y + input.h + 12);
  globalManager.uiClickContainer->addItem(picker, {.centred = false, .dimmed = false});
}

void FaceView::hideFormClickContainer() {
  if (input_) keepTyping(*input_);
  dispose();
}

// Adds the code of the emoji, such as "#05". The code is never cut off, even if the text becomes slightly too long.
void FaceView::faceSelected(int face) {
  // Counts characters, not bytes, before adding: with a limit of 30, a text of 29 grows to 32, and
  // one of 30 is left alone.
  if (!input_ || utf8::length(input_->text()) >= maxContentLen_) return;
  input_->text(formatText("%s#%s%s", input_->text(), face / 10, face % 10));
}
