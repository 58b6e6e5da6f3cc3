// Getting into a guild: founding, applying, and quick join. Bot leaders accept everybody after a moment, and guildless bots apply to
// guilds that human players lead.
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/text.h"
#include "protocol/name_length.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

namespace {

// Each handler checks its player first, then reads guilds through Guilds and changes them there;
// nothing is stored here. Whichever way a hero gets into an existing guild, the last step is
// admit(). Applications that qualify skip the applicant list, the others wait there for an
// officer, the timer in apply() or a lower bar.
class Recruiting : public Feature {
 public:
  explicit Recruiting(World& theWorld) : Feature(theWorld) {
    on(MessageType::LEAGUE_LIST, &Recruiting::sendGuilds);
    on(MessageType::LEAGUE_CREATE, &Recruiting::create);
    on(MessageType::LEAGUE_REQUEST, &Recruiting::apply);
    on(MessageType::AUTO_JOIN_LEAGUE, &Recruiting::joinAnyGuild);
    on(MessageType::LEAGUE_REQUEST_LIST, &Recruiting::sendApplicants);
    on(MessageType::LEAGUE_REQUEST_DEAL, &Recruiting::decideApplication);
    on(MessageType::LEAGUE_AUTO_LEVEL, &Recruiting::setAutoLevel);
  }

 private:
  static constexpr int64_t BOT_APPROVAL_DELAY_MS = 3000;
  static constexpr int BOT_APPLICANT_COUNT = 5;  // bots that apply to a new guild, and again each day
  static constexpr int INITIAL_WEALTH = 2000, INITIAL_TRIAL_WEALTH = 100'000;

  Guilds& guilds() { return world.feature<Guilds>(); }

  // A full guild accepts nobody, whatever its level for joining. The member count is read on each
  // call, so a loop that admits several heroes stops at the last free place.
  static bool acceptsAutomatically(const Guild& guild, const Hero& hero) {
    return !guild.isFull() && canJoinWithoutApproval(guild.autoLevel, hero.level, hero.vipLevel());
  }

  // Tells the player the reason itself, so callers only have to stop. The level is checked first:
  // a player below it gets the level message without a guild lookup.
  bool checkCanJoin(Player& player) {
    bool hasLevel = player.level >= NewModuleLevelConfig::clubLevel;
    if (hasLevel && !guilds().findByMember(player.id)) return true;
    world.refuse(player, hasLevel ? "你已经有帮派了" : formatText("%s级后才能加入帮派", int{NewModuleLevelConfig::clubLevel}));
    return false;
  }

  // Ranks follow the order of byStrength(). The leader's hero record is dereferenced, so every
  // guild needs a leader whose hero exists.
  void sendGuilds(Player& player) {
    GuildList list;
    auto ranking = guilds().byStrength();
    for (auto [rank, guild] : numbered(ranking))
      list.guilds.push_back({.id = guild->id,
                             .name = guild->name,
                             .level = guild->level,
                             .rank = rank,
                             .serverId = guild->server,
                             .autoLevel = guild->autoLevel,
                             .totalFight = guilds().strength(*guild),
                             .member = static_cast<int>(guild->members.size()),
                             .masterId = guild->leaderId(),
                             .masterName = world.hero(guild->leaderId())->name});
    player.send(MessageType::LEAGUE_LIST, list);
  }

  bool checkName(Player& player, const GuildCreateRequest& request) {
    // Counts characters, not bytes: a name of two Chinese characters takes six bytes in UTF-8 but
    // has length 2.
    bool isLengthValid = NameLength::isAllowed(utf8::length(request.name));
    bool isTaken = std::ranges::any_of(guilds().byStrength(), [&](auto* guild) { return guild->name == request.name; });
    if (isLengthValid && !isTaken) return true;
    world.refuse(player, isLengthValid ? "这个名称已被使用" : "帮派名称应为2至6个字");
    return false;
  }
  bool payForGuild(Player& player, const GuildCreateRequest& request) {
    // Every kind other than gold is charged in copper.
    return world.pay(player, {request.kind == GuildPay::gold ? gold(request.GOLD_PRICE) : copper(request.COPPER_PRICE)});
  }

