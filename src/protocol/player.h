/*
 * Builds up the description of a player by nesting, from the bare look to the full data of the own
 * character. Each outer record handles the inner one first and then adds its own fields. A change
 * to an inner fields() therefore moves everything behind it in each record and message that
 * contains it. LinkRecord stands apart and carries just enough for a clickable name.
 */
#pragma once
// Data about a player. Each record contains the one before: LookRecord, FigureRecord, DetailRecord and, only for the player's own client,
// SelfRecord.
#include <array>
#include <string>
#include <vector>

#include "core/career.h"
#include "core/server_time.h"
#include "protocol/guild_job.h"
#include "protocol/pk_mode.h"
#include "protocol/values.h"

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
    // Each id travels in one byte, hence the function of its own instead of EACH_INT.
    io.template list<uint8_t>(campIds, [](auto& each, int& id) { each.byte(id); });
    io.boolean(mounted);
  }
};

// The order carries meaning, so do not sort the ids: with 4, 9, 2 the player wears title 2.
struct TitlesRecord {  // the title at the end of the list is worn
  std::vector<int> ids;
  void fields(auto& io) { io.template list<uint8_t>(ids, EACH_INT); }
};

struct FigureRecord {
  std::string nick;
  bool sex = false;
  int level = 0;
  Career career{};
  LookRecord look;
  int64_t guildId = 0;
  std::string guildName;
  GuildJob::Job guildJob = GuildJob::member;
  int guildLevel = 0;
  PKmodeType::Mode pkMode = PKmodeType::PEACE;
  int killValue = 0;
  int combinedServerId = 0, serverId = 0;
  int combat = 0, teamId = 0, vipLevel = 0;
  void fields(auto& io) {
    io.text(nick).boolean(sex).int16(level).byte(career).record(look);
    io.number(guildId).text(guildName).byte(guildJob).int16(guildLevel);
    io.byte(pkMode).int16(killValue).int16(combinedServerId).int16(serverId);
    io.int32(combat).int32(teamId).byte(vipLevel);
  }
};

struct LinkRecord {  // for texts in which a player's name is a link
  int serverId = 0, combinedServerId = 0;
  int64_t userId = 0;
  std::string nick;
  Career career{};
  int level = 0;
  // serverId comes before combinedServerId, the reverse of FigureRecord. Both have 16 bits, so a
  // mix-up would cause no error, only wrong servers.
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
    // Not a list but exactly four values. Another array size would shift sunder and all that
    // follows.
    for (int& ability : abilitys) io.int32(ability);
    io.int32(sunder).int32(criHurt).record(titles);
  }
};

struct MoneyRecord {
  int gold = 0, bindGold = 0, copper = 0, chargeValue = 0, payValue = 0, honour = 0, prestige = 0;
  // Seven values of the same width: only their order tells them apart.
  void fields(auto& io) { io.int32(gold).int32(bindGold).int32(copper).int32(chargeValue).int32(payValue).int32(honour).int32(prestige); }
};

struct SelfRecord {
  DetailRecord detail;
  std::string account;
  int64_t exp = 0;  // total experience gained since level 1
  MoneyRecord money;
  int bagSize = 0;
  ServerTime pvpChangeDate{};  // when the player last changed the fight mode
  void fields(auto& io) { io.record(detail).text(account).number(exp).record(money).int16(bagSize).int32(pvpChangeDate); }
};
