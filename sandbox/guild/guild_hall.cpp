// The daily life of a guild: its members and their jobs, the notice, donations, its level and the guild skill.
#include "data/static/goods/goods_template.h"
#include "data/static/people/league_template.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "sandbox/friends/friends.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

namespace {

class GuildHall : public Topic {
 public:
  explicit GuildHall(World& theWorld) : Topic(theWorld) {
    on(MessageType::LEAGUE_MEMBER_LIST, &GuildHall::listMembers);
    on(MessageType::LEAGUE_QUIT, &GuildHall::quit);
    on(MessageType::LEAGUE_KICK, &GuildHall::kick);
    on(MessageType::LEAGUE_JOB_UPDATE, &GuildHall::changeJob);
    on(MessageType::LEAGUE_MATER_UPDATE, &GuildHall::handOver);
    on(MessageType::LEAGUE_NOTICE_UPDATE, &GuildHall::writeNotice);
    on(MessageType::LEAGUE_GONGXIAN, &GuildHall::donate);
    on(MessageType::LEAGUE_UPGRADE, &GuildHall::upgrade);
    on(MessageType::LEAGUE_XINFA_INFO, &GuildHall::tellSkill);
    on(MessageType::LEAGUE_XINFA_UPDATE, &GuildHall::raiseSkill);
  }

 private:
  static constexpr int MOST_VICE_LEADERS = 2;
  static constexpr int SECONDS_BETWEEN_UPGRADES = 60;

  struct Skill {
    int steps = 0;
    void fields(auto& io) { io(steps); }
  };

  Guilds& guilds() { return world.topic<Guilds>(); }

  void listMembers(Player& player) {
    auto* guild = guilds().ofMember(player);
    if (!guild) return;
    LeagueMemberList list;
    for (auto [id, job] : guild->members) {
      auto& hero = *world.hero(id);
      list.members.push_back({id, hero.name, hero.level, guilds().earned(hero), world.powers(hero).combat(),
                              world.topic<Friends>().isOnline(id), hero.seenAt, job, hero.vipLevel()});
    }
    player.send(MessageType::LEAGUE_MEMBER_LIST, list);
  }

  // After a member was renamed, sends the new name to the others, who may have the member list open.
  void did(Player& player, const Deed& deed) override {
    auto* guild = deed.kind == MessageType::CHANGE_NAME ? guilds().of(player.id) : nullptr;
    if (!guild) return;
    guilds().change(*guild, [](Guild&) {});
    for (auto* member : guilds().present(*guild)) listMembers(*member);
  }

  void quit(Player& player) {
    if (guilds().ofMember(player)) guilds().leave(player.id);
  }

  // The guild that `player` leads, if `other` is another member of it. Otherwise refuses the request and returns nullptr.
  const Guild* ledBy(Player& player, int64_t other) {
    auto* guild = guilds().of(player.id);
    if (guild && guild->leader() == player.id && other != player.id && guild->members.contains(other)) return guild;
    world.refuse(player, "只有帮主可以任免本帮成员");
    return nullptr;
  }

  void kick(Player& player, const LeagueMemberId& request) {
    auto* guild = guilds().ofOfficer(player);
    if (!guild) return;
    if (guilds().of(request.userId) != guild || guilds().jobOf(request.userId) != LeagueJob::member)
      return world.refuse(player, "只能请离本帮的普通成员");
    guilds().leave(request.userId);
    guilds().tell(*guild, MessageType::LEAGUE_KICK, request);
    guilds().tellHim(request.userId, "你被请离了" + guild->name);
  }

  void changeJob(Player& player, const LeagueJobUpdate& request) {
    if (request.job != LeagueJob::member && request.job != LeagueJob::viceLeader)
      return world.complain(player, "hands out a job that there is not");
    auto* guild = ledBy(player, request.userId);
    if (!guild) return;
    auto viceLeaders = std::ranges::count_if(guild->members, [](auto& member) { return member.second == LeagueJob::viceLeader; });
    if (request.job == LeagueJob::viceLeader && viceLeaders >= MOST_VICE_LEADERS) return world.refuse(player, "副帮主最多两位");
    if (guild->members.at(request.userId) == request.job) return world.refuse(player);
    guilds().appoint(request.userId, request.job);
    guilds().tellHim(request.userId, request.job == LeagueJob::viceLeader ? "你成为了" + guild->name + "的副帮主" : "你不再担任副帮主");
  }

