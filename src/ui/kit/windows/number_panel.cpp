#include "ui/kit/windows/number_panel.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/windows/ui_click_container.h"

void NumberPanel::ask(Question question) { globalManager.uiClickContainer->addItem(*make<NumberPanel>(std::move(question))); }

NumberPanel::NumberPanel(Question question) : PopUp("NumberPanel"), question_(std::move(question)) {
  closeWithScene();
  show("goodsCell", question_.goods);
  show("nameLabel", question_.goods);
  if (question_.goods) {
    put<BaseGrid>("goodsCell").setGoodsTempInfo(question_.goods);
    set("nameLabel", question_.goods->name);
    at<Label>("nameLabel").tint(palette::readable(ColorType::getColorByQuality(question_.goods->quality), palette::ink));
  }
  for (const char* name : {"priceCaption", "payImg", "priceLabel"}) show(name, question_.price > 0);
  frame("payImg", question_.currency);
  set("buyBtn", texts(question_.confirm));

  for (int digit = 0; digit <= 9; ++digit)
    onTap(
        "btn" + std::to_string(digit),
        [this, digit] {
          if (typed_ < 0 || getCount() < question_.most) type(std::max<int64_t>(typed_, 0) * 10 + digit);
        },
        Click::Silent);
  onTap("delBtn", [this] { type(std::max<int64_t>(typed_, 0) / 10); });
  onTap("clearBtn", [this] { type(0); });
  onTap("closeBtn", [this] { dispose(); });
  onTap("buyBtn", [this] { confirm(); });
  updateView();
}

int NumberPanel::getCount() const { return typed_ < 0 ? question_.preset : static_cast<int>(std::min<int64_t>(typed_, question_.most)); }

void NumberPanel::type(int64_t number) {
  typed_ = number;
  updateView();
}

void NumberPanel::updateView() {
  set("countLabel", getCount());
  int64_t price = question_.price * getCount();
  set("priceLabel", price);
  at<Label>("priceLabel").tint(price <= question_.purse ? palette::ink : palette::vermilion);
}

void NumberPanel::confirm() {
  int count = getCount();
  if (count < question_.least) return notice().tip(texts("NumberPanel.text1") + std::to_string(question_.least));
  Ref<Node> held(this);
  auto refusal = question_.confirmed ? question_.confirmed(count) : "";
  refusal.empty() ? dispose() : notice().tip(refusal);
}