  void create(Player& player, const GuildCreateRequest& request) {
    // The order matters: && stops at the first failure, so payment comes last and a player with a
    // bad name or a guild loses nothing.
    bool isCreated = checkCanJoin(player) && checkName(player, request) && payForGuild(player, request);
    if (isCreated) {
      auto& guild = guilds().create(request.name, player.hero);
      guilds().addWealth(guild, player.hero.isOnTrial() ? INITIAL_TRIAL_WEALTH : INITIAL_WEALTH);
      world.talk.announce({.code = NoticeCode::createClub, .name = player.hero.name, .second = guild.name});
      addBotApplicants(guild);
    }
    // Sent after a failure too, so that the client gets an answer to its request.
    player.send(MessageType::LEAGUE_CREATE, {isCreated});
  }

  // The limit counts everybody on the list, humans included: with three applicants waiting, at
  // most two bots are added. Bots already on the list are not counted twice, because applicants is
  // a set.
  void addBotApplicants(const Guild& guild) {
    // Asks for as many bots as the roster holds, because those already in a guild are skipped
    // below.
    for (auto* hero : world.bots.nearLevel(world.hero(guild.leaderId())->level, world.bots.roster().size())) {
      if (std::ssize(guild.applicants) >= BOT_APPLICANT_COUNT) break;
      if (!guilds().findByMember(hero->id)) guilds().edit(guild).applicants.insert(hero->id);
    }
    admitQualifiedApplicants(guild);
  }

  void onNewDay(Player& player) override {
    auto* guild = guilds().findByMember(player.id);
    // Ids from FIRST_BOT_ID on belong to bots, so this picks guilds led by humans. If several
    // officers play on one day, the limit on applicants keeps the later calls from piling up more
    // bots.
    if (guild && guild->leaderId() < FIRST_BOT_ID && guilds().jobOf(player.id) != GuildJob::member) addBotApplicants(*guild);
  }

  void apply(Player& player, const GuildRequest& request) {
    auto* guild = guilds().find(request.guildId);
    if (!checkCanJoin(player)) return;
    if (!guild) return world.refuse(player, "这个帮派已经解散");
    if (guild->isFull()) return world.refuse(player, "帮派人数已满");
    if (acceptsAutomatically(*guild, player.hero)) return admit(*guild, player.id);
    // insert() reports whether the application is new. Applying again refreshes the officers'
    // lists but does not show them the tip a second time.
    bool isNew = guilds().edit(*guild).applicants.insert(player.id).second;
    sendApplicantsToOfficers(*guild);
    if (isNew)
      for (auto* officer : onlineOfficers(*guild)) world.showTip(*officer, player.hero.name + "申请加入帮派");
    // In a guild with a human leader and an active officer, the officers decide. Other guilds accept everybody, so that the
    // player gets an answer.
    if (guild->leaderId() < FIRST_BOT_ID && !guilds().isAbandoned(*guild)) return;
    // Captures ids, not references, because the guild may be gone when the timer fires. The
    // application is looked up again as well: if an officer has decided it in the meantime, it is
    // off the list and nothing happens.
    world.runAfter(BOT_APPROVAL_DELAY_MS, [this, guildId = guild->id, heroId = player.id] {
      auto* asked = guilds().find(guildId);
      if (asked && asked->applicants.contains(heroId) && !asked->isFull()) admit(*asked, heroId);
    });
  }

