/*
 * Lets a player pay for tries at opening the next vein point, and turns the level reached into
 * stats. tryNext changes the stored level, luck and try count, then reuses loggedIn to send them.
 * addPowers reads the level through levelOf, which computes it for bots.
 */
#include "sandbox/hero/veins.h"

#include "data/model/hero/ling_mai_info.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "sandbox/daily/double_rewards.h"

namespace sandbox {

Veins::Veins(World& theWorld) : Topic(theWorld) {
  on<LingMaiRequest>(MessageType::LINGMAI_UPDATE, [this](Player& player, auto&) { tryNext(player); });
}

int Veins::levelOf(const Hero& hero) {
  constexpr int POINTS_OF_A_LEVEL = 3;
  if (!hero.isBot()) return veins_.read(hero.id).level;
  // A bot ten levels above lingmaiLevel counts as having 30 points.
  return std::max(0, hero.level - NewModuleLevelConfig::lingmaiLevel) * POINTS_OF_A_LEVEL;
}

void Veins::tryNext(Player& player) {
  constexpr int LUCK_OF_A_TRY = 10, PERCENT = 25;
  auto& vein = veins_[player.id];
  auto* ring = allTemplates::lingmaiTemplateList->ringOfNextPoint(vein.level);
  if (!ring) return world.refuse(player, "灵脉已全部打通");
  if (player.level < ring->level) return world.refuse(player, filled("%s级后才能继续冲脉", ring->level));
  // The price depends on the tries made so far, so it is read before the count goes up.
  if (!world.pay(player, {gold(LingMaiInfo::priceOfTry(tries_.read(player.id)))})) return;
  ++tries_[player.id];
  vein.luck += LUCK_OF_A_TRY * weekendFactor(world);
  // The luck of this try already counts. Reaching luckyNum makes success certain, and a failed try
  // keeps its luck for the next.
  if (vein.luck >= ring->luckyNum || world.chance(1, 100) <= PERCENT) {
    ++vein.level;
    vein.luck = 0;
    world.refresh(player);
  }
  loggedIn(player);
}

void Veins::loggedIn(Player& player) {
  auto& vein = veins_.read(player.id);
  player.send(MessageType::LINGMAI_INFO, LingMaiRecord{vein.level, tries_.read(player.id), vein.luck});
}

void Veins::addPowers(const Hero& hero, Attributes& sum) {
  using Table = LingMaiTemplateList;
  int level = levelOf(hero);
  sum.add(allTemplates::lingmaiTemplateList->valuesAt(level));
  // Integer division drops an unfinished stage, so stageProps come from completed stages only.
  if (auto* stage = allTemplates::lingmaiTemplateList->getTemplate(level / Table::POINTS_OF_A_STAGE * Table::LAYERS_OF_A_STAGE))
    sum.add(stage->stageProps);
}

template class Listed<Veins>;

}  // namespace sandbox
