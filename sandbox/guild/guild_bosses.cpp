// Dungeons with the guild's bosses. Members who enter at the same time fight side by side, and the bosses' wounds remain for those who come
// later. Each boss is scaled to the heroes who fight it, so the guild counts damage as a share of the boss's health.
#include <cmath>
#include <ranges>

#include "data/static/copies/copy_template.h"
#include "data/static/people/league_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/text.h"
#include "protocol/fight.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild/warehouses.h"

namespace sandbox {

namespace {

class GuildBosses : public CopyKind {
 public:
  explicit GuildBosses(World& theWorld) : CopyKind(theWorld, {CopyId::LEAGUEBOSS.begin(), CopyId::LEAGUEBOSS.end()}, {.isShared = true}) {
    on(MessageType::CLUBCOPY_BOSS_HP, [this](Player& player) {
      if (auto* guild = guilds().findByMember(player.id)) player.send(MessageType::CLUBCOPY_BOSS_HP, progressOf(*guild));
    });
    on(MessageType::CLUBCOPY_RESET, &GuildBosses::resetProgress);
  }

 private:
  static constexpr int CONTRIBUTION_FOR_ALL_BOSSES = 3000;  // shared according to the damage
  static constexpr int GUILD_PILL_ID = 717001, BOSS_LIVES = 3;
  static constexpr int64_t RESET_DELAY_MS = 30'000;

  struct Progress {
    std::map<std::pair<int64_t, int>, int64_t> damage;  // by guild id and CopyId
    void fields(auto& io) { io(damage); }
  };
  struct Share {  // of one member, since entering
    int64_t damage = 0;
    double exp = 0;
  };
  struct Battle {
    int64_t guildId = 0;
    std::map<int64_t, Share> shares;            // by hero id
    std::map<int64_t, int64_t> damageOfHeroes;  // by hero id, also of those who have left
    // Company must not cost anybody a reward: whoever has done the most is paid as if alone, the others in proportion.
    double bonus() const {
      int64_t sum = 0, most = 1;
      for (auto [id, damage] : damageOfHeroes) {
        sum += damage;
        most = std::max(most, damage);
      }
      return std::max(1.0, static_cast<double>(sum) / static_cast<double>(most));
    }
  };

  static Battle& battleOf(Run& run) { return dataOf<Battle>(run); }
  Guilds& guilds() { return world.feature<Guilds>(); }
  int64_t& damageOf(int64_t guildId, int copyId) { return progress_->damage[{guildId, copyId}]; }

  static int64_t healthUpTo(int copyId, int bossNumber) {
    auto* mission = missionAt(copyId, bossNumber);
    return mission ? mission->fight : 0;
  }

  static bool hasBoss(int copyId, int bossNumber) {
    auto* mission = missionAt(copyId, bossNumber);
    return mission && allTemplates::monsterTemplateList->getTemplate(mission->bossId);
  }

  // The number of bosses up to the first one that the tables lack.
  static int bossCount(int copyId) {
    int count = 0;
    while (hasBoss(copyId, count + 1)) ++count;
    return count;
  }

  // Number of the first living boss, counted from 1. If all are dead, bossCount() + 1.
  int currentBossNumber(int64_t guildId, int copyId) {
    int bossNumber = 1;
    while (bossNumber <= bossCount(copyId) && damageOf(guildId, copyId) >= healthUpTo(copyId, bossNumber)) ++bossNumber;
    return bossNumber;
  }

  bool isCleared(int64_t guildId, int copyId) { return currentBossNumber(guildId, copyId) > bossCount(copyId); }

  GuildCopyBossHp progressOf(const Guild& guild) {
    GuildCopyBossHp progress;
    for (auto* copy : allTemplates::copyTemplateList->getLeagueBossCopyList()) {
      int missionId = isCleared(guild.id, copy->copyId) ? copy->missionIndexToId(bossCount(copy->copyId)) + 1
                                                        : copy->missionIndexToId(currentBossNumber(guild.id, copy->copyId));
      progress.copies.push_back({copy->copyId, missionId, damageOf(guild.id, copy->copyId)});
    }
    return progress;
  }

