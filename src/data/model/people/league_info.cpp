/*
 * Applies guild messages to the local model and then dispatches an event, so listeners read data
 * that is already stored. The message structs are base classes of the model, and an update
 * replaces just its own base part, leaving the rest untouched. Some requests of the player change
 * the model before the server has answered; later messages overwrite these guesses. Leaving the
 * guild resets the GuildFacts part, while the list of guilds to join survives until
 * clearAllData().
 */
#include "data/model/people/league_info.h"

#include "core/global_data.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_template.h"
#include "data/static/people/league_template.h"
#include "engine/base/divide.h"

Model<LeagueInfo> models::leagueInfo;

namespace {

// Sort key of the member list, in descending order.
auto standingInList(const GuildMember& member) {
  // With descending order, -job puts lower job numbers first, and job > 0 keeps job 0 behind them.
  // Example: jobs 0, 2 and 1 give (false, 0), (true, -2) and (true, -1), so the order is 1, 2, 0.
  // The user id settles ties.
  return std::tuple(member.state, member.job > 0, -member.job, member.fight, member.gongxian, member.userId);
}

// The new job is tested first, so a vice leader who becomes leader gets the leader's text. A null
// result means that the change is not announced.
const char* tipKeyOfJobChange(GuildJob::Job before, GuildJob::Job now) {
  if (now == GuildJob::leader) return "LeagueInfo.text1";
  if (now == GuildJob::viceLeader) return "LeagueInfo.text2";
  return before == GuildJob::viceLeader ? "LeagueInfo.text3" : nullptr;
}

}  // namespace

const GuildMember* LeagueInfo::getUser(int64_t userId) const { return findBy(leagueMembers, userId, &GuildMember::userId); }

bool LeagueInfo::hasApply(int64_t guildId) const { return contains(hasApplyList, guildId); }

const GuildBossState* LeagueInfo::bossState(int copyId) const { return findIn(bossMissionList, copyId); }

// The fight value of the dungeon's last mission serves as the total for all its bosses. Damage is
// limited to that total and the result is cut, not rounded: 999 of 1000 gives 99. Missing data or
// a total of 0 gives 0.
int64_t LeagueInfo::bossPercent(const CopyTemplateInfo& copy) const {
  auto* state = bossState(copy.copyId);
  auto* last = copy.findMission(GuildBoss::MISSIONS_PER_COPY);
  if (!state || !last || last->fight <= 0) return 0;
  return static_cast<int64_t>(static_cast<long double>(std::clamp<int64_t>(state->damage, 0, last->fight)) * 100 / last->fight);
}

int LeagueInfo::bossEntriesLeft() const {
  if (id <= 0) return 0;
  for (auto* copy : allTemplates::copyTemplateList->getLeagueBossCopyList()) {
    int attemptsLeft = models::copyInfo->getCopyLeftCount(copy->copyId);
    // A dungeon without a known state counts as 0 percent, so it still qualifies. The first match
    // in template order decides; attempts at later dungeons are not added.
    if (attemptsLeft > 0 && copy->leagueLevel <= level && bossPercent(*copy) < 100) return attemptsLeft;
  }
  return 0;
}

void LeagueInfo::updateInfo(const GuildRecord& record) {
  // Compared before the assignment below overwrites the old level.
  bool otherLevel = record.level != level;
  static_cast<GuildRecord&>(*this) = record;
  if (otherLevel) dispatch(GlobalEventType::league_level);
  dispatch(GlobalEventType::league_info);
}

void LeagueInfo::updateStanding(const GuildStanding& standing) {
  static_cast<GuildStanding&>(*this) = standing;
  dispatch(GlobalEventType::league_myInfo);
}

void LeagueInfo::updateList(std::vector<GuildListEntry> guilds) {
  leagueList = std::move(guilds);
  std::ranges::stable_sort(leagueList, {}, &GuildListEntry::rank);
  canInList = leagueList;
  // Uses the hero's level and VIP level at the time of the message. Erasing keeps the order by
  // rank.
  std::erase_if(canInList, [](auto& guild) { return !canJoinWithoutApproval(guild.autoLevel, selfInfo().level, selfInfo().vipLevel); });
  dispatch(GlobalEventType::league_listUpdate);
}

void LeagueInfo::updateMembers(std::vector<GuildMember> members) {
  leagueMembers = std::move(members);
  std::ranges::stable_sort(leagueMembers, std::greater{}, standingInList);
  dispatch(GlobalEventType::league_memberList);
}

void LeagueInfo::updateRequests(std::vector<GuildApplicant> applicants) {
  applyList = std::move(applicants);
  dispatch(GlobalEventType::league_requestList);
}

void LeagueInfo::updateXinfa(int steps) {
  xinfaLevel = std::clamp(steps, 0, XinfaTemplateInfo::MAX_LEVEL);
  dispatch(GlobalEventType::league_xinfaInfo);
}

void LeagueInfo::changeJob(int64_t userId, GuildJob::Job job) {
  // The player's own job is stored even if the member list has not been loaded; the part below
  // needs the list entry.
  if (isSelf(userId)) {
    myJob = job;
    dispatch(GlobalEventType::league_myInfo);
  }
  auto* member = findBy(leagueMembers, userId, &GuildMember::userId);
  if (!member) return;
  // Must run before the new job is stored, because the text depends on the old one. The name is
  // escaped so that markup characters in it are shown as text.
  if (auto* tipKey = tipKeyOfJobChange(member->job, job)) notice().showTip(escapeMarkup(member->name) + texts(tipKey));
  member->job = job;
  dispatch(GlobalEventType::league_jobChange);
}

