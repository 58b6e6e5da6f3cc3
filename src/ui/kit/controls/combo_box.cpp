#include "ui/kit/controls/combo_box.h"

#include "core/global_manager.h"
#include "core/ticks.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/ui_click_container.h"

namespace {
constexpr float ROW = 40, EDGE = 10;
}

void ComboBox::open(Owner& owner, std::vector<std::string> rows, float width, Point window, std::function<void(int)> chosen) {
  auto box = make<ComboBox>(owner, rows, width, std::move(chosen));
  box->position(window);
  globalManager.uiClickContainer->addItem(*box, {.centred = false, .dimmed = false});
}

ComboBox::ComboBox(const Owner& owner, const std::vector<std::string>& rows, float width, std::function<void(int)> chosen)
    : PopUp(""), owner_(owner.lifeLine()), chosen_(std::move(chosen)) {
  size(width + 2 * EDGE, ROW * static_cast<float>(rows.size()) + 2 * EDGE);
  add(*make<TipBoard>(size().w, size().h));
  for (size_t i = 0; i < rows.size(); ++i) {
    auto row = make<Layout>();
    row->position(EDGE, EDGE + ROW * static_cast<float>(i));
    row->size(width, ROW);
    row->touchable(true);
    row->onTap([this, number = static_cast<int>(i) + 1] { choose(number); });
    auto label = make<Label>();
    label->anchor(0, 0.5f);
    label->position(EDGE, ROW / 2);
    label->tint(palette::ivory);
    label->text(rows[i]);
    row->add(*label);
    add(*row);
  }
  ticks().addTick(&ComboBox::watchOwner, this);
}

void ComboBox::watchOwner() {
  if (!owner_.alive()) dispose();
}

void ComboBox::choose(int row) {
  auto chosen = std::move(chosen_);
  bool wanted = owner_.alive();
  dispose();
  if (chosen && wanted) chosen(row);
}
