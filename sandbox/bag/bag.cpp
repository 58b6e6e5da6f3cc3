#include "sandbox/bag/bag.h"

#include "data/static/goods/category_type.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/text.h"
#include "protocol/item_uses.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/server/store.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int64_t OWNED = 20000, LYING = 60000;  // ms until anybody may pick up a drop, and until it disappears

Bag::Bag(World& theWorld) : Topic(theWorld) {
  on<PlayerGetDropitemRequest>(MessageType::PLAYER_GET_DROPITEM, [this](Player& player, auto& request) { pickUp(player, request.dropId); });
  on<GoodsUseRequest>(MessageType::GOODS_USE, [this](Player& player, auto& request) { useAt(player, request.position, 1); });
  on<GoodsBatchUseRequest>(MessageType::GOODS_BATCH_USE,
                           [this](Player& player, auto& request) { useAt(player, request.position, request.count); });
  on<GoodsMoveRequest>(MessageType::GOODS_MOVE, [this](Player& player, auto& request) { move(player, request); });
  on<GoodsFusionRequest>(MessageType::GOODS_FUSION, [this](Player& player, auto& request) { wear(player, request.position); });
  on<GoodsSellRequest>(MessageType::GOODS_SELL, [this](Player& player, auto& request) { sell(player, request); });
  on(MessageType::ITEM_ARRANGE, [this](Player& player) { arrange(player); });
}

GoodsRecord describe(const Item& item, int place) {
  return {item.id, item.templateId, item.bound,     item.strengthLevel, item.count,
          place,   item.date,       item.validDate, item.stage,         item.strengthTimes};
}

void Bag::tell(Player& player, const std::vector<int>& places, bool gained) {
  ItemPlaceUpdate update;
  for (int place : places) {
    auto item = player.hero.items.find(place);
    ItemPlaceUpdate::Place entry{place, item != player.hero.items.end(), gained, {}};
    if (entry.exists) entry.goods = describe(item->second, place);
    update.places.push_back(entry);
  }
  player.send(MessageType::ITEM_PLACE_UPDATE, update);
  world.raise(&Topic::bagChanged, player);
}

void Bag::loggedIn(Player& player) {
  std::vector<int> places;
  for (auto& [place, item] : player.hero.items) places.push_back(place);
  tell(player, places);
}

int Bag::count(const Hero& hero, int templateId) const {
  int count = 0;
  for (auto& [place, item] : hero.items)
    if (place >= FIRST && item.templateId == templateId) count += item.count;
  return count;
}

bool Bag::holds(const Hero& hero, const Goods& goods) const {
  int64_t free = hero.bagSize - std::distance(hero.items.lower_bound(FIRST), hero.items.lower_bound(FIRST + hero.bagSize));
  int64_t freeForBoxes = BOXES_END - BOXES - std::distance(hero.items.lower_bound(BOXES), hero.items.end());
  std::map<std::pair<int, bool>, int64_t> wanted;
  for (auto& entry : goods) wanted[{entry.goodsTemplateId, entry.isBind}] += entry.count;
  for (auto [kind, count] : wanted) {
    auto* row = allTemplates::goodsTemplateList->getTemplate(kind.first);
    if (!row || isMoney(kind.first) || kind.first == CategoryType::expItem) continue;
    int most = std::max(1, row->maxCount);
    for (auto& [place, item] : hero.items)
      if (place >= FIRST && std::pair(item.templateId, item.bound) == kind) count -= std::max(0, most - item.count);
    if (count > 0) (row->categoryId == CategoryType::BOX_TYPES ? freeForBoxes : free) -= (count + most - 1) / most;
  }
  return free >= 0 && freeForBoxes >= 0;
}

