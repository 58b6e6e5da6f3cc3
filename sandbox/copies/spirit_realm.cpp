#include "sandbox/copies/spirit_realm.h"

#include "data/model/copies/copy_kinds.h"
#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

constexpr int SPIRIT_ID = 10822;  // a monster
constexpr int ATTEMPT_RECOVERY_SECONDS = 30 * 60;

SpiritRealm::SpiritRealm(World& theWorld)
    : CopyKind(theWorld, {CopyId::QIN_QI_LINGJING}, {.waves = 2, .minionId = SPIRIT_ID, .minionsPerWave = 3, .sendsAward = true}) {
  on(MessageType::GET_TIMES, &SpiritRealm::buyTries);
}

SpiritRealm::Tries& SpiritRealm::triesOf(const Player& player) {
  auto& tries = tries_[player.id];
  while (tries.used > 0 && world.nowSeconds() >= tries.nextAtSeconds) {
    --tries.used;
    tries.nextAtSeconds += ATTEMPT_RECOVERY_SECONDS;
  }
  return tries;
}

bool SpiritRealm::useTry(Player& player) {
  auto& tries = triesOf(player);
  if (tries.used >= LingJINGInfo::MAXCOUNT) {
    world.refuse(player, "挑战次数已用完");
    return false;
  }
  if (tries.used == 0) tries.nextAtSeconds = world.nowSeconds() + ATTEMPT_RECOVERY_SECONDS;
  ++tries.used;
  copies().sendProgress(player);
  return true;
}

void SpiritRealm::buyTries(Player& player) {
  auto& tries = triesOf(player);
  if (tries.used < LingJINGInfo::MAXCOUNT) world.refuse(player, "还有挑战次数，无需购买");
  else if (world.pay(player, {gold(LingJINGInfo::PRICE)})) tries.used -= LingJINGInfo::BOUGHT;
  copies().sendProgress(player);
}

void SpiritRealm::onSecond() {
  for (auto* player : world.onlinePlayers())
    if (auto& tries = tries_.read(player->id); tries.used > 0 && world.nowSeconds() >= tries.nextAtSeconds) copies().sendProgress(*player);
}

void SpiritRealm::describe(Player& player, CopyEnterCount& message) {
  auto& tries = triesOf(player);
  message.tries.push_back({CopyId::QIN_QI_LINGJING, LingJINGInfo::MAXCOUNT - tries.used, tries.nextAtSeconds});
}

// Every victory brings the rewards that other dungeons give only for the first victory of a day.
Goods SpiritRealm::reward(Run& run, Player&) {
  Goods goods = goodsOf(run.mission->todayFirstAwards);
  goods.insert(goods.end(), {experience(run.mission->awardExp), copper(run.mission->copper)});
  return goods;
}

template class Listed<SpiritRealm>;

}  // namespace sandbox
