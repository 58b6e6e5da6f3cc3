// Gifts after a merge of servers. Only the trial server counts as merged, always on the day before the hero's login. The prize wheel is
// open on every server.
#include "data/static/activities/event_gift_template.h"
#include "protocol/promotions.h"
#include "sandbox/chat/talk.h"
#include "sandbox/map/sight.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/ranks/leaderboards.h"
#include "sandbox/welfare/wheel.h"

namespace sandbox {
namespace {

class MergedServers : public Wheel {
 public:
  explicit MergedServers(World& theWorld) : Wheel(theWorld, "treasureWheelPrizes") {
    on(MessageType::COMBINEDACTIVE_GET, &MergedServers::claim);
    on(MessageType::ZHUANPAN_XUNBAO_PICK, &MergedServers::turn);
    on(MessageType::ZHUANPAN_XUNBAO_GET,
       [this](Player& player) { world.talk.reportGain(player.hero, NoticeCode::combinedZhuanpanNotice, handOut(player)); });
  }

 private:
  using Merge = CombinedActiveRecord;
  static constexpr int GUILD_TIERS = 3;

  struct Taken {
    int rebated = 0;  // bought gold for which the rebate was already given
    bool gift = false;
    int guildTier = 0;
    std::vector<int> packs;
    void fields(auto& io) { io(rebated, gift, guildTier, packs); }
  };

  static auto rowsOf(int kind) { return allTemplates::combinedActiveTemplateList->getList(kind); }

  bool runs(const Hero& hero, int kind) {
    int days = kind == Merge::guildRanking ? Merge::GUILD_RANKING_DAYS : Merge::DAYS;
    return hero.onTrial() && world.seconds() < world.topic<ServerDates>().merger(hero) + days * World::DAY;
  }

  void tell(Player& player) override {
    if (!player.hero.onTrial()) return;
    auto& taken = taken_.read(player.id);
    int tier = taken.guildTier ? taken.guildTier : guildTier(player.hero);
    player.send(MessageType::COMBINEDACTIVE_INFO,
                Merge{player.hero.charged - taken.rebated, taken.gift, tier, taken.guildTier, taken.packs});
  }

  // The rank of the hero's guild if it is among the first GUILD_TIERS, otherwise 0.
  int guildTier(const Hero& hero) {
    int64_t guildId = world.sight.figure(hero).guildId;
    for (auto& guild : world.topic<Leaderboards>().board(RankKind::club))
      if (guildId && guild.userId == guildId && guild.rank <= GUILD_TIERS) return guild.rank;
    return 0;
  }

  void did(Player& player, const Deed& deed) override {
    if (deed.kind == Deed::guildChanged) tell(player);
    if (deed.kind != Deed::recharged || !runs(player.hero, Merge::giftPacks)) return;
    auto rows = rowsOf(Merge::giftPacks);
    auto& packs = taken_[player.id].packs;
    for (auto id = static_cast<int>(rows.size()); auto* row : rows) {  // ids run in the opposite order to the rows
      if (player.hero.charged >= row->condition && std::ranges::count(packs, id) == 0) {
        packs.push_back(id);
        world.mail(player.id, {"合服充值礼包", "感谢你的支持，请收下这份礼包。", goodsOf(row->awardList)});
      }
      --id;
    }
    tell(player);
  }

  void claim(Player& player, const CombinedActiveRequest& request) {
    auto rows = rowsOf(request.type);
    if (!runs(player.hero, request.type) || rows.empty()) return world.refuse(player, "活动已结束");
    auto& taken = taken_[player.id];
    if (request.type == Merge::rebate) {
      int step = rows.front()->condition, steps = step > 0 ? (player.hero.charged - taken.rebated) / step : 0;
      if (steps == 0) return world.refuse(player, "还没有可领取的返利");
      taken.rebated += steps * step;
      world.give(player, times({gold(Merge::REBATE)}, steps));
    } else if (request.type == Merge::guildRanking) {
      if (taken.guildTier) return world.refuse(player, "这份奖励已经领取过了");
      if (request.value < 1 || request.value != guildTier(player.hero) || request.value > std::ssize(rows))
        return world.refuse(player, "你的帮派只能领取对应名次的奖励");
      taken.guildTier = request.value;
      world.give(player, goodsOf(rows[static_cast<size_t>(request.value - 1)]->awardList));
    } else if (request.type == Merge::mergeGift) {
      if (std::exchange(taken.gift, true)) return world.refuse(player, "这份奖励已经领取过了");
      world.give(player, goodsOf(rows.front()->awardList));
    } else return world.complain(player, "claims what a merged server does not hand out");
    tell(player);
  }

  void turn(Player& player) {
    auto rows = rowsOf(Merge::wheel);
    if (rows.empty() || rows.front()->awardList.empty()) return world.refuse(player, "活动已结束");
    if (!world.pay(player, {gold(Merge::WHEEL_GOLD)})) return;
    player.send(MessageType::ZHUANPAN_XUNBAO_INFO, XunBaoPick{draw(player, rows.front()->awardList)});
  }

  PerHero<Taken> taken_{world, "mergedServers"};
};

}  // namespace

template class Listed<MergedServers>;

}  // namespace sandbox
