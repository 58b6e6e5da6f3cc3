#pragma once
// Messages about dungeons, which the code calls copies: how often the player has entered them, and what happens in the current one.
#include <string>
#include <vector>

#include "core/career.h"
#include "core/goods_count.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/player.h"
#include "protocol/values.h"

struct CopyRequest {  // for all requests that contain only the id of a dungeon
  int copyId = 0;
  void fields(auto& io) { io.int32(copyId); }
};

struct CopyEnterCount {
  struct Value {
    int copyId = 0, value = 0;
    void fields(auto& io) { io.int32(copyId).int32(value); }
  };
  struct Chapter {
    int copyId = 0, chapter = 0;
    void fields(auto& io) { io.int32(copyId).byte(chapter); }
  };
  struct Tries {
    int copyId = 0, count = 0;
    ServerTime time{};  // when the next attempt is added
    void fields(auto& io) { io.int32(copyId).int16(count).int32(time); }
  };
  std::vector<Value> counts, maxMissions, todayMaxMissions;
  std::vector<Chapter> chapters, demonChapters;
  std::vector<Tries> tries;
  void fields(auto& io) {
    io.template list<int32_t>(counts).template list<int32_t>(maxMissions).template list<int32_t>(todayMaxMissions);
    io.template list<int32_t>(chapters).template list<int32_t>(demonChapters).template list<int32_t>(tries);
  }
};
struct CopyMaxmission {
  int copyId = 0;
  int maxMission = 0, todayMaxMission = 0;  // ids of the mission after the furthest one that the player has won; 0 if none was won
  void fields(auto& io) { io.int32(copyId).int32(maxMission).int32(todayMaxMission); }
};
struct CopyMissionReset {
  CopyMaxmission missions;
  int chapter = 0, demonChapter = 0;
  void fields(auto& io) { io.record(missions).byte(chapter).byte(demonChapter); }
};
struct CopyMissionAwardList {
  int copyId = 0;
  int openedChests = 0;  // in the purgatory tower one bit for each chest, the lowest for the first; in the expedition 1 = all
  int resetsLeft = 0;
  void fields(auto& io) { io.int32(copyId).int32(openedChests).byte(resetsLeft); }
};

struct CopyMissionAwardGetRequest {
  int copyId = 0;
  int missionNumber = 0;  // of the mission after the chest, counted from 1
  void fields(auto& io) { io.int32(copyId).int16(missionNumber); }
};

struct CopyEnterIn {
  int copyId = 0, count = 0, missionId = 0;
  void fields(auto& io) { io.int32(copyId).byte(count).int32(missionId); }
};
struct EnterCopy {  // a copyId of 1 or less means that the server refuses
  static constexpr int REFUSED = 1;
  CopyEnterIn entry;
  int reason = 0;
  void fields(auto& io) {
    io.int32(entry.copyId);
    if (entry.copyId == REFUSED) io.byte(entry.count).int32(reason);
    else if (entry.copyId > REFUSED) io.byte(entry.count).int32(entry.missionId);
  }
};
struct EnterCopyRequest {
  int copyId = 0;
  int choice = 1;  // number of a mission or, in the treasure hunt, of a card; 1 if the player has no choice
  void fields(auto& io) { io.int32(copyId).byte(choice); }
};
struct QuitCopy {
  int copyId = 0;
  void fields(auto& io) { io.int32(copyId); }
};

struct CopyMonsterCount {
  int left = 0, total = 0;
  void fields(auto& io) { io.int32(left).int32(total); }
};
// Times in seconds.
struct CopyTimeInfo {
  int left = 0, total = 0;
  void fields(auto& io) { io.int32(left).int32(total); }
};
struct CopyTimeupdate {
  int unused1 = 0, leftMonster = 0, totalMonster = 0, leftTime = 0, unused2 = 0, unused3 = 0;
  void fields(auto& io) { io.int32(unused1).int32(leftMonster).int32(totalMonster).int32(leftTime).int32(unused2).int32(unused3); }
};
struct CopyMjInfo {  // waves of monsters, each with a mission of its own; in the purgatory tower, the floors
  int wave = 0, waveCount = 0, exp = 0, copper = 0;
  void fields(auto& io) { io.int16(wave).int16(waveCount).int32(exp).int32(copper); }
};

