/*
 * Stores task updates and leads the player through three daily chains of tasks. The constructor of
 * TaskChains installs one handler per chain; each turns its message into the common chain record
 * and hands it to update. That method saves the record in the model, then either asks whether to
 * go on with the next task or opens the view with the reward for the day. If the player agrees,
 * the triggers of the chain's current task are run.
 */
#include "core/events/tasks.h"
#include "core/game.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/tasks/task_template.h"
#include "net/messages.h"
#include "protocol/daily.h"
#include "protocol/tasks.h"
#include "ui/kit/windows/alert.h"

namespace {

constexpr int TASKS_PER_DAY = QuickFinishRequest::RINGS_PER_DAY, AWAKENING_TASK_COUNT = TaskRingRecord::AWAKENING_RINGS_PER_DAY;
constexpr int ANSWER_TIMEOUT_SECONDS = 5;

int playerLevel() { return selfInfo().level; }

// The daily chains of tasks. When a task of a chain is done, the player is offered the next one.
class TaskChains : public Owner {
 public:
  TaskChains();

 private:
  void update(TaskRefleshItemInfo& chain, TaskRefleshItemInfo now, const char* question, const TaskRingTemplateInfo* reward,
              TaskGift::Gift gift);
  void offerNext(const TaskRefleshItemInfo& chain, const char* question, const TaskRingTemplateInfo& reward, TaskGift::Gift gift);
};

TaskChains::TaskChains() {
  auto& server = serverSocket();
  server.on(MessageType::TASK_CLUB_UPDATE, [this](auto& now) {
    auto& chain = models::taskItemList->club;
    // This message carries no level, so the stored one is copied into the new record before update
    // overwrites it. The reward row is found by the player's level rounded down to tens: level 47
    // uses row 40, and levels below 10 use row 0.
    update(chain,
           {.taskId = now.taskId, .amount = now.amount, .level = chain.level, .awardTimes = now.awardTimes, .finish = now.isNextOffered},
           "TaskUpdateMessageHandler.text1", allTemplates::taskClubTemplateList->getTemplate(playerLevel() / 10 * 10), TaskGift::ofGuild);
  });
  server.on(MessageType::TASK_ZHENYAO_UPDATE, [this](auto& now) {
    // The chain's level goes in steps of 50 up to 200: player level 49 gives 0, 130 gives 100, and
    // 260 gives 250, which is cut to 200. The values are positional, so their order must match the
    // fields of the record.
    update(
        models::taskItemList->zhenyao,
        {now.taskId, now.amount, now.star, std::min(playerLevel() / 50 * 50, 200), now.hadRefleshTimes, now.awardTimes, now.isNextOffered},
        "TaskUpdateMessageHandler.text2", allTemplates::taskZhenyaoTemplateList->getTemplate(playerLevel() / 10 * 10), TaskGift::ofLoop);
  });
  server.on(MessageType::TASK_WAKE_UP_UPDATE, [this](auto& now) {
    auto& rewards = allTemplates::taskWakeUpTemplateList->getTemplates();
    // An empty table gives a null reward, which makes update skip the question. This chain passes
    // no gift, so it never opens the reward view.
    update(models::taskItemList->wakeUp,
           {.taskId = now.taskId, .amount = now.amount, .level = 1, .awardTimes = now.awardTimes, .finish = now.isNextOffered},
           "TaskUpdateMessageHandler.text3", rewards.empty() ? nullptr : &rewards.front(), TaskGift::none);
  });
}

void TaskChains::update(TaskRefleshItemInfo& chain, TaskRefleshItemInfo now, const char* question, const TaskRingTemplateInfo* reward,
                        TaskGift::Gift gift) {
  // Must be read before the record is replaced. A finish of -1 means that nothing was known about
  // the chain, and then a day that is already complete does not open the reward view.
  bool wasKnown = chain.finish != -1;
  chain = now;
  if (now.finish == 1) {
    // Passes the stored chain, not the parameter `now`, because the answer to the question arrives
    // after this method has returned and still reads the record.
    if (reward && globalData.isShowQuickTip) offerNext(chain, question, *reward, gift);
  } else if (gift != TaskGift::none && wasKnown && now.amount >= TASKS_PER_DAY) {
    modules().open(GlobalEventType::scene_showTaskAwardView, gift);
  }
  // Runs after the new record is stored, whichever branch was taken above.
  if (now.taskId == 0) models::taskItemList->taskDailyListUpdate();
}

void TaskChains::offerNext(const TaskRefleshItemInfo& chain, const char* question, const TaskRingTemplateInfo& reward,
                           TaskGift::Gift gift) {
  auto rewardCount = [&](int templateId) { return reward.getStartReward(templateId); };
  std::string_view colour = ColorType::TIPTITLE_COLOR_STR;
  int64_t exp = rewardCount(CategoryType::expItem), copper = rewardCount(CategoryType::copperItem);
  // Counts the current task too: an amount of 1 gives the full number for the day, and an amount
  // equal to that number gives 1.
  int tasksLeft = (gift == TaskGift::none ? AWAKENING_TASK_COUNT : TASKS_PER_DAY) + 1 - chain.amount;
  // The guild's text takes two more rewards than the others, so its arguments have an order of
  // their own.
  std::string text = gift == TaskGift::ofGuild ? texts(question, colour, exp, copper, rewardCount(CategoryType::leagueDevote), colour,
                                                       rewardCount(CategoryType::leagueMoney), colour, tasksLeft)
                                               : texts(question, colour, exp, copper, colour, tasksLeft);
  // The task is looked up when the player agrees, so an update that arrives while the question is
  // open decides which task is started. An unknown task or one without accept triggers does
  // nothing. The reward is used only for the text and is not captured.
  Alert::ask(*this, {.text = text, .timeoutSeconds = ANSWER_TIMEOUT_SECONDS, .onOk = [&chain] {
                       auto* task = allTemplates::taskTemplateList->getTemplate(chain.taskId);
                       if (task && !task->acceptTriggers.empty()) triggers().handlerList(task->acceptTriggers);
                     }});
}

}  // namespace

void registerTaskMessages(Game& game) {
  serverSocket().on(MessageType::TASK_UPDATE, [](auto& tasks) { models::taskItemList->apply(tasks); });
  // The chain messages get their handlers from the constructor of TaskChains, not from this
  // function.
  game.install<TaskChains>();
}
