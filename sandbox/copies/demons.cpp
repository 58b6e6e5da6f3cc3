/*
 * Guards entry to the demon dungeons, greets arriving players with a hint, sells the VIP sweep,
 * and gives the dungeons with special mechanics their helpers for spawning and removing monsters.
 * Admission and sweep read the same daily progress, so a dungeon won today is closed to both. The
 * helpers work on a Run and its zone.
 */
#include "sandbox/copies/demons.h"

#include "data/static/copies/copy_template.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/daily.h"
#include "sandbox/fight/monsters.h"

namespace sandbox {

bool Demons::admit(Player& player, const CopyMissionTemplateInfo& mission) {
  bool isWonToday = copies().progress(player).nextMissionIdToday[mission.copyId] > 0;
  if (isWonToday) world.refuse(player, "这个副本今天已经通关了");
  return !isWonToday;
}

void Demons::onArrival(Run& run, Player&) {
  if (hintId_ && run.state == Run::running) announce(run, hintId_);
}

MapPoint Demons::fromMiddle(const Run& run, MapPoint offset) {
  MapPoint middle = run.zone.ground->middle();
  return {middle.x + offset.x, middle.y + offset.y};
}

void Demons::announce(const Run& run, int descriptionId) {
  copies().sendToMembers(run, MessageType::SCENE_WORD_SHOW, {.textId = descriptionId});
}

void Demons::spawnHunter(Run& run, int monsterId, MapPoint place) {
  if (auto* monster = copies().spawn(run, {monsterId}, place)) monster->targetId = world.randomElement(run.members);
}

Monster* Demons::spawnThing(Run& run, int monsterId, MapPoint place) {
  auto* thing = copies().spawn(run, {.monsterId = monsterId, .isHarmless = true}, place);
  if (!thing) return nullptr;
  // Not wandering is not enough: the thing is also held still for the whole copyTime, which is in
  // seconds. The int64_t factor keeps the product in milliseconds from overflowing an int.
  thing->wandersAtMs = NEVER;
  world.monsters.holdStill(*thing, run.copy.copyTime * int64_t{1000});
  return thing;
}

void Demons::removeAll(Run& run, int monsterId) {
  // The ids are gathered first, so that nothing is removed while the loop walks through the
  // monsters.
  std::vector<int> ids;
  for (auto& [id, monster] : run.zone.monsters)
    if (monster.row->monsterId == monsterId) ids.push_back(id);
  for (int id : ids) world.monsters.remove(run.zone, id);
}

// For gold, a VIP can clear without a fight all demon dungeons that were won on an earlier day.
std::optional<Goods> Demons::sweep(Player& player) {
  auto& progress = copies().progress(player);
  auto sweptCopies = allTemplates::copyTemplateList->getXMCopy();
  // What remains was won before, but not today.
  std::erase_if(sweptCopies,
                [&](auto* copy) { return progress.nextMissionId[copy->copyId] == 0 || progress.nextMissionIdToday[copy->copyId] > 0; });
  auto* vip = allTemplates::vipTemplateList->getTemplate(player.hero.vipLevel());
  if (sweptCopies.empty() || !vip || vip->xiangmoCount == 0) {
    world.refuse(player, "现在无法扫荡");
    return {};
  }
  int price = 0;
  for (auto* copy : sweptCopies) price += copy->cost;
  // One payment covers all remaining dungeons: costs of 10 and 20 make a price of 30. If it fails,
  // none of them is won.
  if (!world.pay(player, {gold(price)})) return {};
  Goods goods;
  for (auto* copy : sweptCopies) copies().winWithoutFight(player, copy->getFirstMission(), goods);
  return goods;
}

void Features::addDemons(World& world) { world.feature<Demons>(); }

}  // namespace sandbox
