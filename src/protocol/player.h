#pragma once
// What messages tell about a player, from the look alone to all that only the player itself may know. Each record holds
// the smaller one before it.
#include <array>
#include <string>
#include <vector>

#include "protocol/message_type.h"
#include "protocol/values.h"

MESSAGE(PLAYER_PKMODE_CHANGE, 20240)
MESSAGE(PLAYER_TITLE_DELETE, 20241)
MESSAGE(PLAYER_TITLE_INFO, 20242)
MESSAGE(UPDATE_PLAYER_HONOUR, 20335)
MESSAGE(UPDATE_PLAYER_LEVEL, 20336)
MESSAGE(UPDATE_SELF_EXP, 20337)
MESSAGE(UPDATE_SELF_MONEY, 20338)
MESSAGE(UPDATE_USER_INFO, 20339)
MESSAGE(VIP_INFO, 20340)
MESSAGE(CAREER_UPDATE, 20411)
MESSAGE(CHARM_CHANGE, 20412)
MESSAGE(QINMIDU_CHANGE, 20438)
MESSAGE(RENQI_CHANGE, 20441)

struct LookRecord {
  struct Style {
    int slot = 0, id = 0;
    void fields(auto& io) { io.byte(slot).int32(id); }
  };
  std::vector<Style> styles;
  std::vector<int> campIds;
  bool mounted = false;
  void fields(auto& io) {
    io.template list<uint8_t>(styles);
    io.template list<uint8_t>(campIds, [](auto& each, int& id) { each.byte(id); });
    io.boolean(mounted);
  }
};

struct TitlesRecord {  // the last one is worn
  std::vector<int> ids;
  void fields(auto& io) { io.template list<uint8_t>(ids, EACH_INT); }
};

struct FigureRecord {
  std::string nick;
  bool sex = false;
  int level = 0, career = 0;
  LookRecord look;
  int64_t guildId = 0;
  std::string guildName;
  int guildJob = 0, guildLevel = 0;
  int pkMode = 0, killValue = 0;
  int combinedServerId = 0, serverId = 0;
  int combat = 0, teamId = 0, vipLevel = 0;
  void fields(auto& io) {
    io.text(nick).boolean(sex).int16(level).byte(career).record(look);
    io.number(guildId).text(guildName).byte(guildJob).int16(guildLevel);
    io.byte(pkMode).int16(killValue).int16(combinedServerId).int16(serverId);
    io.int32(combat).int32(teamId).byte(vipLevel);
  }
};

struct LinkRecord {  // enough for a link in a text
  int serverId = 0, combinedServerId = 0;
  int64_t userId = 0;
  std::string nick;
  int career = 0, level = 0;
  void fields(auto& io) { io.int16(serverId).int16(combinedServerId).number(userId).text(nick).byte(career).int16(level); }
};

struct DetailRecord {
  FigureRecord figure;
  int maxHP = 0, currentHP = 0;
  int attack = 0, defense = 0, proAttack = 0, proDefense = 0, hurt = 0, inhurt = 0;
  std::array<int, 4> abilitys{};
  int sunder = 0, criHurt = 0;
  TitlesRecord titles;
  void fields(auto& io) {
    io.record(figure).int32(maxHP).int32(currentHP);
    io.int32(attack).int32(defense).int32(proAttack).int32(proDefense).int32(hurt).int32(inhurt);
    for (int& ability : abilitys) io.int32(ability);
    io.int32(sunder).int32(criHurt).record(titles);
  }
};

struct MoneyRecord {
  int gold = 0, bindGold = 0, copper = 0, chargeValue = 0, payValue = 0, honour = 0, prestige = 0;
  void fields(auto& io) { io.int32(gold).int32(bindGold).int32(copper).int32(chargeValue).int32(payValue).int32(honour).int32(prestige); }
};

struct SelfRecord {
  DetailRecord detail;
  std::string account;
  int64_t exp = 0;  // all that was gained since level 1
  MoneyRecord money;
  int bagSize = 0;
  int pvpChangeDate = 0;  // s
  void fields(auto& io) { io.record(detail).text(account).number(exp).record(money).int16(bagSize).int32(pvpChangeDate); }
};

// UPDATE_SELF_MONEY carries a MoneyRecord.

struct UpdateSelfExp {
  int64_t exp = 0;  // all that was gained since level 1
  void fields(auto& io) { io.number(exp); }
};

struct UpdateUserInfo {
  int maxHP = 0, currentHP = 0;
  int attack = 0, defense = 0, proAttack = 0, proDefense = 0;
  std::array<int, 4> abilitys{};
  int hurt = 0, inhurt = 0, sunder = 0, criHurt = 0, killValue = 0, combat = 0;
  void fields(auto& io) {
    io.int32(maxHP).int32(currentHP).int32(attack).int32(defense).int32(proAttack).int32(proDefense);
    for (int& ability : abilitys) io.int32(ability);
    io.int32(hurt).int32(inhurt).int32(sunder).int32(criHurt).int32(killValue).int32(combat);
  }
};

// UPDATE_PLAYER_HONOUR, QINMIDU_CHANGE, CHARM_CHANGE and RENQI_CHANGE
struct PlayerValueRecord {
  int value = 0;
  void fields(auto& io) { io.int32(value); }
};

struct CareerUpdate {
  int career = 0;
  void fields(auto& io) { io.byte(career); }
};
struct WakeupInfo {
  int open = 0, state = 0;
  void fields(auto& io) { io.byte(open).byte(state); }
};  // open 1: may be begun now

struct UpdatePlayerLevel {
  int64_t userId = 0;
  int level = 0, maxHP = 0, currentHP = 0;
  void fields(auto& io) { io.number(userId).int16(level).int32(maxHP).int32(currentHP); }
};

struct PlayerTitleInfo {
  struct Title {
    int id = 0;
    bool worn = false;
    int endTime = 0;
    void fields(auto& io) { io.int32(id).boolean(worn).int32(endTime); }
  };
  std::vector<Title> titles;
  void fields(auto& io) { io.template list<int32_t>(titles); }
};

struct PlayerChooseTitle {
  int id = 0;
  void fields(auto& io) { io.int32(id); }
};  // 0: takes it off
struct PlayerTitleDelete {
  std::vector<int> ids;
  void fields(auto& io) { io.template list<uint8_t>(ids, EACH_INT); }
};

struct VipInfoRecord {
  int expeditionRestCount = 0, speakerCount = 0, reliveCount = 0;
  int weekAwards = 0;  // one bit for each award taken
  void fields(auto& io) { io.int16(expeditionRestCount).int16(speakerCount).int16(reliveCount).int32(weekAwards); }
};

struct PlayerPkmodeChangeRequest {
  int mode = 0;
  void fields(auto& io) { io.byte(mode); }
};
struct PlayerPkmodeChange {
  int64_t userId = 0;
  int mode = 0;
  void fields(auto& io) { io.number(userId).byte(mode); }
};

struct PlayerTempTitle {  // worn in a battle instead of the player's own
  int64_t userId = 0;
  int id = 0;
  void fields(auto& io) { io.number(userId).int16(id); }
};
struct ChangeName {
  int result = 0;
  std::string text;
  void fields(auto& io) { io.byte(result).text(text); }
};
struct ChangeProfession {
  int result = 0;
  void fields(auto& io) { io.byte(result); }
};  // 0: it failed
