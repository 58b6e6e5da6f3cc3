// Dungeons with the guild's bosses. Members enter alone, but the whole guild shares the progress and the bosses' health. Each boss is
// scaled to the hero who fights it, so the guild counts damage as a share of the boss's health. Members who fight at the same time see one
// another's damage.
#include "data/static/copies/copy_template.h"
#include "data/static/people/league_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/text.h"
#include "protocol/fight.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild/ware_houses.h"

namespace sandbox {

namespace {

class GuildBosses : public CopyKind {
 public:
  explicit GuildBosses(World& theWorld) : CopyKind(theWorld, {CopyId::LEAGUEBOSS.begin(), CopyId::LEAGUEBOSS.end()}, {}) {
    on(MessageType::CLUBCOPY_BOSS_HP, [this](Player& player) {
      if (auto* guild = guilds().of(player.id)) player.send(MessageType::CLUBCOPY_BOSS_HP, progressOf(*guild));
    });
    on(MessageType::CLUBCOPY_RESET, &GuildBosses::beginAnew);
  }

 private:
  static constexpr int CONTRIBUTION_FOR_ALL = 3000;  // contribution for killing all nine bosses, shared according to the damage
  static constexpr int GUILD_PILL = 717001, LIVES = 3;

  struct Progress {
    std::map<std::pair<int64_t, int>, int64_t> damage;  // by guild id and CopyId
    void fields(auto& io) { io(damage); }
  };
  struct Attempt {
    int64_t guildId = 0, damage = 0;
    double exp = 0;
    bool lastBlow = false;  // this member killed the ninth boss; false if another member was quicker
  };

  Guilds& guilds() { return world.topic<Guilds>(); }
  int64_t& damageOf(int64_t guildId, int copyId) { return progress_->damage[{guildId, copyId}]; }

  static int64_t lifeUpTo(int copyId, int position) {
    auto* mission = missionAt(copyId, position);
    return mission ? mission->fight : 0;
  }

  // Position of the first living boss, counted from 1. If all are dead, LeagueBoss::COUNT + 1.
  int positionOf(int64_t guildId, int copyId) {
    int position = 1;
    while (position <= LeagueBoss::COUNT && damageOf(guildId, copyId) >= lifeUpTo(copyId, position)) ++position;
    return position;
  }

  ClubcopyBossHp progressOf(const Guild& guild) {
    ClubcopyBossHp all;
    for (auto* copy : allTemplates::copyTemplateList->getLeagueBossCopyList()) {
      int position = positionOf(guild.id, copy->copyId);
      int missionId = position > LeagueBoss::COUNT ? copy->missionIndexToId(LeagueBoss::COUNT) + 1 : copy->missionIndexToId(position);
      all.copies.push_back({copy->copyId, missionId, damageOf(guild.id, copy->copyId)});
    }
    return all;
  }

  int positionFor(Player&, int) override { return 1; }  // replaced in begin() by the guild's current boss

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    auto* guild = guilds().ofMember(player);
    if (!guild) return false;
    if (int from = allTemplates::copyTemplateList->getTemplate(mission.copyId)->leagueLevel; guild->level < from)
      return world.refuse(player, filled("帮派达到%s级后才能挑战", from)), false;
    if (positionOf(guild->id, mission.copyId) > LeagueBoss::COUNT) return world.refuse(player, "副本已通关，重置后才能再次挑战"), false;
    return true;
  }

  void begin(Run& run) override {
    auto* guild = guilds().of(run.members.front());
    int first = guild ? positionOf(guild->id, run.copy.copyId) : LeagueBoss::COUNT + 1;
    if (first > LeagueBoss::COUNT) {
      for (auto* player : copies().members(run)) world.tip(*player, "首领已被其他成员击败，本次挑战结束");
      return copies().end(run, Run::lost);
    }
    own<Attempt>(run).guildId = guild->id;
    run.mission = missionAt(run.copy.copyId, first);
    std::vector<Wave> waves;
    for (int position = first; position <= LeagueBoss::COUNT; ++position)
      waves.push_back({{.monsterId = missionAt(run.copy.copyId, position)->bossId, .lives = LIVES}});
    copies().fight(run, waves);
    wound(run);
  }

  // While the player was disconnected, other members may have killed the same boss in their own dungeons. If so, kills the boss in the
  // player's dungeon too, and goes on with the guild's current boss.
  void joined(Run& run, Player&) override {
    int64_t guildId = own<Attempt>(run).guildId;
    if (run.state != Run::running || positionOf(guildId, run.copy.copyId) == positionOf(run)) return wound(run);
    auto& boss = *bossOf(run);
    strikeDown(boss);
    boss.returnsAt = INT64_MAX;
    run.foes.clear();
    begin(run);
  }

  static int positionOf(const Run& run) { return run.copy.missionIdToIndex(run.mission->missionId); }
  static Monster* bossOf(Run& run) { return run.foes.empty() ? nullptr : &run.field.monsters.at(static_cast<int>(*run.foes.begin())); }

  void wound(Run& run) {
    auto* found = bossOf(run);
    if (!found) return;
    auto& boss = *found;
    int copyId = run.copy.copyId, position = positionOf(run);
    int64_t end = lifeUpTo(copyId, position), left = end - damageOf(own<Attempt>(run).guildId, copyId);
    boss.hp = static_cast<int>(std::max<int64_t>(1, boss.powers.maxHP * left / (end - lifeUpTo(copyId, position - 1))));
    world.tell(boss, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{boss.kind, boss.id, false, boss.hp});
  }

  void strikeDown(Monster& boss) {
    boss.hp = 0;
    world.tell(boss, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{boss.kind, boss.id, false, 0});
  }

