/*
 * Keeps each hero's items in hero.items, an ordered map from slot to stack: worn pieces come
 * first, then the bag, then the treasure boxes. Client requests reach the handlers registered in
 * the constructor, which check them against the server's own data, change the map and then report
 * the touched slots through sendSlots. Because sendSlots reads the map as it is at that moment, it
 * has to come after the change. Loot travels from dropLoot into zone.drops and from there through
 * pickUp or collectDrops to World::give, while stepMap ages what nobody takes.
 */
#include "sandbox/bag/bag.h"

#include <ranges>

#include "data/static/goods/category_type.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/divide.h"
#include "engine/base/text.h"
#include "protocol/item_uses.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/server/store.h"
#include "sandbox/world.h"

namespace sandbox {

// Both times count from the moment of the drop, so a drop is reserved for 20 seconds and then free
// to anybody for the next 40.
constexpr int64_t DROP_RESERVATION_MS = 20000, DROP_LIFETIME_MS = 60000;

Bag::Bag(World& theWorld) : Feature(theWorld) {
  on(MessageType::PLAYER_GET_DROPITEM, &Bag::pickUp);
  // Single and batch use share useAt. Both leave isAutomatic false, so the potion cooldown applies
  // to them alike.
  on(MessageType::GOODS_USE, [this](Player& player, auto& request) { useAt(player, request.position, 1); });
  on(MessageType::GOODS_BATCH_USE, [this](Player& player, auto& request) { useAt(player, request.position, request.count); });
  on(MessageType::GOODS_MOVE, &Bag::move);
  on(MessageType::GOODS_FUSION, &Bag::wear);
  on(MessageType::GOODS_SELL, &Bag::sell);
  on(MessageType::ITEM_ARRANGE, &Bag::sort);
}

// The slot is passed in because it is the key in hero.items, and the client needs it as the
// position.
GoodsRecord describe(const Item& item, int slot) {
  return {.goodsId = item.id,
          .templateId = item.templateId,
          .isBind = item.isBound,
          .strengthLevel = item.strengthLevel,
          .count = item.count,
          .position = slot,
          .date = item.date,
          .validDate = item.validDate,
          .stage = item.stage,
          .strengthTimes = item.strengthTimes};
}

// Sends the present content of these slots, so change the map first. A slot without an item is
// sent as empty, which is how the client learns that a stack is gone. Features hear onBagChanged
// after each call, also after the one at login.
void Bag::sendSlots(Player& player, const std::vector<int>& slots, bool areGained) {
  ItemPlaceUpdate update;
  for (int slot : slots) {
    auto* item = findIn(player.hero.items, slot);
    ItemPlaceUpdate::Slot entry{slot, item != nullptr, areGained, {}};
    if (item) entry.goods = describe(*item, slot);
    update.slots.push_back(entry);
  }
  player.send(MessageType::ITEM_PLACE_UPDATE, update);
  world.callHook(&Feature::onBagChanged, player);
}

// Sends worn items and boxes as well as the bag, since it walks through the whole map.
void Bag::onLogin(Player& player) {
  std::vector<int> slots;
  for (auto& [slot, item] : player.hero.items) slots.push_back(slot);
  sendSlots(player, slots);
}

// Adds up bound and unbound stacks in the bag and the box slots. Worn items lie below
// FIRST_BAG_SLOT and do not count.
int Bag::count(const Hero& hero, int templateId) const {
  int count = 0;
  for (auto& [slot, item] : hero.items)
    if (slot >= FIRST_BAG_SLOT && item.templateId == templateId) count += item.count;
  return count;
}

// Calculates the slots that the goods would need without changing anything. With a stack size of
// 99 and a stack of 90 in the bag, a gift of 120 first fills up the 9 free places; the remaining
// 111 need two new slots.
bool Bag::hasRoomFor(const Hero& hero, const Goods& goods) const {
  // The map is ordered by slot, so the distance between the two bounds is the number of occupied
  // bag slots.
  int64_t freeBagSlots =
      hero.bagSize - std::distance(hero.items.lower_bound(FIRST_BAG_SLOT), hero.items.lower_bound(FIRST_BAG_SLOT + hero.bagSize));
  int64_t freeBoxSlots = BOX_SLOTS_END - FIRST_BOX_SLOT - std::distance(hero.items.lower_bound(FIRST_BOX_SLOT), hero.items.end());
  std::map<std::pair<int, bool>, int64_t> counts;  // by template id and isBound
  // Entries of the same kind are summed first, because they can share a stack. Checked one by one,
  // each would claim a slot of its own.
  for (auto& entry : goods) counts[{entry.goodsTemplateId, entry.isBind}] += entry.count;
  for (auto [kind, count] : counts) {
    auto* row = allTemplates::goodsTemplateList->getTemplate(kind.first);
    // Money and experience never occupy a slot, and an unknown template cannot be placed.
    if (!row || isMoney(kind.first) || kind.first == CategoryType::expItem) continue;
    int stackSize = std::max(1, row->maxCount);
    // The lower limit of 0 keeps a stack that is already over its maximum from adding to the need.
    for (auto& [slot, item] : hero.items)
      if (slot >= FIRST_BAG_SLOT && std::pair(item.templateId, item.isBound) == kind) count -= std::max(0, stackSize - item.count);
    if (count <= 0) continue;
    // A reference, so that the kinds draw on one common number of free slots. It may fall below
    // zero, which the last line takes as no room.
    auto& freeSlots = row->categoryId == CategoryType::BOX_TYPES ? freeBoxSlots : freeBagSlots;
    freeSlots -= divideUp(count, stackSize);
  }
  return freeBagSlots >= 0 && freeBoxSlots >= 0;
}

// If a new piece of equipment needs a higher hero level than the worn one, or is a gift that is already forged, forges it one step further
// than the worn piece.
static void forgeBeyondWorn(const Hero& hero, const GoodsTemplateInfo& goods, Item& piece) {
  auto* worn = findIn(hero.items, CategoryType::getEquipPlace(goods.categoryId));
  auto* wornRow = worn ? rowOf(*worn) : nullptr;
  bool isForgedGift = piece.strengthLevel > 0;
  // Nothing changes if no piece is worn in this place, or if the new piece is neither for a higher
  // level nor already forged.
  if (!wornRow || (goods.needLevel <= wornRow->needLevel && !isForgedGift)) return;
  bool isForLowerLevel = goods.needLevel < wornRow->needLevel;
  if (isForLowerLevel) piece.templateId = wornRow->templateId;  // otherwise the gift would be worse than the worn piece
  int maxLevel = allTemplates::strengthCostTemplateList->maxLevel();
  piece.stage = std::max(piece.stage, worn->stage);
  // With a worn piece at +5, a new one at +0 becomes +6, while a gift at +8 keeps its 8. At the
  // highest level the extra step is cut off. The stage only catches up with the worn piece and
  // does not pass it.
  piece.strengthLevel = std::max(piece.strengthLevel, std::min(worn->strengthLevel + 1, maxLevel));
}

// Makes an empty stack with a new id. The count stays 0 until addTo in placeItems fills it.
Item Bag::makeItem(const Hero& hero, const GoodsTemplateInfo& goods, const GoodsEntry& gift) {
  Item item{.id = world.store.newItemId(),
            .templateId = gift.goodsTemplateId,
            .count = 0,
            .isBound = gift.isBind,
            .strengthLevel = gift.strengthLevel,
            .stage = gift.stage};
  if (CategoryType::IsEquip(goods.categoryId)) forgeBeyondWorn(hero, goods, item);
  // These two fixed stages are set last, so they replace the one from the gift or from
  // forgeBeyondWorn.
  if (CategoryType::IsFiveEquip(goods.categoryId)) item.stage = goods.stageOfPiece();
  if (CategoryType::IsLingShi(goods.categoryId)) item.stage = 1;
  return item;
}

// Places as many items as there is room for, and subtracts them from the gift. Returns the changed slots.
std::vector<int> Bag::placeItems(Hero& hero, const GoodsTemplateInfo& goods, GoodsEntry& gift) {
  std::vector<int> changedSlots;
  auto addTo = [&](Item& item, int slot) {
    // Limited by what is left of the gift and by the free part of the stack. A full stack gives 0
    // or less and is not listed as changed.
    int addedCount = std::min(gift.count, std::max(1, goods.maxCount) - item.count);
    if (addedCount <= 0) return;
    item.count += addedCount;
    gift.count -= addedCount;
    changedSlots.push_back(slot);
  };
  bool isBox = goods.categoryId == CategoryType::BOX_TYPES;
  int firstSlot = isBox ? FIRST_BOX_SLOT : FIRST_BAG_SLOT;
  int slotsEnd = isBox ? BOX_SLOTS_END : FIRST_BAG_SLOT + hero.bagSize;
  // Existing stacks are filled before new slots are opened. With a stack size of 99, a gift of 120
  // and a stack of 90, this loop adds 9; the next one makes stacks of 99 and 12.
  for (auto& [slot, item] : hero.items) {
    bool isSameKind = item.templateId == gift.goodsTemplateId && item.isBound == gift.isBind;
    if (slot >= firstSlot && slot < slotsEnd && isSameKind) addTo(item, slot);
  }
  for (int slot = firstSlot; slot < slotsEnd && gift.count > 0; ++slot) {
    if (hero.items.contains(slot)) continue;
    // The loop condition guarantees that something is left to give and a stack holds at least one,
    // so the new stack never stays empty.
    hero.items[slot] = makeItem(hero, goods, gift);
    addTo(hero.items[slot], slot);
  }
  return changedSlots;
}

// Takes the gift by value, so the caller's entry keeps its count and the rest comes back as the
// result: 0 if everything fitted, the full count if the template is unknown.
int Bag::addAndReturnRest(Player& player, GoodsEntry gift) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(gift.goodsTemplateId);
  if (!goods || gift.count < 1) return gift.count;
  const int givenCount = gift.count;
  auto changedSlots = placeItems(player.hero, *goods, gift);
  if (changedSlots.empty()) return gift.count;
  // For items marked as gained, the client offers to use the whole stack. Potions are not marked, because they are meant for later.
  sendSlots(player, changedSlots, goods->categoryId != CategoryType::REDINSTANT);
  // Reads the template from the slot instead of the gift, because forgeBeyondWorn may have
  // exchanged it. The count is what was really placed, without the rest.
  player.send(MessageType::GOODS_GAIN_MSG, {player.hero.items.at(changedSlots.back()).templateId, givenCount - gift.count});
  return gift.count;
}

