#pragma once
// Data about players, in classes of increasing detail: identity, appearance on the map, and fighting values. Data that exists only for the
// local player is in self_player_info.h. Each object dispatches the events about its player.
#include <array>
#include <string>

#include "core/career.h"
#include "core/event.h"
#include "core/server_time.h"
#include "data/model/hero/character_info.h"
#include "data/model/hero/title_list.h"
#include "engine/base/ref.h"
#include "protocol/player.h"

class BasePlayerInfo : public RefCounted, public EventDispatcher {
 public:
  int serverId = 0;
  int combinedServerId = 0;  // the server that the player's server was merged into
  int64_t userId = 0;
  std::string nick;  // use escapeMarkup() before showing it as rich text
  int sex = 0;       // 1 = male, 2 = female, 0 = unknown
  int level = 0;
  Career career{};
  int vipLevel = 0;
  int gm = 0;  // 1 or 2 for a game master

  virtual void setCareer(Career value) { career = value; }
  virtual void setLevel(int value);
  void setVipLevel(int value);
};

class FigurePlayerInfo : public BasePlayerInfo {
 public:
  int64_t uniteId = 0;  // id of the guild
  std::string uniteName;
  int uniteLevel = 0;
  GuildJob::Job uniteJob = GuildJob::member;
  PKmodeType::Mode pvpMode = PKmodeType::PEACE;
  ServerTime pvpChangeDate{};  // when the player last changed pvpMode
  int killValue = 0, combat = 0, teamId = 0;
  int shenId = 0, moId = 0;  // ids in DrevoTemplateInfo of the offices that the player holds on the lists "gods" and "demons"; 0 = none
  int64_t marryId = 0;
  int marryType = 0;
  std::string marryName;
  int jieyiPos = 0;  // position among the sworn brothers, 1 to 3
  std::string jieyiName;
  TitleList titleInfo;
  Ref<CharacterInfo> characterInfo = make<CharacterInfo>();

  void setCareer(Career value) override;
  bool getIsHorse() const { return characterInfo->isHorse; }
  void setIsHorse(bool mounted) { characterInfo->isHorse = mounted; }
  int getHorseId() const { return characterInfo->getStyle(CharacterInfo::rider); }  // unused
  void resetCharacter();
  void setNick(const std::string& name);
  void updateDrevoId(int shen, int mo);
  void updateUniteId(int64_t id, GuildJob::Job job);
  std::string getClubJobName() const;
  void setPKmode(PKmodeType::Mode mode, bool showTip = false);
  virtual void updateCombat(int value) { combat = value; }
  virtual void clearAllData() { titleInfo.clearAllData(); }

  // Functions that store the data of messages. `userId` must be set first. The appearance is refreshed only once, at the end.
  void setFigurePlayer(const FigureRecord& figure);
  void setPlayerStyleBin(const LookRecord& look, bool refresh = true);
  void setPlayerTitle(const TitlesRecord& titles);

 private:
  bool isSelf() const;
};

class DetailPlayerInfo : public FigurePlayerInfo {
 public:
  int maxHP = 0, currentHP = 0;
  int attack = 0, defense = 0, proAttack = 0, proDefense = 0, hurt = 0, inhurt = 0;
  std::array<int, 4> abilitys{};  // hit, dodge, critical hit, tenacity
  int sunder = 0;                 // defence against weapons
  int criHurt = 0;                // defence against spells
  int honour = 0, prestige = 0, charm = 0, renqi = 0;

  void sendPropertyHp();  // dispatches the event for changed health and attributes
  void setDetailPlayer(const DetailRecord& detail);
};