  // Each member fights the guild's bosses in a separate dungeon. When a boss has lost health in the dungeon `ahead`, the bosses in the
  // other dungeons lose the same share, or die. This includes the dungeons of players who have left the guild. Otherwise, after a reset of
  // the guild's progress, a hit in such a dungeon would restore the old progress.
  void keepInStep(const Guild& guild, const Run& ahead) {
    int position = positionOf(guild.id, ahead.copy.copyId);
    for (auto* member : world.people()) {
      auto* run = runOf(*member);
      if (!run || run == &ahead || &run->copy != &ahead.copy || own<Attempt>(*run).guildId != guild.id) continue;
      while (run->state == Run::running && positionOf(*run) < position) {
        auto& boss = *bossOf(*run);
        strikeDown(boss);
        world.raise(&Topic::killed, boss, *member);
      }
      if (run->state == Run::running) wound(*run);
    }
  }

  void struck(Monster& boss, Player& by, int) override {
    auto* run = runOf(boss);
    if (!run || run->state != Run::running) return;
    auto& attempt = own<Attempt>(*run);
    int copyId = run->copy.copyId, position = positionOf(*run);
    int64_t end = lifeUpTo(copyId, position), life = end - lifeUpTo(copyId, position - 1);
    int64_t reached = end - life * std::max(boss.hp, 0) / boss.powers.maxHP;
    int64_t& damage = damageOf(attempt.guildId, copyId);
    if (reached <= damage) return;
    int64_t gain = reached - std::exchange(damage, reached);
    attempt.damage += gain;
    attempt.exp += static_cast<double>(run->mission->awardExp * gain) / static_cast<double>(life);
    by.send(MessageType::CLUBCOPY_HURT, ClubcopyHurt{copyId, run->mission->missionId, attempt.damage});
    attempt.lastBlow = reached == end && position == LeagueBoss::COUNT;
    auto* guild = guilds().find(attempt.guildId);
    if (!guild) return;
    if (reached == end) bringLoot(*guild, boss, *run->mission);
    keepInStep(*guild, *run);
  }

  void bringLoot(const Guild& guild, const Monster& boss, const CopyMissionTemplateInfo& mission) {
    Goods loot = goodsOf(mission.getRewardItems());
    world.topic<WareHouses>().store(guild, loot);
    PlayerNotice notice{.code = NoticeCode::leagueBossGoodsInfo, .name = guild.name, .second = boss.row->name};
    for (auto& entry : loot) notice.goods.push_back({entry.goodsTemplateId, entry.count});
    world.talk.announce(notice, guild.id);
  }

  void slain(Run& run, Monster&, Player&) override {
    if (auto* next = missionAt(run.copy.copyId, run.copy.missionIdToIndex(run.mission->missionId) + 1)) run.mission = next;
  }

  void timeUp(Run& run) override {
    for (auto* player : copies().members(run)) world.tip(*player, "时间已到，本次挑战结束");
    copies().end(run, Run::lost);
  }

  Goods reward(Run& run, Player&) override { return own<Attempt>(run).lastBlow ? Goods{{GUILD_PILL, 1}} : Goods{}; }

  void leaving(Run& run, Player& player) override {
    auto& attempt = own<Attempt>(run);
    if (!attempt.guildId) return;
    int64_t all = lifeUpTo(run.copy.copyId, LeagueBoss::COUNT);
    ClubcopyAward award{static_cast<int>(attempt.exp), static_cast<int>(CONTRIBUTION_FOR_ALL * attempt.damage / all),
                        static_cast<int>(10'000 * attempt.damage / all)};
    copies().gain(run, player, {experience(award.exp), contribution(award.contribution)});
    attempt = {attempt.guildId};  // a disconnected player who returns must not be paid for the same damage twice
    player.send(MessageType::CLUBCOPY_AWARD, award);
    if (auto* guild = guilds().find(attempt.guildId)) guilds().tell(*guild, MessageType::CLUBCOPY_BOSS_HP, progressOf(*guild));
  }

  void beginAnew(Player& player, const ClubcopyResetRequest& request) {
    int price = LeagueBoss::resetPrice(request.copyId);
    if (price == 0) return world.complain(player, "resets a dungeon that is no guild's");
    auto* guild = guilds().ofOfficer(player);
    if (!guild) return;
    ClubcopyReset answer{ClubcopyReset::done, request.copyId};
    if (positionOf(guild->id, request.copyId) <= LeagueBoss::COUNT) answer.result = ClubcopyReset::notCleared;
    else if (guild->wealth < price) answer.result = ClubcopyReset::tooPoor;
    player.send(MessageType::CLUBCOPY_RESET, answer);
    if (answer.result != ClubcopyReset::done) return world.refuse(player);
    damageOf(guild->id, request.copyId) = 0;
    guilds().addWealth(*guild, -price);
    guilds().tell(*guild, MessageType::CLUBCOPY_BOSS_HP, progressOf(*guild));
  }

  // Bot leaders reset the cleared dungeons of their guild every day.
  void dayBegins() override {
    for (auto* guild : guilds().ranked()) {
      if (guild->leader() < FIRST_BOT) continue;
      for (int copyId : CopyId::LEAGUEBOSS)
        if (positionOf(guild->id, copyId) > LeagueBoss::COUNT) damageOf(guild->id, copyId) = 0;
      for (auto* player : guilds().present(*guild)) player->send(MessageType::CLUBCOPY_BOSS_HP, progressOf(*guild));
    }
  }

  PerWorld<Progress> progress_{world, "guildBosses"};
};

}  // namespace

template class Listed<GuildBosses>;

}  // namespace sandbox
