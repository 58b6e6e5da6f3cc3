/*
 * Manages the items heroes wear and carry, and the goods that lie on the ground. Both kinds of
 * items share one map by place: places below FIRST are worn, and the SIZE places from FIRST on are
 * the bag. Requests from the client arrive through the handlers of the constructor, change this
 * map, and then report the touched places with tell(). Changes to worn places also need
 * growth.refresh(). Goods on the ground belong to their field: leave() puts them there, step()
 * ages them, and pickUp() turns them into items.
 */
#include "sandbox/bag.h"

#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/world.h"

namespace sandbox {

// Both are counted from the moment of the drop: 20 seconds for the winner alone, then another 40
// for everybody.
constexpr int64_t OWNED = 20000, LYING = 60000;  // ms

// The handlers capture this object, so it has to stay at its address as long as requests may come
// in.
Bag::Bag(World& world) : world_(world) {
  auto& on = world.requests;
  on.on<PlayerGetDropitemRequest>(MessageType::PLAYER_GET_DROPITEM,
                                  [this](Player& player, auto& request) { pickUp(player, request.dropId); });
  on.on<GoodsUseRequest>(MessageType::GOODS_USE, [this](Player& player, auto& request) { use(player, request.position, 1); });
  on.on<GoodsBatchUseRequest>(MessageType::GOODS_BATCH_USE,
                              [this](Player& player, auto& request) { use(player, request.position, request.count); });
  on.on<GoodsMoveRequest>(MessageType::GOODS_MOVE, [this](Player& player, auto& request) { move(player, request); });
  on.on<GoodsFusionRequest>(MessageType::GOODS_FUSION, [this](Player& player, auto& request) { wear(player, request.position); });
  on.on<GoodsSellRequest>(MessageType::GOODS_SELL, [this](Player& player, auto& request) { sell(player, request); });
  on.on(MessageType::ITEM_ARRANGE, [this](Player& player) { arrange(player); });
}

// Reads the current content of the places, so call it after the change. A place without an item is
// reported as not existing, which is how the client learns that it was emptied.
void Bag::tell(Player& player, const std::vector<int>& places, bool gained) {
  ItemPlaceUpdate update;
  for (int place : places) {
    auto item = player.hero.items.find(place);
    ItemPlaceUpdate::Place entry{place, item != player.hero.items.end(), gained, {}};
    if (entry.exists) {
      entry.goods.goodsId = item->second.id;
      entry.goods.templateId = item->second.templateId;
      entry.goods.isBind = item->second.bound;
      entry.goods.count = item->second.count;
      entry.goods.position = place;
    }
    update.places.push_back(entry);
  }
  player.send(MessageType::ITEM_PLACE_UPDATE, update);
}

void Bag::show(Player& player) {
  std::vector<int> places;
  for (auto& [place, item] : player.hero.items) places.push_back(place);
  tell(player, places);
}

// Worn items are not counted, so take() cannot promise an item that the hero is wearing.
int Bag::count(const Hero& hero, int templateId) const {
  int count = 0;
  for (auto& [place, item] : hero.items)
    if (place >= FIRST && item.templateId == templateId) count += item.count;
  return count;
}

// Copper, gold and experience go straight to the hero's growth and take no place. Other goods
// first fill up stacks, then empty places. With stacks of at most 20, giving 30 adds 5 to a stack
// of 15, then makes a stack of 20 and one of 5. The result is true only if nothing is left over.
bool Bag::give(Player& player, int templateId, int count, bool bound) {
  if (templateId == CategoryType::copperItem) return world_.growth.pay(player, 0, count), true;
  if (templateId == CategoryType::goldItem) return world_.growth.pay(player, count, 0), true;
  if (templateId == CategoryType::expItem) return world_.growth.gain(player, count), true;
  auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId);
  if (!goods || count < 1) return false;
  auto& items = player.hero.items;
  // A maxCount of 0 counts as 1. Otherwise the second loop would fill every empty place with a
  // stack of zero.
  int most = std::max(1, goods->maxCount), left = count;
  std::vector<int> changed;
  for (int place = FIRST; place < FIRST + SIZE && left > 0; ++place) {
    auto item = items.find(place);
    if (item == items.end()) continue;
    // Bound and unbound goods never share a stack, because the mark applies to the whole stack.
    if (item->second.templateId != templateId || item->second.bound != bound || item->second.count >= most) continue;
    int part = std::min(left, most - item->second.count);
    item->second.count += part;
    left -= part;
    changed.push_back(place);
  }
  for (int place = FIRST; place < FIRST + SIZE && left > 0; ++place) {
    if (items.contains(place)) continue;
    int part = std::min(left, most);
    items[place] = {world_.store.newItemId(), templateId, part, bound};
    left -= part;
    changed.push_back(place);
  }
  if (!changed.empty()) {
    tell(player, changed, true);
    // Names the amount that found room, which may be less than the amount asked for.
    player.send(MessageType::GOODS_GAIN_MSG, GoodsGainMsg{templateId, count - left});
  }
  world_.quests.owned(player);
  return left == 0;
}

