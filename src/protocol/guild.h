#pragma once
// Guilds: the list of all guilds, and the player's own guild with its members, warehouse and bosses.

#include <cstdint>
#include <string>
#include <vector>

#include "core/career.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/guild_job.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

// Whether an applicant joins without the approval of an officer. If `autoLevel` is 0, nobody does. A value from 1 to 10 is the required VIP
// level, a higher one the required hero level.
constexpr bool canJoinWithoutApproval(int autoLevel, int level, int vipLevel) {
  constexpr int HIGHEST_VIP_RULE = 10;
  return autoLevel > 0 && autoLevel <= (autoLevel > HIGHEST_VIP_RULE ? level : vipLevel);
}

// The guild and its members

struct GuildRecord {
  int64_t id = 0;  // 0: the player has no guild
  std::string name;
  int level = 0, wealth = 0;
  std::string descript;  // the guild's notice
  int rank = 0, serverId = 0;
  ServerTime updateTime{};  // time before which the guild cannot be upgraded again
  int autoLevel = 0, totalFight = 0, member = 0;
  int giveCount = 0;  // donations of today, by all members
  std::string masterName;
  void fields(auto& io) {
    io.number(id).text(name).ubyte(level).int32(wealth).text(descript).int32(rank).int16(serverId).int32(updateTime);
    io.int16(autoLevel).int32(totalFight).ubyte(member).int16(giveCount).text(masterName);
  }
};

struct GuildStanding {
  GuildJob::Job myJob = GuildJob::member;
  int myGongxian = 0;       // contribution that is left to spend
  int myTotalGongxian = 0;  // all contribution ever earned
  int yuanbaoCount = 0;     // donations of gold today
  int copperCount = 0;      // donations of copper today
  void fields(auto& io) { io.byte(myJob).int32(myGongxian).int32(myTotalGongxian).ubyte(yuanbaoCount).ubyte(copperCount); }
};

struct GuildListEntry {
  int64_t id = 0;
  std::string name;
  int level = 0, rank = 0, serverId = 0, autoLevel = 0, totalFight = 0, member = 0;
  int64_t masterId = 0;
  std::string masterName;
  void fields(auto& io) {
    io.number(id).text(name).int32(level).int32(rank).int16(serverId).ubyte(autoLevel).int32(totalFight).ubyte(member);
    io.number(masterId).text(masterName);
  }
};
struct GuildList {
  std::vector<GuildListEntry> guilds;
  void fields(auto& io) { io.template list<int16_t>(guilds); }
};

struct GuildMember {
  int64_t userId = 0;
  std::string name;
  int level = 0, gongxian = 0, fight = 0;
  bool state = false;     // online
  ServerTime lastDate{};  // when the member was last online
  GuildJob::Job job = GuildJob::member;
  int vipLevel = 0;
  void fields(auto& io) {
    io.number(userId).text(name).int16(level).int32(gongxian).int32(fight);
    io.flag(state).int32(lastDate).byte(job).byte(vipLevel);
  }
};
struct GuildMemberList {
  std::vector<GuildMember> members;
  void fields(auto& io) { io.template list<int16_t>(members); }
};

struct GuildApplicant {
  int64_t userId = 0;
  std::string name;
  int level = 0;
  Career career{};
  int vipLevel = 0;
  void fields(auto& io) { io.number(userId).text(name).int16(level).byte(career).byte(vipLevel); }
};
struct GuildRequestList {
  std::vector<GuildApplicant> applicants;
  void fields(auto& io) { io.template list<int16_t>(applicants); }
};

struct GuildRequest {  // asks to join a guild
  int64_t guildId = 0;
  void fields(auto& io) { io.number(guildId); }
};

struct GuildRequestDeal {
  bool agree = false;
  int64_t userId = 0;
  void fields(auto& io) { io.boolean(agree).number(userId); }
};

namespace GuildPay {  // the currency for founding a guild or for a donation
enum Type : int { gold = 1, copper = 2 };
}

