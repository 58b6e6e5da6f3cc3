// Gifts after a merge of servers. Only the trial server counts as merged, always on the day before the hero's login. The prize wheel is
// open on every server.
#include "data/static/activities/event_gift_template.h"
#include "protocol/promotions.h"
#include "sandbox/chat/talk.h"
#include "sandbox/leaderboards/leaderboards.h"
#include "sandbox/map/sight.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/wheels/wheel.h"

namespace sandbox {
namespace {

// Client requests arrive in claim, which checks the period and passes them on to one method per
// kind of offer. Gift packs take another path: they are mailed from onDeed as soon as a recharge
// reaches their condition. These offers share one saved Claims per hero, which is updated before
// the goods are handed out. The wheel stands apart and uses the base class for drawing and giving
// prizes.
class MergedServers : public Wheel {
 public:
  explicit MergedServers(World& theWorld) : Wheel(theWorld, "treasureWheelPrizes") {
    on(MessageType::COMBINEDACTIVE_GET, &MergedServers::claim);
    on(MessageType::ZHUANPAN_XUNBAO_PICK, &MergedServers::spin);
    // A spin sends the result of the draw. This second request calls givePrizes, and what that
    // returns is announced.
    on(MessageType::ZHUANPAN_XUNBAO_GET,
       [this](Player& player) { world.talk.announceRareGain(player.hero, NoticeCode::combinedZhuanpanNotice, givePrizes(player)); });
  }

 private:
  using Merge = CombinedActiveRecord;

  struct Claims {
    int rebatedGold = 0;  // bought gold for which the rebate was already given
    bool hasClaimedGift = false;
    // 0 until the guild award is claimed, afterwards the claimed tier, so it also marks the award
    // as taken.
    int claimedGuildTier = 0;
    std::vector<int> claimedPacks;
    void fields(auto& io) { io(rebatedGold, hasClaimedGift, claimedGuildTier, claimedPacks); }
  };

  static auto rowsOf(int kind) { return allTemplates::combinedActiveTemplateList->getList(kind); }

  // The guild ranking has a length of its own. The end is exclusive: at exactly that second the
  // offer is over.
  bool isRunning(const Hero& hero, int kind) {
    int days = kind == Merge::guildRanking ? Merge::GUILD_RANKING_DAYS : Merge::OFFER_DAYS;
    return hero.isOnTrial() && world.now() < world.feature<ServerDates>().mergedAt(hero) + days * World::SECONDS_PER_DAY;
  }

  void sendState(Player& player) override {
    if (!player.hero.isOnTrial()) return;
    auto& claims = claims_.read(player.id);
    // A claimed tier stays on display even if the guild's rank changes later. Before the claim the
    // current rank is shown.
    int tier = claims.claimedGuildTier ? claims.claimedGuildTier : guildTier(player.hero);
    player.send(MessageType::COMBINEDACTIVE_INFO, Merge{.recharge = player.hero.boughtGold - claims.rebatedGold,
                                                        .mergeAward = claims.hasClaimedGift,
                                                        .clubAward = tier,
                                                        .clubSign = claims.claimedGuildTier,
                                                        .hasIdList = claims.claimedPacks});
  }

  // The rank of the hero's guild if it is among the first GUILD_TIERS, otherwise 0.
  int guildTier(const Hero& hero) {
    int64_t guildId = world.sight.figure(hero).guildId;
    // A guild id of 0 matches no entry, so a hero without a guild gets tier 0.
    for (auto& guild : world.feature<Leaderboards>().rankedEntries(RankKind::club))
      if (guildId && guild.userId == guildId && guild.rank <= Merge::GUILD_TIERS) return guild.rank;
    return 0;
  }

