/*
 * Builds cells for rewards and costs and puts them into a layout widget in place of its old
 * content. makeCell() chooses between a temporary owned item and a bare template, and the cells
 * are then scaled to the free area. The returned pointers and references do not keep the cells
 * alive, so don't use them after the widget has been filled again.
 */
#include "ui/kit/cells/reward_cells.h"

#include <algorithm>
#include <limits>

#include "core/events/goods.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/controls/place.h"

namespace {

constexpr float FRAMED_CELL_SIZE = 80, CELL_DISTANCE = 84;

class CostGrid : public BaseGrid {
 public:
  CostGrid(int templateId, int need) : need_(need) {
    setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(templateId));
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &CostGrid::update, this);
    // The event reports later changes only, so the first text is set here.
    update();
  }

 private:
  void update() { setNeedCount(need_); }
  int need_;
};

Ref<GoodsInfoGrid> makeCell(const Reward& reward) {
  auto cell = make<GoodsInfoGrid>();
  // The strength and stage marks are drawn from a GoodsInfo, so a reward with either gets a
  // temporary one.
  if (reward.strengthLevel > 0 || reward.stage > 0) {
    auto piece = make<GoodsInfo>(reward.templateId);
    piece->strengthLevel = reward.strengthLevel;
    piece->stage = reward.stage;
    piece->position = GoodsInfoList::BAG;  // any position in the bag; 0 would mean that the player wears the item
    cell->setGoodsInfo(piece);
  } else {
    cell->setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(reward.templateId));
  }
  bool hasCount = reward.count > 0 && cell->getGoodsTempInfo();
  // This comes last because setGoodsInfo() may have shown the count of the temporary piece. A
  // count of 1 shows no number, which also covers unknown items.
  cell->setCount(hasCount ? reward.count : 1);
  return cell;
}

void replaceContent(Widget& parent, BaseGrid& cell) {
  Rect area = clearArea(parent);
  cell.position(area.x + area.w / 2, area.y + area.h / 2);
  // An area of 40 x 80 gives a scale of 0.5. The limit of 1 keeps a large area from enlarging the
  // cell.
  cell.scale(std::min({1.f, area.w / FRAMED_CELL_SIZE, area.h / FRAMED_CELL_SIZE}));
  parent.add(cell);
}

}  // namespace

std::vector<GoodsInfoGrid*> showRewards(View& view, std::string_view widgetName, const Rewards& rewards, Align align) {
  Rewards known = rewards;
  std::erase_if(known, [](auto& reward) { return !allTemplates::goodsTemplateList->getTemplate(reward.templateId); });
  auto& widget = view.at<Widget>(widgetName);
  Rect area = clearArea(widget);
  // The gap of 4 is left out after the last cell: three cells need 3 * 84 - 4 = 248. Counting at
  // least one cell keeps the width positive for the division below.
  float width = std::max(1.f, static_cast<float>(known.size())) * CELL_DISTANCE - (CELL_DISTANCE - FRAMED_CELL_SIZE);
  float scale = std::min({1.f, area.h / FRAMED_CELL_SIZE, area.w / width});
  // Sprites are placed by their centre, hence the half frame added to the left edge.
  float x = alignedLeft(area, width * scale, align) + FRAMED_CELL_SIZE * scale / 2;

  std::vector<GoodsInfoGrid*> cells;
  for (auto& reward : known) {
    auto frame = make<Sprite>();
    frame->frame("cell/ui_cell1.png");
    frame->position(x, area.y + area.h / 2);
    frame->scale(scale);
    widget.add(*frame);
    auto cell = makeCell(reward);
    frame->add(*cell);
    cells.push_back(cell.get());
    x += CELL_DISTANCE * scale;
  }
  return cells;
}

GoodsInfoGrid& showReward(View& view, std::string_view widgetName, const Reward& reward) {
  auto cell = makeCell(reward);
  replaceContent(view.at<Widget>(widgetName), *cell);
  return *cell;
}

BaseGrid& showCost(View& view, std::string_view widgetName, int templateId, int need) {
  auto cell = make<CostGrid>(templateId, need);
  replaceContent(view.at<Widget>(widgetName), *cell);
  return *cell;
}

void showGoodsName(Label& label, const GoodsTemplateInfo& goods, Colour readableAs) {
  label.text(goods.name);
  label.tint(goods.quality == 0 ? readableAs : palette::readable(ColorType::getColorByQuality(goods.quality), readableAs));
}
