// Announces the festival and handles its payment tiers, each of which is an amount of gold. A player who buys exactly this amount on the
// first day gets a gift at once, and can claim more gold on each of the first three days.
#include "data/static/activities/festival_template.h"
#include "protocol/festival.h"
#include "protocol/welfare.h"
#include "sandbox/festival/festival.h"
#include "sandbox/gifts.h"

namespace sandbox {

class RechargeTiers : public Feature {
 public:
  explicit RechargeTiers(World& theWorld) : Feature(theWorld) { on(MessageType::DOUBLE12_RECHARGE_GET, &RechargeTiers::claim); }

 private:
  using Tier = DoubleElevenSixTemplateInfo;

  struct TierClaims {
    int firstDay = 0;                             // first day of the festival to which `claimedDays` belongs, as counted by World::today()
    std::map<int, std::vector<int>> claimedDays;  // by tier id: the days of the festival, from 1 to 3, whose gold was claimed
    void fields(auto& io) { io(firstDay, claimedDays); }
  };

  int festivalStartDay(const Hero& hero) const { return world.today() - festivalDay(world, hero) + 1; }

  std::map<int, std::vector<int>>& claimedDaysByTier(const Player& player) {
    auto& claims = claims_[player.id];
    int firstDay = festivalStartDay(player.hero);
    if (claims.firstDay != firstDay) claims = {firstDay, {}};
    return claims.claimedDays;
  }

  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::recharged || festivalDay(world, player.hero) != 1) return;
    for (auto* tier : allTemplates::doubleElevenSixTemplateList->getTemplateList(0)) {
      if (tier->condition != deed.count || !claimedDaysByTier(player).try_emplace(tier->id).second) continue;
      world.give(player, goodsOf(tier->firstDayAward));
      sendTiers(player);
    }
  }

  void claim(Player& player, const RechargeTierRequest& request) {
    if (!checkFestivalRuns(world, player)) return;
    auto* tier = allTemplates::doubleElevenSixTemplateList->getTemplate(request.tierId);
    auto& tiers = claimedDaysByTier(player);
    int day = festivalDay(world, player.hero);
    if (!tier || !tiers.contains(tier->id) || day > Tier::DAYS) return world.refuse(player, "没有可领取的返还");
    if (contains(tiers[tier->id], day)) return world.refuse(player, "今天已经领取过了");
    tiers[tier->id].push_back(day);
    world.give(player, {gold(tier->goldCount)});
    sendTiers(player);
  }

  void sendTiers(Player& player) {
    RechargeTierInfo info;
    for (auto& [id, days] : claimedDaysByTier(player)) info.tiers.push_back({id, days});
    player.send(MessageType::DOUBLE12_RECHARGE_INFO, info);
  }

  void sendFestival(Player& player) {
    int day = festivalDay(world, player.hero);
    ServerTime ends = world.endOfToday() + (FESTIVAL_DAYS - day) * World::SECONDS_PER_DAY;
    ConsumenGiftShow show;
    for (auto kind : {ConsumenGiftShow::doubleEleven, ConsumenGiftShow::spendingRank}) show.events.push_back({kind, day > 0, ends});
    player.send(MessageType::CONSUMENGIFTSHOW, show);
    sendTiers(player);
  }

  void onLogin(Player& player) override { sendFestival(player); }

  // The player has paid for the gold of each day, so unclaimed gold is mailed.
  void onNewDay(Player& player) override {
    auto& claims = claims_[player.id];
    for (auto& [id, claimedDays] : claims.claimedDays) {
      auto* tier = allTemplates::doubleElevenSixTemplateList->getTemplate(id);
      if (!tier) continue;
      Awards days;
      for (int day = 1; day <= Tier::DAYS; ++day) days.push_back({day, claims.firstDay + day - 1 < world.today(), {gold(tier->goldCount)}});
      mailUnclaimedAwards(world, player.id, claimedDays, days, "充值返利");
    }
    sendFestival(player);
  }

  PerHero<TierClaims> claims_{world, "rechargeTiers"};
};

void Features::addRechargeTiers(World& world) { world.feature<RechargeTiers>(); }

}  // namespace sandbox
