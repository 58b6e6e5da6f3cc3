// The purgatory tower: floor after floor until the hero dies or runs out of time, a chest every ten floors, and one reset a day.
#include "data/model/copies/special_copy_infos.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/goods_template.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

// One run carries the player through many floors: onWavesCleared swaps run.mission and starts the
// next waves instead of ending the run. Two records drive the class. nextFloor() reads today's
// progress, which reset() sets back, and bestFloor() reads the lasting record, which decides about
// chests, leaps, sweeps and the ranking.
class Purgatory : public CopyKind {
 public:
  explicit Purgatory(World& theWorld) : CopyKind(theWorld, {ID}, {.keepsProgress = true}) {
    world.feature<SmallTalk>().newsSources.push_back(
        [this](const Hero& bot) { return bestFloor(bot) > 0 ? recordNotice(bot) : PlayerNotice{}; });
  }

 private:
  static constexpr int ID = CopyId::LIANYU, MINION_ID = 10821;
  static constexpr int BOT_FLOORS_PER_LEVEL = 3;
  using Rules = PurgatoryRules;
  struct ClaimedChests {
    // Chest 1 is the lowest bit, so a hero who has taken chests 1 and 3 has the value 5. Nothing
    // in this class clears the bits, so a reset of the tower does not make the chests available
    // again.
    int chests = 0;  // one bit for each chest that was taken
    void fields(auto& io) { io(chests); }
  };

  // Never returns less than 1, even if the template is absent or the id has no valid index.
  // Callers can therefore use the result as a floor number without checking it.
  static int floorOf(int missionId) {
    auto* tower = allTemplates::copyTemplateList->getTemplate(ID);
    return tower ? std::max(1, tower->missionIdToIndex(missionId)) : 1;
  }
  int nextFloor(const Player& player) { return floorOf(copies().progress(player).nextMissionIdToday[ID]); }
  // Bots have no progress of their own here; their floor follows from the level, so a bot of level
  // 50 counts as having beaten floor 30, and one of level 40 or less as having beaten none. For a
  // human it is the floor before the next one, which gives 0 for a beginner.
  int bestFloor(const Hero& hero) {
    return hero.isBot() ? std::max(0, hero.level - 40) * BOT_FLOORS_PER_LEVEL : floorOf(copies().nextMissionId(hero, ID)) - 1;
  }

  PlayerNotice recordNotice(const Hero& hero) { return {.code = NoticeCode::lianyuNotice, .value = bestFloor(hero)}; }

  // A tie is enough to stay silent: if another hero has already beaten floor 30, the player is
  // announced only from floor 31 on.
  void onNewBestMission(Player& player) override {
    auto hasReachedAsMuch = [&](auto* other) { return other->id != player.id && bestFloor(*other) >= bestFloor(player.hero); };
    if (std::ranges::none_of(world.allHeroes(), hasReachedAsMuch)) world.talk.announceLater(player.hero, recordNotice(player.hero));
  }

