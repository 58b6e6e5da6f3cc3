/*
 * Keeps the player's items in one map by position, and turns server updates into changes of that
 * map and then into events. updateGoods() applies all slots before it dispatches, so listeners see
 * the finished state. The number of occupied bag positions is kept beside the map, so whatever
 * adds or removes items must go through put(), remove() or clearAllData(). Sorting is a wait with
 * a deadline that a matching update ends early. Cooldowns are stored by category as server times
 * and are checked against the current clock when read.
 */
#include "data/model/goods/goods_info_list.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/ticks.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "protocol/items.h"

Model<GoodsInfoList> models::goodsInfoList;

using namespace GlobalEventType;

static bool isWorn(int position) { return position < GoodsInfoList::BAG; }
// Whether a position belongs to the bag, which the server may make larger than usual.
static bool isInBag(int position) {
  // The size is held between 180 and 971 positions. A smaller value still leaves 30 to 209 as the
  // bag, and a larger one cannot reach into the treasure boxes at 1001.
  int capacity =
      std::clamp(selfInfo().baggageMaxCount, GoodsInfoList::BAG_END - GoodsInfoList::BAG, GoodsInfoList::BOX - GoodsInfoList::BAG);
  return position >= GoodsInfoList::BAG && position < GoodsInfoList::BAG + capacity;
}

// The map is walked in key order, which is why the results are sorted by position. They share the
// items with the list.
template <class Wanted>
static std::vector<Ref<GoodsInfo>> select(const std::map<int, Ref<GoodsInfo>>& list, Wanted wanted) {
  std::vector<Ref<GoodsInfo>> found;
  for (auto& [position, goods] : list)
    if (wanted(*goods)) found.push_back(goods);
  return found;
}

void GoodsInfoList::updateGoods(const ItemPlaceUpdate& update) {
  std::vector<int> wornPositions, bagPositions, boxPositions;
  std::vector<Ref<GoodsInfo>> gained;
  // Must run before the slots are applied, because it compares the update with the old positions
  // and counts.
  if (isSorting() && isSorted(update)) sortTimeoutMs_ = 0;
  for (auto& slot : update.slots) {
    // A slot that has become empty carries no item, so its position comes from the slot itself.
    int position = slot.exists ? slot.goods.position : slot.position;
    if (slot.exists) put(slot.goods);
    else remove(position);
    // Read back after put(), so that the event carries the same object as the list.
    if (slot.exists && slot.justGained > 0) gained.push_back(getGoodsByPlace(position));
    if (isWorn(position)) wornPositions.push_back(position);
    else if (isInBag(position)) bagPositions.push_back(position);
    else boxPositions.push_back(position);
  }
  // Each group is sent once with all its positions. Gains come last, when listeners to the other
  // events have already heard of the new contents.
  if (!bagPositions.empty()) dispatch(playerInfo_goodsUpdate, bagPositions);
  if (!wornPositions.empty()) dispatch(playerInfo_equipmentUpdate, wornPositions);
  if (!boxPositions.empty()) dispatch(playerInfo_boxUpdate, boxPositions);
  for (auto& goods : gained) dispatch(playerInfo_goodsGain, goods);
}

// Creates a new object even for a known item, so a reference taken earlier goes on showing the old
// values.
void GoodsInfoList::put(const GoodsRecord& record) {
  auto goods = make<GoodsInfo>(record);
  if (isWorn(goods->position)) {
    goods->resetScore();
    goods->setBaoshiLevel(models::baoshiInfo->getLevel(goods->position));
  }
  // Must be tested before the item is stored. Replacing a stack at an occupied position leaves the
  // count as it is.
  if (isInBag(goods->position) && !goodsList_.contains(goods->position)) ++currentCapacity_;
  goodsList_[goods->position] = goods;
}

// The server may report a position that is already empty here, which must not lower the count.
void GoodsInfoList::remove(int position) {
  bool wasOccupied = goodsList_.erase(position) > 0;
  if (wasOccupied && isInBag(position)) --currentCapacity_;
}

void GoodsInfoList::clearAllData() {
  goodsList_.clear();
  currentCapacity_ = 0;
  sortTimeoutMs_ = 0;
  // Drops only use times that lie in the future of the current server clock, for which the getter
  // returns 0.
  std::erase_if(goodsUseTimeData_, [this](auto& use) { return getGoodsLastUseTime(use.first) == 0; });
}

// The deadline uses the local tick clock, so corrections of the server time do not move it.
// Another call starts the 3 s again.
void GoodsInfoList::startSorting() {
  constexpr int64_t SORT_TIMEOUT_MS = 3000;
  sortTimeoutMs_ = ticks().currentTime() + SORT_TIMEOUT_MS;
}

bool GoodsInfoList::isSorting() const { return ticks().currentTime() < sortTimeoutMs_; }

