// The expedition: a series of bosses, with a chest and a turn of the prize wheel after every ninth boss. It can be reset up to twice a day.
#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

namespace {

class Expedition : public CopyKind {
 public:
  explicit Expedition(World& theWorld) : CopyKind(theWorld, {ID}, {.keepsProgress = true}) {}

 private:
  static constexpr int ID = CopyId::EXPEDITION, BOSSES = 9, CHAPTERS = 5;
  static constexpr int SWEEP_FROM_VIP = 8, GOLD_PER_BOSS = 2, SECOND_RESET_FROM_VIP = 6;
  struct Way {
    int chests = 0;  // number of chests taken since the last reset
    void fields(auto& io) { io(chests); }
    int chapter() const { return std::min(chests, CHAPTERS - 1); }
    int nextChest() const { return (chests + 1) * BOSSES + 1; }  // number of the first boss after the next chest
  };

  static int positionOf(int missionId) {
    auto* copy = allTemplates::copyTemplateList->getTemplate(ID);
    return copy ? std::max(1, copy->missionIdToIndex(missionId)) : 1;
  }
  int next(Player& player) { return positionOf(copies().progress(player).today[ID]); }
  int resetsLeft(Player& player) { return (player.hero.vipLevel() >= SECOND_RESET_FROM_VIP ? 2 : 1) - resets_.read(player.id); }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    if (positionOf(mission.missionId) != next(player)) return world.refuse(player, "请先击败前面的首领"), false;
    if (next(player) == ways_.read(player.id).nextChest()) return world.refuse(player, "请先领取通关宝箱"), false;
    return true;
  }
  bool spinsWheel(Run& run) override { return positionOf(run.mission->missionId) % BOSSES == 0; }

  Goods openChest(Player& player) {
    auto* chest = allTemplates::copyCompleteAwardTemplateList->getTemplate(ID, ways_[player.id].nextChest());
    ++ways_[player.id].chests;
    return chest ? goodsOf(chest->rewardItems) : Goods{};
  }

  void takeChest(Player& player, int key) override {
    if (key != next(player) || key != ways_.read(player.id).nextChest()) return world.refuse(player, "宝箱现在还不能领取");
    world.give(player, openChest(player));
    showWay(player);
  }

  void reset(Player& player) override {
    if (resetsLeft(player) <= 0) return world.refuse(player, "今日重置次数已用完");
    ++resets_[player.id];
    ways_[player.id] = {};
    copies().progress(player).today[ID] = 0;
    showWay(player);
  }

  // Wins the next bosses without a fight, as far as the player has ever come, and opens the chests on the way. A chest behind the last of
  // these bosses is left for the player to claim.
  std::optional<Goods> sweep(Player& player) override {
    int from = next(player), to = positionOf(copies().progress(player).best[ID]);
    if (player.hero.vipLevel() < SWEEP_FROM_VIP || from >= to) return world.refuse(player, "现在无法扫荡"), std::nullopt;
    if (!world.pay(player, {gold(GOLD_PER_BOSS * (to - from))})) return {};
    Goods goods;
    auto add = [&](const Goods& more) { goods.insert(goods.end(), more.begin(), more.end()); };
    for (int position = from; auto* mission = position < to ? missionAt(ID, position) : nullptr; ++position) {
      if (position == ways_[player.id].nextChest()) add(openChest(player));
      copies().passUnfought(player, *mission, goods);
      if (position % BOSSES == 0) add(copies().spinWheel(ID));
    }
    showWay(player);
    return goods;
  }

  void showWay(Player& player) {
    auto& his = copies().progress(player);
    player.send(MessageType::COPY_MISSION_RESET, CopyMissionReset{{ID, his.best[ID], his.today[ID]}, ways_.read(player.id).chapter()});
    showChests(player, ID);
  }
  void showChests(Player& player, int) override {
    player.send(MessageType::COPY_MISSION_AWARD_LIST,
                CopyMissionAwardList{ID, ways_.read(player.id).chests == CHAPTERS, resetsLeft(player)});
  }
  void describe(Player& player, CopyEnterCount& message) override { message.chapters.push_back({ID, ways_.read(player.id).chapter()}); }
  void newDay(Player& player) override { showChests(player, ID); }
  void did(Player& player, const Deed& deed) override {
    if (deed.kind == Deed::recharged) showChests(player, ID);  // a higher VIP level may bring one more reset
  }

  PerHero<Way> ways_{world, "expedition"};
  PerDay<int> resets_{world, "expedition"};
};

}  // namespace

template class Listed<Expedition>;

}  // namespace sandbox