  int missionNumberFor(Player&, int) override { return 1; }  // replaced in onBegin() by the guild's current boss

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    auto* guild = guilds().requireGuild(player);
    if (!guild) return false;
    int minGuildLevel = allTemplates::copyTemplateList->getTemplate(mission.copyId)->leagueLevel;
    if (guild->level < minGuildLevel) {
      world.refuse(player, formatText("帮派达到%s级后才能挑战", minGuildLevel));
      return false;
    }
    if (isCleared(guild->id, mission.copyId)) {
      world.refuse(player, "副本已通关，重置后才能再次挑战");
      return false;
    }
    return true;
  }

  bool canJoin(Run& run, const Player& player, const CopyMissionTemplateInfo& mission) override {
    auto* guild = guilds().findByMember(player.id);
    return guild && guild->id == battleOf(run).guildId && run.copy.copyId == mission.copyId;
  }

  void onEntering(Run& run, Player& player) override {
    auto& guildId = battleOf(run).guildId;
    if (!guildId) guildId = guilds().findByMember(player.id)->id;  // the first member opens the dungeon for the guild
  }

  void onBegin(Run& run) override {
    int first = currentBossNumber(battleOf(run).guildId, run.copy.copyId);
    run.mission = missionAt(run.copy.copyId, first);
    std::vector<Wave> waves;
    for (int bossNumber = first; bossNumber <= bossCount(run.copy.copyId); ++bossNumber)
      waves.push_back({{.monsterId = missionAt(run.copy.copyId, bossNumber)->bossId, .lives = BOSS_LIVES}});
    copies().startWaves(run, waves);
    woundFirstBoss(run);
  }

  // A member who joins the others brings them the full time again, because the entry would be wasted shortly before the end.
  void onDeed(Player& player, const Deed& deed) override {
    auto* run = deed.kind == Deed::copyEntered ? runOf(player) : nullptr;
    if (run && run->state == Run::running) copies().setClock(*run, run->copy.copyTime);
  }

  static int bossNumberOf(const Run& run) { return run.copy.missionIdToIndex(run.mission->missionId); }
  static Monster& bossOf(Run& run) { return run.zone.monsters.at(static_cast<int>(*run.waveMonsters.begin())); }

  // The first boss has the wounds that other members have dealt before.
  void woundFirstBoss(Run& run) {
    auto& boss = bossOf(run);
    int copyId = run.copy.copyId;
    int bossNumber = bossNumberOf(run);
    int64_t end = healthUpTo(copyId, bossNumber);
    int64_t remaining = end - damageOf(battleOf(run).guildId, copyId);
    boss.hp = static_cast<int>(std::max<int64_t>(1, boss.powers.maxHP * remaining / (end - healthUpTo(copyId, bossNumber - 1))));
    world.sendToViewers(boss, MessageType::TARGET_UPDATE_BLOOD, {boss.kind, boss.id, false, boss.hp});
  }

  void onRunSecond(Run& run) override { bossOf(run).healsAtMs = NEVER; }  // other monsters recover from their wounds after a while

  void onMonsterHit(Monster& boss, Player& attacker, int) override {
    auto* run = runOf(boss);
    if (!run || run->state != Run::running) return;
    auto& [guildId, shares, damageOfHeroes] = battleOf(*run);
    int copyId = run->copy.copyId;
    int bossNumber = bossNumberOf(*run);
    int64_t end = healthUpTo(copyId, bossNumber);
    int64_t life = end - healthUpTo(copyId, bossNumber - 1);
    int64_t reached = end - life * std::max(boss.hp, 0) / boss.powers.maxHP;
    int64_t& damage = damageOf(guildId, copyId);
    if (reached <= damage) return;
    int64_t gain = reached - damage;
    damage = reached;
    auto& share = shares[attacker.id];
    share.damage += gain;
    damageOfHeroes[attacker.id] += gain;
    share.exp += static_cast<double>(run->mission->awardExp * gain) / static_cast<double>(life);
    attacker.send(MessageType::CLUBCOPY_HURT, {copyId, run->mission->missionId, share.damage});
    auto* guild = reached == end ? guilds().find(guildId) : nullptr;
    if (guild) storeLoot(*guild, boss, *run->mission);
  }

  void storeLoot(const Guild& guild, const Monster& boss, const CopyMissionTemplateInfo& mission) {
    Goods loot = goodsOf(mission.getRewardItems());
    world.feature<Warehouses>().store(guild, loot);
    if (!isCleared(guild.id, mission.copyId)) return;  // a notice for each boss would run across the whole fight
    PlayerNotice notice{.code = NoticeCode::leagueBossGoodsInfo, .name = guild.name, .second = boss.row->name};
    for (auto& entry : loot) notice.goods.push_back({entry.goodsTemplateId, entry.count});
    world.talk.announce(notice, guild.id);
  }