// Compares the total first, so it takes either the whole count or nothing. It then empties stacks
// from the lowest bag slot upwards, going on into the box slots, whether they are bound or not.
bool Bag::remove(Player& player, int templateId, int count) {
  if (this->count(player.hero, templateId) < count) return false;
  std::vector<int> changedSlots;
  auto& items = player.hero.items;
  for (auto item = items.lower_bound(FIRST_BAG_SLOT); item != items.end() && count > 0;) {
    if (item->second.templateId != templateId) {
      ++item;
      continue;
    }
    // Noted before the erase below, after which this entry can no longer be read.
    changedSlots.push_back(item->first);
    int removedCount = std::min(count, item->second.count);
    count -= removedCount;
    item->second.count -= removedCount;
    item = item->second.count == 0 ? items.erase(item) : std::next(item);
  }
  if (!changedSlots.empty()) sendSlots(player, changedSlots);
  return true;
}

// Drops copper, and one time in five also a potion or a piece of equipment better than the winner's. A boss always drops such equipment, or
// copper a second time if there is none.
void Bag::dropLoot(Zone& zone, const Monster& monster, const Player& winner) {
  constexpr int LEVELS_ABOVE = 3, LEVELS_BELOW = 17;  // of the equipment, compared to the monster's level
  TargetDropitemAdd message;
  GoodsEntry copper = copperFound(monster.level);
  addDrop(zone, monster, winner, copper, message);
  std::vector<int> usefulIds;
  for (auto& goods : allTemplates::goodsTemplateList->getTemplates()) {
    // For a monster of level 30 this admits goods that need level 14 to 33. isUsefulLoot then
    // removes those above the winner's own level.
    bool suitsLevel = goods.needLevel <= monster.level + LEVELS_ABOVE && goods.needLevel + LEVELS_BELOW > monster.level;
    if (suitsLevel && isUsefulLoot(goods, monster, winner)) usefulIds.push_back(goods.templateId);
  }
  bool isBoss = monster.row->isBoss;
  if (!usefulIds.empty() && (isBoss || world.randomInt(1, 5) == 1))
    addDrop(zone, monster, winner, {world.randomElement(usefulIds), 1}, message);
  else if (isBoss) addDrop(zone, monster, winner, copper, message);
  // addDrop only adds to the message, so viewers receive the drops of one monster together.
  world.sendToViewers(monster, MessageType::TARGET_DROPITEM_ADD, message);
}