// Forges a new piece of equipment one step further than the worn piece, if the new piece needs a higher hero level or is a gift that is
// already forged. A forged gift that needs a lower level than the worn piece also becomes the same kind of item as the worn piece.
static void forgeBeyondWorn(const Hero& hero, const GoodsTemplateInfo& goods, Item& piece) {
  auto worn = hero.items.find(CategoryType::getEquipPlace(goods.categoryId));
  auto* wornRow = worn == hero.items.end() ? nullptr : allTemplates::goodsTemplateList->getTemplate(worn->second.templateId);
  bool forgedGift = piece.strengthLevel > 0;
  if (!wornRow || (wornRow->needLevel >= goods.needLevel && !forgedGift)) return;
  if (wornRow->needLevel > goods.needLevel) piece.templateId = wornRow->templateId;
  int top = allTemplates::strengthCostTemplateList->maxLevel();
  piece.stage = std::max(piece.stage, worn->second.stage);
  piece.strengthLevel = std::max(piece.strengthLevel, std::min(worn->second.strengthLevel + 1, top));
}

int Bag::put(Player& player, const GoodsEntry& gift) {
  auto [templateId, count, bound] = std::tuple(gift.goodsTemplateId, gift.count, gift.isBind);
  auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId);
  if (!goods || count < 1) return count;
  auto& items = player.hero.items;
  int most = std::max(1, goods->maxCount), left = count;
  auto [first, end] =
      goods->categoryId == CategoryType::BOX_TYPES ? std::pair(BOXES, BOXES_END) : std::pair(FIRST, FIRST + player.hero.bagSize);
  std::vector<int> changed;
  for (int place = first; place < end && left > 0; ++place) {
    auto item = items.find(place);
    if (item == items.end()) continue;
    if (item->second.templateId != templateId || item->second.bound != bound || item->second.count >= most) continue;
    int part = std::min(left, most - item->second.count);
    item->second.count += part;
    left -= part;
    changed.push_back(place);
  }
  for (int place = first; place < end && left > 0; ++place) {
    if (items.contains(place)) continue;
    int part = std::min(left, most);
    items[place] = {world.store.newItemId(), templateId, part, bound, gift.strengthLevel, 0, gift.stage};
    if (CategoryType::IsEquip(goods->categoryId)) forgeBeyondWorn(player.hero, *goods, items[place]);
    if (CategoryType::IsFiveEquip(goods->categoryId)) items[place].stage = goods->property[2];
    if (CategoryType::IsLingShi(goods->categoryId)) items[place].stage = 1;
    left -= part;
    changed.push_back(place);
  }
  if (!changed.empty()) {
    // For items marked as gained, the client offers to use the whole stack. Potions are not marked, because they are meant for later.
    tell(player, changed, goods->categoryId != CategoryType::REDINSTANT);
    player.send(MessageType::GOODS_GAIN_MSG, GoodsGainMsg{items.at(changed.back()).templateId, count - left});
  }
  return left;
}

bool Bag::take(Player& player, int templateId, int count) {
  if (this->count(player.hero, templateId) < count) return false;
  std::vector<int> changed;
  auto& items = player.hero.items;
  for (auto item = items.lower_bound(FIRST); item != items.end() && count > 0;) {
    if (item->second.templateId != templateId) {
      ++item;
      continue;
    }
    changed.push_back(item->first);
    int part = std::min(count, item->second.count);
    count -= part;
    item = (item->second.count -= part) == 0 ? items.erase(item) : std::next(item);
  }
  if (!changed.empty()) tell(player, changed);
  return true;
}