struct GuildCreateRequest {
  static constexpr int GOLD_PRICE = 248, COPPER_PRICE = 2'000'000;
  GuildPay::Type kind = GuildPay::gold;
  std::string name;
  void fields(auto& io) { io.byte(kind).text(name); }
};

struct GuildOutcome {
  bool success = false;
  void fields(auto& io) { io.boolean(success); }
};

struct GuildDonation {
  // The contribution is added to the member's, and also to the guild's wealth.
  static constexpr int GOLD_PER_DONATION = 100, CONTRIBUTION_PER_GOLD_DONATION = 1000, MIN_VIP_LEVEL_FOR_GOLD = 5;
  static constexpr int COPPER_PER_DONATION = 100'000, CONTRIBUTION_PER_COPPER_DONATION = 200, COPPER_DONATIONS_PER_DAY = 5;
  static constexpr int maxDonationsPerDay(int memberCapacity) { return 50 + 5 * memberCapacity; }
  GuildPay::Type kind = GuildPay::gold;
  void fields(auto& io) { io.byte(kind); }
};

struct GuildLevel {
  int level = 0;
  void fields(auto& io) { io.int16(level); }
};

struct GuildNotice {
  static constexpr int MAX_LETTERS = 30;
  std::string text;
  void fields(auto& io) { io.text(text); }
};

struct GuildMemberId {
  int64_t userId = 0;
  void fields(auto& io) { io.number(userId); }
};

struct GuildJobUpdate {
  int64_t userId = 0;
  GuildJob::Job job = GuildJob::member;
  void fields(auto& io) { io.number(userId).byte(job); }
};

struct GuildDice {
  std::string name;
  int points = 0;
  GuildJob::Job job = GuildJob::member;
  void fields(auto& io) { io.text(name).byte(points).byte(job); }
};

// The warehouse

struct LeagueWareHouseUserInfo {  // a member who asks for an item
  int64_t userId = 0;
  int itemId = 0;
  std::string name;
  int level = 0;
  Career career{};
  int club_wealth = 0;   // all contribution that the member has ever earned
  ServerTime offline{};  // when the member went offline
  bool state = false;    // online
  void fields(auto& io) {
    io.number(userId).int32(itemId).text(name).int16(level).byte(career).int32(club_wealth).int32(offline).flag(state);
  }
};

// The sandbox saves this record: new fields belong at its end.
struct GuildItemState {
  int itemId = 0, amount = 0;
  bool isAuto = false;  // handed out without the approval of an officer
  int needWealth = 0;   // contribution that a member must have earned to ask for the item
  void fields(auto& io) { io.int32(itemId).int16(amount).flag(isAuto).int16(needWealth); }
};
struct GuildItemRequestList {
  std::vector<GuildItemState> items;
  std::vector<LeagueWareHouseUserInfo> users;
  void fields(auto& io) { io.template list<int16_t>(items).template list<int16_t>(users); }
};

// The sandbox saves this record: new fields belong at its end.
struct LeagueWareHouseLogInfo {
  int itemId = 0, amount = 0;
  ServerTime date{};
  std::string deal;     // the officer who gave the item
  std::string request;  // the member who received it
  int strength = 0, stage = 0;
  void fields(auto& io) { io.int32(itemId).int32(amount).int32(date).text(deal).text(request).ubyte(strength).ubyte(stage); }
};
struct GuildItemRequestLog {
  std::vector<LeagueWareHouseLogInfo> entries;
  void fields(auto& io) { io.template list<uint8_t>(entries); }
};

struct GuildItemSetting {
  int itemId = 0;
  bool isAuto = false;
  int needWealth = 0;
  void fields(auto& io) { io.int32(itemId).flag(isAuto).int32(needWealth); }
  friend bool operator==(const GuildItemSetting&, const GuildItemSetting&) = default;
};
struct GuildItemRequestSet {
  std::vector<GuildItemSetting> settings;
  void fields(auto& io) { io.template list<int16_t>(settings); }
};

