// A sweep repeats a cleared mission without a fight. Each repeat costs one of the day's attempts and takes three minutes. Gold skips the
// wait.
#include "data/static/copies/copy_template.h"
#include "sandbox/copies/copies.h"

namespace sandbox {
namespace {

class TimedSweeps : public Topic {
 public:
  explicit TimedSweeps(World& theWorld) : Topic(theWorld) {
    on(MessageType::COPY_SD_INFO, &TimedSweeps::show);
    on(MessageType::COPY_SD_START, &TimedSweeps::start);
    on(MessageType::COPY_SD_FAST, &TimedSweeps::hasten);
    on(MessageType::COPY_SD_AWARD, &TimedSweeps::award);
  }

 private:
  static constexpr int FOR_A_RUN = 180;  // seconds that one repeat takes, and that one gold skips
  struct Sweep {
    int missionId = 0, times = 0, endsAt = 0;
    bool over = false;
    void fields(auto& io) { io(missionId, times, endsAt, over); }
  };
  struct Sweeps {
    std::map<int, Sweep> byCopy;
    void fields(auto& io) { io(byCopy); }
  };

  void start(Player& player, const CopySdStartRequest& request) {
    auto& copies = world.topic<Copies>();
    auto& his = copies.progress(player);
    auto* copy = allTemplates::copyTemplateList->getTemplate(request.copyId);
    auto* mission = allTemplates::copyMissionTemplateList->getTemplate(request.missionId);
    if (!copy || !mission || mission->copyId != copy->copyId || request.count < 1)
      return world.complain(player, "clears a mission without a fight that there is not");
    if (his.best[copy->copyId] <= mission->missionId) return world.refuse(player, "通关之后才能扫荡");
    if (sweeps_.read(player.id).byCopy.contains(copy->copyId)) return world.refuse(player, "这个副本正在扫荡中");
    if (his.entries[copy->copyId] + request.count > copy->dayTimes) return world.refuse(player, "今日次数已用完");
    his.entries[copy->copyId] += request.count;
    sweeps_[player.id].byCopy[copy->copyId] = {mission->missionId, request.count, world.seconds() + request.count * FOR_A_RUN};
    player.send(MessageType::COPY_SD_START, CopySdStart{copy->copyId, request.count});
    show(player);
  }

  Sweep* sweepOf(const Player& player, int copyId) {
    auto& all = sweeps_[player.id].byCopy;
    return all.contains(copyId) ? &all[copyId] : nullptr;
  }

  void hasten(Player& player, const CopyRequest& request) {
    auto* sweep = sweepOf(player, request.copyId);
    int left = sweep ? sweep->endsAt - world.seconds() : 0;
    if (left <= 0) return world.refuse(player, "扫荡已经结束了");
    if (world.pay(player, {gold((left + FOR_A_RUN - 1) / FOR_A_RUN)})) sweep->endsAt = world.seconds();
  }

  void everySecond() override {
    for (auto* player : world.people()) {
      bool ended = false;
      for (auto& [copyId, sweep] : sweeps_.read(player->id).byCopy)
        if (!sweep.over && sweep.endsAt <= world.seconds()) ended = sweepOf(*player, copyId)->over = true;
      if (ended) show(*player);
    }
  }

  // The client requests the award of every sweep whose state is not 1, so sweeps that still run are sent with state 1.
  void show(Player& player) {
    CopySdInfo message;
    for (auto& [copyId, sweep] : sweeps_.read(player.id).byCopy)
      message.sweeps.push_back({copyId, sweep.missionId, sweep.times, sweep.endsAt, !sweep.over});
    player.send(MessageType::COPY_SD_INFO, message);
  }

  void award(Player& player, const CopyRequest& request) {
    auto* sweep = sweepOf(player, request.copyId);
    if (!sweep || !sweep->over) return world.refuse(player);
    if (auto* mission = allTemplates::copyMissionTemplateList->getTemplate(sweep->missionId)) {
      Goods goods = goodsOf(mission->getRewardItems());
      goods.insert(goods.end(), {experience(mission->awardExp), copper(mission->copper)});
      world.give(player, times(goods, sweep->times));
    }
    sweeps_[player.id].byCopy.erase(request.copyId);
  }

  PerHero<Sweeps> sweeps_{world, "timedSweeps"};
};

}  // namespace

template class Listed<TimedSweeps>;

}  // namespace sandbox