// Drops copper, and one time in five also a potion or a piece of equipment better than the winner's. A boss always drops such equipment, or
// copper a second time if there is none.
void Bag::leave(Field& field, const Monster& monster, const Player& winner) {
  constexpr int ENOUGH_POTIONS = 99;  // of each kind; otherwise a night of auto-fight would bring thousands
  TargetDropitemAdd update;
  auto drop = [&](int templateId, int count) {
    int id = ++lastDrop_;
    MapPoint place = field.ground->nearest(world.around(monster.place, 50, 30));
    field.drops[id] = {id, templateId, count, winner.id, place, world.now};
    update.drops.push_back(world.sight.describe(field.drops[id]));
  };
  int copper = copperFound(monster.level).count;
  drop(CategoryType::copperItem, copper);
  auto useful = [&](const GoodsTemplateInfo& goods) {
    if (goods.needLevel > winner.level) return false;
    if (std::ranges::count(CategoryType::HP_DRUG_IDS, goods.templateId))
      return !monster.row->isBoss && count(winner.hero, goods.templateId) < ENOUGH_POTIONS;
    return CategoryType::IsEquip(goods.categoryId) && (goods.needCareer == 0 || goods.needCareer == winner.hero.career % 10) &&
           std::ranges::none_of(winner.hero.items, [&](auto& item) {
             auto* owned = allTemplates::goodsTemplateList->getTemplate(item.second.templateId);
             return owned && owned->categoryId == goods.categoryId && owned->needLevel >= goods.needLevel;
           });
  };
  std::vector<int> fitting;
  for (auto& goods : allTemplates::goodsTemplateList->getTemplates())
    if (goods.needLevel <= monster.level + 3 && goods.needLevel + 17 > monster.level && useful(goods)) fitting.push_back(goods.templateId);
  if (!fitting.empty() && (monster.row->isBoss || world.chance(1, 5) == 1)) drop(world.anyOf(fitting), 1);
  else if (monster.row->isBoss) drop(CategoryType::copperItem, copper);
  world.tell(monster, MessageType::TARGET_DROPITEM_ADD, update);
}

void Bag::stepField(Field& field) {
  if (field.instance) return;  // in a dungeon, drops stay until their owner picks them up or leaves
  for (auto entry = field.drops.begin(); entry != field.drops.end();) {
    auto& drop = entry->second;
    int64_t age = world.now - drop.since;
    if (age > LYING) {
      world.tell(field, drop.place, MessageType::TARGET_DROPITEM_REMOVE, TargetDropitemRemove{{drop.id}});
      entry = field.drops.erase(entry);
      continue;
    }
    if (age > OWNED && std::exchange(drop.owner, 0))
      world.tell(field, drop.place, MessageType::TARGET_DROPITEM_UPDATE, TargetDropitemUpdate{drop.id, 0});
    ++entry;
  }
}

void Bag::pickUp(Player& player, int dropId) {
  auto* field = player.field;
  auto found = field ? field->drops.find(dropId) : std::map<int, Drop>::iterator{};
  if (!field || found == field->drops.end()) return;  // somebody else was quicker
  auto drop = found->second;
  if (drop.owner && drop.owner != player.id) return world.complain(player, "takes what is another's");
  Goods goods{{drop.templateId, drop.count}};
  if (!holds(player.hero, goods)) return world.refuse(player, "背包已满");
  field->drops.erase(found);
  world.give(player, goods);
  world.tell(*field, drop.place, MessageType::TARGET_DROPITEM_REMOVE, TargetDropitemRemove{{dropId}});
}

void Bag::takeAlong(Field& instance, Player& player) {
  Goods goods;
  std::erase_if(instance.drops, [&](auto& entry) {
    auto& drop = entry.second;
    if (drop.owner != player.id) return false;
    goods.push_back({drop.templateId, drop.count});
    world.tell(instance, drop.place, MessageType::TARGET_DROPITEM_REMOVE, TargetDropitemRemove{{drop.id}});
    return true;
  });
  world.give(player, goods);
}

Use Bag::use(Player& player, const GoodsTemplateInfo& goods, int count) {
  if (goods.categoryId == CategoryType::REDINSTANT) world.fight.heal(player, int64_t{count} * goods.property[0]);
  else if (goods.categoryId == CategoryType::copperType) world.give(player, times({copper(goods.property[0])}, count));
  else return Use::notMine;
  return Use::used;
}

