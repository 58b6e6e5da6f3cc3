// The treasure dig: chests full of copper that grow back, and a few of the folk to measure oneself against.
#include "data/static/copies/copy_template.h"
#include "data/static/world/collect_template.h"
#include "protocol/event_copies.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/folk/folk.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class TreasureDig : public TimedCopy {
 public:
  explicit TreasureDig(World& theWorld) : TimedCopy(theWorld, CopyId::TANBAO, {{17, at(15), at(15, 20)}}) {
    on(MessageType::TB_INFO, &TreasureDig::showStanding);
    on(MessageType::TB_RANK, &TreasureDig::showRanks);
  }

 private:
  static constexpr int CHEST = 11490, CHESTS = 12;

  void begin(Run& run) override {
    for (auto* rival : world.folk.near(run.mission->needLevel, 7)) run.shares[rival->id];
    auto* row = allTemplates::collectTemplateList->getTemplate(CHEST);
    for (int id = 1; row && id <= CHESTS; ++id) {
      auto& spot = run.field.spots[id] = {id, row, run.field.ground->nearest(world.around(run.field.ground->middle(), 420, 220)), 0};
      world.tell(run.field, spot.place, MessageType::MAP_COLLECT_UPDATE, MapCollectUpdate{{world.sight.describe(spot)}});
    }
  }

  int dig(Run& run, Run::Share& share) {
    int found = run.mission->copper * world.chance(5, 15) / 10;
    ++share.kills;
    share.score += found;
    return found;
  }

  void second(Run& run) override {
    for (auto& [id, share] : run.shares)
      if (id >= FIRST_OF_THE_FOLK && world.chance(1, 12) == 1) dig(run, share);
  }

  void did(Player& player, const Deed& deed) override {
    auto* run = deed.kind == Deed::gathered ? runOf(player) : nullptr;
    if (!run || run->state != Run::running) return;
    copies().gain(*run, player, {copper(dig(*run, run->shares[player.id])), experience(run->mission->awardExp)});
    showStanding(player);
  }

  void showStanding(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    auto& own = run->shares[player.id];
    TbInfo message{{}, placeOf(*run, player.id), own.score, own.exp};
    for (int rank = 1; int64_t id : byScore(*run))
      if (rank <= 5) message.leaders.push_back({rank++, world.hero(id)->name, run->shares[id].score});
    player.send(MessageType::TB_INFO, message);
  }

  void showRanks(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    TbRank message;
    for (int rank = 1; int64_t id : byScore(*run))
      message.diggers.push_back({rank++, world.hero(id)->name, run->shares[id].kills, run->shares[id].score});
    player.send(MessageType::TB_RANK, message);
  }

  Goods reward(Run& run, Player& player) override {
    return times(goodsOf(run.mission->getRewardItems()), placeOf(run, player.id) <= 3 ? 2 : 1);
  }

  void ended(Run& run, Player& player) override {
    auto& own = run.shares[player.id];
    player.send(MessageType::TB_AWARD, TbAward{placeOf(run, player.id), own.score, own.exp, countsOf(own.goods)});
  }
};

}  // namespace

template class Listed<TreasureDig>;

}  // namespace sandbox
