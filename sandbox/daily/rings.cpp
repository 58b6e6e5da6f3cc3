// The three daily chains of tasks: LOOP for everybody, GUILD for guild members, and AWAKENING, whose tasks ("trials") bring a stone that
// heroes need to awaken. Each chain has a number of tasks ("rings") a day. The client requests the first; completing one starts the next.
#include "data/static/activities/activity_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/text.h"
#include "protocol/daily.h"
#include "sandbox/daily/activities.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/tasks/quests.h"

namespace sandbox {

class Rings : public Topic {
 public:
  explicit Rings(World& theWorld) : Topic(theWorld) {
    on(MessageType::TASK_ACCEPT, &Rings::accept);
    on(MessageType::TASK_CANCEL, &Rings::cancel);
    on(MessageType::TASK_ZHENYAO_REFRESH, &Rings::exchange);
    on(MessageType::TASK_QUICK_FINISH, &Rings::finishQuickly);
  }

 private:
  static constexpr int RINGS = QuickFinishRequest::RINGS, TRIALS = 10, COPPER_FOR_AN_EXCHANGE = 1000;
  static constexpr int STONE = 101001, AWAKENING_STONE = 712001;

  struct Chain {
    int taskId = 0;  // task of the running ring, 0 = none
    void fields(auto& io) { io(taskId); }
  };
  struct Chains {
    Chain loop, guild, awakening;
    void fields(auto& io) { io(loop, guild, awakening); }
  };
  struct Rounds {
    int done = 0, exchanges = 0;
    void fields(auto& io) { io(done, exchanges); }
  };

  struct Kind {
    Chain Chains::* chain;
    int taskType, message, rings;
    int gift;        // item given for the last ring of a day
    int activityId;  // 0 = counts for no activity
    bool ofGuild() const { return taskType == TaskStaticInfo::league; }
  };
  static constexpr Kind LOOP{&Chains::loop, TaskStaticInfo::zhenyao,         MessageType::TASK_ZHENYAO_UPDATE,
                             RINGS,         TaskRingTemplateInfo::LOOP_GIFT, ActivityTemplateInfo::loopTask};
  static constexpr Kind GUILD{&Chains::guild, TaskStaticInfo::league,           MessageType::TASK_CLUB_UPDATE,
                              RINGS,          TaskRingTemplateInfo::GUILD_GIFT, ActivityTemplateInfo::guildTask};
  static constexpr Kind AWAKENING{&Chains::awakening, TaskStaticInfo::minor, MessageType::TASK_WAKE_UP_UPDATE, TRIALS, AWAKENING_STONE, 0};
  static constexpr const Kind* KINDS[] = {&LOOP, &GUILD, &AWAKENING};

  int& taskOf(const Player& player, const Kind& kind) { return (chains_[player.id].*kind.chain).taskId; }
  Rounds& roundsOf(const Player& player, const Kind& kind) { return rounds_[player.id][kind.taskType]; }

  static const Kind* kindOf(int64_t taskId) {
    auto* row = allTemplates::taskTemplateList->getTemplate(taskId);
    for (auto* kind : KINDS)
      if (row && row->taskType == kind->taskType) return kind;
    return nullptr;
  }

  // The kind of a running task. If this task is not running, tells the player so and returns nullptr.
  const Kind* runningKind(Player& player, int taskId) {
    auto* kind = kindOf(taskId);
    if (kind && taskOf(player, *kind) == taskId) return kind;
    world.refuse(player, "没有正在进行的循环任务或帮派任务");
    return nullptr;
  }

  bool mayWorkOn(Player& player, const Kind& kind) { return !kind.ofGuild() || world.topic<Guilds>().ofMember(player); }

  // Takes the tasks for the hero's level in turn. Returns nullptr if there are none, or if today's rings are done.
  const TaskTemplateInfo* nextTask(const Player& player, const Kind& kind) {
    std::vector<const TaskTemplateInfo*> tasks;
    for (auto& row : allTemplates::taskTemplateList->getTemplates())
      if (row.taskType == kind.taskType && row.minLv <= player.level && player.level <= row.maxLv) tasks.push_back(&row);
    auto [done, exchanges] = roundsOf(player, kind);
    return tasks.empty() || done >= kind.rings ? nullptr : tasks[static_cast<size_t>(done + exchanges) % tasks.size()];
  }

  static int firstLevel(const Kind& kind) {
    std::set<int> levels;
    for (auto& row : allTemplates::taskTemplateList->getTemplates())
      if (row.taskType == kind.taskType) levels.insert(row.minLv);
    return levels.empty() ? 0 : *levels.begin();
  }