// Asks the other server features before the bag, so that a feature can handle single items of a category that the bag handles too.
bool Bag::useUnheld(Player& player, const GoodsTemplateInfo& goods, int count) {
  auto outcome = Use::notMine;
  for (size_t i = world.topics().size(); i > 0 && outcome == Use::notMine; --i) outcome = world.topics()[i - 1]->use(player, goods, count);
  if (outcome != Use::used) world.refuse(player, outcome == Use::notMine ? "现在不能使用，请看物品说明" : "");
  return outcome == Use::used;
}

// When health is low, drinks the best potion in the bag that the player may use. Never buys one.
void Bag::drinkInNeed(Player& player) {
  if (!player.session || player.hp > player.powers.maxHP / 2 || world.now < drinksAgainAt_[player]) return;
  const GoodsTemplateInfo* best = nullptr;
  int where = 0;
  for (auto& [place, item] : player.hero.items) {
    auto* goods = place < FIRST ? nullptr : allTemplates::goodsTemplateList->getTemplate(item.templateId);
    if (!goods || goods->categoryId != CategoryType::REDINSTANT || goods->needLevel > player.level) continue;
    if (!best || goods->property[0] > best->property[0]) best = goods, where = place;
  }
  if (!best) return;
  drinksAgainAt_[player] = world.now + best->coolDown;
  useAt(player, where, 1, true);
  world.tip(player, filled("自动服用%s，还剩%s粒", best->name, count(player.hero, best->templateId)));
}

static int potionsNeeded(const Player& player, const GoodsTemplateInfo& potion) {
  int missing = player.powers.maxHP - player.hp, each = std::max(1, potion.property[0]);
  return (missing + each - 1) / each;
}

// Returns the stack at this position. If it has fewer than `count` items, refuses the request and returns nullptr. That happens when a
// player taps twice: the second request is sent before the first one is answered.
Item* Bag::stackAt(Player& player, int place, int count) {
  auto item = player.hero.items.find(place);
  if (item != player.hero.items.end() && count <= item->second.count) return &item->second;
  return world.refuse(player), nullptr;
}

void Bag::useAt(Player& player, int place, int count, bool byItself) {
  if (place < FIRST || count < 1) return world.complain(player, "uses what is not in its bag");
  auto* stack = stackAt(player, place, count);
  if (!stack) return;
  auto* goods = allTemplates::goodsTemplateList->getTemplate(stack->templateId);
  if (!goods || player.level < goods->needLevel) return world.complain(player, "uses what it may not use yet");
  if (!player.alive()) return world.refuse(player);
  bool potion = goods->categoryId == CategoryType::REDINSTANT;
  if (potion) count = std::min(count, potionsNeeded(player, *goods));
  if (count < 1) return world.refuse(player, "生命已满，无需服用");
  if (potion && !byItself) {
    constexpr int64_t LATE = 1000;  // ms of tolerance, because requests may arrive closer together than the client sent them
    int64_t pause = tapsPotionAt_[player] - world.now;
    if (pause > LATE) return world.refuse(player, filled("药力未散，%s秒后才能再服", (pause + 999) / 1000));
    tapsPotionAt_[player] = world.now + goods->coolDown;
  }
  Item before = *stack;  // the item is removed first, so that its position is free for its contents
  if ((stack->count -= count) <= 0) player.hero.items.erase(place);
  if (!useUnheld(player, *goods, count)) {
    player.hero.items[place] = before;
    return;
  }
  tell(player, {place});
  world.did(player, {Deed::itemUsed, count, goods->templateId});
}

bool Bag::fits(const Player& player, const Item& item, int place) {
  if (place >= FIRST) return place < FIRST + player.hero.bagSize;
  auto* goods = allTemplates::goodsTemplateList->getTemplate(item.templateId);
  return goods && CategoryType::getEquipPlace(goods->categoryId) == place && player.level >= goods->needLevel &&
         (goods->needCareer == 0 || goods->needCareer == player.hero.career % 10);
}