  void onMonsterSlain(Run& run, Monster&, Player&) override {
    int next = bossNumberOf(run) + 1;
    if (hasBoss(run.copy.copyId, next)) run.mission = missionAt(run.copy.copyId, next);
    else world.runAfter(RESET_DELAY_MS, [this] { letBotLeadersReset(); });
  }

  // Bots who lead a guild open its cleared dungeons again, because members may have entries left, or come later in the evening.
  void letBotLeadersReset() {
    for (auto [guildId, copyId] : std::views::keys(progress_->damage)) {
      auto* guild = guilds().find(guildId);
      if (guild && guild->leaderId() >= FIRST_BOT_ID && isCleared(guildId, copyId)) beginAgain(*guild, copyId);
    }
  }
  void onDayBegins() override { letBotLeadersReset(); }
  void onWorldOpened() override { letBotLeadersReset(); }  // the server may have stopped soon after a victory

  void beginAgain(const Guild& guild, int copyId) {
    damageOf(guild.id, copyId) = 0;
    guilds().sendToMembers(guild, MessageType::CLUBCOPY_BOSS_HP, progressOf(guild));
  }

  void onTimeUp(Run& run) override {
    for (auto* player : copies().members(run)) world.showTip(*player, "时间已到，本次挑战结束");
    copies().endRun(run, Run::lost);
  }

  Goods reward(Run& run, Player& player) override { return run.tallies[player.id].damage > 0 ? Goods{{GUILD_PILL_ID, 1}} : Goods{}; }

  // A member who has come too late to strike a blow gets the entry back.
  void onEnded(Run& run, Player& player) override {
    int& entries = copies().progress(player).entriesToday[run.copy.copyId];
    bool hasComeTooLate = run.state == Run::won && run.tallies[player.id].damage == 0;
    if (!hasComeTooLate || entries == 0) return;
    --entries;
    copies().sendProgress(player);
    world.showTip(player, "首领已被击败，本次不计次数");
  }

  void onLeaving(Run& run, Player& player) override {
    if (run.state == Run::waiting) return;
    double bonus = battleOf(run).bonus();
    auto& [guildId, shares, damageOfHeroes] = battleOf(run);
    Share share = std::exchange(shares[player.id], {});  // a disconnected player who returns must not be paid for the same damage twice
    int64_t totalHealth = healthUpTo(run.copy.copyId, bossCount(run.copy.copyId));
    GuildCopyAward award{.exp = static_cast<int>(std::lround(share.exp * bonus)),
                         .contribution = static_cast<int>(CONTRIBUTION_FOR_ALL_BOSSES * bonus * static_cast<double>(share.damage) /
                                                          static_cast<double>(totalHealth)),
                         .rate = static_cast<int>(10'000 * share.damage / totalHealth)};
    copies().giveLoot(run, player, {experience(award.exp), contribution(award.contribution)});
    player.send(MessageType::CLUBCOPY_AWARD, award);
    if (auto* guild = guilds().find(guildId)) guilds().sendToMembers(*guild, MessageType::CLUBCOPY_BOSS_HP, progressOf(*guild));
  }

  void resetProgress(Player& player, const GuildCopyResetRequest& request) {
    int price = GuildBoss::resetPrice(request.copyId);
    if (price == 0) return world.reportInvalidRequest(player, "resets a dungeon that is no guild's");
    auto* guild = guilds().requireOfficer(player);
    if (!guild) return;
    GuildCopyReset answer{GuildCopyReset::done, request.copyId};
    if (!isCleared(guild->id, request.copyId)) answer.result = GuildCopyReset::notCleared;
    else if (guild->wealth < price) answer.result = GuildCopyReset::tooPoor;
    player.send(MessageType::CLUBCOPY_RESET, answer);
    if (answer.result != GuildCopyReset::done) return world.refuseSilently(player);
    guilds().addWealth(*guild, -price);
    beginAgain(*guild, request.copyId);
  }

  PerWorld<Progress> progress_{world, "guildBosses"};
};

}  // namespace

void Features::addGuildBosses(World& world) { world.feature<GuildBosses>(); }

}  // namespace sandbox
