#include "sandbox/guild_war/war_season.h"

#include "data/static/people/guild_war_rules.h"
#include "engine/base/text.h"
#include "sandbox/arena/match.h"
#include "sandbox/chat/talk.h"

namespace sandbox {

WarSeason::WarSeason(World& theWorld) : Topic(theWorld) {
  on(MessageType::CLUB_WAR_APPLICANT, &WarSeason::apply);
  on(MessageType::CLUB_WAR_APPLICANT_NUM, &WarSeason::showApplicants);
  on(MessageType::CLUB_WAR_PERSON_RANK, &WarSeason::showRanking);
  world.topic<EventIcons>().mayJoin[APPLICATION_HOURS.icon] = [this](auto& player) {  // the icon is shown until the guild has applied
    auto* guild = world.topic<Guilds>().of(player.id);
    return guild && guild->level >= GuildWarRules::GUILD_LEVEL && !hasApplied(*guild);
  };
}

WarSeason::Week& WarSeason::week() {
  int monday = world.today() - world.weekday() + 1;
  if (season_->week.number != monday) season_->week = {monday, {}, {}, {}};
  return season_->week;
}

bool WarSeason::hasApplied(const Guild& guild) {
  if (guild.level < GuildWarRules::GUILD_LEVEL) return false;
  return guild.leader() >= FIRST_BOT || applied_.read(guild.id);
}

std::vector<const Guild*> WarSeason::applicants() {
  auto guilds = world.topic<Guilds>().ranked();
  std::erase_if(guilds, [this](auto* guild) { return !hasApplied(*guild); });
  return guilds;
}

void WarSeason::apply(Player& player) {
  auto* guild = world.topic<Guilds>().ofMember(player);
  if (!guild) return;
  if (guild->level < GuildWarRules::GUILD_LEVEL)
    return world.refuse(player, filled("帮派达到%s级后才能报名", int{GuildWarRules::GUILD_LEVEL}));
  if (hasApplied(*guild)) return showApplicants(player);  // another member has already applied for the whole guild
  if (!player.hero.onTrial() && !APPLICATION_HOURS.hold(world))
    return world.refuse(player,
                        filled("报名时间为每天%s点至%s点", APPLICATION_HOURS.from / World::HOUR, APPLICATION_HOURS.to / World::HOUR));
  applied_[guild->id] = true;
  world.tellAll(MessageType::CLUB_WAR_APPLICANT_NUM, countApplicants());
}

ApplicantNum WarSeason::countApplicants() { return {static_cast<int>(applicants().size())}; }
void WarSeason::showApplicants(Player& player) { player.send(MessageType::CLUB_WAR_APPLICANT_NUM, countApplicants()); }

void WarSeason::showRanking(Player& player, const ClubWarPersonRankRequest& request) {
  if (request.page < 1 || request.pageSize < 1) return world.complain(player, "asks for a page of the guild war that cannot be");
  auto& guilds = world.topic<Guilds>();
  auto& victories = week().victories;
  auto all = guilds.ranked();
  std::ranges::stable_sort(all, std::greater(), [&](auto* guild) { return victories[guild->id]; });
  auto* own = guilds.of(player.id);
  ClubWarPersonRank page{(static_cast<int>(all.size()) + request.pageSize - 1) / request.pageSize,
                         request.page,
                         own ? victories[own->id] : 0,
                         week().scores[player.id],
                         {}};
  for (int rank = 0; auto* guild : all)
    if (rank++ / request.pageSize + 1 == request.page)
      page.clubs.push_back({rank, guilds.strength(*guild), victories[guild->id], guild->server, guild->name});
  player.send(MessageType::CLUB_WAR_PERSON_RANK, page);
}

void WarSeason::record(const Guild& winner, const std::map<int64_t, int>& scoresByHero) {
  constexpr int UNSTOPPABLE = 3;  // victories in a row
  ++week().victories[winner.id];
  for (auto [heroId, score] : scoresByHero) week().scores[heroId] += score;
  for (auto [heroId, score] : week().scores) mailTiers(heroId);

  season_->streak = std::exchange(season_->champion, winner.id) == winner.id ? season_->streak + 1 : 1;
  world.talk.announce({.code = NoticeCode::leagueWarWin, .name = winner.name, .value = season_->streak});
  if (season_->streak >= UNSTOPPABLE) world.talk.announce({.code = NoticeCode::leagueWarStreak, .name = winner.name});
}

void WarSeason::mailTiers(int64_t heroId) {
  auto* guild = world.topic<Guilds>().of(heroId);
  if (!guild || heroId >= FIRST_BOT) return;
  for (int& sent = week().tiers[heroId]; sent < std::ssize(GuildWarRules::TIERS); ++sent) {
    auto& tier = GuildWarRules::TIERS[sent];
    if (week().victories[guild->id] < tier.victories || week().scores[heroId] < tier.score) return;
    Parcel parcel{"帮战奖励", "本周帮派胜场和你的个人积分均已达标，请收下奖励。", {}};
    for (auto [goodsId, count] : tier.goods) parcel.goods.push_back({goodsId, count});
    world.mail(heroId, parcel);
  }
}

template class Listed<WarSeason>;

}  // namespace sandbox
