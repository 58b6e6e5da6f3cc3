// The expedition: a series of bosses, with a chest and a turn of the prize wheel after every ninth boss. It can be reset up to twice a day.
#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

namespace {

// Two records drive the rules: the mission that comes next today, kept in the player's progress,
// and the number of chests opened since the last reset. A boss behind an unopened chest stays
// barred until takeChest() or sweep() opens it.
class Expedition : public CopyKind {
 public:
  // With keepsProgress, giveReward() records a victory even if the run began on an earlier day.
  explicit Expedition(World& theWorld) : CopyKind(theWorld, {ID}, {.bossLives = 2, .keepsProgress = true}) {}

 private:
  static constexpr int ID = CopyId::EXPEDITION;
  using Rules = ExpeditionRules;
  struct Journey {
    int openedChests = 0;  // since the last reset
    void fields(auto& io) { io(openedChests); }
    int chapter() const { return std::min(openedChests, Rules::CHAPTER_COUNT - 1); }
    // The first boss behind the next unopened chest: with nine bosses per chapter, 10 while no
    // chest is open and 19 after the first.
    int nextChapterStart() const { return (openedChests + 1) * Rules::BOSSES_PER_CHAPTER + 1; }
  };

  // Boss numbers count from 1. A missing template or a smaller index also yields 1.
  static int bossNumberOf(int missionId) {
    auto* copy = allTemplates::copyTemplateList->getTemplate(ID);
    return copy ? std::max(1, copy->missionIdToIndex(missionId)) : 1;
  }
  int nextBossNumber(Player& player) { return bossNumberOf(copies().progress(player).nextMissionIdToday[ID]); }
  int resetsLeft(Player& player) { return Rules::resetsPerDay(player.hero.vipLevel()) - resets_.read(player.id); }

  // Boss 10 is refused while openedChests is 0, because nextChapterStart() is then 10 as well.
  // Opening the chest moves that to 19 and lets the player in.
  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    int bossNumber = nextBossNumber(player);
    if (bossNumberOf(mission.missionId) != bossNumber) world.refuse(player, "请先击败前面的首领");
    else if (bossNumber == journeys_.read(player.id).nextChapterStart()) world.refuse(player, "请先领取通关宝箱");
    else return true;
    return false;
  }
  bool spinsWheel(Run& run) override { return bossNumberOf(run.mission->missionId) % Rules::BOSSES_PER_CHAPTER == 0; }

  Goods openChest(Player& player) {
    // The row must be looked up before the count rises, since nextChapterStart() depends on it.
    // Without a row, the chest is empty but still counts as opened, so the next boss is not
    // blocked. The caller has to hand over the goods.
    auto* chest = allTemplates::copyCompleteAwardTemplateList->getTemplate(ID, journeys_[player.id].nextChapterStart());
    ++journeys_[player.id].openedChests;
    return chest ? goodsOf(chest->rewardItems) : Goods{};
  }

  void takeChest(Player& player, int missionNumber) override {
    // After boss 9, both numbers are 10. A second claim fails, because the first has moved the
    // chapter start to 19.
    if (missionNumber != nextBossNumber(player) || missionNumber != journeys_.read(player.id).nextChapterStart())
      return world.refuse(player, "宝箱现在还不能领取");
    world.give(player, openChest(player));
    showJourney(player);
  }

  void reset(Player& player) override {
    if (resetsLeft(player) <= 0) return world.refuse(player, "今日重置次数已用完");
    ++resets_[player.id];
    journeys_[player.id] = {};
    // Only today's position goes back. nextMissionId stays, and sweep() uses it as its limit.
    copies().progress(player).nextMissionIdToday[ID] = 0;
    showJourney(player);
  }

  // Wins the next bosses without a fight, as far as the player has ever come, and opens the chests on the way. A chest behind the last of
  // these bosses is left for the player to claim.
  std::optional<Goods> sweep(Player& player) override {
    int from = nextBossNumber(player);
    int to = bossNumberOf(copies().progress(player).nextMissionId[ID]);
    if (player.hero.vipLevel() < Rules::MIN_VIP_LEVEL_FOR_SWEEP || from >= to) {
      world.refuse(player, "现在无法扫荡");
      return {};
    }
    if (!world.pay(player, {gold(Rules::GOLD_PER_SWEPT_BOSS * (to - from))})) return {};
    Goods goods;
    // `to` itself is not fought: from 1 to 20, bosses 1 to 19 are won, the wheel turns after 9 and
    // 18, and chests open before 10 and 19.
    for (int bossNumber = from; bossNumber < to; ++bossNumber) {
      auto* mission = missionAt(ID, bossNumber);
      if (!mission) break;
      if (bossNumber == journeys_[player.id].nextChapterStart()) append(goods, openChest(player));
      copies().winWithoutFight(player, mission, goods);
      if (bossNumber % Rules::BOSSES_PER_CHAPTER == 0) append(goods, copies().spinWheel(player.hero, ID));
    }
    showJourney(player);
    return goods;
  }

  void showJourney(Player& player) {
    auto& progress = copies().progress(player);
    player.send(MessageType::COPY_MISSION_RESET,
                {{ID, progress.nextMissionId[ID], progress.nextMissionIdToday[ID]}, journeys_.read(player.id).chapter()});
    showChests(player, ID);
  }
  void showChests(Player& player, int) override {
    player.send(MessageType::COPY_MISSION_AWARD_LIST,
                {ID, journeys_.read(player.id).openedChests == Rules::CHAPTER_COUNT, resetsLeft(player)});
  }
  void describe(Player& player, CopyEnterCount& message) override { message.chapters.push_back({ID, journeys_.read(player.id).chapter()}); }
  void onNewDay(Player& player) override { showChests(player, ID); }
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind == Deed::recharged) showChests(player, ID);  // a higher VIP level may bring one more reset
  }

  PerHero<Journey> journeys_{world, "expedition"};
  PerDay<int> resets_{world, "expedition"};
};

}  // namespace

void Features::addExpedition(World& world) { world.feature<Expedition>(); }

}  // namespace sandbox