void Bag::addDrop(Zone& zone, const Monster& monster, const Player& winner, const GoodsEntry& goods, TargetDropitemAdd& message) {
  // The counter belongs to the bag and not to the zone, so drops in different zones do not share
  // an id either.
  ++lastDropId_;
  int id = lastDropId_;
  MapPoint place = zone.ground->nearestFree(world.randomPointNear(monster.place, 50, 30));
  zone.drops[id] = {id, goods.goodsTemplateId, goods.count, winner.id, place, world.nowMs};
  message.drops.push_back(world.sight.describe(zone.drops[id]));
}

// Potions come from ordinary monsters only, and only while the winner holds fewer than 99 of that
// kind. Equipment has to be wearable by the winner and beat what they own.
bool Bag::isUsefulLoot(const GoodsTemplateInfo& goods, const Monster& monster, const Player& winner) const {
  constexpr int MAX_POTIONS = 99;  // of each kind; otherwise a night of auto-fight would bring thousands
  if (goods.needLevel > winner.level) return false;
  bool isPotion = contains(CategoryType::HP_DRUG_IDS, goods.templateId);
  if (isPotion) return !monster.row->isBoss && count(winner.hero, goods.templateId) < MAX_POTIONS;
  if (!CategoryType::IsEquip(goods.categoryId) || !canWear(winner.hero, goods)) return false;
  // Looks at the bag as well as at worn pieces. A hero who owns a piece for level 20 gets no other
  // of that category for level 20 or below, but one for level 30 still counts as useful.
  return std::ranges::none_of(winner.hero.items, [&](auto& item) {
    auto* owned = rowOf(item.second);
    return owned && owned->categoryId == goods.categoryId && owned->needLevel >= goods.needLevel;
  });
}

