/*
 * Takes applications for the day's war and turns battle results into weekly rankings and rewards.
 * An application is stored per day and counts for the whole guild, while guilds led by bots need
 * none. Each result adds a victory to the winner and points to the fighters, and then mails the
 * reward tiers that have become complete. Weekly data must be reached through week(), which clears
 * it when a new week has begun. The champion and the winning streak are kept outside of it and
 * last beyond the week.
 */
#include "sandbox/guild_war/war_season.h"

#include "data/static/people/guild_war_rules.h"
#include "engine/base/text.h"
#include "sandbox/arena/match.h"
#include "sandbox/chat/talk.h"
#include "sandbox/leaderboards/pages.h"

namespace sandbox {

WarSeason::WarSeason(World& theWorld) : Feature(theWorld) {
  on(MessageType::CLUB_WAR_APPLICANT, &WarSeason::apply);
  on(MessageType::CLUB_WAR_APPLICANT_NUM, &WarSeason::sendApplicantCount);
  on(MessageType::CLUB_WAR_PERSON_RANK, &WarSeason::sendRanking);
  world.feature<EventIcons>().mayJoin[ActivityIconList::BANGZHANAPLLICANT] =
      [this](auto& player) {  // the icon is shown until the guild has applied
        auto* guild = world.feature<Guilds>().findByMember(player.id);
        return guild && guild->level >= GuildWarRules::MIN_GUILD_LEVEL && !hasApplied(*guild);
      };
}

WarSeason::Week& WarSeason::week() {
  // The day number of this week's Monday identifies the week: on day 1003 with weekday 3 it is
  // 1001. No timer is needed, because the first access in a new week finds another number and
  // starts with empty tables.
  int monday = world.today() - world.weekday() + 1;
  if (season_->week.number != monday) season_->week = {monday, {}, {}, {}};
  return season_->week;
}

bool WarSeason::hasApplied(const Guild& guild) {
  // The level comes first, so it is required of guilds led by bots as well.
  if (guild.level < GuildWarRules::MIN_GUILD_LEVEL) return false;
  return guild.leaderId() >= FIRST_BOT_ID || hasApplied_.read(guild.id);
}

std::vector<const Guild*> WarSeason::applicants() {
  auto guilds = world.feature<Guilds>().byStrength();
  std::erase_if(guilds, [this](auto* guild) { return !hasApplied(*guild); });
  return guilds;
}

void WarSeason::apply(Player& player) {
  auto* guild = world.feature<Guilds>().requireGuild(player);
  if (!guild) return;
  if (guild->level < GuildWarRules::MIN_GUILD_LEVEL)
    return world.refuse(player, formatText("帮派达到%s级后才能报名", int{GuildWarRules::MIN_GUILD_LEVEL}));
  if (hasApplied(*guild)) return sendApplicantCount(player);  // another member has already applied for the whole guild
  auto hours = hoursOf(ActivityIconList::BANGZHANAPLLICANT);
  if (!player.hero.isOnTrial() && !hours.isNow(world))
    return world.refuse(player, formatText("报名时间为每天%s点至%s点", hours.fromSecondOfDay / World::SECONDS_PER_HOUR,
                                           hours.toSecondOfDay / World::SECONDS_PER_HOUR));
  // Stored before counting, so the number sent to everybody includes this guild.
  hasApplied_[guild->id] = true;
  world.sendToAll(MessageType::CLUB_WAR_APPLICANT_NUM, countApplicants());
}

GuildWarApplicantNum WarSeason::countApplicants() { return {static_cast<int>(applicants().size())}; }
void WarSeason::sendApplicantCount(Player& player) { player.send(MessageType::CLUB_WAR_APPLICANT_NUM, countApplicants()); }

void WarSeason::sendRanking(Player& player, const GuildWarPersonRankRequest& request) {
  if (request.page < 1 || request.pageSize < 1)
    return world.reportInvalidRequest(player, "asks for a page of the guild war that cannot be");
  auto& guilds = world.feature<Guilds>();
  auto& victories = week().victories;
  auto ranking = guilds.byStrength();
  // The list comes ordered by strength and the sort is stable, so strength decides between guilds
  // with equal victories.
  std::ranges::stable_sort(ranking, std::greater(), [&](auto* guild) { return victories[guild->id]; });
  auto* ownGuild = guilds.findByMember(player.id);
  GuildWarPersonRank page{.totalPage = pageOf(static_cast<int>(ranking.size()), request.pageSize),
                          .currentPage = request.page,
                          .victoryNum = ownGuild ? victories[ownGuild->id] : 0,
                          .personScore = week().scores[player.id]};
  for (auto [rank, guild] : numbered(ranking))
    if (pageOf(rank, request.pageSize) == request.page)
      page.clubs.push_back({rank, guilds.strength(*guild), victories[guild->id], guild->server, guild->name});
  player.send(MessageType::CLUB_WAR_PERSON_RANK, page);
}

void WarSeason::recordResult(const Guild& winner, const std::map<int64_t, int>& scoresByHero) {
  constexpr int MIN_ANNOUNCED_STREAK = 3;
  ++week().victories[winner.id];
  for (auto [heroId, score] : scoresByHero) week().scores[heroId] += score;
  // Goes through everybody with points this week, not just this battle's fighters, because the new
  // victory can complete a tier for guild members who did not take part.
  for (auto [heroId, score] : week().scores) mailReachedTiers(heroId);

  // Compares with the previous champion, so this must come before championId is replaced. A third
  // win in a row raises the streak from 2 to 3, which is enough for the second announcement, and
  // another winner starts at 1.
  season_->streak = season_->championId == winner.id ? season_->streak + 1 : 1;
  season_->championId = winner.id;
  world.talk.announce({.code = NoticeCode::leagueWarWin, .name = winner.name, .value = season_->streak});
  if (season_->streak >= MIN_ANNOUNCED_STREAK) world.talk.announce({.code = NoticeCode::leagueWarStreak, .name = winner.name});
}

void WarSeason::mailReachedTiers(int64_t heroId) {
  auto* guild = world.feature<Guilds>().findByMember(heroId);
  // Victories are those of the hero's present guild, so a hero without one gets nothing for now.
  // Bots get no mail.
  if (!guild || heroId >= FIRST_BOT_ID) return;
  int& mailedCount = week().mailedTiers[heroId];
  for (auto [number, tier] : numbered(GuildWarRules::TIERS)) {
    if (number <= mailedCount) continue;
    // Stops at the first tier not reached, so a later tier is never mailed before an earlier one
    // and a single count is enough to remember them. With one tier mailed and the second reached
    // but not the third, one parcel is sent and the count becomes 2.
    if (week().victories[guild->id] < tier.victories || week().scores[heroId] < tier.score) return;
    mailedCount = number;
    Parcel parcel{"帮战奖励", "本周帮派胜场和你的个人积分均已达标，请收下奖励。", {}};
    for (auto [templateId, count] : tier.goods) parcel.goods.push_back({templateId, count});
    world.mail(heroId, parcel);
  }
}

void Features::addWarSeason(World& world) { world.feature<WarSeason>(); }

}  // namespace sandbox
