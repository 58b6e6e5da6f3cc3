// The mine sweeper, a dungeon in which players destroy mines that lie in clusters. A hit destroys one mine, and a skill that can be used
// only a few times clears a whole cluster. The reward depends on the score and the weekday.
#include "data/static/copies/copy_template.h"
#include "data/static/copies/mine_sweeper_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/copy_kinds.h"
#include "protocol/fight.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

class MineSweeper : public CopyKind {
 public:
  explicit MineSweeper(World& theWorld) : CopyKind(theWorld, {CopyId::MINESWEEPER}, {.waves = 0}) {
    on(MessageType::MINE_SWEEP_INFO, [this](Player& player) {
      if (auto* run = runOf(player)) show(*run);
    });
  }

 private:
  static constexpr int MINE = 11480, IN_A_HEAP = 5, SWEEPS = 3, FOR_A_MINE = 10;
  static constexpr MapPoint HEAPS[] = {{500, 260}, {800, 240}, {1100, 260}, {500, 560}, {800, 580}, {1100, 560}};

  static int& sweepsLeft(Run& run) { return own<int>(run); }

  void begin(Run& run) override {
    sweepsLeft(run) = SWEEPS;
    for (auto heap : HEAPS)
      for (int i = 0; i < IN_A_HEAP; ++i)
        run.left += copies().spawn(run, {.monsterId = MINE, .harmless = true}, world.around(heap, 50, 40)) != nullptr;
  }

  void did(Player& player, const Deed& deed) override {
    auto* run = deed.kind == MessageType::DATISKILL && deed.what == SkillTemplateList::SAOLEI2 ? runOf(player) : nullptr;
    if (!run) return;
    sweepsLeft(*run) = std::max(0, sweepsLeft(*run) - 1);
    show(*run);
  }

  // The last mine brings an extra point for each second that is left.
  void slain(Run& run, Monster&, Player& by) override {
    run.shares[by.id].score += FOR_A_MINE + (--run.left == 0 ? run.endsAt - world.seconds() : 0);
    show(run);
    if (run.left == 0) cleared(run);
  }

  void timeUp(Run& run) override {
    cleared(run);
    run.endsAt = world.seconds() + 5;
  }

  void leaving(Run& run, Player& player) override {
    if (run.state == Run::running && !run.cutOff.contains(player.id)) cleared(run);
  }

  void forsaken(Run& run, int64_t heroId) override {
    if (run.shares[heroId].score > 0) world.mail(heroId, {"扫雷奖励", "你没有回到雷池，这是你已经赢得的奖励。", earned(run, heroId)});
  }

  void show(Run& run) {
    for (auto* player : copies().members(run))
      player->send(MessageType::MINE_SWEEP_INFO,
                   MineSweepInfo{run.left, run.shares[player->id].score, run.endsAt - world.seconds(), sweepsLeft(run)});
  }

  Goods reward(Run& run, Player& player) override { return earned(run, player.id); }

  Goods earned(Run& run, int64_t heroId) {
    int score = run.shares[heroId].score;
    for (auto& band : allTemplates::mineSweeperTemplateList->getTemplates()) {
      if (band.day != world.weekday() || score < band.cond1 || score > band.cond2) continue;
      Goods goods = goodsOf(band.itemList);
      goods.push_back(experience(band.exp));
      return goods;
    }
    return {};
  }

  void ended(Run& run, Player& player) override {
    player.send(MessageType::MINE_SWEEP_RESULT_INFO, MineSweepResultInfo{run.shares[player.id].exp, countsOf(run.shares[player.id].goods)});
  }
};

}  // namespace

template class Listed<MineSweeper>;

}  // namespace sandbox
