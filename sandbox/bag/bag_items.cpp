// Items that act on the bag: extra slots, and boxes that cost gold to open.
#include "data/static/goods/goods_template.h"
#include "protocol/item_uses.h"
#include "sandbox/bag/bag.h"
#include "sandbox/kept.h"
#include "sandbox/server/store.h"

namespace sandbox {

class BagItems : public Topic {
 public:
  explicit BagItems(World& theWorld) : Topic(theWorld) {
    on(MessageType::ITEM_PAY_BOX, &BagItems::openPaidBoxes);
    on(MessageType::GOODS_SPLIT, &BagItems::split);
  }

 private:
  static constexpr int LARGEST_BAG = 140;

  // The client is told the size of its bag only at login, so the bag grows at logout.
  struct Expansion {
    int places = 0;
    void fields(auto& io) { io(places); }
  };

  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override {
    if (goods.templateId != CategoryType::BAG_EXPANSION) return Use::notMine;
    int& places = expansions_[player.id].places;
    if (player.hero.bagSize + places + count * goods.property[0] > LARGEST_BAG) return world.tip(player, "背包已扩充到上限"), Use::refused;
    places += count * goods.property[0];
    world.tip(player, "背包已扩充，新的格子将在下次登录时开启");
    return Use::used;
  }

  void loggedOut(Player& player) override { player.hero.bagSize += std::exchange(expansions_[player.id].places, 0); }

  void openPaidBoxes(Player& player, const ItemPayBoxRequest& request) {
    auto& items = player.hero.items;
    auto stack = std::ranges::find(items, request.goodsId, [](auto& entry) { return entry.second.id; });
    if (stack == items.end() || request.count > stack->second.count) return world.refuse(player);  // the second request of a double tap
    auto* box = allTemplates::goodsTemplateList->getTemplate(stack->second.templateId);
    if (!box || box->categoryId != CategoryType::PAY_BOX || request.count < 1) return world.complain(player, "opens what is no such box");
    if (world.pay(player, times({gold(box->property[0]), {box->templateId, 1}}, request.count)))
      world.give(player, times({{box->property[1], box->property[2]}}, request.count));
  }

  void split(Player& player, const GoodsSplitRequest& request) {
    auto& items = player.hero.items;
    auto stack = items.find(request.position);
    if (stack == items.end() || request.position < Bag::FIRST || request.count < 1 || request.count >= stack->second.count)
      return world.complain(player, "splits what it cannot split");
    int place = Bag::FIRST;
    while (items.contains(place)) ++place;
    if (place >= Bag::FIRST + player.hero.bagSize) return world.refuse(player, "背包已满");
    stack->second.count -= request.count;
    auto& part = items[place] = stack->second;
    part.id = world.store.newItemId();
    part.count = request.count;
    world.bag.tell(player, {request.position, place});
  }

  PerHero<Expansion> expansions_{world, "bagExpansion"};
};

template class Listed<BagItems>;

}  // namespace sandbox