struct GuildItemRequest {
  int itemId = 0;
  void fields(auto& io) { io.int32(itemId); }
};

struct GuildItemRequestDeal {
  enum Decision : int { refuse = 0, give = 1 };
  Decision decision = refuse;
  int64_t userId = 0;
  int itemId = 0, count = 1;
  void fields(auto& io) { io.byte(decision).number(userId).int32(itemId).int16(count); }
};

// The bosses

struct GuildBossState {
  int copyId = 0;
  int missionId = 0;   // the guild's current mission; beyond the last one if the dungeon is cleared
  int64_t damage = 0;  // total damage to the bosses of this dungeon so far
  void fields(auto& io) { io.int32(copyId).int32(missionId).number(damage); }
};
struct GuildCopyBossHp {
  std::vector<GuildBossState> copies;
  void fields(auto& io) { io.template list<uint8_t>(copies); }
};

struct GuildCopyAward {
  int exp = 0, contribution = 0;
  int rate = 0;  // the player's share of the damage, in hundredths of a percent
  void fields(auto& io) { io.int32(exp).int32(contribution).int16(rate); }
};

struct GuildCopyHurt {
  int copyId = 0, missionId = 0;
  int64_t damage = 0;
  void fields(auto& io) { io.int32(copyId).int32(missionId).number(damage); }
};

struct GuildCopyResetRequest {
  int copyId = 0;
  void fields(auto& io) { io.int32(copyId); }
};
struct GuildCopyReset {
  enum Result : int { done = 0, notCleared = 1, tooPoor = 2 };  // any other value also means done
  Result result = done;
  int copyId = 0;
  void fields(auto& io) { io.byte(result).int32(copyId); }
};

MESSAGE(LEAGUE_CREATE, 11001, GuildCreateRequest, GuildOutcome)
MESSAGE(LEAGUE_REQUEST, 11003, GuildRequest, NotSent)
MESSAGE(LEAGUE_REQUEST_LIST, 11004, NoFields, GuildRequestList)
MESSAGE(LEAGUE_REQUEST_DEAL, 11005, GuildRequestDeal, NotSent)
MESSAGE(LEAGUE_INFO, 11006, NoFields, GuildRecord)
MESSAGE(LEAGUE_LIST, 11007, NoFields, GuildList)
MESSAGE(LEAGUE_MEMBER_LIST, 11008, NoFields, GuildMemberList)
MESSAGE(LEAGUE_QUIT, 11009, NoFields, Unread)
MESSAGE(LEAGUE_AUTO_LEVEL, 11010, GuildLevel, NotSent)
MESSAGE(LEAGUE_GONGXIAN, 11011, GuildDonation, GuildDonation)
MESSAGE(LEAGUE_UPGRADE, 11012, NoFields, Unread)
MESSAGE(LEAGUE_GONGXIAN_INFO, 11013, NotSent, GuildStanding)
MESSAGE(LEAGUE_NOTICE_UPDATE, 11014, GuildNotice, NotSent)
MESSAGE(LEAGUE_JOB_UPDATE, 11015, GuildJobUpdate, GuildJobUpdate)
MESSAGE(LEAGUE_MATER_UPDATE, 11016, GuildMemberId, Unread)
MESSAGE(LEAGUE_KICK, 11017, GuildMemberId, GuildMemberId)
MESSAGE(LEAGUE_DICE, 11019, NotSent, GuildDice)
MESSAGE(LEAGUE_ITEM_REQUEST, 11031, GuildItemRequest, NotSent)
MESSAGE(LEAGUE_ITEM_REQUEST_LIST, 11032, NoFields, GuildItemRequestList)
MESSAGE(LEAGUE_ITEM_REQUEST_DEAL, 11033, GuildItemRequestDeal, NotSent)
MESSAGE(LEAGUE_ITEM_REQUEST_LOG, 11034, NoFields, GuildItemRequestLog)
MESSAGE(LEAGUE_ITEM_REQUEST_SET, 11035, GuildItemRequestSet, GuildItemRequestSet)
MESSAGE(LEAGUE_LEVEL_UPDATE, 11036, NotSent, GuildLevel)
MESSAGE(LEAGUE_XINFA_UPDATE, 11051, NoFields, NotSent)
MESSAGE(LEAGUE_XINFA_INFO, 11052, NoFields, GuildLevel)
MESSAGE(AUTO_JOIN_LEAGUE, 11062, NoFields, GuildOutcome)
MESSAGE(CLUBCOPY_AWARD, 20065, NotSent, GuildCopyAward)
MESSAGE(CLUBCOPY_BOSS_HP, 20066, NoFields, GuildCopyBossHp)
MESSAGE(CLUBCOPY_HURT, 20067, NotSent, GuildCopyHurt)
MESSAGE(CLUBCOPY_RESET, 20068, GuildCopyResetRequest, GuildCopyReset)