bool Bag::take(Player& player, int templateId, int count) {
  // Checked before anything is touched, so the items are taken in full or not at all.
  if (this->count(player.hero, templateId) < count) return false;
  std::vector<int> changed;
  auto& items = player.hero.items;
  // Starts at the bag, so worn items are spared. Bound and unbound stacks are used alike, lowest
  // place first.
  for (auto item = items.lower_bound(FIRST); item != items.end() && count > 0;) {
    if (item->second.templateId != templateId) {
      ++item;
      continue;
    }
    changed.push_back(item->first);
    int part = std::min(count, item->second.count);
    count -= part;
    // An emptied stack leaves the map, and erase() supplies the next item. Using the old iterator
    // after that would be invalid.
    item = (item->second.count -= part) == 0 ? items.erase(item) : std::next(item);
  }
  if (!changed.empty()) tell(player, changed);
  return true;
}

// Copper always, and now and then something that suits the monster's level.
void Bag::leave(Field& field, const Monster& monster, const Player& winner) {
  TargetDropitemAdd update;
  auto drop = [&](int templateId, int count) {
    // One counter serves all fields, so an id is not reused when goods drop elsewhere.
    int id = ++lastDrop_;
    // The random point around the monster may not be usable ground, so the nearest point of the
    // field's ground is taken.
    MapPoint place = field.ground->nearest(world_.around(monster.place, 50, 30));
    field.drops[id] = {id, templateId, count, winner.id, place, world_.now};
    update.drops.push_back(world_.sight.describe(field.drops[id]));
  };
  // A monster of level 10 leaves 60 copper.
  drop(CategoryType::copperItem, 10 + 5 * monster.level);
  std::vector<int> fitting;
  // Collects equipment and healing goods of low quality from a window of levels: for a monster of
  // level 20, those that need level 11 to 23.
  for (auto& goods : allTemplates::goodsTemplateList->getTemplates())
    if ((CategoryType::IsEquip(goods.categoryId) || goods.categoryId == CategoryType::REDINSTANT) && goods.quality <= 2 &&
        goods.needLevel <= monster.level + 3 && goods.needLevel + 10 > monster.level)
      fitting.push_back(goods.templateId);
  // A boss leaves such an item whenever one fits. The test for an empty list must come first,
  // because the index below is drawn from 0 to size - 1.
  if (!fitting.empty() && (monster.row->isBoss || world_.chance(1, 3) == 1))
    drop(fitting[static_cast<size_t>(world_.chance(0, static_cast<int>(fitting.size()) - 1))], 1);
  world_.tell(monster, MessageType::TARGET_DROPITEM_ADD, update);
}

void Bag::step(Field& field) {
  for (auto entry = field.drops.begin(); entry != field.drops.end();) {
    auto& drop = entry->second;
    int64_t age = world_.now - drop.since;
    if (age > LYING) {
      world_.tell(field, drop.place, MessageType::TARGET_DROPITEM_REMOVE, TargetDropitemRemove{{drop.id}});
      // erase() returns the next entry, so this branch must skip the increment at the end of the
      // loop.
      entry = field.drops.erase(entry);
      continue;
    }
    // The exchange clears the owner and returns the previous one, so the players nearby are told
    // only once that the goods are free.
    if (age > OWNED && std::exchange(drop.owner, 0))
      world_.tell(field, drop.place, MessageType::TARGET_DROPITEM_UPDATE, TargetDropitemUpdate{drop.id, 0});
    ++entry;
  }
}

void Bag::pickUp(Player& player, int dropId) {
  auto* field = player.field;
  auto found = field ? field->drops.find(dropId) : std::map<int, Drop>::iterator{};
  if (!field || found == field->drops.end()) return;  // somebody else was quicker
  // A copy, because the place is still needed after the entry has been erased from the field.
  auto drop = found->second;
  // An owner of 0 means that anybody may take it.
  if (drop.owner && drop.owner != player.id) return world_.complain(player, "takes what is another's");
  if (!give(player, drop.templateId, drop.count)) return world_.tip(player, "背包已满");
  field->drops.erase(found);
  world_.tell(*field, drop.place, MessageType::TARGET_DROPITEM_REMOVE, TargetDropitemRemove{{dropId}});
}