// For lists of goods. Counts have 32 bits in lists of drops and 16 bits in lists of awards.
inline constexpr auto EACH_DROP = [](auto& io, GoodsCount& goods) { io.int32(goods.templateId).int32(goods.count); };
inline constexpr auto EACH_AWARD = [](auto& io, GoodsCount& goods) { io.int32(goods.templateId).int16(goods.count); };
struct CopyDropInfo {
  std::vector<GoodsCount> goods;
  int exp = 0;
  void fields(auto& io) { io.template list<int16_t>(goods, EACH_DROP).int32(exp); }
};
struct CopyBossskill {
  int exp = 0, copper = 0;
  void fields(auto& io) { io.int32(exp).int32(copper); }
};
struct CopyZhuangpan {  // the wheel of fortune at the end of a dungeon
  int copyId = 0, itemId = 0, itemCount = 0, exp = 0, copper = 0;
  void fields(auto& io) { io.int32(copyId).int32(itemId).int16(itemCount).int32(exp).int32(copper); }
};
struct CopyDefencedaward {
  int copyId = 0;
  int wave = 0;  // how far the player has come; in the purgatory tower, the floor
  int copper = 0, exp = 0;
  std::vector<GoodsCount> goods;
  void fields(auto& io) { io.int32(copyId).int16(wave).int32(copper).int32(exp).template list<uint8_t>(goods, EACH_AWARD); }
};

// Sweeps, which clear a dungeon again without a fight.
struct CopySdStart {
  int copyId = 0, count = 0;
  void fields(auto& io) { io.int32(copyId).byte(count); }
};
struct CopySdInfo {
  static constexpr int SECONDS_PER_GOLD = 180;  // to end a sweep at once
  struct Sweep {
    int copyId = 0, missionId = 0, times = 0;
    ServerTime endTime{};  // when the sweep is done
    int state = 0;         // 1: the award was taken
    int exp = 0, copper = 0;
    std::string award;  // "template id,count|..."
    void fields(auto& io) { io.int32(copyId).int32(missionId).byte(times).int32(endTime).byte(state).int32(exp).int32(copper).text(award); }
  };
  std::vector<Sweep> sweeps;
  void fields(auto& io) { io.template list<int16_t>(sweeps); }
};
struct CopySdEntrust {
  struct Entry {
    GoodsCount goods;
    int unused1 = 0, unused2 = 0;
    void fields(auto& io) {
      EACH_DROP(io, goods);
      io.byte(unused1).byte(unused2);
    }
  };
  std::vector<Entry> entries;
  void fields(auto& io) { io.template list<uint8_t>(entries); }
};
struct CopySdStartRequest {
  int copyId = 0, missionId = 0, count = 0;
  void fields(auto& io) { io.int32(copyId).int32(missionId).byte(count); }
};

