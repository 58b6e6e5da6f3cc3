/*
 * Lets a hero turn treasure pieces into treasure levels and adds the stats of those levels to the
 * hero. The levels are stored per hero and treasure id, and advance() is the one place here that
 * raises them; it then refreshes the hero, so that addAttributes() can count the new level.
 * onLogin() sends all stored levels, while advance() sends just the changed one.
 */
#include "sandbox/treasures/magic_treasures.h"

#include "data/static/goods/fabao_template.h"
#include "data/static/hero/new_module_level_config.h"

namespace sandbox {

MagicTreasures::MagicTreasures(World& theWorld) : Feature(theWorld) { on(MessageType::FABAO_ADVANCE, &MagicTreasures::advance); }

int MagicTreasures::levelsOf(const Hero& hero) {
  if (hero.isBot()) return std::max(0, hero.level - NewModuleLevelConfig::fabaoLevel);
  int sum = 0;
  for (auto [id, level] : treasures_.read(hero.id).levels) sum += level;
  return sum;
}

void MagicTreasures::advance(Player& player, const FabaoAdvanceRequest& request) {
  auto* treasure = allTemplates::fabaoTemplateList->getTemplate(request.id);
  if (!treasure || request.count < FabaoTemplateInfo::PIECES_PER_LEVEL)
    return world.reportInvalidRequest(player, "raises a treasure with nothing");
  int& level = treasures_[player.id].levels[request.id];
  // Whole levels only, and none beyond MAX_LEVEL: at five pieces per level, a request with 13
  // pieces makes two steps, costs ten and leaves three.
  int steps = std::min(request.count / FabaoTemplateInfo::PIECES_PER_LEVEL, FabaoTemplateInfo::MAX_LEVEL - level);
  if (steps == 0) return world.refuse(player, "法宝已经满级");
  // Payment comes before the change, so a hero who cannot pay keeps the old level.
  if (!world.pay(player, {{treasure->needItemId, steps * FabaoTemplateInfo::PIECES_PER_LEVEL}})) return;
  level += steps;
  player.send(MessageType::FABAO_INFO, {{{request.id, level}}});
  world.refreshHero(player);
}

void MagicTreasures::onLogin(Player& player) {
  FabaoList list;
  for (auto [id, level] : treasures_.read(player.id).levels) list.treasures.push_back({id, level});
  player.send(MessageType::FABAO_INFO, list);
}

void MagicTreasures::addAttributes(const Hero& hero, Attributes& sum) {
  for (auto [id, level] : treasures_.read(hero.id).levels)
    if (auto* treasure = allTemplates::fabaoTemplateList->getTemplate(id)) sum.add(treasure->propertys, level);
}

void MagicTreasures::equipForTrial(Player& player) {
  for (auto& treasure : allTemplates::fabaoTemplateList->getTemplates()) world.give(player, {{treasure.needItemId, 13}});
}

void Features::addMagicTreasures(World& world) { world.feature<MagicTreasures>(); }

}  // namespace sandbox
