// The daily life of a guild: its members and their jobs, the notice, donations, its level and the guild skill.
#include "data/static/goods/goods_template.h"
#include "data/static/people/league_template.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "sandbox/friends/friends.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

namespace {

// Answers the members' requests about their own guild. A handler first looks up the guild through
// Guilds as a const pointer, refuses whatever is not allowed, takes payment if there is any, and
// leaves the change to Guilds, which also informs the members online. The pointer leads to the
// stored guild, so it shows the new values after a change. Only the guild skill is kept here, by
// hero and not by guild.
class GuildHall : public Feature {
 public:
  explicit GuildHall(World& theWorld) : Feature(theWorld) {
    on(MessageType::LEAGUE_MEMBER_LIST, &GuildHall::sendMembers);
    on(MessageType::LEAGUE_QUIT, &GuildHall::quit);
    on(MessageType::LEAGUE_KICK, &GuildHall::kick);
    on(MessageType::LEAGUE_JOB_UPDATE, &GuildHall::changeJob);
    on(MessageType::LEAGUE_MATER_UPDATE, &GuildHall::transferLeadership);
    on(MessageType::LEAGUE_NOTICE_UPDATE, &GuildHall::changeNotice);
    on(MessageType::LEAGUE_GONGXIAN, &GuildHall::donate);
    on(MessageType::LEAGUE_UPGRADE, &GuildHall::upgrade);
    on(MessageType::LEAGUE_XINFA_INFO, &GuildHall::sendSkill);
    on(MessageType::LEAGUE_XINFA_UPDATE, &GuildHall::raiseSkill);
  }

 private:
  static constexpr int MAX_VICE_LEADERS = 2;
  static constexpr int UPGRADE_COOLDOWN_SECONDS = 60;

  struct Skill {
    int steps = 0;
    void fields(auto& io) { io(steps); }
  };

  Guilds& guilds() { return world.feature<Guilds>(); }

  void sendMembers(Player& player) {
    auto* guild = guilds().requireGuild(player);
    if (!guild) return;
    GuildMemberList list;
    for (auto [id, job] : guild->members) {
      // Each member id must belong to a known hero, online or not, because the result is used
      // without a check.
      auto& hero = *world.hero(id);
      list.members.push_back({.userId = id,
                              .name = hero.name,
                              .level = hero.level,
                              .gongxian = guilds().totalContribution(hero),
                              .fight = world.powers(hero).combat(),
                              .state = world.feature<Friends>().isOnline(id),
                              .lastDate = hero.seenAt,
                              .job = job,
                              .vipLevel = hero.vipLevel()});
    }
    player.send(MessageType::LEAGUE_MEMBER_LIST, list);
  }

