/*
 * Runs a dungeon whose entries draw on a saved count of used attempts per hero. Spending, buying
 * and reporting attempts all go through triesOf(), which first applies the recovery that is due,
 * so none of them works with an outdated count.
 */
#include "sandbox/copies/spirit_realm.h"

#include "data/model/copies/special_copy_infos.h"
#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

SpiritRealm::SpiritRealm(World& theWorld)
    : CopyKind(theWorld, {CopyId::QIN_QI_LINGJING}, {.waves = 2, .minionId = GHOST_ID, .minionsPerWave = 3, .sendsAward = true}) {
  on(MessageType::GET_TIMES, &SpiritRealm::buyTries);
}

SpiritRealm::SpiritTries& SpiritRealm::triesOf(const Player& player) {
  auto& tries = tries_[player.id];
  tries.recover(world.nowSeconds());
  return tries;
}

bool SpiritRealm::useTry(Player& player) {
  auto& tries = triesOf(player);
  if (tries.used >= LingJINGInfo::MAXCOUNT) {
    world.refuse(player, "挑战次数已用完");
    return false;
  }
  tries.use(world.nowSeconds());
  copies().sendProgress(player);
  return true;
}

void SpiritRealm::buyTries(Player& player) {
  auto& tries = triesOf(player);
  // Buying is possible only once the used count has reached MAXCOUNT. A purchase lowers that count
  // rather than raising the limit, and a failed payment leaves it unchanged.
  if (tries.used < LingJINGInfo::MAXCOUNT) world.refuse(player, "还有挑战次数，无需购买");
  else if (world.pay(player, {gold(LingJINGInfo::GOLD_PER_PURCHASE)})) tries.used -= LingJINGInfo::ATTEMPTS_PER_PURCHASE;
  // Sent after a refusal too, so a client that showed an outdated count is corrected.
  copies().sendProgress(player);
}

// Only asks whether recovery is due. The count itself changes in triesOf().
void SpiritRealm::onSecond() {
  for (auto* player : world.onlinePlayers())
    if (tries_.read(player->id).canRecover(world.nowSeconds())) copies().sendProgress(*player);
}

void SpiritRealm::describe(Player& player, CopyEnterCount& message) {
  auto& tries = triesOf(player);
  message.tries.push_back({CopyId::QIN_QI_LINGJING, LingJINGInfo::MAXCOUNT - tries.used, ServerTime{tries.nextAtSeconds}});
}

// Every victory brings the rewards that other dungeons give only for the first victory of a day.
Goods SpiritRealm::reward(Run& run, Player& player) {
  Goods goods = goodsFor(player.hero, run.mission->todayFirstAwards);
  append(goods, {experience(run.mission->awardExp), copper(run.mission->copper)});
  return goods;
}

void Features::addSpiritRealm(World& world) { world.feature<SpiritRealm>(); }

}  // namespace sandbox