// The rules of dungeons whose missions are won one after the other. COPY_SD_ENTRUST sweeps all missions that the player has won before.
struct PurgatoryRules {
  static constexpr int FLOORS_PER_CHEST = 10, MIN_VIP_LEVEL_FOR_SWEEP = 5;
  static constexpr int COST_SWEEP = 20;  // gold, for any number of floors
  static constexpr int KING_COUNT = 3;   // number of the best players whose names are shown
  // A hero who beats floor 5, 10, 15 and so on within leapSeconds() may go up FLOORS_PER_LEAP floors instead of one.
  static constexpr int FLOORS_PER_LEAP = 5;
  static constexpr int64_t leapSeconds(int64_t secondsPerFloor) { return secondsPerFloor / 4; }
};
struct ExpeditionRules {
  static constexpr int BOSSES_PER_CHAPTER = 9, CHAPTER_COUNT = 5;
  static constexpr int GOLD_PER_SWEPT_BOSS = 2, MIN_VIP_LEVEL_FOR_SWEEP = 8, MIN_VIP_LEVEL_FOR_SECOND_RESET = 6;
  static constexpr int resetsPerDay(int vipLevel) { return vipLevel >= MIN_VIP_LEVEL_FOR_SECOND_RESET ? 2 : 1; }
};
struct DemonTowerRules {
  static constexpr int FLOORS_PER_CHAPTER = 10, GOLD_PER_SWEPT_FLOOR = 2;
};

// The fastest players of each mission, or the best players of the purgatory tower.
struct CopyKingRecord {
  struct Mission {
    enum Form : int { links = 0, nicksOnly = 1 };
    int missionId = 0;
    int passTime = 0;   // seconds
    Form form = links;  // how the players are described
    std::vector<LinkRecord> players;
    void fields(auto& io) {
      io.int32(missionId).int32(passTime).byte(form).template list<uint8_t>(players, [this](auto& each, LinkRecord& player) {
        if (form == nicksOnly) each.text(player.nick);
        else each.record(player);
      });
    }
  };
  struct SelfTime {
    int missionId = 0;
    int time = 0;  // seconds
    void fields(auto& io) { io.int16(missionId).int32(time); }
  };
  int copyId = 0;
  std::vector<Mission> missions;
  std::vector<SelfTime> selfTimes;  // the player's own times; empty for the purgatory tower
  int myRank = 0;                   // the player's own rank in the purgatory tower; 0 = not ranked
  template <class Io>
  void fields(Io& io) {
    io.int32(copyId).template list<int16_t>(missions);
    int last = selfTimes.empty() ? myRank : static_cast<int>(selfTimes.size());
    io.int16(last);
    bool counts = !selfTimes.empty();
    if constexpr (Reads<Io>) counts = io.bytesLeft() > 0;
    if (counts) io.entries(selfTimes, last, [](auto& each, SelfTime& time) { time.fields(each); });
    else myRank = last;
  }
};

struct CopyKingInfoRequest {
  enum Scope : int { oneMission = 1, wholeCopy = 2 };
  int copyId = 0;
  int missionId = 0;  // for a whole dungeon, no id but a fixed number that depends on the dungeon
  Scope scope = oneMission;
  void fields(auto& io) { io.int32(copyId).int32(missionId).byte(scope); }
};

struct CopyChoiceRequest {  // a card, a tier of awards or a kind of guard
  int choice = 0;
  void fields(auto& io) { io.byte(choice); }
};