void Bag::stepMap(Zone& zone) {
  if (zone.isInstance) return;  // in a dungeon, drops stay until their owner picks them up or leaves
  for (auto entry = zone.drops.begin(); entry != zone.drops.end();) {
    auto& drop = entry->second;
    int64_t age = world.nowMs - drop.droppedAtMs;
    // Tested before the reservation, so a drop that is past both times is removed without first
    // being announced as free.
    if (age > DROP_LIFETIME_MS) {
      world.sendToViewers(zone, drop.place, MessageType::TARGET_DROPITEM_REMOVE, {{drop.id}});
      entry = zone.drops.erase(entry);
      continue;
    }
    // Setting the owner to 0 also makes this condition false from then on, so viewers are told
    // once.
    if (age > DROP_RESERVATION_MS && drop.ownerId) {
      drop.ownerId = 0;
      world.sendToViewers(zone, drop.place, MessageType::TARGET_DROPITEM_UPDATE, {drop.id, 0});
    }
    ++entry;
  }
}

void Bag::pickUp(Player& player, const PlayerGetDropitemRequest& request) {
  auto* zone = player.zone;
  if (!zone) return;
  auto found = zone->drops.find(request.dropId);
  if (found == zone->drops.end()) return;  // somebody else was quicker
  // A copy, because the drop's place and content are still needed after the erase.
  auto drop = found->second;
  if (drop.ownerId && drop.ownerId != player.id) return world.reportInvalidRequest(player, "takes what is another's");
  Goods goods{{drop.templateId, drop.count}};
  // Checked while the drop is still on the ground, so a player with a full bag leaves it there for
  // later.
  if (!hasRoomFor(player.hero, goods)) return world.refuse(player, "背包已满");
  zone->drops.erase(found);
  world.give(player, goods);
  world.sendToViewers(*zone, drop.place, MessageType::TARGET_DROPITEM_REMOVE, {{drop.id}});
}

