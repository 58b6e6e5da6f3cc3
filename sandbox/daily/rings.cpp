// The three daily chains of tasks: LOOP for everybody, GUILD for guild members, and AWAKENING, whose tasks bring a stone that heroes need
// to awaken. Each chain has a number of tasks ("rings") a day. The client requests the first; completing one starts the next.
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

class Rings : public Feature {
 public:
  explicit Rings(World& theWorld) : Feature(theWorld) {
    on(MessageType::TASK_ACCEPT, &Rings::accept);
    on(MessageType::TASK_CANCEL, &Rings::cancel);
    on(MessageType::TASK_ZHENYAO_REFRESH, &Rings::exchangeTask);
    on(MessageType::TASK_QUICK_FINISH, &Rings::finishQuickly);
  }

 private:
  static constexpr int RINGS_PER_DAY = QuickFinishRequest::RINGS_PER_DAY, COPPER_PER_EXCHANGE = 1000;

  struct Chain {
    int taskId = 0;  // task of the running ring, 0 = none
    void fields(auto& io) { io(taskId); }
  };
  struct Chains {
    Chain loop, guild, awakening;
    void fields(auto& io) { io(loop, guild, awakening); }
  };
  struct DayProgress {
    int finishedRings = 0, exchanges = 0;
    void fields(auto& io) { io(finishedRings, exchanges); }
  };

  struct ChainKind {
    Chain Chains::* chain;
    TaskStaticInfo::Kind taskType;
    ServerMessage<TaskRingRecord> message;  // describes the chain, except for LOOP, whose message has a record of its own
    int ringsPerDay;
    int giftId;      // item given for the last ring of a day
    int activityId;  // 0 = counts for no activity
    bool isForGuild() const { return taskType == TaskStaticInfo::league; }
  };
  static constexpr ChainKind LOOP{.chain = &Chains::loop,
                                  .taskType = TaskStaticInfo::zhenyao,
                                  .message = {},
                                  .ringsPerDay = RINGS_PER_DAY,
                                  .giftId = TaskRingTemplateInfo::LOOP_GIFT,
                                  .activityId = ActivityTemplateInfo::loopTask};
  static constexpr ChainKind GUILD{.chain = &Chains::guild,
                                   .taskType = TaskStaticInfo::league,
                                   .message = MessageType::TASK_CLUB_UPDATE,
                                   .ringsPerDay = RINGS_PER_DAY,
                                   .giftId = TaskRingTemplateInfo::GUILD_GIFT,
                                   .activityId = ActivityTemplateInfo::guildTask};
  static constexpr ChainKind AWAKENING{.chain = &Chains::awakening,
                                       .taskType = TaskStaticInfo::minor,
                                       .message = MessageType::TASK_WAKE_UP_UPDATE,
                                       .ringsPerDay = TaskRingRecord::AWAKENING_RINGS_PER_DAY,
                                       .giftId = AWAKENING_STONE_ID,
                                       .activityId = 0};
  static constexpr const ChainKind* KINDS[] = {&LOOP, &GUILD, &AWAKENING};

  int& taskOf(const Player& player, const ChainKind& kind) { return (chains_[player.id].*kind.chain).taskId; }
  DayProgress& progressOf(const Player& player, const ChainKind& kind) { return progressToday_[player.id][kind.taskType]; }

  static const ChainKind* kindOf(int64_t taskId) {
    auto* row = allTemplates::taskTemplateList->getTemplate(taskId);
    for (auto* kind : KINDS)
      if (row && row->taskType == kind->taskType) return kind;
    return nullptr;
  }

  // The kind of a running task. If this task is not running, tells the player so and returns nullptr.
  const ChainKind* requireRunningKind(Player& player, int taskId) {
    auto* kind = kindOf(taskId);
    if (kind && taskOf(player, *kind) == taskId) return kind;
    world.refuse(player, "没有正在进行的循环任务或帮派任务");
    return nullptr;
  }

  bool checkMembership(Player& player, const ChainKind& kind) { return !kind.isForGuild() || world.feature<Guilds>().requireGuild(player); }

  // Takes the tasks for the hero's level in turn. Returns nullptr if there are none, or if today's rings are done.
  const TaskTemplateInfo* nextTask(const Player& player, const ChainKind& kind) {
    std::vector<const TaskTemplateInfo*> tasks;
    for (auto& row : allTemplates::taskTemplateList->getTemplates())
      if (row.taskType == kind.taskType && row.minLv <= player.level && player.level <= row.maxLv) tasks.push_back(&row);
    auto [finishedRings, exchanges] = progressOf(player, kind);
    if (tasks.empty() || finishedRings >= kind.ringsPerDay) return nullptr;
    return tasks[(finishedRings + exchanges) % tasks.size()];
  }

  static int minLevel(const ChainKind& kind) {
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
    if (progressOf(player, *kind).finishedRings >= kind->ringsPerDay) return world.refuse(player, "今天的任务已全部完成");
    if (!nextTask(player, *kind)) return world.refuse(player, formatText("%s级后才能领取", minLevel(*kind)));
    if (checkMembership(player, *kind)) startNextRing(player, *kind);
  }

