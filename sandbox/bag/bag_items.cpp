// Items that act on the bag: extra slots, and boxes that cost gold to open.
#include "data/static/goods/goods_template.h"
#include "protocol/item_uses.h"
#include "sandbox/bag/bag.h"
#include "sandbox/saved_data.h"
#include "sandbox/server/store.h"

namespace sandbox {

// Takes part in item use through useItem, which Bag::useImmediately calls, and handles paid boxes
// and the splitting of stacks as requests of their own.
class BagItems : public Feature {
 public:
  explicit BagItems(World& theWorld) : Feature(theWorld) {
    on(MessageType::ITEM_PAY_BOX, &BagItems::openPaidBoxes);
    on(MessageType::GOODS_SPLIT, &BagItems::split);
  }

 private:
  // Compared with the present size plus the slots that still wait for logout.
  static constexpr int MAX_BAG_SIZE = 140;

  // The client is told the size of its bag only at login, so the bag grows at logout.
  struct Expansion {
    int slotCount = 0;
    void fields(auto& io) { io(slotCount); }
  };

  UseResult useItem(Player& player, const GoodsTemplateInfo& goods, int count) override {
    if (goods.templateId != CategoryType::BAG_EXPANSION) return UseResult::notMine;
    int& slotCount = expansions_[player.id].slotCount;
    int addedSlots = count * goods.usedAmount();
    // Refuses the whole count if it does not fit: with 120 slots, 10 waiting and 20 more asked
    // for, 150 is over 140. Bag::useAt then puts the items back.
    if (player.hero.bagSize + slotCount + addedSlots > MAX_BAG_SIZE) {
      world.showTip(player, "背包已扩充到上限");
      return UseResult::refused;
    }
    slotCount += addedSlots;
    world.showTip(player, "背包已扩充，新的格子将在下次登录时开启");
    return UseResult::used;
  }

  void onLogout(Player& player) override {
    int& slotCount = expansions_[player.id].slotCount;
    player.hero.bagSize += slotCount;
    // The reference points into expansions_, so this clears the stored number. Otherwise the next
    // logout would add the same slots again.
    slotCount = 0;
  }

  void openPaidBoxes(Player& player, const ItemPayBoxRequest& request) {
    auto& items = player.hero.items;
    // The request names the item by its id, not by its slot, so the map has to be searched.
    auto stack = std::ranges::find(items, request.goodsId, [](auto& entry) { return entry.second.id; });
    if (stack == items.end() || request.count > stack->second.count)
      return world.refuseSilently(player);  // the second request of a double tap
    auto* box = rowOf(stack->second);
    if (!box || box->categoryId != CategoryType::PAY_BOX || request.count < 1)
      return world.reportInvalidRequest(player, "opens an item that is no paid box");
    // The boxes are part of the price, so gold and boxes are taken together or not at all. The
    // contents follow only after payment.
    if (world.pay(player, times({gold(box->openingPrice()), {box->templateId, 1}}, request.count)))
      world.give(player, times({box->paidBoxContent()}, request.count));
  }

  void split(Player& player, const GoodsSplitRequest& request) {
    auto& items = player.hero.items;
    auto stack = items.find(request.position);
    bool isInBag = stack != items.end() && request.position >= Bag::FIRST_BAG_SLOT;
    // At least one item must remain, so a stack of 5 can give away 1 to 4.
    if (!isInBag || request.count < 1 || request.count >= stack->second.count)
      return world.reportInvalidRequest(player, "splits what it cannot split");
    int freeSlot = Bag::FIRST_BAG_SLOT;
    while (items.contains(freeSlot)) ++freeSlot;
    // Checked before the count is reduced, so a full bag leaves the stack whole.
    if (freeSlot >= Bag::FIRST_BAG_SLOT + player.hero.bagSize) return world.refuse(player, "背包已满");
    stack->second.count -= request.count;
    Item splitStack = stack->second;
    // The copy keeps the other properties, such as being bound, but needs its own id, because
    // openPaidBoxes finds stacks by it.
    splitStack.id = world.store.newItemId();
    splitStack.count = request.count;
    items[freeSlot] = splitStack;
    world.bag.sendSlots(player, {request.position, freeSlot});
  }

  PerHero<Expansion> expansions_{world, "bagExpansion"};
};

void Features::addBagItems(World& world) { world.feature<BagItems>(); }

}  // namespace sandbox
