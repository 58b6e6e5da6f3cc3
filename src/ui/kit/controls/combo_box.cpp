/*
 * Builds a pop-up list with one touch area per row. open() hands it to the click container, and a
 * tap on a row or outside the list leads to choose(), which closes the list and passes the number
 * on. The owner's life line is checked in each tick and again before the callback, which may use
 * the owner.
 */
#include "ui/kit/controls/combo_box.h"

#include "core/global_manager.h"
#include "core/ticks.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/ui_click_container.h"

namespace {
constexpr float ROW_HEIGHT = 40, MARGIN = 10;
}

void ComboBox::open(Owner& owner, std::vector<std::string> rows, float width, Point window, std::function<void(int)> onChoice) {
  auto box = make<ComboBox>(owner, rows, width, std::move(onChoice));
  box->position(window);
  // Not centred, so that the list stays at the given point.
  globalManager.uiClickContainer->addItem(*box, {.centred = false, .dimmed = false});
}

ComboBox::ComboBox(const Owner& owner, const std::vector<std::string>& rows, float width, std::function<void(int)> onChoice)
    : PopUp(""), owner_(owner.lifeLine()), onChoice_(std::move(onChoice)) {
  // Three rows with a width of 120 give 140 x 140 points, as 40 * 3 + 2 * 10 = 140.
  size(width + 2 * MARGIN, ROW_HEIGHT * static_cast<float>(rows.size()) + 2 * MARGIN);
  add(*make<TipBoard>(size().w, size().h));
  for (size_t i = 0; i < rows.size(); ++i) {
    auto row = make<Layout>();
    // The first row starts at y = 10 and the second at 50, above it.
    row->position(MARGIN, MARGIN + ROW_HEIGHT * static_cast<float>(i));
    row->size(width, ROW_HEIGHT);
    row->touchable(true);
    // Counts from 1, because 0 stands for a tap outside the list.
    row->onTap([this, number = static_cast<int>(i) + 1] { choose(number); });
    auto label = make<Label>();
    label->anchor(0, 0.5f);
    label->position(MARGIN, ROW_HEIGHT / 2);
    label->tint(palette::ivory);
    label->text(rows[i]);
    row->add(*label);
    add(*row);
  }
  ticks().addTick(&ComboBox::closeWithoutOwner, this);
}

void ComboBox::closeWithoutOwner() {
  if (!owner_.isAlive()) dispose();
}

void ComboBox::choose(int row) {
  dispose();
  if (owner_.isAlive()) onChoice_(row);
}
