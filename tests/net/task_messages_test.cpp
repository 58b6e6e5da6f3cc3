/*
 * Delivers task-chain records as server messages and checks what they cause: the amount in the
 * model, the offer on the screen, the automatic acceptance and the award event. The constructor
 * defines the one task, id 9, that the records refer to, and the guild chain's rewards. It also
 * hooks into the event bus and the walk trigger, so `gift` and `acceptCount` show the results from
 * outside. The order of messages within a test matters, because the first one is only compared
 * against.
 */
#include "core/events/tasks.h"
#include "core/global_data.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/tasks/task_template.h"
#include "net/install.h"
#include "protocol/tasks.h"
#include "tests/support/models.h"
#include "tests/support/screen_test.h"

class TaskChainsTest : public ScreenTest, public Owner {
 protected:
  int gift = 0, acceptCount = 0;

  TaskChainsTest() : ScreenTest({installNet}) {
    selfInfo().level = 59;
    fill(*allTemplates::taskClubTemplateList,
         std::vector<TaskRingTemplateInfo>{
             {50, {}, {{CategoryType::expItem, 5000}, {CategoryType::copperItem, 2000}, {CategoryType::leagueDevote, 10}}}});
    TaskTemplateInfo task;
    task.taskId = 9;
    // Accepting the task runs this trigger, so the handler below counts acceptances.
    task.acceptTriggers = {{.type = TriggerEventType::walk}};
    fill(*allTemplates::taskTemplateList, {task});
    triggers().setHandler(TriggerEventType::walk, [this](auto&) { ++acceptCount; });
    bus().addEventListener(GlobalEventType::scene_showTaskAwardView, &TaskChainsTest::onAward, this);
  }
  void onAward(int kind) { gift = kind; }
  static void sendGuildRound(int amount, bool isNextOffered) {
    serverSocket().deliver(MessageType::TASK_CLUB_UPDATE, ByteWriter().record(TaskRingRecord{9, amount, 0, isNextOffered}).take());
  }
  bool isTaskOffered() { return has("titleLabel_Copy0"); }
};

TEST_F(TaskChainsTest, OfferTheNextTaskAndAGiftForTheLast) {
  sendGuildRound(20, false);
  EXPECT_EQ(gift, 0);  // no gift, because the first message after a login only repeats earlier progress
  sendGuildRound(17, true);
  EXPECT_TRUE(isTaskOffered());
  app().runFrames(5 * 60 + 10);  // after 5 s without an answer, the task is accepted
  EXPECT_FALSE(isTaskOffered());
  EXPECT_EQ(acceptCount, 1);
  // The same record as at the start, which now brings a gift because it is no longer the first.
  sendGuildRound(20, false);
  EXPECT_EQ(gift, 2);

  globalData.isShowQuickTip = false;  // as during a fight
  sendGuildRound(4, true);
  EXPECT_FALSE(isTaskOffered());
  EXPECT_EQ(models::taskItemList->club.amount, 4);
}

TEST_F(TaskChainsTest, TheAwakeningOffersItsNextTaskButNoGift) {
  fill(*allTemplates::taskWakeUpTemplateList, std::vector<TaskRingTemplateInfo>{{60, {}, {{CategoryType::expItem, 2000}}}});
  // The 19 comes first, so the missing gift at 20 is not due to the rule for first messages.
  for (TaskRingRecord chain : {TaskRingRecord{9, 19, 0, true}, {9, 20, 0, false}})
    serverSocket().deliver(MessageType::TASK_WAKE_UP_UPDATE, ByteWriter().record(chain).take());
  EXPECT_TRUE(isTaskOffered());
  EXPECT_EQ(models::taskItemList->wakeUp.amount, 20);
  EXPECT_EQ(gift, 0);
}