// Takes only the drops reserved for this player; those of others stay in the zone. Room is not
// checked here, because World::give mails what does not fit.
void Bag::collectDrops(Zone& instance, Player& player) {
  Goods goods;
  std::erase_if(instance.drops, [&](auto& entry) {
    auto& drop = entry.second;
    if (drop.ownerId != player.id) return false;
    goods.push_back({drop.templateId, drop.count});
    world.sendToViewers(instance, drop.place, MessageType::TARGET_DROPITEM_REMOVE, {{drop.id}});
    return true;
  });
  world.give(player, goods);
}

UseResult Bag::useItem(Player& player, const GoodsTemplateInfo& goods, int count) {
  // The count is widened before the multiplication, so a large batch cannot overflow an int.
  if (goods.categoryId == CategoryType::REDINSTANT) world.fight.heal(player, int64_t{count} * goods.usedAmount());
  else if (goods.categoryId == CategoryType::copperType) world.give(player, times({copper(goods.usedAmount())}, count));
  else return UseResult::notMine;
  return UseResult::used;
}

// Asks the other server features before the bag, so that a feature can handle single items of a category that the bag handles too.
bool Bag::useImmediately(Player& player, const GoodsTemplateInfo& goods, int count) {
  for (auto& feature : world.features() | std::views::reverse) {
    // The first feature that answers anything but notMine decides, and the later ones are not
    // asked.
    auto result = feature->useItem(player, goods, count);
    if (result == UseResult::notMine) continue;
    // The refusal is silent because the feature gives its own reason, as BagItems does with a tip.
    if (result == UseResult::refused) world.refuseSilently(player);
    return result == UseResult::used;
  }
  world.refuse(player, "现在不能使用，请看物品说明");
  return false;
}

// When health is low, drinks the best potion in the bag that the player may use. Never buys one.
void Bag::drinkPotionIfWeak(Player& player) {
  // Half is rounded down: with 101 maximum health, the hero drinks at 50 but not yet at 51.
  if (!player.session || player.hp > player.powers.maxHP / 2 || world.nowMs < nextAutomaticPotionAtMs_[player]) return;
  const GoodsTemplateInfo* best = nullptr;
  int bestSlot = 0;
  for (auto& [slot, item] : player.hero.items) {
    auto* goods = slot < FIRST_BAG_SLOT ? nullptr : rowOf(item);
    if (!goods || goods->categoryId != CategoryType::REDINSTANT || goods->needLevel > player.level) continue;
    // A potion has to be strictly better to replace the choice, so of equal ones the lowest slot
    // is used.
    if (best && goods->usedAmount() <= best->usedAmount()) continue;
    best = goods;
    bestSlot = slot;
  }
  if (!best) return;
  // Automatic drinking has its own waiting time. useAt skips startPotionCooldown for it, so it
  // does not delay a potion that the player wants to take by hand.
  nextAutomaticPotionAtMs_[player] = world.nowMs + best->coolDown;
  useAt(player, bestSlot, 1, true);
  world.showTip(player, formatText("自动服用%s，还剩%s粒", best->name, count(player.hero, best->templateId)));
}

// With 350 of 1000 health and a potion that restores 300, the missing 650 need three. At full
// health the result is 0, which useAt refuses. The lower limit of 1 prevents a division by zero.
static int potionsNeeded(const Player& player, const GoodsTemplateInfo& potion) {
  return divideUp(player.powers.maxHP - player.hp, std::max(1, potion.usedAmount()));
}

// Returns the stack in this slot. If it has fewer than `count` items, refuses the request and returns nullptr. That happens when a
// player taps twice: the second request is sent before the first one is answered.
Item* Bag::requireStack(Player& player, int slot, int count) {
  // Only too high a count is refused here. A count below 1 passes, so callers that take one from
  // the client have to check it themselves.
  auto* item = findIn(player.hero.items, slot);
  if (item && count <= item->count) return item;
  world.refuseSilently(player);
  return nullptr;
}

