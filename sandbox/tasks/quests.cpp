#include "sandbox/tasks/quests.h"

#include <ranges>

#include "core/texts.h"
#include "core/trigger_type.h"
#include "data/static/copies/copy_template.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "protocol/boxes.h"
#include "protocol/fight.h"
#include "protocol/forge.h"
#include "protocol/hero.h"
#include "sandbox/bag/bag.h"
#include "sandbox/character/growth.h"
#include "sandbox/companions/companions.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/fight.h"
#include "sandbox/forge/martial_soul.h"
#include "sandbox/team/teams.h"
#include "sandbox/veins/veins.h"
#include "sandbox/world.h"

namespace sandbox {

using namespace TaskStaticInfo;

// The lessons that follow a quest: the first step in the table newlyGuild, and the request that the lesson teaches.
static const std::map<int64_t, int> LESSONS{
    {101, MessageType::GOODS_STRENGTH}, {201, MessageType::RIDER_ADVANCE}, {601, MessageType::BOX_MOVE}};

static bool isUnderWay(const Quest& quest) {
  return std::ranges::any_of(quest.remaining, [](auto count) { return count > 0; });
}

// Whether the hero had done what a mission asks for before it began. False for a mission without goals, such as a talk.
static bool isDoneAlready(const Quest& quest) { return !quest.remaining.empty() && !isUnderWay(quest); }

static bool completeGoals(Quest& quest) {  // returns false if there was nothing left to do
  bool hadGoals = !quest.remaining.empty();
  quest.remaining.clear();
  return hadGoals;
}

Quests::Quests(World& theWorld) : Feature(theWorld) {
  on(MessageType::TASK_SUBMIT, [this](Player& player, auto& request) { submit(player, request.taskId); });
  on(MessageType::TASK_CLIENT, [this](Player& player, auto& request) {
    updateQuests(player, {C_CLIENT}, [&](int id, auto&, Quest& quest) { return id == request.taskId && completeGoals(quest); });
  });
}

static TaskUpdate::Task describe(int id, const Quest& quest, bool isAccepted) {
  if (quest.finishedAtSeconds) return {.taskId = id, .submitted = true, .finishDate = ServerTime{quest.finishedAtSeconds}};
  TaskUpdate::Task task{.taskId = id, .justAccepted = isAccepted, .missionIndex = quest.missionIndex};
  for (auto count : quest.remaining) task.needCounts += (task.needCounts.empty() ? "" : ",") + std::to_string(count);
  return task;
}

void Quests::sendQuest(Player& player, int questId, bool isAccepted) {
  auto task = describe(questId, player.hero.quests[questId], isAccepted);
  if (task.submitted && !knowsNextLesson(player, questId)) task.kind = TaskUpdate::Task::justHandedIn;
  player.send(MessageType::TASK_UPDATE, {{task}});
}

// Whether a lesson follows the quest that would only lead the player to do something once more.
bool Quests::knowsNextLesson(Player& player, int questId) {
  auto* row = allTemplates::taskTemplateList->getTemplate(questId);
  if (!row) return false;
  return std::ranges::any_of(row->submitTriggers, [&](auto& trigger) {
    auto* request = trigger.actionType == TriggerEventType::newGuide ? findIn(LESSONS, trigger.param(1)) : nullptr;
    return request && countDeeds(player, C_FILLCOUNT, *request) > 0;
  });
}

// Whether a mission asks for something that the hero may have done before.
static bool countsEarlierDeeds(const TaskMissionTemplateInfo& mission) {
  bool isRecorded = mission.condition == C_CLIENT || mission.condition == C_COPY || mission.condition == C_FILLCOUNT;
  return isRecorded && !mission.data.empty();
}

void Quests::onWorldOpened() {
  for (auto& row : allTemplates::taskTemplateList->getTemplates())
    for (auto& mission : row.taskMissions)
      if (countsEarlierDeeds(mission)) recordedGoals_.emplace(mission.condition, mission.data[0].id);
  for (auto [step, request] : LESSONS) recordedGoals_.emplace(C_FILLCOUNT, request);
}

void Quests::onLogin(Player& player) {
  completeSkippedQuests(player.hero);
  for (auto& [id, quest] : player.hero.quests) fitToTables(player, id, quest);
  TaskUpdate list;
  for (auto& [id, quest] : player.hero.quests) list.tasks.push_back(describe(id, quest, false));
  player.send(MessageType::TASK_UPDATE, list);
  endKnownLesson(player);
}

// If the connection was lost while the player handed in a quest, the client would now begin the lesson that follows it. A second message
// that the quest is finished keeps it from that.
void Quests::endKnownLesson(Player& player) {
  auto& quests = player.hero.quests;
  auto last = std::ranges::max_element(quests, {}, [](auto& entry) { return entry.second.finishedAtSeconds; });
  if (last != quests.end() && last->second.finishedAtSeconds && knowsNextLesson(player, last->first)) sendQuest(player, last->first);
}

void Quests::accept(Player& player, int questId) {
  auto* row = allTemplates::taskTemplateList->getTemplate(questId);
  auto& quests = player.hero.quests;
  auto isDone = [&](int64_t id) { return player.hero.hasDone(static_cast<int>(id)); };
  if (!row || row->taskMissions.empty())
    return world.reportInvalidRequest(player, "takes quest " + std::to_string(questId) + ", which does not exist");
  if (quests.contains(questId) && !(row->canRepeat && isDone(questId))) return world.refuseSilently(player);  // the player has tapped twice
  bool isForHero = row->isFor(player.hero.career) && player.level >= row->minLv && player.level <= row->maxLv;
  if (!isForHero || (!row->preTaskIds.empty() && std::ranges::none_of(row->preTaskIds, isDone)))
    return world.reportInvalidRequest(player, "takes quest " + std::to_string(questId) + ", which is not for it");
  if (endsWhereItBegan(player, *row)) handInAtOnce(player, *row);
  else start(player, *row);
}

// Whether the hero has done before what a quest of the story asks for, and would hand it in to the person who gives it. Not if more follows
// than the way to the next quest, because a scene or a new feature would cover the tip with this person's last words.
bool Quests::endsWhereItBegan(Player& player, const TaskTemplateInfo& row) {
  auto& mission = row.taskMissions[0];
  bool showsMore = row.submitTriggers.size() > 1;
  bool mayEndHere = row.taskType == chief && mission.finishNpc == row.acceptNpc && countsEarlierDeeds(mission) && !showsMore;
  return mayEndHere && isDoneAlready({.remaining = remainingGoals(player, mission)});
}

// Spares the player a second talk with the same person, whose last words come as a tip.
void Quests::handInAtOnce(Player& player, const TaskTemplateInfo& row) {
  auto& mission = row.taskMissions[0];
  auto* npc = allTemplates::npcTemplateList->getTemplate(mission.finishNpc);
  player.hero.quests[row.taskId] = {};
  submit(player, row.taskId);
  world.showTip(player, (npc ? npc->name + "：" : "") + "你早已做到了！" + descriptions(mission.finishContentId));
}

void Quests::start(Player& player, const TaskTemplateInfo& row) {
  auto& quest = player.hero.quests[row.taskId];
  quest = {};
  beginMission(player, quest, row, 0);
  // The client leads the player to the deed, with a lesson if there is one, only if it reads that the quest was accepted just now.
  sendQuest(player, row.taskId, !isDoneAlready(quest));
}

void Quests::remove(Player& player, int questId) {
  player.hero.quests.erase(questId);
  player.send(MessageType::TASK_UPDATE, {{{.taskId = questId, .submitted = true}}});
}

// How often the hero must have done something, judged by what the hero has reached. records_ knows nothing of what was done before quests
// asked for it, and a hero who has reached everything already could otherwise not go on with the story.
int Quests::countByProgress(const Hero& hero, int condition, int64_t goalId) {
  if (condition != C_FILLCOUNT) {
    auto* copy = allTemplates::copyTemplateList->getTemplate(goalId);
    int nextMissionId = copy ? world.feature<Copies>().nextMissionId(hero, copy->copyId) : 0;
    return nextMissionId ? copy->missionIdToIndex(nextMissionId) - 1 : 0;
  }
  if (goalId == MessageType::LINGMAI_UPDATE) return world.feature<Veins>().levelOf(hero);
  if (goalId == MessageType::WUHUN_UPDATE) return world.feature<MartialSoul>().levelOf(hero);
  for (auto kind : CompanionKind::ALL)
    if (goalId == companionMessages(kind).advance) return world.feature<Companions>().read(hero, kind).stage - 1;
  // Bosses leave boxes on the way to the lesson about them, and it points at the first one.
  if (goalId == MessageType::BOX_MOVE) return hero.items.contains(Bag::FIRST_BOX_SLOT) ? 0 : 1;
  int raisedLevels = 0;
  for (auto [id, level] : hero.skills) raisedLevels += level - 1;  // the first level is learned without the player
  return goalId == MessageType::SKILL_LEARN ? raisedLevels : 0;
}

int Quests::countDeeds(Player& player, int condition, int64_t goalId) {
  return std::max(records_[player.id].counts[condition][goalId], countByProgress(player.hero, condition, goalId));
}

// The mission that the quest has reached; nullptr if the quest is finished or the tables no longer have the mission.
static const TaskMissionTemplateInfo* currentMission(int questId, const Quest& quest) {
  auto* row = quest.finishedAtSeconds ? nullptr : allTemplates::taskTemplateList->getTemplate(questId);
  return row ? findNth(row->taskMissions, quest.missionIndex + 1) : nullptr;
}

// What would be left to do for each goal if the hero began the mission now.
std::vector<int64_t> Quests::remainingGoals(Player& player, const TaskMissionTemplateInfo& mission) {
  std::vector<int64_t> remaining;
  for (auto& goal : mission.data) {
    int ownedCount = mission.condition == C_COLLECTITEM ? world.bag.count(player.hero, static_cast<int>(goal.id)) : 0;
    remaining.push_back(std::max<int64_t>(0, goal.count - ownedCount));
  }
  // What the hero has done before the quest counts, because some things can be done only a few times a day.
  // Earlier training counts only if no skill can be raised now.
  auto counts = [&](int64_t goalId) { return goalId != MessageType::SKILL_LEARN || !world.growth.canRaiseSkill(player); };
  if (countsEarlierDeeds(mission) && counts(mission.data[0].id))
    remaining[0] = std::max<int64_t>(0, remaining[0] - countDeeds(player, mission.condition, mission.data[0].id));
  if (mission.condition == C_DIALOG) remaining.clear();
  if (mission.condition == C_CLIENT && remaining.empty()) remaining = {1};
  if (mission.condition == C_USERLEVEL) std::erase_if(remaining, [&](auto level) { return player.level >= level; });
  return remaining;
}

void Quests::beginMission(Player& player, Quest& quest, const TaskTemplateInfo& row, int missionIndex) {
  auto& mission = row.taskMissions[missionIndex];
  quest.missionIndex = missionIndex;
  quest.remaining = remainingGoals(player, mission);
  if (isDoneAlready(quest)) world.showTip(player, "这件事你早已做到，随时可以交付");
}

// Since the hero was saved, the quest may have lost missions or goals, or ask for less, and deeds may count that did not count then.
void Quests::fitToTables(Player& player, int questId, Quest& quest) {
  auto* row = quest.finishedAtSeconds ? nullptr : allTemplates::taskTemplateList->getTemplate(questId);
  if (!row || row->taskMissions.empty()) return;
  int lastIndex = static_cast<int>(row->taskMissions.size()) - 1;
  if (quest.missionIndex > lastIndex) quest = {.missionIndex = lastIndex};  // the hero has already done it, and only has to hand it in
  auto remaining = remainingGoals(player, row->taskMissions[quest.missionIndex]);
  quest.remaining.resize(std::min(quest.remaining.size(), remaining.size()));
  for (size_t i = 0; i < quest.remaining.size(); ++i) quest.remaining[i] = std::min(quest.remaining[i], remaining[i]);
}

template <class Change>
void Quests::updateQuests(Player& player, std::initializer_list<int> conditions, Change change) {
  for (auto& [id, quest] : player.hero.quests) {
    auto* mission = currentMission(id, quest);
    if (!mission || !contains(conditions, mission->condition)) continue;
    if (change(id, *mission, quest)) sendQuest(player, id);
  }
}

// Kills by others count only if the levels differ by at most ten. Otherwise a much stronger player could do the quests of a weaker one.
static bool sharesKillsWith(const Player& player, const Player& mate) {
  constexpr int MAX_LEVEL_DIFFERENCE = 10;
  return mate.isOnMap && mate.zone == player.zone && std::abs(mate.level - player.level) <= MAX_LEVEL_DIFFERENCE;
}

void Quests::onDeed(Player& player, const Deed& deed) {
  if (deed.kind == Deed::copyEntered) {
    // Completes the quest that leads into the dungeon, even without TASK_CLIENT from the client.
    updateQuests(player, {C_CLIENT}, [&](int, auto& mission, Quest& quest) {
      bool isDestination = !mission.data.empty() && mission.data[0].id == deed.objectId;
      return isDestination && completeGoals(quest);
    });
    recordDeed(player, C_CLIENT, deed.objectId);
  }
  if (deed.kind == Deed::copyWon) recordDeed(player, C_COPY, deed.objectId);
  if (deed.kind > 0 && deed.count > 0) recordDeed(player, C_FILLCOUNT, deed.kind);
  if (deed.kind != Deed::monsterKilled && deed.kind != Deed::monsterKilledByMate && deed.kind != Deed::gathered) return;
  countTowardsQuests(player, {C_KILLMONSTER, C_KILLCOLLECT, C_COLLECT}, deed.objectId);
}

// A kill also counts for the killer's team on the whole map, because auto-fight leads its members to different packs, and for everybody
// else who has hit the monster.
void Quests::onMonsterKilled(Monster& monster, Player& killer) {
  int monsterId = monster.row->monsterId;
  bool countsForWholeMap = allTemplates::worldBossTemplateList->getTemplate(monsterId);  // see world_bosses.cpp
  if (!killer.session || countsForWholeMap) return;
  auto* team = world.feature<Teams>().findTeam(killer.id);
  for (auto* mate : world.onlinePlayers()) {
    bool hasHelped = monster.attackerIds.contains(mate->id) || (team && contains(team->members, mate->id));
    if (mate != &killer && hasHelped && sharesKillsWith(killer, *mate)) world.reportDeed(*mate, {Deed::monsterKilledByMate, 1, monsterId});
  }
}

void Quests::recordDeed(Player& player, int condition, int64_t goalId) {
  if (!recordedGoals_.contains({condition, goalId})) return;
  ++records_[player.id].counts[condition][goalId];
  countTowardsQuests(player, {condition}, goalId);
}

void Quests::countTowardsQuests(Player& player, std::initializer_list<int> conditions, int64_t goalId) {
  updateQuests(player, conditions, [&](int, auto& mission, Quest& quest) {
    bool hasChanged = false;
    for (size_t i = 0; i < quest.remaining.size() && i < mission.data.size(); ++i) {
      if (mission.data[i].id != goalId || quest.remaining[i] <= 0) continue;
      --quest.remaining[i];
      hasChanged = true;
    }
    // Ends the fight only after the last kill that the quest needs. The client mounts the hero whenever a fight ends, and would otherwise
    // do so after every kill.
    if (hasChanged && !isUnderWay(quest)) world.fight.endFightUnlessHunted(player);
    return hasChanged;
  });
}

void Quests::countItems(Player& player) {
  updateQuests(player, {C_COLLECTITEM}, [&](int, auto& mission, Quest& quest) {
    auto previousCounts = quest.remaining;
    quest.remaining = remainingGoals(player, mission);
    return quest.remaining != previousCounts;
  });
}

void Quests::onLevelUp(Player& player, int) {
  updateQuests(player, {C_USERLEVEL}, [&](int, auto&, Quest& quest) {
    return std::erase_if(quest.remaining, [&](auto level) { return player.level >= level; }) > 0;
  });
}

void Quests::submit(Player& player, int questId) {
  auto* row = allTemplates::taskTemplateList->getTemplate(questId);
  auto* quest = findIn(player.hero.quests, questId);
  if (!row || row->taskMissions.empty() || !quest)
    return world.reportInvalidRequest(player, "hands in quest " + std::to_string(questId) + ", which it does not have");
  if (quest->finishedAtSeconds) return world.refuseSilently(player);  // the player has tapped twice
  if (isUnderWay(*quest)) return world.reportInvalidRequest(player, "hands in quest " + std::to_string(questId) + " too early");
  int index = quest->missionIndex;
  if (index + 1 < std::ssize(row->taskMissions)) beginMission(player, *quest, *row, index + 1);
  else quest->finishedAtSeconds = world.nowSeconds();
  int previousLevel = player.level;
  // The reward comes before sendQuest(), because the next quest may need the level that it brings.
  reward(player, *row, row->taskMissions[index]);
  if (quest->finishedAtSeconds && player.level > previousLevel) sendQuestAfterPause(player, questId);
  else sendQuest(player, questId);
  if (!quest->finishedAtSeconds) return;
  if (knowsNextLesson(player, questId)) world.showTip(player, "这一手你早已学会，点左边的任务栏继续");
  world.reportDeed(player, {Deed::questDone, 1, questId});
}

// When the client hears that a quest is finished, it leads the player to the next one, whose dialogue would cover the glow of a new level.
// The pause is a little shorter than the glow, because after a second the client lists the quests anew, and would point at the finished
// one.
void Quests::sendQuestAfterPause(Player& player, int questId) {
  constexpr int64_t PAUSE_MS = 950;
  player.send(MessageType::TASK_UPDATE, {});  // any update closes the dialogue in which the quest was handed in
  world.runAfter(PAUSE_MS, [=, this, id = player.id, session = player.session] {
    auto* sender = world.player(id);
    if (sender && sender->session == session) sendQuest(*sender, questId);
  });
}

static const TaskTemplateInfo* nextInStory(const TaskTemplateInfo& row) {
  if (row.taskType != chief || row.nextTaskIds.empty()) return nullptr;
  return allTemplates::taskTemplateList->getTemplate(row.nextTaskIds.front());
}

// The story may have got new quests since the hero was saved. Those that lie behind the hero count as done, but not the end of the story,
// after which only a quest follows that can be repeated.
void Quests::completeSkippedQuests(Hero& hero) const {
  for (auto& row : allTemplates::taskTemplateList->getTemplates() | std::views::reverse) {
    auto* next = nextInStory(row);
    bool isSkipped = next && !next->canRepeat && hero.quests.contains(next->taskId) && !hero.quests.contains(row.taskId);
    if (isSkipped) hero.quests[row.taskId].finishedAtSeconds = world.nowSeconds();
  }
}

bool Quests::isHunting(const Player& player, int monsterId) const {
  return std::ranges::any_of(player.hero.quests, [&](auto& entry) {
    auto& [id, quest] = entry;
    auto* mission = currentMission(id, quest);
    if (!mission || mission->condition != C_KILLMONSTER || mission->data.empty()) return false;
    return isUnderWay(quest) && mission->data[0].id == monsterId;
  });
}

int Quests::nextStoryLevel(const Hero& hero) const {
  int level = 0;
  for (auto& [id, quest] : hero.quests) {
    auto* row = quest.finishedAtSeconds ? allTemplates::taskTemplateList->getTemplate(id) : nullptr;
    auto* next = row ? nextInStory(*row) : nullptr;
    if (next && !hero.quests.contains(next->taskId)) level = std::max(level, next->minLv);
  }
  return level;
}

// The story never makes the player wait for a level: a quest gives all the experience that the next one needs. A hero who is far ahead of
// the story through other activities gets at most a tenth of a level. With the full experience, a few quests in a row would lift the hero
// to the next level before the player has seen what the current one offers.
static int64_t storyExperience(const Player& player, const TaskTemplateInfo& row, int64_t award) {
  constexpr int MAX_LEVELS_AHEAD = 3;
  auto* next = nextInStory(row);
  if (!next) return award;
  auto& levels = *allTemplates::experienceTemplateList;
  int64_t step = levels.expToNextLevel(player.level);
  if (player.level >= next->minLv + MAX_LEVELS_AHEAD && step > 0) return std::min(award, step / 10);
  return std::max(award, levels.totalExpAt(next->minLv) - player.hero.exp);
}

void Quests::reward(Player& player, const TaskTemplateInfo& row, const TaskMissionTemplateInfo& mission) {
  Goods goods{copper(mission.awardCopper)};
  for (auto& award : mission.awardList)
    if (isForCareer(award.career, player.hero.career)) goods.push_back({award.templateId, award.count, award.isBind});
  world.give(player, goods);
  int64_t exp = player.hero.quests[row.taskId].finishedAtSeconds ? storyExperience(player, row, mission.awardExp) : mission.awardExp;
  if (exp < mission.awardExp) world.showTip(player, "等级已领先剧情，任务经验减为" + std::to_string(exp));
  world.growth.addExperience(player, exp);
}

}  // namespace sandbox
