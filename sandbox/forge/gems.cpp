/*
 * Keeps the level and experience of the gems in each hero's equipment slots, sells upgrades for
 * copper and goods, and turns the levels into attributes. The client gets the whole list at login
 * and afterwards just the gem that an upgrade changed.
 */
#include "sandbox/forge/gems.h"

#include "data/model/goods/baoshi_info.h"
#include "data/static/goods/gem_template.h"

namespace sandbox {

constexpr int EQUIPMENT_SLOT_COUNT = BaoshiInfo::EQUIPMENT_SLOT_COUNT;

Gems::Gems(World& theWorld) : Feature(theWorld) { on(MessageType::BAOSHI_UPGRADE, &Gems::upgrade); }

BaoshiList Gems::describe(const Hero& hero) {
  BaoshiList list;
  for (auto& [equipmentSlot, gems] : gems_.read(hero.id).gems) {
    auto& record = list.equipment.emplace_back(SlotGems{equipmentSlot, {}});
    for (auto& [gemNumber, gem] : gems) record.gems.push_back({gemNumber, gem.exp, gem.level});
  }
  return list;
}

void Gems::onLogin(Player& player) { player.send(MessageType::BAOSHI_LIST, describe(player.hero)); }

void Gems::upgrade(Player& player, const BaoshiUpgradeRequest& request) {
  // Must come before the lookup below, which creates missing entries: addAttributes() uses the
  // stored slot as an index, and the price is multiplied by `times`.
  if (request.equipmentSlot < 0 || request.equipmentSlot >= EQUIPMENT_SLOT_COUNT || request.gemNumber < 1 ||
      request.gemNumber > SlotGems::GEM_COUNT || request.times < 1)
    return world.reportInvalidRequest(player, "raises a gem that does not exist");
  Gem& gem = gems_[player.id].gems[request.equipmentSlot][request.gemNumber];
  auto* next = allTemplates::baoshiTemplateList->getGem(request.equipmentSlot, gem.level + 1);
  auto* step = allTemplates::baoshiExpTemplateList->getTemplate(gem.level + 1);
  if (!next || !step) return world.refuse(player, "宝石已经满级");
  // The price of all steps is taken at once or the gem stays as it is: 5 times a step of 2 goods
  // costs 10.
  if (!world.pay(player, times({copper(step->needCopper), {next->needGoodsId, step->needGoodsCount}}, request.times))) return;
  gem.exp += request.times * BaoshiUpgradeRequest::EXP_PER_STEP;
  // Experience is not reset, and one request raises the gem by one level at most. With a threshold
  // of 100, a gem going from 90 to 110 rises and keeps 110.
  if (gem.exp >= step->exp) ++gem.level;
  player.send(MessageType::BAOSHI_UPGRADE, {request.equipmentSlot, {{request.gemNumber, gem.exp, gem.level}}});
  world.refreshHero(player);
}

void Gems::addAttributes(const Hero& hero, Attributes& sum) {
  std::vector<int> levels(EQUIPMENT_SLOT_COUNT);
  for (auto& [equipmentSlot, gems] : gems_.read(hero.id).gems)
    for (auto& [gemNumber, gem] : gems) {
      if (auto* row = allTemplates::baoshiTemplateList->getGem(equipmentSlot, gem.level)) sum.add(row->propertys);
      levels.at(equipmentSlot) += gem.level;
    }
  // The weakest slot decides, and one without gems counts as 0. With three gems per slot, levels
  // 4, 4 and 3 there make 11 / 3, so the bonus of level 3 applies.
  if (auto* bonus = allTemplates::baoshiAdditionTemplateList->getTemplate(std::ranges::min(levels) / SlotGems::GEM_COUNT))
    sum.add(bonus->propertys);
}

void Gems::equipForTrial(Player& player) {
  for (auto& gem : allTemplates::baoshiTemplateList->getTemplates())
    if (gem.level == 1) world.give(player, {{gem.needGoodsId, 500}});
}

void Features::addGems(World& world) { world.feature<Gems>(); }

}  // namespace sandbox