// Runs through the checks, takes the items out, lets a feature apply the effect, and puts them
// back if it is refused. The client hears of the slot only after success.
void Bag::useAt(Player& player, int slot, int count, bool isAutomatic) {
  if (slot < FIRST_BAG_SLOT || count < 1) return world.reportInvalidRequest(player, "uses what is not in its bag");
  auto* stack = requireStack(player, slot, count);
  if (!stack) return;
  auto* goods = rowOf(*stack);
  if (!goods || player.level < goods->needLevel) return world.reportInvalidRequest(player, "uses what it may not use yet");
  if (!player.isAlive()) return world.refuseSilently(player);
  bool isPotion = goods->categoryId == CategoryType::REDINSTANT;
  // A batch shrinks to what the missing health needs, and the other potions stay in the stack.
  if (isPotion) count = std::min(count, potionsNeeded(player, *goods));
  if (count < 1) return world.refuse(player, "生命已满，无需服用");
  // The last check, because passing it starts the cooldown. A request refused further up costs the
  // player no waiting time.
  if (isPotion && !isAutomatic && !startPotionCooldown(player, *goods)) return;
  Item previousStack = *stack;  // the item is removed first, so that its slot is free for its contents
  stack->count -= count;
  if (stack->count <= 0) player.hero.items.erase(slot);
  if (!useImmediately(player, *goods, count)) {
    // Restores the stack with its old id and count, overwriting whatever is in the slot. A feature
    // that answers refused must therefore not have put anything there.
    player.hero.items[slot] = previousStack;
    return;
  }
  sendSlots(player, {slot});
  world.reportDeed(player, {Deed::itemUsed, count, goods->templateId});
}

bool Bag::startPotionCooldown(Player& player, const GoodsTemplateInfo& potion) {
  constexpr int64_t TOLERANCE_MS = 1000;  // requests may arrive closer together than the client sent them
  int64_t cooldownMs = nextPotionAtMs_[player] - world.nowMs;
  // With 900 ms left the potion is accepted; with 1500 ms it is refused and the player reads 2
  // seconds. The next cooldown counts from now, not from the end of the old one.
  if (cooldownMs > TOLERANCE_MS) {
    world.refuse(player, formatText("药力未散，%s秒后才能再服", divideUp(cooldownMs, 1000)));
    return false;
  }
  nextPotionAtMs_[player] = world.nowMs + potion.coolDown;
  return true;
}

// In the bag any item may lie in any slot up to the hero's bag size. A lower slot takes only
// equipment of its own category that the hero can wear.
bool Bag::canBeAt(const Player& player, const Item& item, int slot) {
  if (slot >= FIRST_BAG_SLOT) return slot < FIRST_BAG_SLOT + player.hero.bagSize;
  auto* goods = rowOf(item);
  return goods && CategoryType::getEquipPlace(goods->categoryId) == slot && canWear(player.hero, *goods);
}

void Bag::move(Player& player, const GoodsMoveRequest& request) {
  constexpr int NOWHERE = -1;  // the player throws the item away
  auto& items = player.hero.items;
  auto* item = findIn(items, request.from);
  if (!item) return world.refuseSilently(player);
  std::vector<int> changedSlots{request.from};
  if (request.to == NOWHERE) items.erase(request.from);
  else {
    auto* displaced = findIn(items, request.to);
    // In a swap both items must be allowed at their new places. Dragging a worn sword onto a
    // potion fails, because the potion cannot go to the sword's slot.
    bool canSwap = canBeAt(player, *item, request.to) && (!displaced || canBeAt(player, *displaced, request.from));
    if (!canSwap) return world.reportInvalidRequest(player, "puts something where it does not belong");
    // If the target is free, items[request.to] creates an empty item there. The swap moves that
    // one to the old slot, where the next line erases it.
    std::swap(*item, items[request.to]);
    if (!displaced) items.erase(request.from);
    changedSlots.push_back(request.to);
  }
  sendSlots(player, changedSlots);
  // Moves within the bag do not touch what the hero wears, so they need no refresh.
  if (std::ranges::any_of(changedSlots, [](int slot) { return slot < FIRST_BAG_SLOT; })) world.refreshHero(player);
}

