#include "ui/kit/cells/reward_cells.h"

#include <algorithm>
#include <limits>

#include "core/events/goods.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/controls/place.h"

namespace {

constexpr float FRAMED = 80, CELL_STEP = 84;  // in points: size of a cell with its frame, distance from one cell to the next

class CostGrid : public BaseGrid {
 public:
  CostGrid(int goodsId, int need) : need_(need) {
    setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(goodsId));
    models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &CostGrid::update, this);
    update();
  }

 private:
  void update() { setNeedCount(need_); }
  int need_;
};

Ref<GoodsInfoGrid> cellOf(const Reward& reward) {
  auto cell = make<GoodsInfoGrid>();
  if (reward.strengthLevel > 0 || reward.stage > 0) {
    auto piece = make<GoodsInfo>(reward.goodsId);
    piece->strengthLevel = reward.strengthLevel;
    piece->stage = reward.stage;
    piece->position = GoodsInfoList::BAG;  // any position in the bag; 0 would mean that the player wears the item
    cell->setGoodsInfo(piece);
  } else {
    cell->setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(reward.goodsId));
  }
  cell->setCount(reward.count > 0 && cell->getGoodsTempInfo() ? reward.count : 1);
  return cell;
}

void fitInto(Widget& place, BaseGrid& cell) {
  Rect room = emptied(place);
  cell.position(room.x + room.w / 2, room.y + room.h / 2);
  cell.scale(std::min({1.f, room.w / FRAMED, room.h / FRAMED}));
  place.add(cell);
}

}  // namespace

std::vector<GoodsInfoGrid*> showRewards(View& view, std::string_view place, const Rewards& rewards, Align align) {
  Rewards known = rewards;
  std::erase_if(known, [](auto& reward) { return !allTemplates::goodsTemplateList->getTemplate(reward.goodsId); });
  auto& area = view.at<Widget>(place);
  Rect room = emptied(area);
  float width = std::max(1.f, static_cast<float>(known.size())) * CELL_STEP - (CELL_STEP - FRAMED);
  float scale = std::min({1.f, room.h / FRAMED, room.w / width});
  float x = alignedIn(room, width * scale, align) + FRAMED * scale / 2;

  std::vector<GoodsInfoGrid*> cells;
  for (auto& reward : known) {
    auto frame = make<Sprite>();
    frame->frame("cell/ui_cell1.png");
    frame->position(x, room.y + room.h / 2);
    frame->scale(scale);
    area.add(*frame);
    auto cell = cellOf(reward);
    frame->add(*cell);
    cells.push_back(cell.get());
    x += CELL_STEP * scale;
  }
  return cells;
}

GoodsInfoGrid& showReward(View& view, std::string_view place, const Reward& reward) {
  auto cell = cellOf(reward);
  fitInto(view.at<Widget>(place), *cell);
  return *cell;
}

BaseGrid& showCost(View& view, std::string_view place, int goodsId, int need) {
  auto cell = make<CostGrid>(goodsId, need);
  fitInto(view.at<Widget>(place), *cell);
  return *cell;
}

void showGoodsName(Label& label, const GoodsTemplateInfo& goods, Colour readableAs) {
  label.text(goods.name);
  label.tint(goods.quality == 0 ? readableAs : palette::readable(ColorType::getColorByQuality(goods.quality), readableAs));
}