  void joinAnyGuild(Player& player) {
    auto candidates = guilds().byStrength();
    // Candidates are sorted by strength, so the player gets the strongest guild that takes him
    // without approval.
    auto open = std::ranges::find_if(candidates, [&](auto* guild) { return acceptsAutomatically(*guild, player.hero); });
    bool canJoin = checkCanJoin(player) && open != candidates.end();
    if (canJoin) admit(**open, player.id);
    else world.refuseSilently(player);
    player.send(MessageType::AUTO_JOIN_LEAGUE, {canJoin});
  }

  // Works by hero id, so the applicant need not be online. Callers must have made sure that the
  // guild has room.
  void admit(const Guild& guild, int64_t heroId) {
    guilds().join(guild, heroId);
    guilds().notifyHero(heroId, "欢迎加入" + guild.name);
  }

  void admitQualifiedApplicants(const Guild& guild) {
    // Loops over a copy, so that admissions may change the applicants meanwhile. The set is
    // ordered by id, which puts humans before bots: if one place is left, a qualified human gets
    // it.
    for (int64_t id : std::set(guild.applicants))
      if (acceptsAutomatically(guild, *world.hero(id))) admit(guild, id);
    sendApplicantsToOfficers(guild);
  }

  std::vector<Player*> onlineOfficers(const Guild& guild) {
    auto officers = guilds().onlineMembers(guild);
    std::erase_if(officers, [this](auto* member) { return guilds().jobOf(member->id) == GuildJob::member; });
    return officers;
  }
  void sendApplicantsToOfficers(const Guild& guild) {
    for (auto* officer : onlineOfficers(guild)) sendApplicants(*officer);
  }

  // A plain member gets an empty list. jobOf() must return member for a hero without a guild too,
  // because the guild is dereferenced below.
  void sendApplicants(Player& player) {
    GuildRequestList list;
    if (guilds().jobOf(player.id) != GuildJob::member)
      for (int64_t id : guilds().findByMember(player.id)->applicants) {
        auto& hero = *world.hero(id);
        list.applicants.push_back({id, hero.name, hero.level, hero.career, hero.vipLevel()});
      }
    player.send(MessageType::LEAGUE_REQUEST_LIST, list);
  }

  void decideApplication(Player& player, const GuildRequestDeal& deal) {
    auto* guild = guilds().requireOfficer(player);
    if (!guild) return;
    if (!guild->applicants.contains(deal.userId)) return world.refuse(player, "这条申请已经失效");
    // Only an approval needs room; a full guild can still turn applicants down. The application
    // stays on the list here, so it can be approved once a place is free.
    if (deal.agree && guild->isFull()) {
      world.refuse(player, "帮派人数已满");
      return sendApplicants(player);  // the officer's client has already removed the applicant from its list
    }
    // Removed for both decisions, and before admit(), so that the same application cannot be
    // decided twice.
    guilds().edit(*guild).applicants.erase(deal.userId);
    if (deal.agree) return admit(*guild, deal.userId);
    guilds().notifyHero(deal.userId, guild->name + "婉拒了你的加入申请");
    if (auto* refused = world.player(deal.userId))
      refused->send(MessageType::LEAGUE_QUIT);  // otherwise the client would count this as one of three open requests for ever
  }

  void setAutoLevel(Player& player, const GuildLevel& request) {
    // The accepted range is 0 to 255; 256 is reported and changes nothing.
    if (request.level < 0 || request.level > UINT8_MAX)
      return world.reportInvalidRequest(player, "sets a level for joining that does not exist");
    auto* guild = guilds().requireOfficer(player);
    if (!guild) return;
    guilds().changeAndNotify(*guild, [&](Guild& it) { it.autoLevel = request.level; });
    // Must follow the change, since it tests the waiting applicants against the new level. Those
    // who now qualify get in without applying again.
    admitQualifiedApplicants(*guild);
  }
};

}  // namespace

// Recruiting is local to this file, so other code can only set it up through this function. Its
// constructor registers the message handlers.
void Features::addRecruiting(World& world) { world.feature<Recruiting>(); }

}  // namespace sandbox
