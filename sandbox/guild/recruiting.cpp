// Getting into a guild: founding, applying, and quick join. Bot leaders accept everybody after a moment, and guildless bots apply to
// guilds that human players lead.
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/text.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

namespace {

class Recruiting : public Topic {
 public:
  explicit Recruiting(World& theWorld) : Topic(theWorld) {
    on(MessageType::LEAGUE_LIST, &Recruiting::listGuilds);
    on(MessageType::LEAGUE_CREATE, &Recruiting::create);
    on(MessageType::LEAGUE_REQUEST, &Recruiting::apply);
    on(MessageType::AUTO_JOIN_LEAGUE, &Recruiting::joinAny);
    on(MessageType::LEAGUE_REQUEST_LIST, &Recruiting::listApplicants);
    on(MessageType::LEAGUE_REQUEST_DEAL, &Recruiting::decide);
    on(MessageType::LEAGUE_AUTO_LEVEL, &Recruiting::setAutoLevel);
  }

 private:
  static constexpr int64_t BOTS_DECIDE_AFTER_MS = 3000;
  static constexpr int BOT_APPLICANTS = 5;  // bots that apply to a new guild, and again each day
  static constexpr int FIRST_WEALTH = 2000, FIRST_WEALTH_ON_TRIAL = 100'000;

  Guilds& guilds() { return world.topic<Guilds>(); }

  static bool takesAtOnce(const Guild& guild, const Hero& hero) {
    return !guild.isFull() && joinsAtOnce(guild.autoLevel, hero.level, hero.vipLevel());
  }

  bool mayJoin(Player& player) {
    if (player.level < NewModuleLevelConfig::clubLevel)
      return world.refuse(player, filled("%s级后才能加入帮派", int{NewModuleLevelConfig::clubLevel})), false;
    if (guilds().of(player.id)) return world.refuse(player, "你已经有帮派了"), false;
    return true;
  }

  void listGuilds(Player& player) {
    LeagueList list;
    for (int rank = 1; auto* guild : guilds().ranked())
      list.guilds.push_back({guild->id, guild->name, guild->level, rank++, guild->server, guild->autoLevel, guilds().strength(*guild),
                             static_cast<int>(guild->members.size()), guild->leader(), world.hero(guild->leader())->name});
    player.send(MessageType::LEAGUE_LIST, list);
  }

  bool payForFounding(Player& player, const LeagueCreateRequest& request) {
    auto letters = static_cast<int>(utf8::length(request.name));
    if (letters < request.FEWEST_LETTERS || letters > request.MOST_LETTERS) return world.refuse(player, "帮派名称应为2至6个字"), false;
    for (auto* guild : guilds().ranked())
      if (guild->name == request.name) return world.refuse(player, "这个名称已被使用"), false;
    return world.pay(player, {request.kind == LeaguePay::gold ? gold(request.GOLD) : copper(request.COPPER)});
  }

  void create(Player& player, const LeagueCreateRequest& request) {
    bool founded = mayJoin(player) && payForFounding(player, request);
    if (founded) {
      auto& guild = guilds().found(request.name, player.hero);
      guilds().addWealth(guild, player.hero.onTrial() ? FIRST_WEALTH_ON_TRIAL : FIRST_WEALTH);
      world.talk.announce({.code = NoticeCode::createClub, .name = player.hero.name, .second = guild.name});
      attractBots(guild);
    }
    player.send(MessageType::LEAGUE_CREATE, LeagueOutcome{founded});
  }

  void attractBots(const Guild& guild) {
    for (auto* hero : world.bots.near(world.hero(guild.leader())->level, world.bots.roster().size())) {
      if (std::ssize(guild.applicants) >= BOT_APPLICANTS) break;
      if (!guilds().of(hero->id)) guilds().edit(guild).applicants.insert(hero->id);
    }
    admitWhoMeetsTheLevel(guild);
  }

