/*
 * Builds two pop-ups: a list with one entry per box template, showing opening time and possible
 * rewards, and a window for a single reward. The first reads only template tables, while the
 * second shows the goods object that it is given, with its own count.
 */
#include "features/boxes/box_awards.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/box_template.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "features/boxes/box_slot_view.h"
#include "ui/kit/cells/reward_cells.h"

namespace {
constexpr int SHOWN_REWARD_COUNT = 6;

class BoxAwardItemView : public View {
 public:
  explicit BoxAwardItemView(const BoxTemplateInfo& box) : View("boxAwardItemView") {
    // A temporary goods object serves only to look up the full name.
    std::string name = GoodsInfo(box.id).getFullName();
    showPicture("icon", boxPicture(box.id));
    set("name_label", name);
    set("title_label", texts(Word::open), name, texts("BoxAwardItemView.text1"));
    set("time_label", texts("BoxAwardItemView.text2"), models::systemDateInfo->secondsToDateString6(numberAt(box.time, 0)));
    // A box with fewer rewards leaves the remaining cells blank, and rewards after the sixth are
    // not shown.
    for (int number = 1; number <= SHOWN_REWARD_COUNT; ++number)
      if (auto* reward = findNth(box.itemList, number)) showReward(number, *reward);
  }

 private:
  void showReward(int number, const Reward& reward) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(reward.templateId);
    // Without a template there is neither icon nor name, so the count is left out too.
    if (!goods) return;
    put<BaseGrid>(formatText("cell%s", number)).setGoodsTempInfo(goods);
    showGoodsName(at<Label>(formatText("reward_label%s", number)), *goods);
    set(formatText("count_label%s", number), "x ", reward.count);
  }
};
}  // namespace

BoxAwardView::BoxAwardView() : PopUp("boxAwardPanel", "close_btn") {
  closeOnMapChange();
  set("btnLabel_Copy0", texts("BoxAwardView.text1"));
  fillList<BoxAwardItemView>("list_panel", allTemplates::boxTemplateList->getTemplates());
}

GetBoxAwardView::GetBoxAwardView(const Ref<GoodsInfo>& award) : PopUp("getBoxAwardPanel", "ok_btn_Copy0") {
  put<GoodsInfoGrid>("grid_bg_Copy0").setGoodsInfo(award);
  set("Label_367228", award->getFullName(), "X", award->count);
  set("ok_btn_Copy0", texts(Synonym::ok));
}
