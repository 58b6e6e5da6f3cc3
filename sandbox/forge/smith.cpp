// Strengthens and advances equipment that a hero wears.
#include "data/model/goods/equip_strength_info.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "protocol/forge.h"
#include "protocol/items.h"
#include "sandbox/bag/bag.h"
#include "sandbox/chat/talk.h"
#include "sandbox/forge/gems.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

// Handles requests to strengthen a worn piece, to advance it to its next stage and to show an
// announced piece, and adds what both upgrades give to the hero's attributes. Both upgrades take
// the same path: find the piece, look up the table row for its next level or stage, take the
// payment, change the piece, then let sendResult() tell the client. Level, failed attempts and
// stage are kept in the item itself, so the class has no state of its own.
class Smith : public Feature {
 public:
  explicit Smith(World& theWorld) : Feature(theWorld) {
    on(MessageType::GOODS_STRENGTH, &Smith::strengthen);
    on(MessageType::GOODS_UP_STAGE, &Smith::advance);
    on(MessageType::GOODS_QUERY, &Smith::sendAnnouncedPiece);
  }

 private:
  // The result is null for a bag slot, an empty slot and an item whose row is absent or forbids
  // strengthening, so one check is enough for the callers. A piece that is returned has a row,
  // which advance() relies on.
  static Item* findWornPiece(Player& player, int slot) {
    auto* piece = slot < Bag::FIRST_BAG_SLOT ? findIn(player.hero.items, slot) : nullptr;
    auto* row = piece ? rowOf(*piece) : nullptr;
    return row && row->canStrengthen ? piece : nullptr;
  }

  // Missing stones are bought at the price of the forge's shop, if the player wants that.
  Goods strengthenPrice(const Hero& hero, const StrengthCostTemplateInfo& cost, bool buysStones) {
    auto [forGold, forCopper] = allTemplates::shopTemplateList->getForgeShopItems(cost.stoneId);
    // Negative if the hero owns more than needed. With 5 stones needed and 3 owned, 2 are missing,
    // and the price becomes 3 stones plus twice the shop's price for one.
    int missing = cost.stoneNum - static_cast<int>(world.countOwned(hero, cost.stoneId));
    if (!buysStones || missing <= 0 || (!forGold && !forCopper)) return {copper(cost.needCopper), {cost.stoneId, cost.stoneNum}};
    return {copper(cost.needCopper),
            {cost.stoneId, cost.stoneNum - missing},
            forCopper ? copper(forCopper->price * missing) : anyGold(forGold->price * missing)};
  }

  void strengthen(Player& player, const GoodsStrengthRequest& request) {
    Item* piece = findWornPiece(player, request.position);
    auto* cost = piece ? allTemplates::strengthCostTemplateList->getTemplate(piece->strengthLevel + 1) : nullptr;
    if (!cost) return world.refuse(player, "这件装备不能再强化");
    if (!world.pay(player, strengthenPrice(player.hero, *cost, request.stonePosition == GoodsStrengthRequest::BUY_STONES))) return;
    // `strengthTimes` counts the failures since the last success. With a `totalCount` of 5, the
    // attempt after five failures succeeds without a roll. Before that, a rate of 30 accepts rolls
    // up to 30.
    bool isSuccessful = piece->strengthTimes >= cost->totalCount || world.randomInt(1, 100) <= cost->rate;
    piece->strengthLevel += isSuccessful ? 1 : 0;
    piece->strengthTimes = isSuccessful ? 0 : piece->strengthTimes + 1;
    sendResult(player, MessageType::GOODS_STRENGTH, request.position, isSuccessful);
    constexpr int MIN_ANNOUNCED_LEVEL = 10;
    if (isSuccessful && piece->strengthLevel >= MIN_ANNOUNCED_LEVEL)
      world.talk.announceLater(player.hero, {.code = NoticeCode::furnaceStrength,
                                             .templateId = piece->templateId,
                                             .goodsId = piece->id,
                                             .value = piece->strengthLevel,
                                             .stage = piece->stage});
  }

  void advance(Player& player, const GoodsUpStageRequest& request) {
    Item* piece = findWornPiece(player, request.position);
    auto* next = piece ? allTemplates::furnaceAdvanceTemplateList->getTemplate(piece->stage + 1) : nullptr;
    auto material = next ? next->getNeedInfoByType(rowOf(*piece)->categoryId) : std::nullopt;
    // An empty `material` also covers a missing piece and a missing next stage, so it must be
    // tested before `next` is used.
    if (!material || !next->canAdvance(piece->stage, piece->strengthLevel)) {
      player.send(MessageType::GOODS_UP_STAGE, ForgeResult{});
      return world.refuseSilently(player);
    }
    if (!world.pay(player, {copper(next->needCopper), *material})) return;
    ++piece->stage;
    sendResult(player, MessageType::GOODS_UP_STAGE, request.position, true);
    world.talk.announce({.code = NoticeCode::furnaceAdvance,
                         .player = world.sight.link(player.hero),
                         .templateId = piece->templateId,
                         .goodsId = piece->id,
                         .stage = piece->stage});
  }

