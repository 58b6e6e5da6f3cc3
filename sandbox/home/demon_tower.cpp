// The demon tower, a dungeon in the player's home. A reset leads back to the first floor of the chapter or, if the chapter's last floor was
// beaten, on to the next chapter.
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "protocol/copies.h"
#include "sandbox/copies/copies.h"
#include "sandbox/home/homes.h"

namespace sandbox {

namespace {
class DemonTower : public CopyKind {
 public:
  explicit DemonTower(World& theWorld) : CopyKind(theWorld, {ID}, {.tellsAward = true, .keepsProgress = true}) {}

 private:
  static constexpr int ID = CopyId::DEMON, FLOORS = 10, GOLD_A_FLOOR = 2, RESETS_A_DAY = 1;
  struct Climb {
    int chapter = 0;
    void fields(auto& io) { io(chapter); }
  };

  static int position(int missionId) { return std::max(1, missionId - ID); }
  int next(Player& player) { return position(copies().progress(player).today[ID]); }
  int top(Player& player) { return (climbs_.read(player.id).chapter + 1) * FLOORS; }
  int towerLevel(Player& player) { return world.topic<Homes>().hall(player.hero).towerLevel; }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    bool due = towerLevel(player) > 0 && position(mission.missionId) == next(player) && next(player) <= top(player);
    if (!due) world.refuse(player, "这一层现在无法挑战");
    return due;
  }

  void reset(Player& player) override {
    auto& climb = climbs_[player.id];
    if (resets_.read(player.id) >= RESETS_A_DAY) return world.refuse(player, "今日重置次数已用完");
    ++resets_[player.id];
    if (next(player) > top(player) && climb.chapter + 1 < towerLevel(player) && missionAt(ID, next(player))) ++climb.chapter;
    auto& his = copies().progress(player);
    his.today[ID] = ID + climb.chapter * FLOORS + 1;
    player.send(MessageType::COPY_MISSION_RESET, CopyMissionReset{{ID, his.best[ID], his.today[ID]}, 0, climb.chapter});
  }

  std::optional<Goods> sweep(Player& player) override {
    int from = next(player), to = position(copies().progress(player).best[ID]);
    if (from >= to) return world.refuse(player, "现在无法扫荡"), std::nullopt;
    if (!world.pay(player, {gold(GOLD_A_FLOOR * (to - from))})) return {};
    Goods goods;
    for (int floor = from; auto* mission = floor < to ? missionAt(ID, floor) : nullptr; ++floor) {
      std::ranges::copy(copies().rewardOf(player, *mission), std::back_inserter(goods));
      copies().pass(player, *mission);
    }
    return goods;
  }

  void showChests(Player& player, int) override {
    player.send(MessageType::COPY_MISSION_AWARD_LIST, CopyMissionAwardList{ID, 0, RESETS_A_DAY - resets_.read(player.id)});
  }
  void describe(Player& player, CopyEnterCount& message) override {
    message.demonChapters.push_back({ID, climbs_.read(player.id).chapter});
  }
  void newDay(Player& player) override { showChests(player, ID); }

  PerHero<Climb> climbs_{world, "demonTower"};
  PerDay<int> resets_{world, "demonTower"};
};
}  // namespace

template class Listed<DemonTower>;

}  // namespace sandbox
