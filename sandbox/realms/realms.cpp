// The realms of the sky dream land, one on each of its maps. A hero may stay there for half an hour a day, and longer for gold.
#include "protocol/realms.h"

#include "data/static/copies/copy_template.h"
#include "data/static/copies/sky_dream_land_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/text.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/map/sight.h"

namespace sandbox {

namespace {

// Each visit passes through admit(), which may sell time, then onEntering(), which starts the
// clock. onRunSecond() watches for the end of the time, and onLeaving() stops the clock. All of
// them share stays_, where the time left isn't counted down but worked out on demand by
// remainingSeconds().
class Realms : public CopyKind {
 public:
  explicit Realms(World& theWorld) : CopyKind(theWorld, {ID}, {.waves = 0, .isShared = true, .isOnPublicMap = true}) {
    on(MessageType::SKYDREAMLAND_INFO, &Realms::sendRealms);
    on(MessageType::SKYDREAMLAND_COPYINFO, &Realms::sendStay);
    on(MessageType::SKYDREAMLAND_BUY, &Realms::buy);
    on(MessageType::SKYDREAMLAND_ENTER,
       [this](Player& player, auto& request) { copies().enter(player, ID, static_cast<int>(request.realmId)); });
  }

 private:
  static constexpr int ID = CopyId::SKYDREAMLAND;
  static constexpr int DAILY_STAY_SECONDS = 30 * 60, PURCHASE_TIMEOUT_SECONDS = 20;
  // Only the first two fields are listed in fields(); the other two describe a visit in progress
  // and start from their defaults when a stay is loaded.
  struct Stay {
    int secondsLeft = DAILY_STAY_SECONDS;  // remaining seconds, as of `runsSinceSeconds`
    int boughtSeconds = 0;                 // seconds of `secondsLeft` that were bought; they are used last and do not expire at midnight
    int runsSinceSeconds = 0;              // server time in seconds from which `secondsLeft` runs down; 0 = the player is outside
    int64_t leavesAtSeconds = NEVER;       // until the time is up
    void fields(auto& io) { io(secondsLeft, boughtSeconds); }
  };

  static const SkyDreamLandTemplateInfo* rowOf(int mapId) { return allTemplates::skyDreamLandTemplateList->getTemplate(mapId); }
  int remainingSeconds(const Player& player) {
    auto& stay = stays_.read(player.id);
    // With 1800 seconds left as of second 5000, second 5600 gives 1200. Outside nothing is
    // subtracted, so the time stands still.
    return std::max(0, stay.secondsLeft - (stay.runsSinceSeconds ? world.nowSeconds() - stay.runsSinceSeconds : 0));
  }
  // Overwrites the whole stay, so call it only when no time is left, as buy() and admit() do. For
  // a player inside, the clock restarts now, and the fresh leavesAtSeconds cancels a removal that
  // was already scheduled. If the payment fails, nothing changes.
  bool payForTime(Player& player) {
    if (!world.pay(player, {gold(REALM_TIME_GOLD)})) return false;
    bool isInside = stays_[player.id].runsSinceSeconds > 0;
    stays_[player.id] = {
        .secondsLeft = DAILY_STAY_SECONDS, .boughtSeconds = DAILY_STAY_SECONDS, .runsSinceSeconds = isInside ? world.nowSeconds() : 0};
    return true;
  }

