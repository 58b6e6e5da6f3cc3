// Strengthens and advances equipment that a hero wears.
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

class Smith : public Topic {
 public:
  explicit Smith(World& theWorld) : Topic(theWorld) {
    on(MessageType::GOODS_STRENGTH, &Smith::strengthen);
    on(MessageType::GOODS_UP_STAGE, &Smith::advance);
    on(MessageType::GOODS_QUERY, &Smith::showPiece);
  }

 private:
  static const GoodsTemplateInfo* rowOf(const Item& item) { return allTemplates::goodsTemplateList->getTemplate(item.templateId); }

  static Item* wornAt(Player& player, int place) {
    auto found = player.hero.items.find(place);
    if (place >= Bag::FIRST || found == player.hero.items.end()) return nullptr;
    auto* row = rowOf(found->second);
    return row && row->canStrengthen ? &found->second : nullptr;
  }

  // Missing stones are bought at the price of the forge's shop, if the player wants that.
  Goods priceOf(const Hero& hero, const StrengthCostTemplateInfo& cost, bool buysStones) {
    auto [forGold, forCopper] = allTemplates::shopTemplateList->getForgeShopItems(cost.stoneId);
    int missing = cost.stoneNum - static_cast<int>(world.owns(hero, cost.stoneId));
    if (!buysStones || missing <= 0 || (!forGold && !forCopper)) return {copper(cost.needCopper), {cost.stoneId, cost.stoneNum}};
    return {copper(cost.needCopper),
            {cost.stoneId, cost.stoneNum - missing},
            forCopper ? copper(forCopper->price * missing) : anyGold(forGold->price * missing)};
  }

  void strengthen(Player& player, const GoodsStrengthRequest& request) {
    Item* piece = wornAt(player, request.position);
    auto* cost = piece ? allTemplates::strengthCostTemplateList->getTemplate(piece->strengthLevel + 1) : nullptr;
    if (!cost) return world.refuse(player, "这件装备不能再强化");
    if (!world.pay(player, priceOf(player.hero, *cost, request.stonePlace == GoodsStrengthRequest::BUY_STONES))) return;
    bool success = piece->strengthTimes >= cost->totalCount || world.chance(1, 100) <= cost->rate;
    piece->strengthLevel += success ? 1 : 0;
    piece->strengthTimes = success ? 0 : piece->strengthTimes + 1;
    report(player, MessageType::GOODS_STRENGTH, request.position, success);
    constexpr int WORTH_A_WORD = 10;
    if (success && piece->strengthLevel >= WORTH_A_WORD)
      world.talk.report(player.hero, {.code = NoticeCode::furnaceStrength,
                                      .templateId = piece->templateId,
                                      .goodsId = piece->id,
                                      .value = piece->strengthLevel,
                                      .stage = piece->stage});
  }

  void advance(Player& player, const GoodsUpStageRequest& request) {
    Item* piece = wornAt(player, request.position);
    auto* next = piece ? allTemplates::furnaceAdvanceTemplateList->getTemplate(piece->stage + 1) : nullptr;
    auto material = next ? next->getNeedInfoByType(rowOf(*piece)->categoryId) : std::nullopt;
    if (!material || !next->allows(piece->stage, piece->strengthLevel)) {
      player.send(MessageType::GOODS_UP_STAGE, ForgeResult{});
      return world.refuse(player);
    }
    if (!world.pay(player, {copper(next->needCopper), *material})) return;
    ++piece->stage;
    report(player, MessageType::GOODS_UP_STAGE, request.position, true);
    world.talk.announce({.code = NoticeCode::furnaceAdvance,
                         .player = world.sight.link(player.hero),
                         .templateId = piece->templateId,
                         .goodsId = piece->id,
                         .stage = piece->stage});
  }

  // Shows an announced item when a player taps the link to it.
  void showPiece(Player& player, const GoodsQueryRequest& request) {
    if (auto* owner = world.hero(request.userId))
      for (auto& [place, item] : owner->items)
        if (item.id == request.goodsId)
          return player.send(MessageType::GOODS_QUERY, GoodsQuery{describe(item, place), gemLevels(*owner, place)});
    world.refuse(player, "这件物品已经不在了");
  }

  int gemLevels(const Hero& hero, int place) {
    int sum = 0;
    for (auto& gems : world.topic<Gems>().listOf(hero).places)
      for (auto& slot : gems.slots) sum += gems.place == place ? slot.level : 0;
    return sum;
  }

  void report(Player& player, int type, int place, bool success) {
    world.bag.tell(player, {place});
    if (success) world.refresh(player);
    player.send(type, ForgeResult{success, player.hero.items.at(place).id});
  }

  static void addGrowth(const Item& piece, Attributes& sum) {
    auto* row = rowOf(piece);
    if (!row) return;
    auto add = [&](const PropertyInfo& property, double counted) {
      sum.add(property.propertyId, allTemplates::furnaceAdvanceTemplateList->advanced(property.propertyValue, piece.stage) - counted);
    };
    // Growth::addPowers() has already added the item's own properties, so only what advancing adds to them is added here. The properties
    // from strengthening are added in full.
    for (auto& property : row->regularPropertyList) add(property, property.propertyValue);
    if (auto* strength = allTemplates::strengthPropertyTemplateList->getTemplate(row->categoryId, piece.strengthLevel))
      for (auto& property : strength->propertyAdd) add(property, 0);
  }

  void addPowers(const Hero& hero, Attributes& sum) override {
    constexpr size_t WHOLE_SET = 10;
    std::vector<int> levels;
    for (auto& [place, item] : hero.items) {
      if (place >= Bag::FIRST) break;
      addGrowth(item, sum);
      levels.push_back(item.strengthLevel);
    }
    if (levels.size() < WHOLE_SET) return;
    auto& bonuses = *allTemplates::equipStrengthTemplateList;
    if (auto* bonus = bonuses.getTemplate(bonuses.getStrengthLevel(std::ranges::min(levels)).reached)) sum.add(bonus->baseAttrs);
  }

  // Puts on an item from the bag, if its equipment slot is free. The client is not told, because it gets all items at the first login.
  static void putOn(Hero& hero, int templateId) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId);
    auto held = std::ranges::find(hero.items, templateId, [](auto& entry) { return entry.second.templateId; });
    if (goods && held != hero.items.end() && hero.items.try_emplace(CategoryType::getEquipPlace(goods->categoryId), held->second).second)
      hero.items.erase(held);
  }

  void equipForTrial(Player& player) override {
    constexpr int PLAIN_STONE = 101001, FINE_STONE = 103079, FIRE = 706011, IRON = 706012, TENTH_PIECE = 706031;
    world.give(player, {{PLAIN_STONE, 198}, {FINE_STONE, 99}, {FIRE, 60}, {IRON, 60}, {TENTH_PIECE, 1}});
    putOn(player.hero, TENTH_PIECE);
  }
};

template class Listed<Smith>;

}  // namespace sandbox
