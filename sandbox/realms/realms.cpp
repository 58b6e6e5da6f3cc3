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

class Realms : public CopyKind {
 public:
  explicit Realms(World& theWorld) : CopyKind(theWorld, {ID}, {.waves = 0, .shared = true, .wild = true}) {
    on(MessageType::SKYDREAMLAND_INFO, &Realms::showList);
    on(MessageType::SKYDREAMLAND_COPYINFO, &Realms::showStay);
    on(MessageType::SKYDREAMLAND_BUY, &Realms::buy);
    on<SkydreamlandEnterRequest>(MessageType::SKYDREAMLAND_ENTER,
                                 [this](Player& player, auto& request) { copies().enter(player, ID, static_cast<int>(request.realmId)); });
  }

 private:
  static constexpr int ID = CopyId::SKYDREAMLAND;
  static constexpr int STAY = 30 * 60, TIME_TO_BUY = 20;  // s
  struct Time {
    int left = STAY;  // remaining seconds, as of `since`
    int bought = 0;   // seconds of `left` that were bought; they are used last and do not expire at midnight
    int since = 0;    // server time in seconds from which `left` runs down; 0 = the player is outside
    int goesAt = 0;   // server time in seconds when the player is sent out; 0 = time is not up
    void fields(auto& io) { io(left, bought); }
  };

  static const SkyDreamLandTemplateInfo* rowOf(int mapId) { return allTemplates::skyDreamLandTemplateList->getTemplate(mapId); }
  int timeLeft(const Player& player) {
    auto& time = times_.read(player.id);
    return std::max(0, time.left - (time.since ? world.seconds() - time.since : 0));
  }
  bool payForTime(Player& player) {
    if (!world.pay(player, {gold(REALM_TIME_PRICE)})) return false;
    times_[player.id] = {STAY, STAY, times_[player.id].since ? world.seconds() : 0};
    return true;
  }

  void showList(Player& player) {
    SkydreamlandInfo message{timeLeft(player), {}};
    for (int id = 1; auto* mission = missionAt(ID, id); ++id) {
      auto there = std::ranges::count_if(world.players, [&](auto& one) { return one.second->hero.mapId == mission->mapId; });
      message.realms.push_back({id, mission->mapId, static_cast<int>(there)});
    }
    player.send(MessageType::SKYDREAMLAND_INFO, message);
  }
  void showStay(Player& player) {
    player.send(MessageType::SKYDREAMLAND_COPYINFO, SkydreamlandCopyinfo{world.seconds() + timeLeft(player), player.hero.mapId, 1});
  }
  void buy(Player& player) {
    if (timeLeft(player) > 0) return world.refuse(player, "幻境时间还没有用完");
    if (!payForTime(player)) return;
    player.send(MessageType::SKYDREAMLAND_BUY, SkydreamlandBuy{SkydreamlandBuy::BOUGHT});
    showStay(player);
  }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    auto* row = rowOf(mission.mapId);
    if (!row) return false;
    if (player.powers.combat() < row->minFight) return world.refuse(player, filled("战力达到%s才能进入", row->minFight)), false;
    return timeLeft(player) > 0 || payForTime(player);
  }
  int sideOf(const Player& player) {
    constexpr int GUILDS = 2'000'000;  // from this number on, a side is a guild, whose members cannot attack each other
    auto* guild = world.topic<Guilds>().of(player.id);
    return guild ? GUILDS + static_cast<int>(guild->id % 1'000'000) : ownSide(player);
  }
  MapPoint placeFor(Run& run, Player& player) override {
    player.side = sideOf(player);
    times_[player.id].since = world.seconds();
    return CopyKind::placeFor(run, player);
  }
  void leaving(Run&, Player& player) override { times_[player.id] = {timeLeft(player), times_[player.id].bought}; }
  void newDay(Player& player) override {
    bool inside = times_[player.id].since > 0;
    int bought = std::min(times_[player.id].bought, timeLeft(player));
    times_[player.id] = {STAY + bought, bought, inside ? world.seconds() : 0};
    if (inside) showStay(player);
  }

  void second(Run& run) override {
    for (auto* player : copies().members(run)) {
      int before = std::exchange(player->side, sideOf(*player));
      if (player->side != before) world.sight.changed(*player);  // the player has just joined or left a guild
      if (timeLeft(*player) > 0) continue;
      int& goesAt = times_[player->id].goesAt;
      if (goesAt && world.seconds() >= goesAt) copies().leave(*player);
      else if (!goesAt) {
        goesAt = world.seconds() + TIME_TO_BUY;
        player->send(MessageType::SKYDREAMLAND_KICK, SkydreamlandKick{SkydreamlandKick::TIME_IS_UP});
      }
    }
  }

  void giveOneOf(Player& player, const std::vector<std::vector<int64_t>>& list) {
    if (Goods goods = goodsOf(list); !goods.empty()) world.give(player, {world.anyOf(goods)});
  }
  void slain(Run& run, Monster& monster, Player& by) override {
    auto* row = rowOf(run.field.mapId);
    if (by.session) giveOneOf(by, monster.row->isBoss ? row->bossItemList : row->monsterItemList);
  }
  void did(Player& player, const Deed& deed) override {
    if (auto* row = deed.kind == Deed::gathered ? rowOf(player.hero.mapId) : nullptr) giveOneOf(player, row->boxItemList);
  }

  PerHero<Time> times_{world, "realms"};
};

}  // namespace

template class Listed<Realms>;

}  // namespace sandbox