void LeagueInfo::kick(int64_t userId) {
  if (auto* user = getUser(userId)) notice().showTip(escapeMarkup(user->name) + texts("LeagueInfo.text4"));
  dispatch(GlobalEventType::league_kick, userId);
}

void LeagueInfo::quit() {
  // This also empties the warehouse, its log and the boss states, so listeners of league_quit find
  // no data of the old guild.
  reset();
  selfInfo().uniteName.clear();
  selfInfo().updateUniteId(0, GuildJob::member);
  dispatch(GlobalEventType::league_quit);
}

void LeagueInfo::updateWareHouse(const GuildItemRequestList& list) {
  for (auto& item : list.items) wareHouseList.update(item);
  // A message that covers the whole warehouse also contains all pending requests, so the old ones are removed first.
  if (list.items.size() >= wareHouseList.items().size()) wareHouseList.clearRequests();
  // After a partial message the other requests stay; addUser() removes a member's earlier request,
  // so nobody is listed twice.
  for (auto& user : list.users) wareHouseList.addUser(user);
  dispatch(GlobalEventType::league_goodsAppli);
}

void LeagueInfo::updateWareHouseSettings(const std::vector<GuildItemSetting>& settings) {
  for (auto& setting : settings) wareHouseList.set(setting);
  dispatch(GlobalEventType::league_contributeSet);
}

void LeagueInfo::updateCopyInfo(const std::vector<GuildBossState>& copies) {
  // Dungeons that the message does not mention keep their last state.
  for (auto& state : copies) bossMissionList[state.copyId] = state;
  dispatch(GlobalEventType::league_bossHp);
}

void LeagueInfo::restUpdateInfo(const GuildBossState& state) {
  if (bossMissionList.contains(state.copyId)) bossMissionList[state.copyId] = state;
  dispatch(GlobalEventType::league_bossHp);
}

void LeagueInfo::updateBossHurt(int copyId, int64_t damage) {
  // The damage is only passed on to listeners while the player is in that dungeon; bossMissionList
  // is not changed.
  if (copyId == globalData.currentCopyId) dispatch(GlobalEventType::league_bossHurt, damage);
}

void LeagueInfo::clearAllData() {
  reset();
  leagueList.clear();
  canInList.clear();
}

void CommonMessageAdder::leagueApply(int64_t guildId) {
  // The guild is listed once, but the request is sent on each call.
  if (!models::leagueInfo->hasApply(guildId)) models::leagueInfo->hasApplyList.push_back(guildId);
  serverSocket().send(MessageType::LEAGUE_REQUEST, {guildId});
}

void LeagueMessageSender::noticeUpdate(const std::string& text) {
  models::leagueInfo->requestedNotice = text;
  serverSocket().send(MessageType::LEAGUE_NOTICE_UPDATE, {text});
  CommonMessageAdder::getLeagueInfo();  // the answer shows whether the server has accepted the notice
}

void LeagueMessageSender::applyWareHouseItem(int itemId) {
  serverSocket().send(MessageType::LEAGUE_ITEM_REQUEST, {itemId});
  auto& guild = *models::leagueInfo.get();
  auto& self = selfInfo();
  // The old request is taken out first, wherever it was, because its offline and state values are
  // carried over to the new one. Without an old request, state starts as true.
  auto before = guild.wareHouseList.removeUser(self.userId).value_or(LeagueWareHouseUserInfo{.state = true});
  if (auto* item = guild.wareHouseList.getInfo(itemId))
    item->applyUsers.insert(item->applyUsers.begin(),
                            {self.userId, itemId, self.nick, self.level, self.career, guild.myTotalGongxian, before.offline, before.state});
  guild.dispatch(GlobalEventType::league_goodsAppli);
}

void LeagueMessageSender::dealWareHouseItem(const GuildItemRequestDeal& deal) {
  auto& guild = *models::leagueInfo.get();
  auto* item = guild.wareHouseList.getInfo(deal.itemId);
  if (!item) return;
  bool gives = deal.decision == GuildItemRequestDeal::give;
  // Tested before anything changes: with 3 in stock, giving 5 shows the tip, sends nothing and
  // keeps the request.
  if (gives && item->amount < deal.count) return notice().showTip(texts("LeagueMessageSender.text1"));

  std::string receiver;
  if (auto user = std::ranges::find(item->applyUsers, deal.userId, &LeagueWareHouseUserInfo::userId); user != item->applyUsers.end()) {
    // The name is copied before the erase destroys the entry, because the log needs it.
    receiver = user->name;
    item->applyUsers.erase(user);
  }
  if (gives) {
    item->amount -= deal.count;
    guild.wareHouseLog.push_back({deal.itemId, deal.count, serverTimeRoundedUp(), selfInfo().nick, receiver});
  }
  serverSocket().send(MessageType::LEAGUE_ITEM_REQUEST_DEAL, deal);
  guild.dispatch(GlobalEventType::league_goodsAppli);
}
