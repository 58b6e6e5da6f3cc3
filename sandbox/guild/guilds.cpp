#include "sandbox/guild/guilds.h"

#include <climits>

#include "data/static/people/league_template.h"
#include "protocol/world.h"
#include "sandbox/map/sight.h"
#include "sandbox/ranks/leaderboards.h"
#include "sandbox/within_range.h"

namespace sandbox {

int64_t Guild::leader() const {
  auto found = std::ranges::find_if(members, [](auto& member) { return member.second == LeagueJob::leader; });
  return found == members.end() ? 0 : found->first;
}

bool Guild::isFull() const { return std::ssize(members) >= allTemplates::leagueTemplateList->capacity(level); }

Guilds::Guilds(World& theWorld) : Topic(theWorld) {
  on(MessageType::LEAGUE_INFO, [this](Player& player) {
    if (auto* guild = of(player.id)) player.send(MessageType::LEAGUE_INFO, describe(*guild));
  });
  world.topic<Leaderboards>().guilds = [this] { return board(); };
}

const Guild* Guilds::of(int64_t heroId) {
  for (auto& [id, guild] : kept_.read().guilds)
    if (guild.members.contains(heroId)) return &guild;
  return nullptr;
}

const Guild* Guilds::find(int64_t guildId) {
  auto& all = kept_.read().guilds;
  return all.contains(guildId) ? &all.at(guildId) : nullptr;
}

int Guilds::jobOf(int64_t heroId) {
  auto* guild = of(heroId);
  return guild ? guild->members.at(heroId) : LeagueJob::member;
}

std::vector<const Guild*> Guilds::ranked() {
  std::multimap<int, const Guild*, std::greater<>> byStrength;
  for (auto& [id, guild] : kept_.read().guilds) byStrength.emplace(strength(guild), &guild);
  std::vector<const Guild*> all;
  for (auto [sum, guild] : byStrength) all.push_back(guild);
  return all;
}

int Guilds::strength(const Guild& guild) {
  int sum = 0;
  for (auto [id, job] : guild.members) sum = sumWithinRange(sum, world.powers(*world.hero(id)).combat());
  return sum;
}

int Guilds::earned(const Hero& hero) {
  constexpr int OF_A_BOT_PER_LEVEL = 120;
  return hero.isBot() ? hero.level * OF_A_BOT_PER_LEVEL : standings_.read(hero.id).earned;
}

std::vector<Player*> Guilds::present(const Guild& guild) {
  auto people = world.people();
  std::erase_if(people, [&](Player* player) { return !guild.members.contains(player->id); });
  return people;
}

const Guild* Guilds::ofMember(Player& player) {
  auto* guild = of(player.id);
  if (!guild) world.refuse(player, "你还没有加入帮派");
  return guild;
}

const Guild* Guilds::ofOfficer(Player& player) {
  if (jobOf(player.id) != LeagueJob::member) return of(player.id);
  world.refuse(player, "只有帮主和副帮主可以这样做");
  return nullptr;
}

const Guild& Guilds::found(const std::string& name, const Hero& leader) {
  int64_t id = ++kept_->lastId;
  auto& guild = kept_->guilds[id] = {.id = id, .name = name, .notice = "欢迎加入" + name + "！", .server = leader.server};
  hasPaidUpkeep_[id] = true;
  join(guild, leader.id, LeagueJob::leader);
  return guild;
}

void Guilds::join(const Guild& guild, int64_t heroId, int job) {
  for (auto& [id, any] : kept_->guilds) any.applicants.erase(heroId);
  change(guild, [&](Guild& it) { it.members[heroId] = job; });
  tellMembership(heroId);
  if (auto* player = world.player(heroId)) world.did(*player, {Deed::guildChanged});
}

void Guilds::leave(int64_t heroId) {
  auto* guild = of(heroId);
  if (!guild) return;
  edit(*guild).members.erase(heroId);
  if (guild->members.empty()) kept_->guilds.erase(int64_t{guild->id});
  else if (guild->leader() == 0) {
    int64_t next = successorIn(*guild);
    appoint(next, LeagueJob::leader);
    tellHim(next, "帮主离开了" + guild->name + "，由你接任帮主");
  } else change(*guild, [](Guild&) {});
  auto* player = world.player(heroId);
  if (player) player->send(MessageType::LEAGUE_QUIT);
  tellMembership(heroId);
  if (player) world.did(*player, {Deed::guildChanged});
}

int64_t Guilds::successorIn(const Guild& guild) {
  auto claim = [this](auto& member) { return std::tuple(member.first < FIRST_BOT, member.second, earned(*world.hero(member.first))); };
  return std::ranges::max_element(guild.members, {}, claim)->first;
}

void Guilds::appoint(int64_t heroId, int job) {
  auto& guild = *of(heroId);
  change(guild, [&](Guild& it) { it.members[heroId] = job; });
  tell(guild, MessageType::LEAGUE_JOB_UPDATE, LeagueJobUpdate{heroId, job});
  tellMembership(heroId);
}

void Guilds::change(const Guild& guild, const std::function<void(Guild&)>& how) {
  how(edit(guild));
  if (!present(guild).empty()) tell(guild, MessageType::LEAGUE_INFO, describe(guild));
}

void Guilds::addWealth(const Guild& guild, int amount) {
  change(guild, [&](Guild& it) { it.wealth = sumWithinRange(it.wealth, amount); });
}

void Guilds::tellMembership(int64_t heroId) {
  auto* player = world.player(heroId);
  if (!player) return;
  auto* guild = of(heroId);
  player->send(MessageType::LEAGUE_MAP_MEMBER,
               guild ? LeagueMapMember{heroId, guild->id, guild->name, jobOf(heroId)} : LeagueMapMember{heroId});
  if (player->onMap) world.tell(*player, MessageType::MAP_USER_ADD, MapUserAdd{{world.sight.describe(*player)}}, player);
  tellStanding(*player);
}

void Guilds::tellStanding(Player& player) {
  auto& given = donations_.read(player.id);
  int left = static_cast<int>(world.owns(player.hero, CategoryType::leagueDevote));
  player.send(MessageType::LEAGUE_GONGXIAN_INFO,
              LeagueStanding{jobOf(player.id), left, standings_.read(player.id).earned, given.inGold, given.inCopper});
}

LeagueRecord Guilds::describe(const Guild& guild) {
  auto order = ranked();
  auto* leader = world.hero(guild.leader());
  return {.id = guild.id,
          .name = guild.name,
          .level = guild.level,
          .wealth = guild.wealth,
          .descript = guild.notice,
          .rank = static_cast<int>(std::ranges::find(order, &guild) - order.begin()) + 1,
          .serverId = guild.server,
          .updateTime = guild.risesAt,
          .autoLevel = guild.autoLevel,
          .totalFight = strength(guild),
          .member = static_cast<int>(guild.members.size()),
          .giveCount = donationsTo_.read(guild.id),
          .masterName = leader ? leader->name : ""};
}

std::vector<RankItemInfo> Guilds::board() {
  std::vector<RankItemInfo> entries;
  for (auto& [id, guild] : kept_.read().guilds)
    entries.push_back({.userId = id,
                       .level = guild.level,
                       .serverId = guild.server,
                       .stage = static_cast<int>(guild.members.size()),
                       .othersFight = strength(guild),
                       .userName = world.hero(guild.leader())->name,
                       .clubName = guild.name});
  return entries;
}

// Bot officers count as absent, because they leave the decisions to human officers.
bool Guilds::isForsaken(const Guild& guild) {
  auto isAway = [this](int64_t id) {
    return id >= FIRST_BOT || (!world.player(id) && world.seconds() - world.hero(id)->seenAt >= 7 * World::DAY);
  };
  return guild.leader() < FIRST_BOT &&
         std::ranges::all_of(guild.members, [&](auto& member) { return member.second == LeagueJob::member || isAway(member.first); });
}

// A guild pays upkeep only for days on which a human member plays. Guilds led by a bot pay none. In guilds led by a human, bot members
// donate.
void Guilds::newDay(Player& player) {
  tellStanding(player);
  auto* guild = of(player.id);
  bool isNew = guild && !std::exchange(hasPaidUpkeep_[guild->id], true);
  if (guild && jobOf(player.id) != LeagueJob::member) edit(*guild).daysAlone = 0;
  else if (isNew) ++edit(*guild).daysAlone;
  if (guild && guild->leader() < FIRST_BOT && guild->daysAlone > 7) {
    edit(*guild).daysAlone = 0;
    for (auto [id, job] : std::map(guild->members))  // otherwise absent vice leaders would keep their rank for ever
      if (job == LeagueJob::viceLeader) appoint(id, LeagueJob::member), tellHim(id, "你久未露面，不再担任副帮主");
    appoint(player.id, LeagueJob::viceLeader);
    world.mail(player.id, {"帮派需要你", "帮主和副帮主久未露面，从今天起由你担任副帮主。", {}});
  }
  if (!isNew) return;
  auto bots = std::distance(guild->members.lower_bound(FIRST_BOT), guild->members.end());
  int donated = static_cast<int>(bots) * LeagueDonation::COPPER_BRINGS;
  bool ledByBot = guild->leader() >= FIRST_BOT;
  // Called even with an amount of 0, because it also tells the members that they may donate again.
  addWealth(*guild, ledByBot ? 0 : donated - guild->level * LeagueTemplateInfo::UPKEEP_A_LEVEL);
}

void Guilds::moneyChanged(Player& player, int moneyId, int change) {
  if (moneyId == CategoryType::leagueMoney && change > 0) {
    if (auto* guild = of(player.id)) addWealth(*guild, change);
  } else if (moneyId == CategoryType::leagueDevote) {
    int& earned = standings_[player.id].earned;
    earned = sumWithinRange(earned, std::max(change, 0));
    tellStanding(player);
  }
}

void Guilds::dress(const Hero& hero, FigureRecord& figure) {
  auto* guild = of(hero.id);
  if (!guild) return;
  figure.guildId = guild->id;
  figure.guildName = guild->name;
  figure.guildJob = guild->members.at(hero.id);
  figure.guildLevel = guild->level;
}

template class Listed<Guilds>;

}  // namespace sandbox
