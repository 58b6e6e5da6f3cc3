// A sweep repeats a cleared mission without a fight. Each repeat costs one of the day's attempts and takes three minutes. Gold skips the
// wait.
#include "data/static/copies/copy_template.h"
#include "engine/base/divide.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

// A sweep is stored by start() with its end time, marked as over by onSecond(), and paid out and
// erased by claimAward(). Until it is claimed it blocks its dungeon, so a hero has at most one
// sweep per dungeon but can sweep several dungeons at once.
class TimedSweeps : public Feature {
 public:
  explicit TimedSweeps(World& theWorld) : Feature(theWorld) {
    on(MessageType::COPY_SD_INFO, &TimedSweeps::show);
    on(MessageType::COPY_SD_START, &TimedSweeps::start);
    on(MessageType::COPY_SD_FAST, &TimedSweeps::skipWait);
    on(MessageType::COPY_SD_AWARD, &TimedSweeps::claimAward);
  }

 private:
  static constexpr int SECONDS_PER_REPEAT = 180;
  struct Sweep {
    int missionId = 0, repeatCount = 0, endsAtSeconds = 0;
    // Set by onSecond() while the hero is online. The award depends on this flag, not on the end
    // time.
    bool isOver = false;
    void fields(auto& io) { io(missionId, repeatCount, endsAtSeconds, isOver); }
  };
  struct Sweeps {
    std::map<int, Sweep> byCopy;
    void fields(auto& io) { io(byCopy); }
  };

  void start(Player& player, const CopySdStartRequest& request) {
    auto& copies = world.feature<Copies>();
    auto& progress = copies.progress(player);
    auto* copy = allTemplates::copyTemplateList->getTemplate(request.copyId);
    auto* mission = allTemplates::copyMissionTemplateList->getTemplate(request.missionId);
    // A count below 1 must not pass, since it would give attempts back and end the sweep at once.
    bool isValid = copy && mission && mission->copyId == copy->copyId && request.count >= 1;
    if (!isValid) return world.reportInvalidRequest(player, "sweeps a mission that does not exist");
    // A mission counts as cleared only if the next one lies beyond it: with 5 as the next mission,
    // 4 can be swept and 5 can't.
    if (progress.nextMissionId[copy->copyId] <= mission->missionId) return world.refuse(player, "通关之后才能扫荡");
    if (sweeps_.read(player.id).byCopy.contains(copy->copyId)) return world.refuse(player, "这个副本正在扫荡中");
    // With 3 of 5 entries used, a count of 2 passes and 3 is refused.
    if (progress.entriesToday[copy->copyId] + request.count > copy->dayTimes) return world.refuse(player, "今日次数已用完");
    // All repeats are charged at the start. Three of them end after 540 seconds.
    progress.entriesToday[copy->copyId] += request.count;
    int endsAtSeconds = world.nowSeconds() + request.count * SECONDS_PER_REPEAT;
    sweeps_[player.id].byCopy[copy->copyId] = {mission->missionId, request.count, endsAtSeconds};
    player.send(MessageType::COPY_SD_START, {copy->copyId, request.count});
    show(player);
  }

  // Null if the dungeon has no sweep. skipWait() and onSecond() write through this pointer, so it
  // must lead to the stored sweep and not to a copy.
  Sweep* findSweep(const Player& player, int copyId) { return findIn(sweeps_[player.id].byCopy, copyId); }

  void skipWait(Player& player, const CopyRequest& request) {
    auto* sweep = findSweep(player, request.copyId);
    // A missing sweep counts as 0 seconds left and gets the same refusal as a finished one.
    int secondsLeft = sweep ? sweep->endsAtSeconds - world.nowSeconds() : 0;
    if (secondsLeft <= 0) return world.refuse(player, "扫荡已经结束了");
    // Rounds up, so a part of a gold's worth of seconds costs a whole gold. Only the end time
    // moves here; onSecond() then marks the sweep as over and informs the client.
    if (world.pay(player, {gold(divideUp(secondsLeft, CopySdInfo::SECONDS_PER_GOLD))})) sweep->endsAtSeconds = world.nowSeconds();
  }

  void onSecond() override {
    for (auto* player : world.onlinePlayers()) {
      bool hasChanged = false;
      for (auto& [copyId, sweep] : sweeps_.read(player->id).byCopy) {
        // Skipping sweeps already marked keeps show() from being sent every second until the award
        // is claimed. A sweep that ended while its hero was offline is marked after the hero
        // returns.
        if (sweep.isOver || sweep.endsAtSeconds > world.nowSeconds()) continue;
        findSweep(*player, copyId)->isOver = true;
        hasChanged = true;
      }
      if (hasChanged) show(*player);
    }
  }

  // The client requests the award of every sweep whose state is not 1, so sweeps that still run are sent with state 1.
  void show(Player& player) {
    CopySdInfo message;
    for (auto& [copyId, sweep] : sweeps_.read(player.id).byCopy)
      message.sweeps.push_back({copyId, sweep.missionId, sweep.repeatCount, ServerTime{sweep.endsAtSeconds}, !sweep.isOver});
    player.send(MessageType::COPY_SD_INFO, message);
  }

  void claimAward(Player& player, const CopyRequest& request) {
    auto* sweep = findSweep(player, request.copyId);
    if (!sweep || !sweep->isOver) return world.refuseSilently(player);
    // If the mission's row no longer exists, nothing is given, but the sweep is still erased and
    // the dungeon becomes free for another.
    if (auto* mission = allTemplates::copyMissionTemplateList->getTemplate(sweep->missionId)) {
      Goods goods = goodsOf(mission->getRewardItems());
      append(goods, {experience(mission->awardExp), copper(mission->copper)});
      world.give(player, times(goods, sweep->repeatCount));
    }
    // A repeated claim finds no sweep and is refused.
    sweeps_[player.id].byCopy.erase(request.copyId);
  }

  PerHero<Sweeps> sweeps_{world, "timedSweeps"};
};

}  // namespace

void Features::addTimedSweeps(World& world) { world.feature<TimedSweeps>(); }

}  // namespace sandbox