  void sendRealms(Player& player) {
    SkydreamlandInfo message{remainingSeconds(player), {}};
    for (int number = 1; auto* mission = missionAt(ID, number); ++number) {
      auto playerCount = std::ranges::count_if(world.players, [&](auto& entry) { return entry.second->hero.mapId == mission->mapId; });
      message.realms.push_back({number, mission->mapId, static_cast<int>(playerCount)});
    }
    player.send(MessageType::SKYDREAMLAND_INFO, message);
  }
  void sendStay(Player& player) {
    // Sends the moment at which the time ends rather than the seconds left, so it has to be sent
    // again whenever the stay changes during a visit.
    player.send(MessageType::SKYDREAMLAND_COPYINFO, {world.now() + remainingSeconds(player), player.hero.mapId, 1});
  }
  void buy(Player& player) {
    if (remainingSeconds(player) > 0) return world.refuse(player, "幻境时间还没有用完");
    if (!payForTime(player)) return;
    player.send(MessageType::SKYDREAMLAND_BUY, {.success = true});
    sendStay(player);
  }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    auto* row = rowOf(mission.mapId);
    if (!row) return false;
    // Comes before the payment, so that a hero who is too weak isn't charged.
    if (player.powers.combat() < row->minFight) {
      world.refuse(player, formatText("战力达到%s才能进入", row->minFight));
      return false;
    }
    if (remainingSeconds(player) > 0) return true;
    // Entering with no time left buys more at once, without a separate request.
    return payForTime(player);
  }
  int sideOf(const Player& player) {
    constexpr int FIRST_GUILD_SIDE = 2'000'000;  // from this number on, a side is a guild, whose members cannot attack each other
    auto* guild = world.feature<Guilds>().findByMember(player.id);
    // Guild 5,000,123 gets side 2,000,123; the remainder keeps these numbers below 3,000,000.
    return guild ? FIRST_GUILD_SIDE + static_cast<int>(guild->id % 1'000'000) : ownSide(player);
  }
  void onEntering(Run&, Player& player) override {
    player.side = sideOf(player);
    stays_[player.id].runsSinceSeconds = world.nowSeconds();
  }
  // Stores the time left before the clock is cleared; the two fields not given here return to
  // their defaults, which means outside and no removal scheduled.
  void onLeaving(Run&, Player& player) override { stays_[player.id] = {remainingSeconds(player), stays_[player.id].boughtSeconds}; }
  // Unused free time expires, while bought time is carried over. As bought time is used last, it
  // is the smaller of boughtSeconds and the time left: with 600 bought and 400 left, the new day
  // starts with 1800 + 400 = 2200 seconds. Both values must be read before the stay is replaced.
  void onNewDay(Player& player) override {
    bool isInside = stays_[player.id].runsSinceSeconds > 0;
    int boughtSeconds = std::min(stays_[player.id].boughtSeconds, remainingSeconds(player));
    stays_[player.id] = {.secondsLeft = DAILY_STAY_SECONDS + boughtSeconds,
                         .boughtSeconds = boughtSeconds,
                         .runsSinceSeconds = isInside ? world.nowSeconds() : 0};
    // The client still has the old end of the stay.
    if (isInside) sendStay(player);
  }

  void onRunSecond(Run& run) override {
    for (auto* player : copies().members(run)) {
      int previousSide = player->side;
      // Worked out anew each second, because guild membership can change during a visit.
      player->side = sideOf(*player);
      if (player->side != previousSide) world.sight.sendAppearance(*player);  // the player has just joined or left a guild
      if (remainingSeconds(*player) > 0) continue;
      int64_t& leavesAtSeconds = stays_[player->id].leavesAtSeconds;
      // The first second without time left finds NEVER here, sets the deadline and tells the
      // client. If that is second 10000, the player leaves at 10020, unless a purchase replaces
      // the stay before then.
      if (world.nowSeconds() >= leavesAtSeconds) copies().leave(*player);
      else if (leavesAtSeconds == NEVER) {
        leavesAtSeconds = world.nowSeconds() + PURCHASE_TIMEOUT_SECONDS;
        player->send(MessageType::SKYDREAMLAND_KICK, {.isTimeUp = true});
      }
    }
  }

  void giveRandomItem(Player& player, const Rewards& rewards) {
    // An empty list gives nothing, as there is no element to draw.
    if (!rewards.empty()) world.give(player, goodsOf({world.randomElement(rewards)}));
  }
  void onMonsterSlain(Run& run, Monster& monster, Player& killer) override {
    auto* row = rowOf(run.zone.mapId);
    // A killer without a session gets no item.
    if (killer.session) giveRandomItem(killer, monster.row->isBoss ? row->bossItemList : row->monsterItemList);
  }
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::gathered) return;
    // Gathering isn't tied to a realm, so the row of the hero's current map decides whether there
    // is an item.
    if (auto* row = rowOf(player.hero.mapId)) giveRandomItem(player, row->boxItemList);
  }

  PerHero<Stay> stays_{world, "realms"};
};

}  // namespace

void Features::addRealms(World& world) { world.feature<Realms>(); }

}  // namespace sandbox