// Puts on a piece of equipment. The old piece is destroyed, and its forge level passes to the new one. But an old piece that needs a higher
// level goes back into the bag.
void Bag::wear(Player& player, const GoodsFusionRequest& request) {
  int bagSlot = request.position;
  auto* item = requireStack(player, bagSlot, 1);
  if (!item) return;
  auto* goods = rowOf(*item);
  // Stays -1 for an item without a template and for one that is already worn, so both are refused
  // below.
  int wornSlot = goods && bagSlot >= FIRST_BAG_SLOT ? CategoryType::getEquipPlace(goods->categoryId) : -1;
  if (wornSlot < 0 || !canBeAt(player, *item, wornSlot)) return world.reportInvalidRequest(player, "wears what it cannot wear");
  auto* worn = findIn(player.hero.items, wornSlot);
  auto* wornRow = worn ? rowOf(*worn) : nullptr;
  if (wornRow && wornRow->needLevel <= goods->needLevel) {
    item->stage = std::max(item->stage, worn->stage);
    // The higher level wins: a worn +6 and a new +3 give +6. Unlike forgeBeyondWorn, this adds no
    // further step.
    item->strengthLevel = std::max(item->strengthLevel, worn->strengthLevel);
    // With the slot empty, the move below brings nothing back. If the old piece is left in place,
    // the same move swaps it into the bag slot.
    player.hero.items.erase(wornSlot);
    world.showTip(player, wornRow->name + "已融入" + goods->name);
  } else player.send(MessageType::GOODS_FUSION, GoodsAnswer{true});
  move(player, {bagSlot, wornSlot});
}

void Bag::sell(Player& player, const GoodsSellRequest& request) {
  auto* item = requireStack(player, request.position, request.count);
  if (!item) return;
  auto* goods = rowOf(*item);
  // requireStack has only excluded too high a count. Worn items, unsellable goods and counts below
  // 1 are stopped here, before the stack changes.
  if (!goods || !goods->canSell || request.position < FIRST_BAG_SLOT || request.count < 1)
    return world.reportInvalidRequest(player, "sells what it cannot sell");
  item->count -= request.count;
  if (item->count == 0) player.hero.items.erase(request.position);
  sendSlots(player, {request.position});
  auto price = times({copper(goods->sellPrice)}, request.count);
  player.send(MessageType::GOODS_SELL, {price[0].count, 0, goods->name});
  world.give(player, price);
}

// Merges neighbouring stacks of the same kind.
static void joinStacks(std::vector<Item>& items) {
  // Two stacks merge only if these five values agree, so pieces with another validity date or
  // forge level stay apart.
  auto kindOf = [](const Item& item) { return std::tie(item.templateId, item.isBound, item.validDate, item.stage, item.strengthLevel); };
  std::vector<Item> joined;
  for (Item item : items) {
    auto* goods = rowOf(item);
    if (goods && !joined.empty() && kindOf(joined.back()) == kindOf(item)) {
      // With a maximum of 99, three stacks of 60 become 99 and 81: the second gives 39 and keeps
      // 21, then the third adds its 60 to those. The lower limit of 0 leaves an overfull stack as
      // it is.
      int movedCount = std::clamp(goods->maxCount - joined.back().count, 0, item.count);
      joined.back().count += movedCount;
      item.count -= movedCount;
    }
    if (item.count > 0) joined.push_back(item);
  }
  items = joined;
}

// Takes the bag out of the map, orders and merges it, and puts it back from the first slot without
// gaps. Worn items and boxes stay where they are.
void Bag::sort(Player& player) {
  auto& items = player.hero.items;
  std::vector<Item> carried;
  std::vector<int> slots;
  for (auto item = items.lower_bound(FIRST_BAG_SLOT); item != items.end() && item->first < FIRST_BOX_SLOT; item = items.erase(item)) {
    carried.push_back(item->second);
    // The old slots are remembered so that those left empty are reported too.
    slots.push_back(item->first);
  }
  std::ranges::stable_sort(carried, {}, [](auto& item) { return std::pair(item.templateId, item.isBound); });
  joinStacks(carried);
  // Merging never yields more stacks than were taken out, so they fit into the bag again.
  for (size_t i = 0; i < carried.size(); ++i) {
    int slot = FIRST_BAG_SLOT + static_cast<int>(i);
    items[slot] = carried[i];
    if (!contains(slots, slot)) slots.push_back(slot);
  }
  sendSlots(player, slots);
}

}  // namespace sandbox
