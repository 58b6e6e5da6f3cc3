#include "sandbox/forge/gems.h"

#include "data/static/goods/gem_template.h"

namespace sandbox {

constexpr int GEM_PLACES = 10, GEM_SLOTS = 3;

Gems::Gems(World& theWorld) : Topic(theWorld) { on(MessageType::BAOSHI_UPGRADE, &Gems::upgrade); }

BaoshiList Gems::listOf(const Hero& hero) {
  BaoshiList list;
  for (auto& [place, slots] : places_.read(hero.id).gems) {
    auto& record = list.places.emplace_back(GemPlaceRecord{place, {}});
    for (auto& [slot, gem] : slots) record.slots.push_back({slot, gem.exp, gem.level});
  }
  return list;
}

void Gems::loggedIn(Player& player) { player.send(MessageType::BAOSHI_LIST, listOf(player.hero)); }

void Gems::upgrade(Player& player, const BaoshiUpgradeRequest& request) {
  if (request.place < 0 || request.place >= GEM_PLACES || request.index < 1 || request.index > GEM_SLOTS || request.times < 1)
    return world.complain(player, "raises a gem that there is not");
  Gem& gem = places_[player.id].gems[request.place][request.index];
  auto* next = allTemplates::baoshiTemplateList->getGem(request.place, gem.level + 1);
  auto* step = allTemplates::baoshiExpTemplateList->getTemplate(gem.level + 1);
  if (!next || !step) return world.refuse(player, "宝石已经满级");
  if (!world.pay(player, times({copper(step->needCopper), {next->needGoodsId, step->needGoodsCount}}, request.times))) return;
  gem.exp += request.times * BaoshiUpgradeRequest::STEP;
  if (gem.exp >= step->exp) ++gem.level;
  player.send(MessageType::BAOSHI_UPGRADE, GemPlaceRecord{request.place, {{request.index, gem.exp, gem.level}}});
  world.refresh(player);
}

void Gems::addPowers(const Hero& hero, Attributes& sum) {
  std::vector<int> levels(GEM_PLACES);
  for (auto& [place, slots] : places_.read(hero.id).gems)
    for (auto& [slot, gem] : slots) {
      if (auto* row = allTemplates::baoshiTemplateList->getGem(place, gem.level)) sum.add(row->propertys);
      levels.at(static_cast<size_t>(place)) += gem.level;
    }
  if (auto* bonus = allTemplates::baoshiAdditionTemplateList->getTemplate(std::ranges::min(levels) / GEM_SLOTS)) sum.add(bonus->propertys);
}

void Gems::equipForTrial(Player& player) {
  for (auto& gem : allTemplates::baoshiTemplateList->getTemplates())
    if (gem.level == 1) world.give(player, {{gem.needGoodsId, 500}});
}

template class Listed<Gems>;

}  // namespace sandbox
