/*
 * Counts what a hero does today, turns finished activities into points and lets the points open
 * chests. Deeds are matched with a table and end in countActivity(), which other features also
 * call directly; openChest() then checks the points collected so far. Code that changes the
 * progress gets it from progressToday(), which first settles the record of an earlier day.
 * sendState() reports the result to the client.
 */
#include "sandbox/daily/activities.h"

#include "data/model/activities/activity_info.h"
#include "data/static/activities/activity_template.h"
#include "data/static/copies/copy_id.h"
#include "protocol/arena.h"
#include "protocol/fight.h"
#include "protocol/forge.h"
#include "protocol/hero.h"
#include "protocol/shop.h"
#include "protocol/welfare.h"

namespace sandbox {

namespace {

struct CountedDeed {
  int activityId, deed;
  int64_t copyId = 0;  // id of the dungeon; 0 = the dungeon does not matter
};

// An activity may have several rows: both deeds listed for 8 lower the same count.
constexpr CountedDeed COUNTED_DEEDS[] = {
    {1, MessageType::GOODS_STRENGTH},
    {2, MessageType::SKILL_LEARN},
    {4, Deed::copyEntered, CopyId::EXPEDITION},
    {5, Deed::copyEntered, CopyId::MATERIAL},
    {6, Deed::copyWon},
    {7, MessageType::MONTH_AWARD_SIGN},
    {8, Deed::monsterKilled},
    {8, Deed::monsterKilledByMate},
    {12, MessageType::GOODS_BUY},
    {15, Deed::copyEntered, CopyId::DATI},
    {16, MessageType::ARENA_FIGHT},
    {17, Deed::copyEntered, CopyId::YUANGU},
    {21, MessageType::LINGMAI_UPDATE},
    {22, Deed::copyEntered, CopyId::TANBAO},
    {23, Deed::copyEntered, CopyId::YICHUI},
    {28, MessageType::WELFARE_EXP_BUY},
};

// The daily chests. A chest's id is the number of activity points that opens it.
Awards chestsAt(int points) {
  // Entry i belongs to AWARD_POINTS[i], so both must keep the same order. A missing entry would
  // compile and give an empty chest.
  std::array<Goods, ActivityInfo::AWARD_POINTS.size()> contents = {{{copper(10000)},
                                                                    {copper(20000), {STRENGTH_STONE_ID, 5}},
                                                                    {copper(30000), boundGold(10)},
                                                                    {{STRENGTH_STONE_ID, 10}, boundGold(20)},
                                                                    {copper(50000), boundGold(50)}}};
  Awards chests;
  for (size_t i = 0; i < contents.size(); ++i) {
    int neededPoints = ActivityInfo::AWARD_POINTS[i];
    chests.push_back({neededPoints, points >= neededPoints, contents[i]});
  }
  return chests;
}

}  // namespace

Activities::Activities(World& theWorld) : Feature(theWorld) { on(MessageType::BRISK_AWARD_ACCEPT, &Activities::openChest); }

void Activities::onDeed(Player& player, const Deed& deed) {
  // The search goes on after a match, so one deed can count for several activities.
  for (auto& counted : COUNTED_DEEDS)
    if (counted.deed == deed.kind && (counted.copyId == 0 || counted.copyId == deed.objectId)) countActivity(player, counted.activityId);
}

void Activities::countActivity(Player& player, int activityId, int times) {
  auto* row = allTemplates::activityTemplateList->getTemplate(activityId);
  // What a hero does below the required level is not made up for later.
  if (!row || player.hero.level < row->level) return;
  auto& progress = progressToday(player);
  // The count from the table is stored only at the first deed of the day; later calls get what is
  // left of it.
  int& timesLeft = progress.timesLeft.try_emplace(activityId, row->count).first->second;
  // Without this return, further deeds would add the points of a finished activity again.
  if (timesLeft == 0) return;
  // With 2 left and `times` 10, this gives 0 instead of -8, so the next line still sees the
  // activity as finished.
  timesLeft = std::max(0, timesLeft - times);
  if (timesLeft == 0) progress.points += row->activity;
  sendState(player);
}

void Activities::openChest(Player& player, const BriskAwardRequest& request) {
  auto& progress = progressToday(player);
  if (claimOnce(world, player, progress.claimedChests, request.points, chestsAt(progress.points))) sendState(player);
}

void Activities::onNewDay(Player& player) {
  // Called for its side effect, the mail with yesterday's unclaimed chests.
  progressToday(player);
  sendState(player);
}

Activities::Progress& Activities::progressToday(Player& player) {
  // The chests are judged by the points of that earlier day. As every change of progress comes
  // through here, the mail does not depend on onNewDay() being the first call.
  if (auto previous = progress_.takePrevious(player.id))
    mailUnclaimedAwards(world, player.id, previous->claimedChests, chestsAt(previous->points), "活跃宝箱");
  return progress_[player.id];
}

void Activities::sendState(Player& player) {
  auto& progress = progress_.read(player.id);
  BriskInfo info;
  // Sends all activities, because the client keeps yesterday's count for those that are missing.
  for (auto& row : allTemplates::activityTemplateList->getTemplates()) {
    // No entry means that the activity was not begun today, so its full count is left.
    auto* timesLeft = findIn(progress.timesLeft, row.templateId);
    info.activities.push_back({row.templateId, timesLeft ? *timesLeft : row.count});
  }
  player.send(MessageType::BRISK_INFO, info);
  player.send(MessageType::BRISK_AWARD_INFO, {progress.claimedChests, progress.points});
}

void Features::addActivities(World& world) { world.feature<Activities>(); }

}  // namespace sandbox
