/*
 * Keeps the guilds of the world, and other features look them up and change them through it.
 * Lookups return const pointers into the store, while changes go through edit(), mostly within
 * changeAndNotify(), which then sends the new state to the members online. Joining, leaving and
 * appointing build on that and finish by refreshing what the hero and the onlookers see. Money
 * that heroes gain arrives in onMoneyChanged(), and the first member to appear on a day triggers
 * the daily settlement in onNewDay().
 */
#include "sandbox/guild/guilds.h"

#include <climits>

#include "data/static/people/league_template.h"
#include "protocol/world.h"
#include "sandbox/leaderboards/leaderboards.h"
#include "sandbox/map/sight.h"
#include "sandbox/within_range.h"

namespace sandbox {

// Returns 0 while there is no leader, which happens briefly when the leader leaves or hands over.
// leave() relies on this to notice that a successor is needed.
int64_t Guild::leaderId() const {
  auto found = std::ranges::find_if(members, [](auto& member) { return member.second == GuildJob::leader; });
  return found == members.end() ? 0 : found->first;
}

// A guild with more members than its capacity also counts as full.
bool Guild::isFull() const { return std::ssize(members) >= allTemplates::leagueTemplateList->capacity(level); }

Guilds::Guilds(World& theWorld) : Feature(theWorld) {
  on(MessageType::LEAGUE_INFO, [this](Player& player) {
    if (auto* guild = findByMember(player.id)) player.send(MessageType::LEAGUE_INFO, describe(*guild));
  });
  // The leaderboards get a function and not a list, so the entries are put together from the
  // current guilds whenever it is called.
  world.feature<Leaderboards>().guildEntries = [this] { return leaderboardEntries(); };
}

// Searches all guilds and returns the first match, so a hero must not be in two. join() does not
// check this, so its callers have to. The pointer becomes invalid when leave() erases the guild
// after its last member has gone.
const Guild* Guilds::findByMember(int64_t heroId) {
  for (auto& [id, guild] : all_.read().guilds)
    if (guild.members.contains(heroId)) return &guild;
  return nullptr;
}

const Guild* Guilds::find(int64_t guildId) { return findIn(all_.read().guilds, guildId); }

// `member` is also the answer for a hero without a guild, so it does not prove membership. Any
// other job does.
GuildJob::Job Guilds::jobOf(int64_t heroId) {
  auto* guild = findByMember(heroId);
  return guild ? guild->members.at(heroId) : GuildJob::member;
}

std::vector<const Guild*> Guilds::byStrength() {
  // A multimap, because guilds of equal strength must all stay in the ranking. They keep the order
  // in which they were inserted.
  std::multimap<int, const Guild*, std::greater<>> sorted;
  for (auto& [id, guild] : all_.read().guilds) sorted.emplace(strength(guild), &guild);
  std::vector<const Guild*> ranked;
  for (auto [sum, guild] : sorted) ranked.push_back(guild);
  return ranked;
}

// Works out the powers of every member anew. byStrength() does this for all guilds, which makes
// describe() costly.
int Guilds::strength(const Guild& guild) {
  int sum = 0;
  for (auto [id, job] : guild.members) sum = sumWithinRange(sum, world.powers(*world.hero(id)).combat());
  return sum;
}

int Guilds::totalContribution(const Hero& hero) {
  constexpr int BOT_CONTRIBUTION_PER_LEVEL = 120;
  // Bots have no recorded earnings counted here, so their figure follows from the level: a bot of
  // level 50 has 50 * 120 = 6000.
  return hero.isBot() ? hero.level * BOT_CONTRIBUTION_PER_LEVEL : standings_.read(hero.id).earned;
}

std::vector<Player*> Guilds::onlineMembers(const Guild& guild) {
  auto players = world.onlinePlayers();
  std::erase_if(players, [&](Player* player) { return !guild.members.contains(player->id); });
  return players;
}

const Guild* Guilds::requireGuild(Player& player) {
  auto* guild = findByMember(player.id);
  if (!guild) world.refuse(player, "你还没有加入帮派");
  return guild;
}

const Guild* Guilds::requireOfficer(Player& player) {
  // An officer's job implies a guild, so the result here is not null. Heroes without a guild get
  // the refusal below, as jobOf() calls them members.
  if (jobOf(player.id) != GuildJob::member) return findByMember(player.id);
  world.refuse(player, "只有帮主和副帮主可以这样做");
  return nullptr;
}

const Guild& Guilds::create(const std::string& name, const Hero& leader) {
  ++all_->lastId;
  int64_t id = all_->lastId;
  auto& guild = all_->guilds[id];
  guild = {.id = id, .name = name, .notice = "欢迎加入" + name + "！", .server = leader.server};
  // Marks the founding day as settled. Otherwise the next member to reach onNewDay() would count
  // as the first of the day and the new guild would be charged upkeep.
  hasPaidUpkeep_[id] = true;
  join(guild, leader.id, GuildJob::leader);
  return guild;
}

void Guilds::join(const Guild& guild, int64_t heroId, GuildJob::Job job) {
  // Withdraws the hero's applications everywhere, including the one to this guild, so that no
  // other guild can still accept them.
  for (auto& [id, any] : all_->guilds) any.applicants.erase(heroId);
  changeAndNotify(guild, [&](Guild& it) { it.members[heroId] = job; });
  sendMembership(heroId);
  if (auto* player = world.player(heroId)) world.reportDeed(*player, {Deed::guildChanged});
}

void Guilds::leave(int64_t heroId) {
  auto* guild = findByMember(heroId);
  if (!guild) return;
  // Edits without notifying, because the guild may now be empty or without a leader. Each branch
  // below decides what to announce.
  edit(*guild).members.erase(heroId);
  // The id is copied, because a reference to it would lie inside the guild being erased. `guild`
  // must not be used after this.
  if (guild->members.empty()) all_->guilds.erase(int64_t{guild->id});
  else if (guild->leaderId() == 0) {
    // At least one member is left here, as chooseSuccessor() requires. appoint() notifies the
    // guild itself, so only the last branch has to do so separately.
    int64_t next = chooseSuccessor(*guild);
    appoint(next, GuildJob::leader);
    notifyHero(next, "帮主离开了" + guild->name + "，由你接任帮主");
  } else changeAndNotify(*guild, [](Guild&) {});
  auto* player = world.player(heroId);
  if (player) player->send(MessageType::LEAGUE_QUIT);
  sendMembership(heroId);
  if (player) world.reportDeed(*player, {Deed::guildChanged});
}

int64_t Guilds::chooseSuccessor(const Guild& guild) {
  auto precedence = [this](auto& member) {
    // Compared from left to right: humans before bots, then the higher job value, then the
    // contribution. A human with contribution 0 thus precedes a level 100 bot with 12000. If all
    // three are equal, the lowest hero id wins.
    return std::tuple(member.first < FIRST_BOT_ID, member.second, totalContribution(*world.hero(member.first)));
  };
  return std::ranges::max_element(guild.members, {}, precedence)->first;
}

// The hero must already be in a guild. A previous leader is not demoted, so whoever appoints a new
// one has to make sure that the old one has stepped down.
void Guilds::appoint(int64_t heroId, GuildJob::Job job) {
  auto& guild = *findByMember(heroId);
  changeAndNotify(guild, [&](Guild& it) { it.members[heroId] = job; });
  sendToMembers(guild, MessageType::LEAGUE_JOB_UPDATE, {heroId, job});
  sendMembership(heroId);
}

void Guilds::changeAndNotify(const Guild& guild, const std::function<void(Guild&)>& change) {
  change(edit(guild));
  // describe() ranks all guilds by strength, so that work is skipped when nobody is online to read
  // the result.
  if (!onlineMembers(guild).empty()) sendToMembers(guild, MessageType::LEAGUE_INFO, describe(guild));
}

// The amount may be negative, as when upkeep is due.
void Guilds::addWealth(const Guild& guild, int amount) {
  changeAndNotify(guild, [&](Guild& it) { it.wealth = sumWithinRange(it.wealth, amount); });
}

void Guilds::sendMembership(int64_t heroId) {
  auto* player = world.player(heroId);
  if (!player) return;
  auto* guild = findByMember(heroId);
  player->send(MessageType::LEAGUE_MAP_MEMBER,
               guild ? GuildMapMember{heroId, guild->id, guild->name, jobOf(heroId)} : GuildMapMember{heroId});
  // fillFigure() puts guild, job and level into the figure that others see, so onlookers need it
  // again after a change.
  if (player->isOnMap) world.sendToViewers(*player, MessageType::MAP_USER_ADD, {{world.sight.describe(*player)}}, player);
  sendStanding(*player);
}

void Guilds::sendStanding(Player& player) {
  auto& given = donations_.read(player.id);
  // The balance is what can still be spent, whereas the total sent below does not shrink when
  // contribution is spent.
  int contributionBalance = static_cast<int>(world.countOwned(player.hero, CategoryType::leagueDevote));
  player.send(MessageType::LEAGUE_GONGXIAN_INFO, {.myJob = jobOf(player.id),
                                                  .myGongxian = contributionBalance,
                                                  .myTotalGongxian = standings_.read(player.id).earned,
                                                  .yuanbaoCount = given.inGold,
                                                  .copperCount = given.inCopper});
}

GuildRecord Guilds::describe(const Guild& guild) {
  auto order = byStrength();
  auto* leader = world.hero(guild.leaderId());
  return {.id = guild.id,
          .name = guild.name,
          .level = guild.level,
          .wealth = guild.wealth,
          .descript = guild.notice,
          .rank = static_cast<int>(std::ranges::find(order, &guild) - order.begin()) + 1,
          .serverId = guild.server,
          .updateTime = ServerTime{guild.upgradableAtSeconds},
          .autoLevel = guild.autoLevel,
          .totalFight = strength(guild),
          .member = static_cast<int>(guild.members.size()),
          .giveCount = donationCounts_.read(guild.id),
          .masterName = leader ? leader->name : ""};
}

std::vector<RankItemInfo> Guilds::leaderboardEntries() {
  std::vector<RankItemInfo> entries;
  // The record is shared with other rankings, so here `userId` holds the guild's id, `stage` the
  // number of members and `othersFight` the strength. Every guild must have a leader at this
  // point, because the name is read without a check.
  for (auto& [id, guild] : all_.read().guilds)
    entries.push_back({.userId = id,
                       .level = guild.level,
                       .serverId = guild.server,
                       .stage = static_cast<int>(guild.members.size()),
                       .othersFight = strength(guild),
                       .userName = world.hero(guild.leaderId())->name,
                       .clubName = guild.name});
  return entries;
}

// Bot officers count as absent, because they leave the decisions to human officers.
bool Guilds::isAbandoned(const Guild& guild) {
  auto isAbsent = [this](int64_t id) {
    // A human is absent only when offline and last seen at least seven full days ago. Someone seen
    // six days and 23 hours ago still counts as present.
    return id >= FIRST_BOT_ID || (!world.player(id) && world.now() - world.hero(id)->seenAt >= 7 * World::SECONDS_PER_DAY);
  };
  return guild.leaderId() < FIRST_BOT_ID &&
         std::ranges::all_of(guild.members, [&](auto& member) { return member.second == GuildJob::member || isAbsent(member.first); });
}

void Guilds::onNewDay(Player& player) {
  sendStanding(player);
  auto* guild = findByMember(player.id);
  if (!guild) return;
  bool isFirstOfDay = !hasPaidUpkeep_.read(guild->id);
  hasPaidUpkeep_[guild->id] = true;
  // A day that an ordinary member opens adds one to the count, and later members leave it alone.
  // An officer who appears at any time sets it back to 0.
  if (jobOf(player.id) != GuildJob::member) edit(*guild).daysWithoutOfficer = 0;
  else if (isFirstOfDay) ++edit(*guild).daysWithoutOfficer;
  // An officer has just reset the count, so the successor passed on here is an ordinary member.
  if (guild->leaderId() < FIRST_BOT_ID && guild->daysWithoutOfficer > MAX_DAYS_WITHOUT_OFFICER) replaceOfficers(*guild, player);
  if (isFirstOfDay) settleUpkeep(*guild);
}

// Without this, absent vice leaders would keep their rank for ever.
void Guilds::replaceOfficers(const Guild& guild, const Player& successor) {
  edit(guild).daysWithoutOfficer = 0;
  // Walks through a copy, because appoint() writes to the guild's members during the loop. The
  // leader keeps the job, as only vice leaders are replaced.
  for (auto [id, job] : std::map(guild.members)) {
    if (job != GuildJob::viceLeader) continue;
    appoint(id, GuildJob::member);
    notifyHero(id, "你久未露面，不再担任副帮主");
  }
  // All former vice leaders are demoted by now, so the guild ends up with exactly one.
  appoint(successor.id, GuildJob::viceLeader);
  world.mail(successor.id, {"帮派需要你", "帮主和副帮主久未露面，从今天起由你担任副帮主。", {}});
}

// A guild pays upkeep only for days on which a human member plays. Guilds led by a bot pay none. In guilds led by a human, bot members
// donate.
void Guilds::settleUpkeep(const Guild& guild) {
  // Members are sorted by id and bot ids start at FIRST_BOT_ID, so the bots are the tail of the
  // map. If a donation brought 10 and upkeep were 50 per level, three bots in a level 2 guild
  // would give 30 - 100 = -70.
  auto bots = std::distance(guild.members.lower_bound(FIRST_BOT_ID), guild.members.end());
  int donated = static_cast<int>(bots) * GuildDonation::CONTRIBUTION_PER_COPPER_DONATION;
  bool isLedByBot = guild.leaderId() >= FIRST_BOT_ID;
  // Called even with an amount of 0, because it also tells the members that they may donate again.
  addWealth(guild, isLedByBot ? 0 : donated - guild.level * LeagueTemplateInfo::DAILY_UPKEEP_PER_LEVEL);
}

void Guilds::onMoneyChanged(Player& player, int moneyId, int change) {
  // Only gains are passed on to the guild. Without a guild they go nowhere.
  if (moneyId == CategoryType::leagueMoney && change > 0) {
    if (auto* guild = findByMember(player.id)) addWealth(*guild, change);
  } else if (moneyId == CategoryType::leagueDevote) {
    int& earned = standings_[player.id].earned;
    // Spending leaves the total alone: after +500 and -200 it has grown by 500. The standing is
    // sent in both cases, since the balance has changed.
    earned = sumWithinRange(earned, std::max(change, 0));
    sendStanding(player);
  }
}

void Guilds::fillFigure(const Hero& hero, FigureRecord& figure) {
  auto* guild = findByMember(hero.id);
  // Without a guild the figure keeps the values it came with.
  if (!guild) return;
  figure.guildId = guild->id;
  figure.guildName = guild->name;
  figure.guildJob = guild->members.at(hero.id);
  figure.guildLevel = guild->level;
}

void Features::addGuilds(World& world) { world.feature<Guilds>(); }

}  // namespace sandbox