  void onDeed(Player& player, const Deed& deed) override {
    // The tier in the state depends on the guild, so a change of guild makes the client's copy
    // outdated.
    if (deed.kind == Deed::guildChanged) sendState(player);
    if (deed.kind != Deed::recharged || !isRunning(player.hero, Merge::giftPacks)) return;
    auto rows = rowsOf(Merge::giftPacks);
    auto& claimedPacks = claims_[player.id].claimedPacks;
    for (auto [number, row] : numbered(rows)) {
      // With 4 rows, number 1 gets id 4 and number 4 gets id 1.
      int id = static_cast<int>(rows.size()) + 1 - number;  // ids run in the opposite order to the rows
      // The hero's total of bought gold is compared, so one large purchase can bring several packs
      // at once. The saved ids keep later recharges from mailing them again.
      if (player.hero.boughtGold < row->condition || contains(claimedPacks, id)) continue;
      claimedPacks.push_back(id);
      world.mail(player.id, {"合服充值礼包", "感谢你的支持，请收下这份礼包。", goodsOf(row->awardList)});
    }
    sendState(player);
  }

  void claim(Player& player, const CombinedActiveRequest& request) {
    auto rows = rowsOf(request.kind);
    // The branches for the rebate and the merge gift read the first row, so an empty list must be
    // stopped here.
    if (!isRunning(player.hero, request.kind) || rows.empty()) return world.refuse(player, "活动已结束");
    if (request.kind == Merge::rebate) claimRebate(player, rows.front()->condition);
    else if (request.kind == Merge::guildRanking) claimGuildAward(player, request.step);
    else if (request.kind == Merge::mergeGift) claimMergeGift(player, goodsOf(rows.front()->awardList));
    else world.reportInvalidRequest(player, "claims what a merged server does not hand out");
  }

  void claimRebate(Player& player, int goldPerStep) {
    int& rebatedGold = claims_[player.id].rebatedGold;
    // With 100 gold per step, 250 bought and none rebated, there are 2 steps. The remaining 50
    // count towards the next claim, because only 200 is recorded. A step size of 0 gives no steps
    // instead of a division by zero.
    int steps = goldPerStep > 0 ? (player.hero.boughtGold - rebatedGold) / goldPerStep : 0;
    if (steps == 0) return world.refuse(player, "还没有可领取的返利");
    rebatedGold += steps * goldPerStep;
    world.give(player, times({gold(Merge::GOLD_PER_REBATE)}, steps));
    sendState(player);
  }

  void claimGuildAward(Player& player, int tier) {
    auto rows = rowsOf(Merge::guildRanking);
    int& claimedTier = claims_[player.id].claimedGuildTier;
    // Checked before the rank, so moving to another guild does not bring a second award.
    if (claimedTier) return world.refuse(player, "这份奖励已经领取过了");
    // The lower bound rejects 0, which guildTier also returns for an unranked guild and would
    // otherwise match. The upper bound keeps the index tier - 1 inside the rows.
    if (tier < 1 || tier != guildTier(player.hero) || tier > std::ssize(rows))
      return world.refuse(player, "你的帮派只能领取对应名次的奖励");
    claimedTier = tier;
    world.give(player, goodsOf(rows[tier - 1]->awardList));
    sendState(player);
  }

  void claimMergeGift(Player& player, const Goods& gift) {
    bool& hasClaimedGift = claims_[player.id].hasClaimedGift;
    if (hasClaimedGift) return world.refuse(player, "这份奖励已经领取过了");
    hasClaimedGift = true;
    world.give(player, gift);
    sendState(player);
  }

  void spin(Player& player) {
    auto rows = rowsOf(Merge::wheel);
    // Checked before the payment, so no gold is taken when there is nothing to draw.
    if (rows.empty() || rows.front()->awardList.empty()) return world.refuse(player, "活动已结束");
    if (!world.pay(player, {gold(Merge::GOLD_PER_DRAW)})) return;
    player.send(MessageType::ZHUANPAN_XUNBAO_INFO, {draw(player, rows.front()->awardList)});
  }

  PerHero<Claims> claims_{world, "mergedServers"};
};

}  // namespace

void Features::addMergedServers(World& world) { world.feature<MergedServers>(); }

}  // namespace sandbox