  // Above the top there is no mission to return, so this falls back to mission 1. admit() then
  // finds that floor 1 is not the player's next floor and refuses with the message about the top.
  int missionNumberFor(Player& player, int) override { return missionAt(ID, nextFloor(player)) ? nextFloor(player) : 1; }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    if (floorOf(mission.missionId) == nextFloor(player)) return true;
    world.refuse(player, "你已登上塔顶");
    return false;
  }

  // Plans a single wave of two minions and the boss, or a third minion on floors without a boss.
  // Monsters gain a level every two floors: with needLevel 40, floor 7 has monsters of level 43,
  // because the division rounds down.
  std::vector<Wave> planWaves(Run& run) override {
    int level = run.mission->needLevel + floorOf(run.mission->missionId) / 2;
    return {{{MINION_ID, level}, {MINION_ID, level}, {run.mission->bossId ? run.mission->bossId : MINION_ID, level}}};
  }

  // A hero who beats floor 5, 10, 15 and so on in a quarter of the time goes up five floors instead of one, but only to a floor that this
  // hero has beaten before.
  void onWavesCleared(Run& run) override {
    auto& player = *copies().members(run).front();
    int floor = floorOf(run.mission->missionId);
    // The clock starts anew on each floor, so this is the time spent on the current floor only.
    // With 300 seconds allowed and 240 left, 60 were used.
    int usedSeconds = run.copy.copyTime - world.secondsUntil(run.endsAt);
    bool isQuick = usedSeconds <= Rules::leapSeconds(run.copy.copyTime);
    // The whole leap must lie within the hero's record: a leap from floor 10 to 15 needs a best
    // floor of at least 15.
    bool hasBeatenNextFloors = floor + Rules::FLOORS_PER_LEAP <= bestFloor(player.hero);
    bool skipsFloors = floor % Rules::FLOORS_PER_LEAP == 0 && isQuick && hasBeatenNextFloors;
    int to = floor + (skipsFloors ? Rules::FLOORS_PER_LEAP : 1);
    // No mission at the target means that the top floor has been cleared. The state won also keeps
    // onEnded() from sending a result.
    if (!missionAt(ID, to)) return copies().endRun(run, Run::won);
    Goods goods;
    // Credits the floor just fought as well as the skipped ones, but not the target: a leap from
    // 10 to 15 rewards floors 10 to 14, and a normal step rewards just the current floor.
    for (; floor < to; ++floor) copies().winWithoutFight(player, missionAt(ID, floor), goods);
    copies().giveLoot(run, player, goods);
    // Must be set before planWaves() is called below, because that reads the monsters' level and
    // the boss from run.mission.
    run.mission = missionAt(ID, to);
    auto& tally = run.tallies[player.id];
    player.send(MessageType::COPY_MJ_INFO, {to, static_cast<int>(run.copy.missions.size()), tally.exp, tally.copper});
    copies().setClock(run, run.copy.copyTime);
    copies().startWaves(run, planWaves(run));
  }

  void onFighterDied(Run& run, Player& player, Fighter&) override {
    copies().endRun(run, Run::lost);
    if (run.tallies[player.id].copper == 0)
      world.showTip(player, "你被击败了，未能通过本层");  // without rewards, the client shows no result
  }

  // A lost run with copper in its tally is kept open briefly so that the player can see the
  // result; without copper, endsAt stays as it is.
  void onEnded(Run& run, Player& player) override {
    constexpr int RESULT_SECONDS = 10;  // normally the player leaves earlier
    if (run.state == Run::won) return;  // the client itself says that the top is reached, and leaves
    if (run.tallies[player.id].copper > 0) run.endsAt = world.now() + RESULT_SECONDS;
    sendResult(run, player);
  }

  // A lost run has already had its result sent by onEnded(). The other states get it here, so the
  // player receives it once.
  void onLeaving(Run& run, Player& player) override {
    if (run.state != Run::lost) sendResult(run, player);
  }

  void sendResult(Run& run, Player& player) {
    auto& tally = run.tallies[player.id];
    player.send(MessageType::COPY_DEFENCEDAWARD, {ID, nextFloor(player), tally.copper, tally.exp});
  }

  // The last value tells the client whether a reset is still available today, which is why it is
  // negated.
  void showChests(Player& player, int) override {
    player.send(MessageType::COPY_MISSION_AWARD_LIST, {ID, claimedChests_.read(player.id).chests, !hasReset_.read(player.id)});
  }

  // The client sends a floor number, and the division rounds down: with a chest every ten floors,
  // both 20 and 27 mean chest 2, while anything below 10 gives 0 and is refused.
  void takeChest(Player& player, int missionNumber) override {
    int chest = missionNumber / Rules::FLOORS_PER_CHEST;
    if (chest < 1 || chest > CopyLYInfo::CHEST_COUNT || bestFloor(player.hero) < chest * Rules::FLOORS_PER_CHEST)
      return world.refuse(player, "宝箱现在还不能领取");
    int bit = 1 << (chest - 1);
    if (claimedChests_.read(player.id).chests & bit) return world.refuse(player, "宝箱已经领取过了");
    claimedChests_[player.id].chests |= bit;
    world.give(player, {{CopyLYInfo::getAwardId(chest), 1}});
    showChests(player, ID);
  }

  // Relies on the chest items having consecutive template ids after getAwardId(0). The contents
  // grow with the chest's number: two items of chest 3 give six times the base, which is 30
  // stones, 120 bound gold and 60000 copper.
  UseResult useItem(Player& player, const GoodsTemplateInfo& goods, int count) override {
    int chest = goods.templateId - CopyLYInfo::getAwardId(0);
    if (chest < 1 || chest > CopyLYInfo::CHEST_COUNT) return UseResult::notMine;
    world.give(player, times({{STRENGTH_STONE_ID, 5}, boundGold(20), copper(10000)}, chest * count));
    return UseResult::used;
  }

  // Only today's progress goes back to the start. The lasting record stays, so leaps and sweeps
  // work on the way up again. The check for floor 1 comes before the mark is set, so a pointless
  // request does not use up the day's reset.
  void reset(Player& player) override {
    auto& progress = copies().progress(player);
    if (hasReset_[player.id]) return world.refuse(player, "今日重置次数已用完");
    if (nextFloor(player) == 1) return world.refuse(player, "你还在第1层，无需重置");
    hasReset_[player.id] = true;
    progress.nextMissionIdToday[ID] = 0;
    player.send(MessageType::COPY_MISSION_RESET, {{ID, progress.nextMissionId[ID], 0}});
    showChests(player, ID);
  }

  // Covers the floors from today's next one up to and including the best one: with next floor 4
  // and best floor 9, six floors. The price is the same for any number of floors, and is taken
  // only after the other conditions are met.
  std::optional<Goods> sweep(Player& player) override {
    int from = nextFloor(player);
    int to = bestFloor(player.hero);
    if (player.hero.vipLevel() < Rules::MIN_VIP_LEVEL_FOR_SWEEP || from > to) {
      world.refuse(player, "现在无法扫荡");
      return {};
    }
    if (!world.pay(player, {gold(Rules::COST_SWEEP)})) return {};
    Goods goods;
    for (int floor = from; floor <= to; ++floor) copies().winWithoutFight(player, missionAt(ID, floor), goods);
    return goods;
  }

  // Ranks by best floor, highest first; the stable sort leaves heroes with equal floors in the
  // order of allHeroes(). The loop goes on after the list of kings is full, because the player's
  // own rank may be further down.
  void showKings(Player& player, int) override {
    auto heroes = world.allHeroes();
    std::ranges::stable_sort(heroes, std::greater(), [this](auto* hero) { return bestFloor(*hero); });
    CopyKingRecord message{.copyId = ID};
    for (auto [rank, hero] : numbered(heroes)) {
      auto* mission = missionAt(ID, bestFloor(*hero));
      if (!mission) break;
      if (rank <= Rules::KING_COUNT) message.missions.push_back({.missionId = mission->missionId, .players = {world.sight.link(*hero)}});
      if (hero->id == player.id) message.myRank = rank;
    }
    player.send(MessageType::COPY_KING_INFO, message);
  }

  // The new day makes the reset available again, and the client learns this from the list of
  // chests.
  void onNewDay(Player& player) override { showChests(player, ID); }

  PerHero<ClaimedChests> claimedChests_{world, "purgatory"};
  PerDay<bool> hasReset_{world, "purgatory"};
};

}  // namespace

void Features::addPurgatory(World& world) { world.feature<Purgatory>(); }

}  // namespace sandbox
