/*
 * Lets a hero raise a single soul level by paid attempts that may fail. Failures add up as wish,
 * which in the end forces success; the level reached feeds the hero's attributes.
 */
#include "sandbox/forge/martial_soul.h"

#include "data/static/goods/wuhun_template.h"
#include "engine/base/text.h"
#include "protocol/forge.h"

namespace sandbox {

MartialSoul::MartialSoul(World& theWorld) : Feature(theWorld) {
  on(MessageType::WUHUN_INFO, &MartialSoul::sendProgress);
  on(MessageType::WUHUN_UPDATE, &MartialSoul::attemptUpgrade);
}

void MartialSoul::attemptUpgrade(Player& player) {
  constexpr int SUCCESS_PERCENT = 40, WISH_PER_ATTEMPT = 10;
  auto& soul = souls_[player.id];
  auto* tier = allTemplates::wuhunTemplateList->getNextTier(soul.level);
  if (!tier) return world.refuse(player, "武魂已修炼圆满");
  if (player.level < tier->needLevel) return world.refuse(player, formatText("%s级后才能继续修炼", tier->needLevel));
  if (!world.pay(player, {copper(tier->needCopper)})) return;
  soul.wish += WISH_PER_ATTEMPT;
  // This attempt's wish already counts: with a luckyNum of 50, the fifth attempt succeeds whatever
  // the roll. The copper is gone either way.
  if (soul.wish >= tier->luckyNum || world.randomInt(1, 100) <= SUCCESS_PERCENT) {
    // The wish starts again from 0 for the next tier. The new level must be stored before the hero
    // is refreshed.
    soul = {soul.level + 1, 0};
    world.refreshHero(player);
  }
  // Also sent after a failure, because the wish has grown.
  sendProgress(player);
}

void MartialSoul::sendProgress(Player& player) {
  auto& soul = souls_.read(player.id);
  player.send(MessageType::WUHUN_INFO, {soul.level, soul.wish});
}

void MartialSoul::addAttributes(const Hero& hero, Attributes& sum) {
  sum.add(allTemplates::wuhunTemplateList->getPropertys(levelOf(hero)));
}

void Features::addMartialSoul(World& world) { world.feature<MartialSoul>(); }

}  // namespace sandbox