// Requests. Those that also change the client's data immediately are in data/model/people/league_info.h.

namespace CommonMessageAdder {
inline void getLeagueInfo() { serverSocket().send(MessageType::LEAGUE_INFO); }
inline void getRequestList() { serverSocket().send(MessageType::LEAGUE_REQUEST_LIST); }
inline void xinfaInfo() { serverSocket().send(MessageType::LEAGUE_XINFA_INFO); }
inline void sendLeagueBossInfoList() { serverSocket().send(MessageType::CLUBCOPY_BOSS_HP); }
}  // namespace CommonMessageAdder

namespace LeagueMessageSender {
inline void getLeagueList() { serverSocket().send(MessageType::LEAGUE_LIST); }
inline bool createLeague(GuildPay::Type kind, const std::string& name) { return sendPaid(MessageType::LEAGUE_CREATE, {kind, name}); }
inline void autoJoinLeague() { serverSocket().send(MessageType::AUTO_JOIN_LEAGUE); }
inline void handleRequest(bool agree, int64_t userId) { serverSocket().send(MessageType::LEAGUE_REQUEST_DEAL, {agree, userId}); }
inline void getMemberList() { serverSocket().send(MessageType::LEAGUE_MEMBER_LIST); }
inline void quit() { serverSocket().send(MessageType::LEAGUE_QUIT); }
inline void setAutoLevel(int level) { serverSocket().send(MessageType::LEAGUE_AUTO_LEVEL, {level}); }
inline void gongxian(GuildPay::Type kind) { sendPaid(MessageType::LEAGUE_GONGXIAN, {kind}); }
inline void upgrade() { serverSocket().send(MessageType::LEAGUE_UPGRADE); }
inline void kick(int64_t userId) { serverSocket().send(MessageType::LEAGUE_KICK, {userId}); }
inline void jobChange(int64_t userId, GuildJob::Job job) { serverSocket().send(MessageType::LEAGUE_JOB_UPDATE, {userId, job}); }
inline void masterChange(int64_t userId) { serverSocket().send(MessageType::LEAGUE_MATER_UPDATE, {userId}); }
inline void xinfaUpgrade() { sendPaid(MessageType::LEAGUE_XINFA_UPDATE, {}, MessageType::LEAGUE_XINFA_INFO); }
inline void resetCopy(int copyId) { sendPaid(MessageType::CLUBCOPY_RESET, {copyId}); }
inline void requestWareHouseList() { serverSocket().send(MessageType::LEAGUE_ITEM_REQUEST_LIST); }
inline void requestWareHouseLog() { serverSocket().send(MessageType::LEAGUE_ITEM_REQUEST_LOG); }
inline void leagueContributeSet(std::vector<GuildItemSetting> settings) {
  serverSocket().send(MessageType::LEAGUE_ITEM_REQUEST_SET, {std::move(settings)});
}
}  // namespace LeagueMessageSender
