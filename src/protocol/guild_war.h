#pragma once
// Messages of the guild war.
#include <string>
#include <vector>

#include "core/goods_count.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"

struct GuildWarInfo {
  int64_t stoneClubId = 0;  // the guild that holds the stone; 0 if no guild does
  int selfRank = 0, selfScore = 0;
  void fields(auto& io) { io.number(stoneClubId).int16(selfRank).int32(selfScore); }
};

struct BangZhanClubRankInfo {  // a guild in the battle
  int rank = 0;
  int64_t clubId = 0;
  int monster = 0;  // monster id of the guard that the guild holds; 0 if it holds none
  int serverId = 0, score = 0;
  std::string name;
  void fields(auto& io) { io.ubyte(rank).number(clubId).int32(monster).int16(serverId).int32(score).text(name); }
};

struct GuildWarGuilds {
  std::vector<BangZhanClubRankInfo> clubs;
  void fields(auto& io) { io.template list<uint8_t>(clubs); }
};

struct BangZhanPlayerRankInfo {
  int64_t userId = 0;
  int rank = 0, level = 0, score = 0;
  std::string name, clubName;
  void fields(auto& io) { io.number(userId).int16(rank).int16(level).int32(score).text(name).text(clubName); }
};

struct GuildWarRank {
  std::vector<BangZhanPlayerRankInfo> players;
  void fields(auto& io) { io.template list<int16_t>(players); }
};

struct GuildWarAward {
  int rank = 0, score = 0, exp = 0, wealth = 0;
  std::vector<GoodsCount> goods;
  std::vector<BangZhanClubRankInfo> clubs;
  void fields(auto& io) {
    auto clubCount = std::ssize(clubs), goodsCount = std::ssize(goods);
    io.int16(rank).int32(score).int32(exp).ubyte(clubCount).ubyte(goodsCount);
    io.entries(goods, goodsCount, [](auto& each, GoodsCount& entry) { each.int32(entry.templateId).ubyte(entry.count); });
    io.int32(wealth).entries(clubs, clubCount, [](auto& each, BangZhanClubRankInfo& club) {
      each.number(club.clubId).int32(club.monster).int16(club.serverId).ubyte(club.rank).int32(club.score).text(club.name);
    });
  }
};

struct GuildWarMembersRequest {  // accepts the leader's call (GuildWarMembers), and returns its two numbers unchanged
  int first = 0, second = 0;
  void fields(auto& io) { io.int32(first).int32(second); }
};

// The guild leader calls the members to the leader's position. After ANSWER_SECONDS, the client accepts.
struct GuildWarMembers {
  static constexpr int ANSWER_SECONDS = 10;
  GuildWarMembersRequest call;
  std::string caller;
  void fields(auto& io) { io.record(call).text(caller); }
};

struct GuildWarSubmitRequest {  // brings the player to a guard that the guild holds
  int monsterId = 0;
  void fields(auto& io) { io.int32(monsterId); }
};

struct BangZhanClubInfo {  // the results of a guild in all wars so far
  int rank = 0, strength = 0, victory = 0, serverId = 0;
  std::string clubName;
  void fields(auto& io) { io.ubyte(rank).int32(strength).int32(victory).int32(serverId).text(clubName); }
};

struct GuildWarPersonRankRequest {
  int page = 0, pageSize = 0;
  void fields(auto& io) { io.byte(page).byte(pageSize); }
};

struct GuildWarPersonRank {
  int totalPage = 0, currentPage = 0;
  int victoryNum = 0;   // this week's victories of the player's guild
  int personScore = 0;  // the player's own score
  std::vector<BangZhanClubInfo> clubs;
  void fields(auto& io) { io.byte(totalPage).byte(currentPage).byte(victoryNum).int32(personScore).template list<uint8_t>(clubs); }
};

struct GuildWarApplicantNum {  // number of guilds that have applied for the guild war
  int count = 0;
  void fields(auto& io) { io.int16(count); }
};

// The place to which the server has moved the player in the guild war.
struct GuildWarMembersReply {
  int x = 0, y = 0;
  void fields(auto& io) { io.int32(x).int32(y); }
};

MESSAGE(CLUB_WAR_APPLICANT, 20055, NoFields, NotSent)
MESSAGE(CLUB_WAR_APPLICANT_NUM, 20056, NoFields, GuildWarApplicantNum)
MESSAGE(CLUB_WAR_AWARD, 20057, NotSent, GuildWarAward)
MESSAGE(CLUB_WAR_CLUBS, 20058, NoFields, GuildWarGuilds)
MESSAGE(CLUB_WAR_INFO, 20059, NoFields, GuildWarInfo)
MESSAGE(CLUB_WAR_MEMBERS, 20060, GuildWarMembersRequest, GuildWarMembers)
MESSAGE(CLUB_WAR_MEMBERS_REPLY, 20061, NotSent, GuildWarMembersReply)
MESSAGE(CLUB_WAR_PERSON_RANK, 20062, GuildWarPersonRankRequest, GuildWarPersonRank)
MESSAGE(CLUB_WAR_RANK, 20063, NoFields, GuildWarRank)
MESSAGE(CLUB_WAR_SUBMIT, 20064, GuildWarSubmitRequest, NotSent)

namespace CommonMessageAdder {
inline void sendBangZhanInfo() { serverSocket().send(MessageType::CLUB_WAR_INFO); }
inline void sendBangZhanRank() { serverSocket().send(MessageType::CLUB_WAR_RANK); }
inline void sendBangZhanClubs() { serverSocket().send(MessageType::CLUB_WAR_CLUBS); }
inline void bangZhanSubmit(int monsterId) { serverSocket().send(MessageType::CLUB_WAR_SUBMIT, {monsterId}); }
inline void sendMember(GuildWarMembersRequest call) { serverSocket().send(MessageType::CLUB_WAR_MEMBERS, call); }
inline void getClubRankInfo(int page, int pageSize) { serverSocket().send(MessageType::CLUB_WAR_PERSON_RANK, {page, pageSize}); }
inline void sendApplicant() { serverSocket().send(MessageType::CLUB_WAR_APPLICANT); }
inline void sendApplicantNum() { serverSocket().send(MessageType::CLUB_WAR_APPLICANT_NUM); }
}  // namespace CommonMessageAdder