  // After a member was renamed, sends the new name to the others, who may have the member list open.
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != MessageType::CHANGE_NAME) return;
    auto* guild = guilds().findByMember(player.id);
    if (!guild) return;
    // The empty change alters nothing. The call is made for its message, since the guild's
    // description contains the leader's name, which may be the one that changed.
    guilds().changeAndNotify(*guild, [](Guild&) {});
    for (auto* member : guilds().onlineMembers(*guild)) sendMembers(*member);
  }

  void quit(Player& player) {
    // leave() silently ignores a hero without a guild, so requireGuild() is asked first to give
    // the player an answer.
    if (guilds().requireGuild(player)) guilds().leave(player.id);
  }

  // The guild that `player` leads, if `memberId` is another member of it. Otherwise refuses the request and returns nullptr.
  const Guild* requireLeaderOf(Player& player, int64_t memberId) {
    auto* guild = guilds().findByMember(player.id);
    // Ruling out the leader's own id keeps changeJob() from demoting the leader and leaving the
    // guild without one.
    if (guild && guild->leaderId() == player.id && memberId != player.id && guild->members.contains(memberId)) return guild;
    world.refuse(player, "只有帮主可以任免本帮成员");
    return nullptr;
  }

  void kick(Player& player, const GuildMemberId& request) {
    auto* guild = guilds().requireOfficer(player);
    if (!guild) return;
    // Both conditions are needed, because jobOf() also returns `member` for a hero without any
    // guild. Comparing pointers is enough, as both lookups lead to the same stored guild.
    if (guilds().findByMember(request.userId) != guild || guilds().jobOf(request.userId) != GuildJob::member)
      return world.refuse(player, "只能请离本帮的普通成员");
    // The guild survives this call, because the officer who asked is still in it. The removed hero
    // is no longer among the members afterwards and therefore gets a separate notice.
    guilds().leave(request.userId);
    guilds().sendToMembers(*guild, MessageType::LEAGUE_KICK, request);
    guilds().notifyHero(request.userId, "你被请离了" + guild->name);
  }

  void changeJob(Player& player, const GuildJobUpdate& request) {
    // Leadership cannot be handed out here. It has to go through transferLeadership(), which also
    // demotes the old leader.
    if (request.job != GuildJob::member && request.job != GuildJob::viceLeader)
      return world.reportInvalidRequest(player, "hands out a job that does not exist");
    auto* guild = requireLeaderOf(player, request.userId);
    if (!guild) return;
    auto viceLeaders = std::ranges::count_if(guild->members, [](auto& member) { return member.second == GuildJob::viceLeader; });
    // The limit concerns promotions only, so with two vice leaders a third is refused, while
    // either of the two can still be demoted.
    if (request.job == GuildJob::viceLeader && viceLeaders >= MAX_VICE_LEADERS) return world.refuse(player, "副帮主最多两位");
    if (guild->members.at(request.userId) == request.job) return world.refuseSilently(player);
    guilds().appoint(request.userId, request.job);
    guilds().notifyHero(request.userId, request.job == GuildJob::viceLeader ? "你成为了" + guild->name + "的副帮主" : "你不再担任副帮主");
  }

  void transferLeadership(Player& player, const GuildMemberId& request) {
    auto* guild = requireLeaderOf(player, request.userId);
    if (!guild) return;
    // appoint() does not demote anybody by itself, so the old leader has to step down first.
    // Between the two calls leaderId() is 0, and describe() then checks for a missing leader. The
    // old leader becomes an ordinary member, not a vice leader.
    guilds().appoint(player.id, GuildJob::member);
    guilds().appoint(request.userId, GuildJob::leader);
    player.send(MessageType::LEAGUE_MATER_UPDATE);
    guilds().notifyHero(request.userId, "你成为了" + guild->name + "的帮主");
  }

  void changeNotice(Player& player, const GuildNotice& request) {
    // Counts letters and not bytes, since a Chinese character usually takes three bytes in UTF-8.
    if (static_cast<int>(utf8::length(request.text)) > GuildNotice::MAX_LETTERS)
      return world.reportInvalidRequest(player, "writes too long a notice");
    if (auto* guild = guilds().requireOfficer(player)) guilds().changeAndNotify(*guild, [&](Guild& it) { it.notice = request.text; });
  }

  void donate(Player& player, const GuildDonation& donation) {
    auto* guild = guilds().requireGuild(player);
    if (!guild) return;
    bool inGold = donation.kind == GuildPay::gold;
    // A reference to the stored counter of the chosen currency, so that the increment after
    // payment is kept.
    int& count = inGold ? guilds().donationsToday(player).inGold : guilds().donationsToday(player).inCopper;
    if (inGold && player.hero.vipLevel() < donation.MIN_VIP_LEVEL_FOR_GOLD)
      return world.refuse(player, formatText("达到VIP%s才能捐献钻石", int{donation.MIN_VIP_LEVEL_FOR_GOLD}));
    // Only copper has a daily limit for each hero. Gold is restricted by VIP level instead, and
    // both kinds use up the guild's common limit, which depends on its capacity at the present
    // level.
    if (!inGold && count >= donation.COPPER_DONATIONS_PER_DAY) return world.refuse(player, "今日次数已用完");
    if (guilds().donationCountToday(*guild) >= donation.maxDonationsPerDay(allTemplates::leagueTemplateList->capacity(guild->level)))
      return world.refuse(player, "本帮今日的捐献次数已满");
    // Payment comes after all other checks, so a refused donation costs nothing, and a failed
    // payment leaves both counters as they were.
    if (!world.pay(player, {inGold ? gold(donation.GOLD_PER_DONATION) : copper(donation.COPPER_PER_DONATION)})) return;
    ++count;
    // Both counters rise before the reward is given, because Guilds answers incoming guild money
    // and contribution with messages that contain these counts.
    ++guilds().donationCountToday(*guild);
    int gained = inGold ? donation.CONTRIBUTION_PER_GOLD_DONATION : donation.CONTRIBUTION_PER_COPPER_DONATION;
    world.give(player, {contribution(gained), guildWealth(gained)});
    player.send(MessageType::LEAGUE_GONGXIAN, donation);
  }

  void upgrade(Player& player) {
    auto* guild = guilds().requireOfficer(player);
    if (!guild) return;
    auto& levels = *allTemplates::leagueTemplateList.get();
    auto* row = levels.getTemplate(guild->level);
    if (!row || guild->level >= levels.maxLevel()) return world.refuse(player, "帮派已达最高等级");
    if (world.nowSeconds() < guild->upgradableAtSeconds) return world.refuse(player, "帮派刚刚升级，请稍后再试");
    if (guild->wealth < row->money) return world.refuse(player, "帮派财富不足");
    // The price is that of the level being left, as `row` was fetched before the increase. An
    // upgrade at second 1000 blocks the next one until second 1060: at 1059 it is refused, at 1060
    // allowed. At the highest level the time is 0, as there is nothing left to wait for.
    guilds().changeAndNotify(*guild, [&](Guild& it) {
      it.wealth -= row->money;
      ++it.level;
      it.upgradableAtSeconds = it.level < levels.maxLevel() ? world.nowSeconds() + UPGRADE_COOLDOWN_SECONDS : 0;
    });
    guilds().sendToMembers(*guild, MessageType::LEAGUE_LEVEL_UPDATE, {guild->level});
    player.send(MessageType::LEAGUE_UPGRADE);
  }

  void sendSkill(Player& player) { player.send(MessageType::LEAGUE_XINFA_INFO, {skills_.read(player.id).steps}); }

  void raiseSkill(Player& player) {
    auto* step = allTemplates::xinfaTemplateList->stepRow();
    if (!guilds().requireGuild(player)) return;
    // One row describes every step, so each costs the same. If the tables have no such row, the
    // player gets the same answer as at the highest level.
    if (!step || skills_.read(player.id).steps >= XinfaTemplateInfo::MAX_LEVEL) return world.refuse(player, "心法已修至圆满");
    if (!world.pay(player, {contribution(step->cost)})) return;
    ++skills_[player.id].steps;
    // The hero's attributes include the gains from addAttributes(), so they must be worked out
    // again once the step is counted.
    world.refreshHero(player);
    sendSkill(player);
  }

  // A hero keeps the learned guild skill after leaving the guild.
  void addAttributes(const Hero& hero, Attributes& sum) override {
    // The gains are derived from the number of steps on each call and not stored, so a changed
    // table row takes effect without converting saved data.
    if (auto* step = allTemplates::xinfaTemplateList->stepRow()) sum.add(step->gainsAfter(skills_.read(hero.id).steps));
  }

  UseResult useItem(Player& player, const GoodsTemplateInfo& item, int count) override {
    // Items of other categories are left to other features. For a matching item the amount is
    // multiplied by the count, so three items worth 50 each bring 150 contribution in one go.
    if (item.categoryId != CategoryType::CLUB_DAN) return UseResult::notMine;
    if (!guilds().requireGuild(player)) return UseResult::refused;
    int64_t gained = item.usedAmount() * count;
    world.give(player, {contribution(static_cast<int>(gained))});
    world.showTip(player, formatText("获得%s帮贡", gained));
    return UseResult::used;
  }

  PerHero<Skill> skills_{world, "guildSkill"};
};

}  // namespace

void Features::addGuildHall(World& world) { world.feature<GuildHall>(); }

}  // namespace sandbox
