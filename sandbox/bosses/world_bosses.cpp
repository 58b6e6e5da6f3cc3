// Bosses with maps of their own. World bosses spawn four times a day, elite bosses an hour after their death. Whoever lands the last hit
// gets all the loot, every other attacker the first three items of it.
#include "data/static/copies/world_boss_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/bosses/damages.h"
#include "sandbox/chat/talk.h"
#include "sandbox/kept.h"

namespace sandbox {
namespace {

class WorldBosses : public Topic {
 public:
  explicit WorldBosses(World& theWorld) : Topic(theWorld) {
    on(MessageType::BOSS_UPDATE, &WorldBosses::showBosses);
    for (int type : {MessageType::BOSS_HART_INFO, MessageType::BOSS_ELITE_HART_INFO}) on(type, &WorldBosses::showDamage);
  }

 private:
  struct Fall {
    int backAt = 0;  // server time in seconds when the boss is back
    int64_t killerId = 0;
    std::string killer;
    void fields(auto& io) { io(backAt, killerId, killer); }
  };
  struct Falls {
    std::map<int, Fall> byBoss;
    void fields(auto& io) { io(byBoss); }
  };

  static const WorldBossTemplateInfo* rowOf(const Monster& monster) {
    return allTemplates::worldBossTemplateList->getTemplate(monster.row->monsterId);
  }

  Fall fallOf(int bossId) { return falls_.read().byBoss.contains(bossId) ? falls_.read().byBoss.at(bossId) : Fall{}; }

  int nextComing(const WorldBossTemplateInfo& boss) const {
    if (boss.isJingYin()) return world.seconds() + World::HOUR;
    for (int hour : {10, 14, 16, 22})
      if (int time = world.midnight() + hour * World::HOUR; time > world.seconds()) return time;
    return world.midnight() + World::DAY + 10 * World::HOUR;
  }

  void settle(Field& field) override {
    for (auto& [id, monster] : field.monsters)
      if (int backAt = fallOf(monster.row->monsterId).backAt; backAt > world.seconds())
        monster.hp = 0, monster.returnsAt = backAt * int64_t{1000};
  }

  void struck(Monster& monster, Player& by, int damage) override {
    if (!rowOf(monster)) return;
    auto& damages = damages_[monster.row->monsterId];
    if (monster.hp + damage == monster.powers.maxHP) damages.beginAnew();
    damages.add(by, damage);
    changed_.insert(monster.field->mapId);
  }

  void killed(Monster& monster, Player& by) override {
    constexpr size_t FOR_HELPERS = 3;
    auto* boss = rowOf(monster);
    if (!boss) return;
    auto& fall = falls_->byBoss[boss->monsterId] = {nextComing(*boss), by.id, by.hero.name};
    Goods loot;
    for (int64_t item : boss->items) loot.push_back({static_cast<int>(item), 1});
    world.talk.announce({.code = boss->isJingYin() ? NoticeCode::jingyinBossKiller : NoticeCode::worldBossBeKill,
                         .name = by.hero.name,
                         .monsterId = boss->monsterId,
                         .goods = rareOf(loot)});
    monster.returnsAt = fall.backAt * int64_t{1000};
    for (auto& helper : damages_[boss->monsterId].list()) {
      if (helper.heartHp == 0) continue;
      Goods goods;
      for (int64_t item : boss->items)
        if (helper.id == by.id || goods.size() < FOR_HELPERS) goods.push_back({static_cast<int>(item), 1});
      if (helper.id >= FIRST_BOT) continue;
      if (auto* player = world.player(helper.id)) world.give(*player, goods);
      else world.mail(helper.id, {"首领奖励", "你参与讨伐的" + monster.row->name + "已被击败。", goods});
    }
    showBossesToAll();
  }

  void everySecond() override {
    for (auto* player : world.people())
      if (player->field && changed_.contains(player->field->mapId)) showDamage(*player);
    changed_.clear();
    int before = std::exchange(lookedAt_, world.seconds());
    bool cameBack = false;
    for (auto& [bossId, fall] : falls_.read().byBoss)
      if (before && fall.backAt > before && fall.backAt <= lookedAt_) damages_[bossId].beginAnew(), cameBack = true;
    if (before) announceComing(before);
    if (!cameBack) return;
    for (auto* player : world.people()) showDamage(*player);
    showBossesToAll();
  }

  // World bosses return together, so one message announces them all: ten and five minutes before, and when they return. Each elite boss has
  // a message of its own, sent when it returns.
  void announceComing(int before) {
    auto comesIn = [&](int seconds, bool elite) {
      return [=, this](auto& entry) {
        int due = entry.second.backAt - seconds;
        auto* boss = allTemplates::worldBossTemplateList->getTemplate(entry.first);
        return boss && boss->isJingYin() == elite && due > before && due <= lookedAt_;
      };
    };
    auto& falls = falls_.read().byBoss;
    for (auto [minutes, code] :
         {std::pair{0, NoticeCode::worldBossFlesh}, {5, NoticeCode::worldBossInFive}, {10, NoticeCode::worldBossInTen}})
      if (std::ranges::any_of(falls, comesIn(minutes * 60, false))) {
        world.talk.announce({.code = code});
        break;
      }
    for (auto& entry : falls)
      if (comesIn(0, true)(entry)) world.talk.announce({.code = NoticeCode::jingyinBossFlesh, .monsterId = entry.first});
  }

  void showBossesToAll() {
    for (auto* player : world.people()) showBosses(*player);
  }

  void showBosses(Player& player) {
    BossUpdate ofTheWorld, elite;
    for (auto& boss : allTemplates::worldBossTemplateList->getTemplates()) {
      auto fall = fallOf(boss.monsterId);
      bool there = fall.backAt <= world.seconds();
      if (boss.isJingYin()) elite.bosses.push_back({boss.monsterId, there ? 0 : fall.backAt, fall.killerId, fall.killer});
      else ofTheWorld.bosses.push_back({boss.monsterId, there, fall.killerId, fall.killer});
    }
    player.send(MessageType::BOSS_UPDATE, ofTheWorld);
    if (!elite.bosses.empty()) player.send(MessageType::BOSS_UPDATE, elite);
  }

  void showDamage(Player& player) {
    if (!player.field) return;
    for (auto& [id, monster] : player.field->monsters) {
      auto* boss = rowOf(monster);
      if (!boss) continue;
      auto damages = damages_[boss->monsterId].list();
      if (boss->isJingYin()) player.send(MessageType::BOSS_ELITE_HART_INFO, BossEliteHartInfo{monster.powers.maxHP, damages});
      else
        player.send(MessageType::BOSS_HART_INFO, BossHartInfo{monster.powers.maxHP, fallOf(boss->monsterId).killer, FIRST_SERVER, damages});
    }
  }

  PerWorld<Falls> falls_{world, "worldBosses"};
  std::map<int, Damages> damages_;  // by monster id of the boss
  std::set<int> changed_;           // ids of maps whose damage lists have to be sent
  int lookedAt_ = 0;                // server time in seconds of the latest check
};

}  // namespace

template class Listed<WorldBosses>;

}  // namespace sandbox