  // Whichever task of a chain the client requests, the player gets the one that is due.
  void accept(Player& player, const TaskRequest& request) {
    auto* kind = kindOf(request.taskId);
    if (!kind) return world.quests.accept(player, request.taskId);
    if (taskOf(player, *kind) != 0) return world.refuse(player, "请先完成手上的这一环");
    if (roundsOf(player, *kind).done >= kind->rings) return world.refuse(player, "今天的任务已全部完成");
    if (!nextTask(player, *kind)) return world.refuse(player, filled("%s级后才能领取", firstLevel(*kind)));
    if (mayWorkOn(player, *kind)) goOn(player, *kind);
  }

  void cancel(Player& player, const TaskRequest& request) {
    if (auto* kind = runningKind(player, request.taskId)) takeBack(player, *kind);
  }

  void exchange(Player& player, const TaskRefreshRequest&) {
    if (!runningKind(player, taskOf(player, LOOP)) || !world.pay(player, {copper(COPPER_FOR_AN_EXCHANGE)})) return;
    takeBack(player, LOOP);
    ++roundsOf(player, LOOP).exchanges;
    goOn(player, LOOP);
  }

  void finishQuickly(Player& player, const QuickFinishRequest& request) {
    auto* kind = runningKind(player, request.taskId);
    if (!kind || !mayWorkOn(player, *kind)) return;
    if (kind == &AWAKENING) return world.refuse(player, "觉醒试炼需要亲自完成");
    if (player.hero.vipLevel() < QuickFinishRequest::VIP_LEVEL)
      return world.refuse(player, filled("达到VIP%s才能快速完成", int{QuickFinishRequest::VIP_LEVEL}));
    int rings = kind->rings - roundsOf(player, *kind).done;
    if (!world.pay(player, {gold(rings * QuickFinishRequest::GOLD_A_RING)})) return;
    takeBack(player, *kind);
    reward(player, *kind, rings);
    goOn(player, *kind);
  }

  void did(Player& player, const Deed& deed) override {
    auto* kind = deed.kind == Deed::questDone ? kindOf(deed.what) : nullptr;
    if (!kind) return;
    taskOf(player, *kind) = 0;
    reward(player, *kind, 1);
    if (mayWorkOn(player, *kind)) goOn(player, *kind);
  }

  void takeBack(Player& player, const Kind& kind) { world.quests.takeBack(player, std::exchange(taskOf(player, kind), 0)); }

  static const TaskRingTemplateInfo* rewardRow(const Kind& kind, int level) {
    if (&kind == &LOOP) return allTemplates::taskZhenyaoTemplateList->getTemplate(level / 10 * 10);
    if (&kind == &GUILD) return allTemplates::taskClubTemplateList->getTemplate(level / 10 * 10);
    return nullptr;  // the reward of a trial is in its task row, like that of any quest
  }

  void reward(Player& player, const Kind& kind, int rings) {
    if (auto* row = rewardRow(kind, player.level)) world.give(player, times(goodsOf(row->startRewardList), rings));
    if ((roundsOf(player, kind).done += rings) == kind.rings) world.give(player, {{kind.gift, 1}});
    if (kind.activityId) world.topic<Activities>().advance(player, kind.activityId, rings);
  }

  // Hands out the next ring. The client needs the message about the chain before the message about the task.
  void goOn(Player& player, const Kind& kind) {
    auto* next = nextTask(player, kind);
    taskOf(player, kind) = next ? next->taskId : 0;
    tell(player, kind, next != nullptr);
    if (next) world.quests.handOut(player, *next);
  }

  // Sends the state of a chain. The number of rings includes the one that is being offered.
  void tell(Player& player, const Kind& kind, bool offersRing) {
    int taskId = taskOf(player, kind), amount = roundsOf(player, kind).done + offersRing;
    if (&kind != &LOOP) player.send(kind.message, TaskRingRecord{taskId, amount, 0, offersRing});
    else player.send(kind.message, TaskZhenyaoUpdate{.taskId = taskId, .amount = amount, .finish = offersRing});
  }

  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override {
    if (goods.templateId != LOOP.gift && goods.templateId != GUILD.gift) return Use::notMine;
    world.give(player, times({{goods.templateId == LOOP.gift ? STONE : CategoryType::SKILL_BOOK, 5}, boundGold(20)}, count));
    return Use::used;
  }

  void loggedIn(Player& player) override {
    for (auto* kind : KINDS) tell(player, *kind, false);
  }

  // A ring that is still running becomes the first of the new day.
  void newDay(Player& player) override { loggedIn(player); }

  PerHero<Chains> chains_{world, "rings"};
  PerDay<std::map<int, Rounds>> rounds_{world, "rings"};  // by task type
};

template class Listed<Rings>;

}  // namespace sandbox