  void handOver(Player& player, const LeagueMemberId& request) {
    auto* guild = ledBy(player, request.userId);
    if (!guild) return;
    guilds().appoint(player.id, LeagueJob::member);
    guilds().appoint(request.userId, LeagueJob::leader);
    player.send(MessageType::LEAGUE_MATER_UPDATE);
    guilds().tellHim(request.userId, "你成为了" + guild->name + "的帮主");
  }

  void writeNotice(Player& player, const LeagueNotice& request) {
    if (static_cast<int>(utf8::length(request.text)) > LeagueNotice::MOST_LETTERS)
      return world.complain(player, "writes too long a notice");
    if (auto* guild = guilds().ofOfficer(player)) guilds().change(*guild, [&](Guild& it) { it.notice = request.text; });
  }

  void donate(Player& player, const LeagueDonation& donation) {
    auto* guild = guilds().ofMember(player);
    if (!guild) return;
    bool inGold = donation.kind == LeaguePay::gold;
    int& count = inGold ? guilds().donations(player).inGold : guilds().donations(player).inCopper;
    if (inGold && player.hero.vipLevel() < donation.GOLD_FROM_VIP)
      return world.refuse(player, filled("达到VIP%s才能捐献钻石", int{donation.GOLD_FROM_VIP}));
    if (!inGold && count >= donation.COPPER_A_DAY) return world.refuse(player, "今日次数已用完");
    if (guilds().donationsTo(*guild) >= donation.aDayInGuildOf(allTemplates::leagueTemplateList->capacity(guild->level)))
      return world.refuse(player, "本帮今日的捐献次数已满");
    if (!world.pay(player, {inGold ? gold(donation.GOLD) : copper(donation.COPPER)})) return;
    ++count;
    ++guilds().donationsTo(*guild);
    int brings = inGold ? donation.GOLD_BRINGS : donation.COPPER_BRINGS;
    world.give(player, {contribution(brings), guildWealth(brings)});
    player.send(MessageType::LEAGUE_GONGXIAN, donation);
  }

  void upgrade(Player& player) {
    auto* guild = guilds().ofOfficer(player);
    if (!guild) return;
    auto& levels = *allTemplates::leagueTemplateList.get();
    auto* row = levels.getTemplate(guild->level);
    if (!row || guild->level >= levels.maxLevel()) return world.refuse(player, "帮派已达最高等级");
    if (world.seconds() < guild->risesAt) return world.refuse(player, "帮派刚刚升级，请稍后再试");
    if (guild->wealth < row->money) return world.refuse(player, "帮派财富不足");
    guilds().change(*guild, [&](Guild& it) {
      it.wealth -= row->money;
      // At the top level there is no next upgrade.
      it.risesAt = ++it.level < levels.maxLevel() ? world.seconds() + SECONDS_BETWEEN_UPGRADES : 0;
    });
    guilds().tell(*guild, MessageType::LEAGUE_LEVEL_UPDATE, LeagueLevel{guild->level});
    player.send(MessageType::LEAGUE_UPGRADE);
  }

  void tellSkill(Player& player) { player.send(MessageType::LEAGUE_XINFA_INFO, LeagueLevel{skills_.read(player.id).steps}); }

  void raiseSkill(Player& player) {
    auto* step = allTemplates::xinfaTemplateList->step();
    if (!guilds().ofMember(player)) return;
    if (!step || skills_.read(player.id).steps >= XinfaTemplateInfo::TOP_LEVEL) return world.refuse(player, "心法已修至圆满");
    if (!world.pay(player, {contribution(step->cost)})) return;
    ++skills_[player.id].steps;
    world.refresh(player);
    tellSkill(player);
  }

  // A hero keeps the learned guild skill after leaving the guild.
  void addPowers(const Hero& hero, Attributes& sum) override {
    if (auto* step = allTemplates::xinfaTemplateList->step()) sum.add(step->gainsAfter(skills_.read(hero.id).steps));
  }

  Use use(Player& player, const GoodsTemplateInfo& item, int count) override {
    if (item.categoryId != CategoryType::CLUB_DAN) return Use::notMine;
    if (!guilds().ofMember(player)) return Use::refused;
    int64_t brings = item.property[0] * count;
    world.give(player, {contribution(static_cast<int>(brings))});
    world.tip(player, filled("获得%s帮贡", brings));
    return Use::used;
  }

  PerHero<Skill> skills_{world, "guildSkill"};
};

}  // namespace

template class Listed<GuildHall>;

}  // namespace sandbox