  void cancel(Player& player, const TaskRequest& request) {
    if (auto* kind = requireRunningKind(player, request.taskId)) withdrawTask(player, *kind);
  }

  void exchangeTask(Player& player, const TaskRefreshRequest&) {
    if (!requireRunningKind(player, taskOf(player, LOOP)) || !world.pay(player, {copper(COPPER_PER_EXCHANGE)})) return;
    withdrawTask(player, LOOP);
    ++progressOf(player, LOOP).exchanges;
    startNextRing(player, LOOP);
  }

  void finishQuickly(Player& player, const QuickFinishRequest& request) {
    auto* kind = requireRunningKind(player, request.taskId);
    if (!kind || !checkMembership(player, *kind)) return;
    if (kind == &AWAKENING) return world.refuse(player, "觉醒试炼需要亲自完成");
    if (player.hero.vipLevel() < QuickFinishRequest::MIN_VIP_LEVEL)
      return world.refuse(player, formatText("达到VIP%s才能快速完成", int{QuickFinishRequest::MIN_VIP_LEVEL}));
    int ringCount = kind->ringsPerDay - progressOf(player, *kind).finishedRings;
    if (!world.pay(player, {gold(ringCount * QuickFinishRequest::GOLD_PER_RING)})) return;
    withdrawTask(player, *kind);
    reward(player, *kind, ringCount);
    startNextRing(player, *kind);
  }

  void onDeed(Player& player, const Deed& deed) override {
    auto* kind = deed.kind == Deed::questDone ? kindOf(deed.objectId) : nullptr;
    if (!kind) return;
    taskOf(player, *kind) = 0;
    reward(player, *kind, 1);
    if (checkMembership(player, *kind)) startNextRing(player, *kind);
  }

  void withdrawTask(Player& player, const ChainKind& kind) {
    int taskId = taskOf(player, kind);
    taskOf(player, kind) = 0;
    world.quests.remove(player, taskId);
  }

  static const TaskRingTemplateInfo* rewardRow(const ChainKind& kind, int level) {
    if (&kind == &LOOP) return allTemplates::taskZhenyaoTemplateList->getTemplate(level / 10 * 10);
    if (&kind == &GUILD) return allTemplates::taskClubTemplateList->getTemplate(level / 10 * 10);
    return nullptr;  // the reward of an awakening task is in its task row, like that of any quest
  }

  void reward(Player& player, const ChainKind& kind, int ringCount) {
    if (auto* row = rewardRow(kind, player.level)) world.give(player, times(goodsOf(row->startRewardList), ringCount));
    int& finishedRings = progressOf(player, kind).finishedRings;
    finishedRings += ringCount;
    if (finishedRings == kind.ringsPerDay) world.give(player, {{kind.giftId, 1}});
    if (kind.activityId) world.feature<Activities>().countActivity(player, kind.activityId, ringCount);
  }

  // Hands out the next ring. The client needs the message about the chain before the message about the task.
  void startNextRing(Player& player, const ChainKind& kind) {
    auto* next = nextTask(player, kind);
    taskOf(player, kind) = next ? next->taskId : 0;
    sendState(player, kind, next != nullptr);
    if (next) world.quests.start(player, *next);
  }

  // Sends the state of a chain. The number of rings includes the one that is being offered.
  void sendState(Player& player, const ChainKind& kind, bool offersRing) {
    int taskId = taskOf(player, kind);
    int amount = progressOf(player, kind).finishedRings + offersRing;
    if (&kind != &LOOP) player.send(kind.message, {taskId, amount, 0, offersRing});
    else player.send(MessageType::TASK_ZHENYAO_UPDATE, {.taskId = taskId, .amount = amount, .isNextOffered = offersRing});
  }

  UseResult useItem(Player& player, const GoodsTemplateInfo& goods, int count) override {
    if (goods.templateId != LOOP.giftId && goods.templateId != GUILD.giftId) return UseResult::notMine;
    world.give(player, times({{goods.templateId == LOOP.giftId ? STRENGTH_STONE_ID : CategoryType::SKILL_BOOK, 5}, boundGold(20)}, count));
    return UseResult::used;
  }

  void sendStates(Player& player) {
    for (auto* kind : KINDS) sendState(player, *kind, false);
  }
  void onLogin(Player& player) override {
    for (auto* kind : KINDS) {
      int& taskId = taskOf(player, *kind);
      if (kindOf(taskId) != kind) taskId = 0;  // the tables no longer have the task, and the player could never finish it
    }
    sendStates(player);
  }
  void onNewDay(Player& player) override { sendStates(player); }  // a ring that is still running becomes the first of the new day

  PerHero<Chains> chains_{world, "rings"};
  PerDay<std::map<int, DayProgress>> progressToday_{world, "rings"};  // by task type
};

void Features::addRings(World& world) { world.feature<Rings>(); }

}  // namespace sandbox
