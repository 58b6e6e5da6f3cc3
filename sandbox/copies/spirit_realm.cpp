#include "sandbox/copies/spirit_realm.h"

#include "data/model/copies/copy_kinds.h"
#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

constexpr int SPIRIT = 10822;            // id of a monster
constexpr int NEXT_TRY_AFTER = 30 * 60;  // seconds until an attempt is restored

SpiritRealm::SpiritRealm(World& theWorld)
    : CopyKind(theWorld, {CopyId::QIN_QI_LINGJING}, {.waves = 2, .minion = SPIRIT, .minions = 3, .tellsAward = true}) {
  on(MessageType::GET_TIMES, &SpiritRealm::buy);
}

SpiritRealm::Tries& SpiritRealm::triesOf(const Player& player) {
  auto& tries = tries_[player.id];
  for (; tries.used > 0 && world.seconds() >= tries.nextAt; --tries.used) tries.nextAt += NEXT_TRY_AFTER;
  return tries;
}

bool SpiritRealm::takeTry(Player& player) {
  auto& tries = triesOf(player);
  if (tries.used >= LingJINGInfo::MAXCOUNT) return world.refuse(player, "挑战次数已用完"), false;
  if (tries.used++ == 0) tries.nextAt = world.seconds() + NEXT_TRY_AFTER;
  copies().showProgress(player);
  return true;
}

void SpiritRealm::buy(Player& player) {
  auto& tries = triesOf(player);
  if (tries.used < LingJINGInfo::MAXCOUNT) world.refuse(player, "还有挑战次数，无需购买");
  else if (world.pay(player, {gold(LingJINGInfo::PRICE)})) tries.used -= LingJINGInfo::BOUGHT;
  copies().showProgress(player);
}

void SpiritRealm::everySecond() {
  for (auto* player : world.people())
    if (auto& tries = tries_.read(player->id); tries.used > 0 && world.seconds() >= tries.nextAt) copies().showProgress(*player);
}

void SpiritRealm::describe(Player& player, CopyEnterCount& message) {
  auto& tries = triesOf(player);
  message.tries.push_back({CopyId::QIN_QI_LINGJING, LingJINGInfo::MAXCOUNT - tries.used, tries.nextAt});
}

// Every victory brings the rewards that other dungeons give only for the first victory of a day.
Goods SpiritRealm::reward(Run& run, Player&) {
  Goods goods = goodsOf(run.mission->todayFirstAwards);
  goods.insert(goods.end(), {experience(run.mission->awardExp), copper(run.mission->copper)});
  return goods;
}

template class Listed<SpiritRealm>;

}  // namespace sandbox