  // Shows an announced item when a player taps the link to it.
  void sendAnnouncedPiece(Player& player, const GoodsQueryRequest& request) {
    if (auto* owner = world.hero(request.userId))
      for (auto& [slot, item] : owner->items)
        if (item.id == request.goodsId) return player.send(MessageType::GOODS_QUERY, {describe(item, slot), gemLevels(*owner, slot)});
    world.refuse(player, "这件物品已经不在了");
  }

  int gemLevels(const Hero& hero, int equipmentSlot) {
    int sum = 0;
    for (auto& slot : world.feature<Gems>().describe(hero).equipment)
      if (slot.equipmentSlot == equipmentSlot)
        for (auto& gem : slot.gems) sum += gem.level;
    return sum;
  }

  // The callers change the piece first, because the slot and the refreshed attributes are taken
  // from it. A failed attempt changes no attributes, but its slot is still sent, since the count
  // of failures has changed. The slot must hold an item, or at() throws.
  void sendResult(Player& player, ServerMessage<ForgeResult> type, int slot, bool isSuccessful) {
    world.bag.sendSlots(player, {slot});
    if (isSuccessful) world.refreshHero(player);
    player.send(type, {isSuccessful, player.hero.items.at(slot).id});
  }

  static void addGrowth(const Item& piece, Attributes& sum) {
    auto* row = rowOf(piece);
    if (!row) return;
    // If the stage raises 100 to 120, an own property of 100 adds the 20 that are still missing,
    // and a strengthening property of 100 adds all 120.
    auto add = [&](const PropertyInfo& property, double alreadyAdded) {
      sum.add(property.propertyId,
              allTemplates::furnaceAdvanceTemplateList->raisedByStage(property.propertyValue, piece.stage) - alreadyAdded);
    };
    // Growth::addAttributes() has already added the item's own properties, so only what advancing adds to them is added here. The
    // properties from strengthening are added in full.
    for (auto& property : row->regularPropertyList) add(property, property.propertyValue);
    if (auto* strength = allTemplates::strengthPropertyTemplateList->getTemplate(row->categoryId, piece.strengthLevel))
      for (auto& property : strength->propertyAdd) add(property, 0);
  }

  void addAttributes(const Hero& hero, Attributes& sum) override {
    std::vector<int> levels;
    for (auto& [slot, item] : hero.items) {
      // This relies on the items being ordered by slot, with the worn ones first.
      if (slot >= Bag::FIRST_BAG_SLOT) break;
      addGrowth(item, sum);
      levels.push_back(item.strengthLevel);
    }
    // A hero who wears fewer pieces than a set has gets no set bonus.
    if (levels.size() < EquipStrengthInfo::SET_SIZE) return;
    auto& bonuses = *allTemplates::equipStrengthTemplateList;
    // The weakest piece decides: levels 12, 10 and 7 count as 7.
    if (auto* bonus = bonuses.getTemplate(bonuses.getStrengthLevel(std::ranges::min(levels)).reached)) sum.add(bonus->baseAttrs);
  }

  // Puts on an item from the bag, if its equipment slot is free. The client is not told, because it gets all items at the first login.
  static void wearFromBag(Hero& hero, int templateId) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId);
    auto item = std::ranges::find(hero.items, templateId, [](auto& entry) { return entry.second.templateId; });
    if (!goods || item == hero.items.end()) return;
    // try_emplace() leaves an occupied slot as it is, so a worn piece is not overwritten. The bag
    // entry is erased only after its copy is in the slot.
    bool isWorn = hero.items.try_emplace(CategoryType::getEquipPlace(goods->categoryId), item->second).second;
    if (isWorn) hero.items.erase(item);
  }

  void equipForTrial(Player& player) override {
    constexpr int FINE_STONE_ID = 103079, FIRE_ID = 706011, IRON_ID = 706012, TENTH_PIECE_ID = 706031;
    // The piece must be among the hero's items before wearFromBag() looks for it.
    world.give(player, {{STRENGTH_STONE_ID, 198}, {FINE_STONE_ID, 99}, {FIRE_ID, 60}, {IRON_ID, 60}, {TENTH_PIECE_ID, 1}});
    wearFromBag(player.hero, TENTH_PIECE_ID);
  }
};

void Features::addSmith(World& world) { world.feature<Smith>(); }

}  // namespace sandbox
