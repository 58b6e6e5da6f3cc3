/*
 * Sells attempts at the next vein point for gold and turns the points reached into stats.
 * tryNextPoint() takes the payment, adds luck and may raise the level, then sendProgress() reports
 * the result, whether or not the attempt succeeded. Level and luck carry over from day to day,
 * while attempts are counted per day.
 */
#include "sandbox/veins/veins.h"

#include "data/model/hero/ling_mai_info.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "sandbox/daily/double_rewards.h"

namespace sandbox {

Veins::Veins(World& theWorld) : Feature(theWorld) {
  on(MessageType::LINGMAI_UPDATE, [this](Player& player, auto&) { tryNextPoint(player); });
}

int Veins::levelOf(const Hero& hero) {
  constexpr int POINTS_PER_HERO_LEVEL = 3;
  if (!hero.isBot()) return veins_.read(hero.id).level;
  // A bot has three points for each level above lingmaiLevel: four levels above it make 12 points,
  // and a lower level makes none.
  return std::max(0, hero.level - NewModuleLevelConfig::lingmaiLevel) * POINTS_PER_HERO_LEVEL;
}

void Veins::tryNextPoint(Player& player) {
  constexpr int LUCK_PER_TRY = 10, SUCCESS_PERCENT = 25;
  auto& vein = veins_[player.id];
  auto* ring = allTemplates::lingmaiTemplateList->nextLayer(vein.level);
  if (!ring) return world.refuse(player, "灵脉已全部打通");
  if (player.level < ring->level) return world.refuse(player, formatText("%s级后才能继续冲脉", ring->level));
  // The price depends on the attempts made before this one, so the counter goes up only after the
  // payment.
  if (!world.pay(player, {gold(LingMaiInfo::tryPrice(tries_.read(player.id)))})) return;
  ++tries_[player.id];
  vein.luck += LUCK_PER_TRY * weekendFactor(world);
  // Full luck succeeds without a roll. Otherwise 25 of the 100 possible rolls succeed, and a
  // failed attempt keeps its luck for the next.
  if (vein.luck >= ring->luckyNum || world.randomInt(1, 100) <= SUCCESS_PERCENT) {
    ++vein.level;
    vein.luck = 0;
    world.refreshHero(player);
  }
  sendProgress(player);
}

void Veins::sendProgress(Player& player) {
  auto& vein = veins_.read(player.id);
  player.send(MessageType::LINGMAI_INFO, {vein.level, tries_.read(player.id), vein.luck});
}

void Veins::addAttributes(const Hero& hero, Attributes& sum) {
  using Table = LingMaiTemplateList;
  int level = levelOf(hero);
  sum.add(allTemplates::lingmaiTemplateList->pointValues(level));
  // The division comes first and drops the remainder, so a stage that is begun but not complete
  // adds no stage bonus.
  if (auto* stage = allTemplates::lingmaiTemplateList->getTemplate(level / Table::POINTS_PER_STAGE * Table::LAYERS_PER_STAGE))
    sum.add(stage->stageProps);
}

void Features::addVeins(World& world) { world.feature<Veins>(); }

}  // namespace sandbox
