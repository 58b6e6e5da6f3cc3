// The evening event in which everybody fights the same bosses: those monsters whose table rows name the event's map.
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/world.h"
#include "sandbox/bosses/damages.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class CrossBosses : public TimedCopy {
 public:
  explicit CrossBosses(World& theWorld) : TimedCopy(theWorld, CopyId::CROSSBOSS, {{24, at(21), at(21, 30)}}) {
    on(MessageType::ALLCROSSBOSS_HURT_INFO, &CrossBosses::showBosses);
    on<CrossbossHurtInfoRequest>(MessageType::CROSSBOSS_HURT_INFO, [this](Player& player, auto& request) {
      watched_[player] = request.monsterId;
      showDamage(player);
    });
  }

 private:
  using Boards = std::map<int, Damages>;  // by the boss's monsterId

  void begin(Run& run) override {
    for (auto* row : allTemplates::monsterTemplateList->getMonstersByMapId(run.field.mapId)) {
      auto& boss = world.monsters.spawn(run.field, *row, whole(row->rndPoints));
      world.tell(boss, MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{world.sight.describe(boss)}});
    }
    for (auto* hero : world.bots.near(run.mission->needLevel, 3)) {
      MapPoint place = world.around(run.field.ground->middle(), 120, 80);
      world.topic<Fighters>().bring(run.field, *hero, {.side = sideOf(hero->id), .place = place, .onlyMonsters = true});
    }
  }

  // Each guild is a side of its own, so its members can attack everybody else. All players without a guild share one side.
  int sideOf(int64_t heroId) {
    auto* guild = world.topic<Guilds>().of(heroId);
    return guild ? static_cast<int>(guild->id) + 1 : 1;
  }
  MapPoint arrival(Run& run, Player& player) override {
    player.side = sideOf(player.id);
    return TimedCopy::arrival(run, player);
  }

  void struck(Monster& monster, Player& by, int damage) override {
    if (auto* run = runOf(by)) own<Boards>(*run)[monster.row->monsterId].add(by, damage);
  }

  void slain(Run& run, Monster& boss, Player& by) override {
    world.talk.announce(
        {.code = NoticeCode::killedCrossBossInfo, .name = by.hero.name, .monsterId = boss.row->monsterId, .value = by.hero.server});
    second(run);
    if (std::ranges::none_of(run.field.monsters, [](auto& boss) { return boss.second.alive(); })) cleared(run);
  }

  void second(Run& run) override {
    for (auto* player : copies().members(run)) showBosses(*player), showDamage(*player);
  }

  void timeUp(Run& run) override { CopyKind::timeUp(run); }

  void ended(Run& run, Player& player) override {
    if (run.state == Run::won) world.tip(player, "所有首领已被击败，奖励已放入背包");
  }

  void showBosses(Player& player) {
    if (!runOf(player)) return;
    AllcrossbossHurtInfo message;
    for (auto& [id, boss] : runOf(player)->field.monsters) message.bosses.push_back({boss.row->monsterId, boss.alive(), boss.hp});
    player.send(MessageType::ALLCROSSBOSS_HURT_INFO, message);
  }

  void showDamage(Player& player) {
    int bossId = watched_[player];
    if (auto* run = runOf(player); run && bossId)
      player.send(MessageType::CROSSBOSS_HURT_INFO,
                  CrossbossHurtInfo{CrossbossHurtInfo::replaces, bossId, own<Boards>(*run)[bossId].list()});
  }

  PerVisit<int> watched_;  // id of the boss whose damage list the player has requested
};

}  // namespace

template class Listed<CrossBosses>;

}  // namespace sandbox
