// The mine sweeper, a dungeon in which players destroy mines that lie in clusters. A hit destroys one mine, and a skill that can be used
// only a few times clears a whole cluster. The reward depends on the score and the weekday.
#include "protocol/mine_sweeper.h"

#include "data/static/copies/copy_template.h"
#include "data/static/copies/mine_sweeper_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/fight.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

// The mines are spawned directly instead of as waves, so Copies does not count them down and this
// class keeps `leftCount` itself. Scores belong to each player, while the mines, the clock and the
// skill uses are shared by the run.
class MineSweeper : public CopyKind {
 public:
  explicit MineSweeper(World& theWorld) : CopyKind(theWorld, {CopyId::MINESWEEPER}, {.waves = 0}) {
    on(MessageType::MINE_SWEEP_INFO, [this](Player& player) {
      if (auto* run = runOf(player)) show(*run);
    });
  }

 private:
  static constexpr int MINE_ID = 11480, MINES_PER_CLUSTER = 5, SKILL_USE_COUNT = 3, SCORE_PER_MINE = 10;
  static constexpr MapPoint CLUSTERS[] = {{500, 460}, {800, 440}, {1100, 460}, {500, 760}, {800, 780}, {1100, 760}};

  // One number for the whole run, so each member's use of the skill takes from the same supply.
  static int& skillUsesLeft(Run& run) { return dataOf<int>(run); }

  void onBegin(Run& run) override {
    skillUsesLeft(run) = SKILL_USE_COUNT;
    for (auto cluster : CLUSTERS)
      for (int i = 0; i < MINES_PER_CLUSTER; ++i) {
        auto* mine = copies().spawn(run, {.monsterId = MINE_ID, .isHarmless = true}, world.randomPointNear(cluster, 50, 40));
        // Six clusters of five make 30 mines. Counting only those that really appeared keeps the
        // run winnable if a spawn fails.
        if (mine) ++run.leftCount;
      }
  }

  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != MessageType::DATISKILL || deed.objectId != SkillTemplateList::SAOLEI2) return;
    auto* run = runOf(player);
    if (!run) return;
    skillUsesLeft(*run) = std::max(0, skillUsesLeft(*run) - 1);
    show(*run);
  }

  // The last mine brings an extra point for each second that is left.
  void onMonsterSlain(Run& run, Monster&, Player& killer) override {
    --run.leftCount;
    int& score = run.tallies[killer.id].score;
    score += SCORE_PER_MINE;
    // Added before endRun(), which pays the reward by score. A player who destroys all 30 mines
    // with 40 seconds left gets 300 + 40 points.
    if (run.leftCount == 0) score += world.secondsUntil(run.endsAt);
    // Must come before endRun(), which moves `endsAt` to the end of the stay.
    show(run);
    if (run.leftCount == 0) copies().endRun(run, Run::won);
  }

  void onTimeUp(Run& run) override {
    constexpr int STAY_SECONDS = 5;
    // Running out of time counts as a victory, so the score reached so far is still rewarded.
    copies().endRun(run, Run::won);
    // Replaces the longer stay that endRun() has just set, so the order matters.
    run.endsAt = world.now() + STAY_SECONDS;
  }

  void onLeaving(Run& run, Player& player) override {
    // A player who leaves on purpose ends the run for the whole group; a disconnected one does
    // not.
    if (run.state == Run::running && !run.disconnected.contains(player.id)) copies().endRun(run, Run::won);
  }

  void onHeroLost(Run& run, int64_t heroId) override {
    if (run.tallies[heroId].score > 0) world.mail(heroId, {"扫雷奖励", "你没有回到雷池，这是你已经赢得的奖励。", rewardFor(run, heroId)});
  }

  void show(Run& run) {
    for (auto* player : copies().members(run))
      player->send(MessageType::MINE_SWEEP_INFO,
                   {run.leftCount, run.tallies[player->id].score, world.secondsUntil(run.endsAt), skillUsesLeft(run)});
  }

  Goods reward(Run& run, Player& player) override { return rewardFor(run, player.id); }

  Goods rewardFor(Run& run, int64_t heroId) {
    int score = run.tallies[heroId].score;
    for (auto& band : allTemplates::mineSweeperTemplateList->getTemplates()) {
      // Both limits belong to the band: 100 to 199 includes a score of 199 but not 200. The first
      // match counts, and without one there is no reward.
      if (band.day != world.weekday() || score < band.cond1 || score > band.cond2) continue;
      Goods goods = goodsOf(band.itemList);
      goods.push_back(experience(band.exp));
      return goods;
    }
    return {};
  }

  // endForPlayer() gives the reward before it calls this, so the tally already contains it.
  void onEnded(Run& run, Player& player) override {
    player.send(MessageType::MINE_SWEEP_RESULT_INFO, {run.tallies[player.id].exp, countsOf(run.tallies[player.id].goods)});
  }
};

}  // namespace

void Features::addMineSweeper(World& world) { world.feature<MineSweeper>(); }

}  // namespace sandbox