  void newDay(Player& player) override {
    auto* guild = guilds().of(player.id);
    if (guild && guild->leader() < FIRST_BOT && guilds().jobOf(player.id) != LeagueJob::member) attractBots(*guild);
  }

  void apply(Player& player, const LeagueRequest& request) {
    auto* guild = guilds().find(request.guildId);
    if (!mayJoin(player)) return;
    if (!guild) return world.refuse(player, "这个帮派已经解散");
    if (guild->isFull()) return world.refuse(player, "帮派人数已满");
    if (takesAtOnce(*guild, player.hero)) return admit(*guild, player.id);
    guilds().edit(*guild).applicants.insert(player.id);
    tellOfficers(*guild);
    // In a guild with a human leader and an active officer, the officers decide. Other guilds accept everybody, so that the player gets an
    // answer.
    if (guild->leader() < FIRST_BOT && !guilds().isForsaken(*guild)) return;
    world.after(BOTS_DECIDE_AFTER_MS, [this, guildId = guild->id, heroId = player.id] {
      auto* asked = guilds().find(guildId);
      if (asked && asked->applicants.contains(heroId) && !asked->isFull()) admit(*asked, heroId);
    });
  }

  void joinAny(Player& player) {
    auto all = guilds().ranked();
    auto open = std::ranges::find_if(all, [&](auto* guild) { return takesAtOnce(*guild, player.hero); });
    bool joins = mayJoin(player) && open != all.end();
    if (joins) guilds().join(**open, player.id);  // no message here: the client has its own text for this answer
    else world.refuse(player);
    player.send(MessageType::AUTO_JOIN_LEAGUE, LeagueOutcome{joins});
  }

  void admit(const Guild& guild, int64_t heroId) {
    guilds().join(guild, heroId);
    guilds().tellHim(heroId, "欢迎加入" + guild.name);
  }

  void admitWhoMeetsTheLevel(const Guild& guild) {
    for (int64_t id : std::set(guild.applicants))
      if (takesAtOnce(guild, *world.hero(id))) admit(guild, id);
    tellOfficers(guild);
  }

  void tellOfficers(const Guild& guild) {
    for (auto* player : guilds().present(guild))
      if (guilds().jobOf(player->id) != LeagueJob::member) listApplicants(*player);
  }

  void listApplicants(Player& player) {
    LeagueRequestList list;
    if (guilds().jobOf(player.id) != LeagueJob::member)
      for (int64_t id : guilds().of(player.id)->applicants) {
        auto& hero = *world.hero(id);
        list.applicants.push_back({id, hero.name, hero.level, hero.career, hero.vipLevel()});
      }
    player.send(MessageType::LEAGUE_REQUEST_LIST, list);
  }

  void decide(Player& player, const LeagueRequestDeal& deal) {
    auto* guild = guilds().ofOfficer(player);
    if (!guild) return;
    if (!guild->applicants.contains(deal.userId)) return world.refuse(player, "这条申请已经失效");
    if (deal.agree && guild->isFull()) {
      world.refuse(player, "帮派人数已满");
      return listApplicants(player);  // the officer's client has already removed the applicant from its list
    }
    guilds().edit(*guild).applicants.erase(deal.userId);
    if (deal.agree) return admit(*guild, deal.userId);
    guilds().tellHim(deal.userId, guild->name + "婉拒了你的加入申请");
    if (auto* refused = world.player(deal.userId))
      refused->send(MessageType::LEAGUE_QUIT);  // otherwise the client would count this as one of three open requests for ever
  }

  void setAutoLevel(Player& player, const LeagueLevel& request) {
    if (request.level < 0 || request.level > UINT8_MAX) return world.complain(player, "sets a level for joining that there is not");
    auto* guild = guilds().ofOfficer(player);
    if (!guild) return;
    guilds().change(*guild, [&](Guild& it) { it.autoLevel = request.level; });
    admitWhoMeetsTheLevel(*guild);
  }
};

}  // namespace

template class Listed<Recruiting>;

}  // namespace sandbox