void Bag::move(Player& player, const GoodsMoveRequest& request) {
  auto& items = player.hero.items;
  auto item = items.find(request.from);
  if (item == items.end()) return world.refuse(player);
  if (request.to == -1) items.erase(item);
  else {
    auto other = items.find(request.to);
    if (!fits(player, item->second, request.to) || (other != items.end() && !fits(player, other->second, request.from)))
      return world.complain(player, "puts something where it does not belong");
    std::swap(items[request.from], items[request.to]);
    if (items[request.from].id == 0) items.erase(request.from);
  }
  std::vector<int> changed{request.from};
  if (request.to != -1) changed.push_back(request.to);
  tell(player, changed);
  if (request.from < FIRST || (request.to >= 0 && request.to < FIRST)) world.refresh(player);
}

// Puts on a piece of equipment. The old piece is destroyed, and its forge level passes to the new one. But an old piece that needs a higher
// level goes back into the bag.
void Bag::wear(Player& player, int place) {
  auto* item = stackAt(player, place, 1);
  if (!item) return;
  auto* goods = allTemplates::goodsTemplateList->getTemplate(item->templateId);
  int to = goods && place >= FIRST ? CategoryType::getEquipPlace(goods->categoryId) : -1;
  if (to < 0 || !fits(player, *item, to)) return world.complain(player, "wears what it cannot wear");
  auto worn = player.hero.items.find(to);
  auto* wornRow = worn == player.hero.items.end() ? nullptr : allTemplates::goodsTemplateList->getTemplate(worn->second.templateId);
  if (wornRow && wornRow->needLevel <= goods->needLevel) {
    item->stage = std::max(item->stage, worn->second.stage);
    item->strengthLevel = std::max(item->strengthLevel, worn->second.strengthLevel);
    player.hero.items.erase(worn);
    world.tip(player, wornRow->name + "已融入" + goods->name);
  } else player.send(MessageType::GOODS_FUSION, GoodsAnswer{true});
  move(player, {place, to});
}

void Bag::sell(Player& player, const GoodsSellRequest& request) {
  auto* item = stackAt(player, request.position, request.count);
  if (!item) return;
  auto* goods = allTemplates::goodsTemplateList->getTemplate(item->templateId);
  if (!goods || !goods->canSell || request.position < FIRST || request.count < 1)
    return world.complain(player, "sells what it cannot sell");
  if ((item->count -= request.count) == 0) player.hero.items.erase(request.position);
  tell(player, {request.position});
  auto price = times({copper(goods->sellPrice)}, request.count);
  player.send(MessageType::GOODS_SELL, GoodsSell{price[0].count, 0, goods->name});
  world.give(player, price);
}

// Merges neighbouring stacks of the same kind.
static void joinStacks(std::vector<Item>& items) {
  auto kindOf = [](const Item& item) { return std::tie(item.templateId, item.bound, item.validDate, item.stage, item.strengthLevel); };
  std::vector<Item> joined;
  for (Item item : items) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(item.templateId);
    if (goods && !joined.empty() && kindOf(joined.back()) == kindOf(item)) {
      int part = std::clamp(goods->maxCount - joined.back().count, 0, item.count);
      joined.back().count += part;
      item.count -= part;
    }
    if (item.count > 0) joined.push_back(item);
  }
  items = joined;
}

void Bag::arrange(Player& player) {
  auto& items = player.hero.items;
  std::vector<Item> carried;
  std::vector<int> places;
  for (auto item = items.lower_bound(FIRST); item != items.end() && item->first < BOXES; item = items.erase(item)) {
    carried.push_back(item->second);
    places.push_back(item->first);
  }
  std::ranges::stable_sort(carried, {}, [](auto& item) { return std::pair(item.templateId, item.bound); });
  joinStacks(carried);
  for (size_t i = 0; i < carried.size(); ++i) {
    int place = FIRST + static_cast<int>(i);
    items[place] = carried[i];
    if (std::ranges::find(places, place) == places.end()) places.push_back(place);
  }
  tell(player, places);
}

}  // namespace sandbox