// Whether an update is the answer to sorting: it moves an item, merges stacks, or contains every occupied position. Updates for new
// loot or a used potion that arrive in the meantime do none of this.
bool GoodsInfoList::isSorted(const ItemPlaceUpdate& update) const {
  bool hasMove = false, hasGrowth = false, hasRemoval = false;
  for (auto& slot : update.slots) {
    // The search covers only the bag, so an item that is taken off is not known here and does not
    // count as a move.
    auto known = slot.exists ? getItemByGoodsId(slot.goods.goodsId) : nullptr;
    if (known && known->position != slot.goods.position) hasMove = true;
    // Growth alone may be loot that joins a stack, and removal alone a used up potion. Only both
    // together mean a merge, such as stacks of 5 and 3 becoming one of 8 and an empty position.
    if (known && known->count < slot.goods.count) hasGrowth = true;
    if (!slot.exists && goodsList_.contains(slot.position)) hasRemoval = true;
  }
  // The last test compares numbers, not positions: with 12 occupied positions, an update of 12
  // slots is enough.
  return hasMove || (hasGrowth && hasRemoval) || std::ssize(update.slots) >= currentCapacity_;
}

Ref<GoodsInfo> GoodsInfoList::getGoodsByPlace(int position) const { return valueAt(goodsList_, position); }

std::vector<Ref<GoodsInfo>> GoodsInfoList::getGoodsByTempId(int templateId) const {
  return select(goodsList_, [=](GoodsInfo& goods) { return goods.getTemplateId() == templateId; });
}

std::vector<Ref<GoodsInfo>> GoodsInfoList::getGoodsByCategoryId(CategoryType::Category categoryId) const {
  return select(goodsList_, [=](GoodsInfo& goods) { return goods.getCategoryId() == categoryId; });
}

// Walks the items and not the ids, so an id that is listed twice does not count its items twice.
int64_t GoodsInfoList::getGoodsCountByIds(const std::vector<int>& templateIds) const {
  int64_t count = 0;
  for (auto& [position, goods] : goodsList_)
    if (contains(templateIds, goods->getTemplateId())) count += goods->count;
  return count;
}

// One past the last position: a bag of 180 ends at 210.
int GoodsInfoList::bagEnd() const { return BAG + selfInfo().baggageMaxCount; }

// Ids are not the key of the map, so this walks through the positions. Stopping at the end of the
// bag leaves out the boxes; a start of 0 includes worn items.
Ref<GoodsInfo> GoodsInfoList::getItemByGoodsId(int64_t goodsId, int start) const {
  for (auto at = goodsList_.lower_bound(start); at != goodsList_.end() && at->first < bagEnd(); ++at)
    if (at->second->goodsId == goodsId) return at->second;
  return nullptr;
}

int GoodsInfoList::getBaggageEmptyPlace() const {
  for (int position = BAG; position < bagEnd(); ++position)
    if (!goodsList_.contains(position)) return position;
  return -1;
}

// With 180 positions and 175 occupied, 5 more fit and 6 do not.
bool GoodsInfoList::getHasPos(int count) const { return count <= selfInfo().baggageMaxCount - currentCapacity_; }

bool GoodsInfoList::hasRoomFor(int templateId, int count) const {
  // Relies on the currencies having consecutive template ids between these two.
  bool isMoney = templateId >= CategoryType::expItem && templateId <= CategoryType::bindGoldItem;
  if (isMoney || getBaggageEmptyPlace() >= 0) return true;
  // Stacks matter only once no position is free. An overfull stack counts as 0, so it does not
  // reduce the room on others: stacks of 90 and 120 with a maximum of 99 leave 9.
  int64_t room = 0;
  for (auto& stack : getGoodsByTempId(templateId))
    if (!isWorn(stack->position) && !stack->isBind && stack->getTemplate())
      room += std::max(0, stack->getTemplate()->maxCount - stack->count);
  return room >= count;
}

std::vector<Ref<GoodsInfo>> GoodsInfoList::getBoxList() const {
  return select(goodsList_, [](GoodsInfo& goods) { return goods.position >= BOX && goods.position < BOX_END; });
}

// Dispatches no event.
void GoodsInfoList::GoodsInfoResetEquipFight() {
  for (auto& [position, goods] : goodsList_)
    if (isWorn(position)) goods->resetScore();
}

// Computes the power again instead of adding up the stored scores, because those are made with
// gems included.
double GoodsInfoList::getEquipFight() const {
  double sum = 0;
  for (auto& [position, goods] : goodsList_)
    if (isWorn(position)) sum += goods->fight(selfInfo().level, false);
  return sum;
}

// The time is stored before the event, so listeners already read the new cooldown.
void GoodsInfoList::setGoodsCD(CategoryType::Category categoryId) {
  goodsUseTimeData_[categoryId] = serverMs();
  dispatch(playerInfo_goodsCDUpdate, categoryId);
}

// A time in the future comes from another server's clock. It is ignored, because otherwise the item would be blocked until this server's
// clock reaches it.
int64_t GoodsInfoList::getGoodsLastUseTime(CategoryType::Category categoryId) const {
  int64_t lastUse = valueAt(goodsUseTimeData_, categoryId);
  // With the clock at 1000, a use at 5000 gives 0, while one at exactly 1000 still counts.
  return lastUse > serverMs() ? 0 : lastUse;
}
