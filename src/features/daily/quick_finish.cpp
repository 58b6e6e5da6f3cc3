/*
 * Sells the remaining rings of a daily task chain for gold. askToFinishQuickly looks for the open
 * task of the chain, checks the VIP level and asks a question that names the price and the
 * rewards. When the player agrees, the purse is checked and the request goes out with the id of
 * that task. If no task of the chain is open, a tip names the NPC who gives one.
 */
#include "features/daily/quick_finish.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/activities/activity_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/npc_template.h"
#include "engine/base/find.h"
#include "protocol/daily.h"
#include "ui/kit/windows/alert.h"

namespace {

// Returns 0 if no task of this type is open. If several match, the last one found wins, so a task
// in cantSubmit takes precedence over one in canSubmit.
int openTaskId(TaskStaticInfo::Kind taskType) {
  auto tasks = models::taskItemList->getTaskNotSubmit();
  int taskId = 0;
  for (auto* list : {&tasks.canSubmit, &tasks.cantSubmit})
    for (auto& task : *list)
      if (auto* row = task->getTemplate(); row && row->taskType == taskType) taskId = row->taskId;
  return taskId;
}

// An activity without an entry in infoList counts as not started, which leaves the full
// RINGS_PER_DAY.
int64_t ringsLeft(int activityId) {
  auto* timesLeft = findIn(models::activityInfo->infoList, activityId);
  return timesLeft ? *timesLeft : QuickFinishRequest::RINGS_PER_DAY;
}

std::string rewardText(int64_t amount) { return amountText(amount, ALL_DECIMALS, Shorten::aboveTenThousand); }

std::string quickFinishQuestion(bool ofGuild, int64_t rings) {
  // Integer division rounds the level down to a multiple of ten, the key of both ring tables:
  // level 47 gives 40 and level 9 gives 0.
  int bracket = selfInfo().level / 10 * 10;
  auto* ring =
      ofGuild ? allTemplates::taskClubTemplateList->getTemplate(bracket) : allTemplates::taskZhenyaoTemplateList->getTemplate(bracket);
  // If the bracket has no row, the rewards are 0 and the question can still be built.
  auto total = [=](int templateId) { return ring ? ring->getStartReward(templateId) * rings : 0; };
  int64_t price = rings * QuickFinishRequest::GOLD_PER_RING;
  std::string exp = rewardText(total(CategoryType::expItem)), copper = rewardText(total(CategoryType::copperItem));
  // The guild text takes two more values, leagueDevote in third place and leagueMoney at the end,
  // so the two texts can't share one argument list.
  if (!ofGuild) return texts("ActivityItem.text2", rings, price, exp, copper);
  return texts("ActivityItem.text3", rings, price, total(CategoryType::leagueDevote), exp, copper, total(CategoryType::leagueMoney));
}

// Goes from the first task template of this type to its NPC and on to the map of that NPC. If one
// link is missing, the general text is used.
std::string noOpenTaskText(TaskStaticInfo::Kind taskType) {
  auto* task = findBy(allTemplates::taskTemplateList->getTemplates(), taskType, &TaskTemplateInfo::taskType);
  auto* giver = task ? allTemplates::npcTemplateList->getTemplate(task->acceptNpc) : nullptr;
  auto* map = giver ? allTemplates::mapTemplateList->getTemplate(giver->mapId) : nullptr;
  return map ? texts("ActivityItem.giver", map->name, giver->name) : texts("ActivityItem.text1");
}

}  // namespace

// Test an id with this before askToFinishQuickly, which takes any id other than guildTask for the
// loop chain.
bool canBeFinishedQuickly(int activityId) {
  return activityId == ActivityTemplateInfo::loopTask || activityId == ActivityTemplateInfo::guildTask;
}

void askToFinishQuickly(Owner& asker, int activityId) {
  bool ofGuild = activityId == ActivityTemplateInfo::guildTask;
  auto taskType = ofGuild ? TaskStaticInfo::league : TaskStaticInfo::zhenyao;
  int taskId = openTaskId(taskType);
  if (taskId == 0) return notice().showTip(noOpenTaskText(taskType));
  if (selfInfo().vipLevel < QuickFinishRequest::MIN_VIP_LEVEL) return notice().showTip(texts("ActivityItem.text7"));
  // Captures by value because it runs after this function has returned. The rings are counted
  // again at that time, so the purse check uses the count at the moment of confirming.
  auto finish = [=] {
    if (purse::check({PayType::GOLD, ringsLeft(activityId) * QuickFinishRequest::GOLD_PER_RING}))
      CommonMessageAdder::sendZhenYaoQuickFinsih(taskId);
  };
  Alert::ask(asker, {.text = quickFinishQuestion(ofGuild, ringsLeft(activityId)), .onOk = finish});
}