void Bag::use(Player& player, int place, int count) {
  auto item = player.hero.items.find(place);
  auto* goods = item == player.hero.items.end() ? nullptr : allTemplates::goodsTemplateList->getTemplate(item->second.templateId);
  // The test of goods comes first: it is null for an empty place, and then the item must not be
  // read. Worn items cannot be used.
  if (!goods || place < FIRST || count < 1 || count > item->second.count) return world_.complain(player, "uses what it does not have");
  if (player.level < goods->needLevel || !player.alive()) return world_.complain(player, "uses what it may not use now");
  // Using 3 pieces with a property of 50 heals 150 at once. Goods of a kind not handled here
  // return before the count is reduced, so nothing is lost.
  if (goods->categoryId == CategoryType::REDINSTANT) world_.fight.heal(player, count * goods->property[0]);
  else if (goods->categoryId == CategoryType::copperType) world_.growth.pay(player, 0, count * goods->property[0]);
  else return world_.tip(player, "这里还用不上它");
  if ((item->second.count -= count) == 0) player.hero.items.erase(item);
  tell(player, {place});
}

void Bag::move(Player& player, const GoodsMoveRequest& request) {
  auto& items = player.hero.items;
  auto item = items.find(request.from);
  if (item == items.end()) return world_.complain(player, "moves what it does not have");
  // Tells whether an item may lie at a place. Any item fits in the bag, but a worn place needs the
  // matching category, the level and the career. Only the last digit of the hero's career counts:
  // 12 matches a needed career of 2.
  auto fits = [&](const Item& moved, int place) {
    if (place >= FIRST) return place < FIRST + SIZE;
    auto* goods = allTemplates::goodsTemplateList->getTemplate(moved.templateId);
    return goods && CategoryType::getEquipPlace(goods->categoryId) == place && player.level >= goods->needLevel &&
           (goods->needCareer == 0 || goods->needCareer == player.hero.career % 10);
  };
  // A target of -1 throws the item away.
  if (request.to == -1) items.erase(item);
  else {
    auto other = items.find(request.to);
    // An exchange is checked in both directions. Taking off a sword by moving it onto a carried
    // item works only if that item may be worn in the sword's place.
    if (!fits(item->second, request.to) || (other != items.end() && !fits(other->second, request.from)))
      return world_.complain(player, "puts something where it does not belong");
    // For a free target, the subscript creates an empty item with id 0. After the swap it lies at
    // the old place, and the next line removes it, so that the map holds no empty entries.
    std::swap(items[request.from], items[request.to]);
    if (items[request.from].id == 0) items.erase(request.from);
  }
  std::vector<int> changed{request.from};
  if (request.to != -1) changed.push_back(request.to);
  tell(player, changed);
  // Worn items count towards the hero's values, so moves within the bag need no refresh.
  if (request.from < FIRST || (request.to >= 0 && request.to < FIRST)) world_.growth.refresh(player);
}

// In the place of what is worn there.
void Bag::wear(Player& player, int place) {
  auto item = player.hero.items.find(place);
  auto* goods = item == player.hero.items.end() ? nullptr : allTemplates::goodsTemplateList->getTemplate(item->second.templateId);
  // Negative if there is no such item or its category has no place on the body.
  int worn = goods ? CategoryType::getEquipPlace(goods->categoryId) : -1;
  if (worn < 0) return world_.complain(player, "wears what cannot be worn");
  // Level and career are checked in move(), which also puts the item worn so far into the bag
  // place that becomes free.
  move(player, {place, worn});
}

void Bag::sell(Player& player, const GoodsSellRequest& request) {
  auto item = player.hero.items.find(request.position);
  auto* goods = item == player.hero.items.end() ? nullptr : allTemplates::goodsTemplateList->getTemplate(item->second.templateId);
  if (!goods || !goods->canSell || request.position < FIRST || request.count < 1 || request.count > item->second.count)
    return world_.complain(player, "sells what it cannot sell");
  // The template behind goods does not belong to the item, so the price can still be read after
  // the item is erased.
  if ((item->second.count -= request.count) == 0) player.hero.items.erase(item);
  tell(player, {request.position});
  // Selling 3 pieces at a price of 5 brings 15 copper.
  world_.growth.pay(player, 0, goods->sellPrice * request.count);
}

// Takes everything out of the bag, sorts it by template and puts it back without gaps from FIRST
// on. Stacks are not merged. Items at FIRST + 2 and FIRST + 5 move to FIRST and FIRST + 1, and all
// four places are reported, since the client has to clear the old ones.
void Bag::arrange(Player& player) {
  auto& items = player.hero.items;
  std::vector<Item> carried;
  std::vector<int> places;
  for (auto item = items.lower_bound(FIRST); item != items.end(); item = items.erase(item)) {
    carried.push_back(item->second);
    places.push_back(item->first);
  }
  // Being stable, the sort keeps stacks of the same template in their previous order.
  std::ranges::stable_sort(carried, {}, &Item::templateId);
  for (size_t i = 0; i < carried.size(); ++i) {
    int place = FIRST + static_cast<int>(i);
    items[place] = carried[i];
    if (std::ranges::find(places, place) == places.end()) places.push_back(place);
  }
  tell(player, places);
}

}  // namespace sandbox