MESSAGE(TRY_COPY_COMPLETE, 12040, NotSent, Unread)
MESSAGE(ENTER_COPY, 12041, EnterCopyRequest, EnterCopy)
MESSAGE(COPY_ENTER_COUNT, 12042, NotSent, CopyEnterCount)
MESSAGE(QUIT_COPY, 12043, NoFields, QuitCopy)
MESSAGE(COPY_TIMEUPDATE, 12044, NoFields, CopyTimeupdate)
MESSAGE(COPY_MAXMISSION, 12045, NotSent, CopyMaxmission)
MESSAGE(COPY_ZHUANGPAN, 12046, NoFields, CopyZhuangpan)
MESSAGE(COPY_BOSSSKILL, 12050, NotSent, CopyBossskill)
MESSAGE(COPY_KING_INFO, 12056, CopyKingInfoRequest, CopyKingRecord)
MESSAGE(COPY_MJ_INFO, 12057, NoFields, CopyMjInfo)
MESSAGE(COPY_TIME_INFO, 12800, NoFields, CopyTimeInfo)
MESSAGE(COPY_MONSTER_COUNT, 12801, NoFields, CopyMonsterCount)
MESSAGE(COPY_DROP_INFO, 12802, NoFields, CopyDropInfo)
MESSAGE(COPY_SD_START, 13004, CopySdStartRequest, CopySdStart)
MESSAGE(COPY_SD_INFO, 13005, NoFields, CopySdInfo)
MESSAGE(COPY_DEFENCEDAWARD, 20071, NotSent, CopyDefencedaward)
MESSAGE(COPY_ENTER_CLEAR, 20074, NotSent, NotSent)
MESSAGE(COPY_ENTER_IN, 20075, NotSent, CopyEnterIn)
MESSAGE(COPY_MISSION_AWARD_GET, 20080, CopyMissionAwardGetRequest, NotSent)
MESSAGE(COPY_MISSION_AWARD_LIST, 20081, CopyRequest, CopyMissionAwardList)
MESSAGE(COPY_MISSION_RESET, 20082, CopyRequest, CopyMissionReset)
MESSAGE(COPY_SD_AWARD, 20088, CopyRequest, NotSent)
MESSAGE(COPY_SD_ENTRUST, 20089, CopyRequest, CopySdEntrust)
MESSAGE(COPY_SD_FAST, 20090, CopyRequest, NotSent)
MESSAGE(GET_TIMES, 20428, NoFields, NotSent)

namespace SceneMessageSender {
inline void sendEnterCopy(int copyId, int choice = 1) { serverSocket().send(MessageType::ENTER_COPY, {copyId, choice}); }
inline void sendQuitCopy() { serverSocket().send(MessageType::QUIT_COPY); }
inline void sendCopyTimeInfo() { serverSocket().send(MessageType::COPY_TIME_INFO); }
inline void sendCopyMonsterInfo() { serverSocket().send(MessageType::COPY_MONSTER_COUNT); }
inline void sendCopyMJInfo() { serverSocket().send(MessageType::COPY_MJ_INFO); }
inline void sendCopyMaterialInfo() { serverSocket().send(MessageType::COPY_DROP_INFO); }
inline void sendZhuangPan() { serverSocket().send(MessageType::COPY_ZHUANGPAN); }
inline void sendCopyAwardGet(int copyId, int missionNumber) {
  serverSocket().send(MessageType::COPY_MISSION_AWARD_GET, {copyId, missionNumber});
}
inline void sendCopyAwardReset(int copyId) { sendPaid(MessageType::COPY_MISSION_RESET, {copyId}); }
inline void sendCopySweepFast(int copyId) { sendPaid(MessageType::COPY_SD_FAST, {copyId}); }
inline void sendCopyTimeUpdate() { serverSocket().send(MessageType::COPY_TIMEUPDATE); }
}  // namespace SceneMessageSender

namespace CommonMessageAdder {
inline void sendCopyKingInfo(int copyId, int missionId, CopyKingInfoRequest::Scope scope = CopyKingInfoRequest::oneMission) {
  serverSocket().send(MessageType::COPY_KING_INFO, {copyId, missionId, scope});
}
inline void sendCopySweepInfo() { serverSocket().send(MessageType::COPY_SD_INFO); }
inline void sendCopySweep(int copyId, int missionId, int count) {
  serverSocket().send(MessageType::COPY_SD_START, {copyId, missionId, count});
}
inline void sendCopySweepAward(int copyId) { serverSocket().send(MessageType::COPY_SD_AWARD, {copyId}); }
inline bool sendCopyEntrust(int copyId) { return sendPaid(MessageType::COPY_SD_ENTRUST, {copyId}); }
inline void sendCopyMissionAwardList(int copyId) { serverSocket().send(MessageType::COPY_MISSION_AWARD_LIST, {copyId}); }
inline void getTimes() { sendPaid(MessageType::GET_TIMES); }
}  // namespace CommonMessageAdder
