#pragma once
// Players, in the depth that a use needs: who somebody is, how he looks on the map, how he fights. What only the own player
// knows of itself is in self_player_info.h. Each raises its events on itself.
#include <array>
#include <string>

#include "core/event.h"
#include "data/model/hero/character_info.h"
#include "data/model/hero/title_list.h"
#include "engine/base/ref.h"
#include "protocol/player.h"

class BasePlayerInfo : public RefCounted, public EventDispatcher {
 public:
  int serverId = 0, combinedServerId = 0;  // the second is the one that the first was merged into
  int64_t userId = 0;
  std::string nick;  // escapeMarkup() before it enters rich text
  int sex = 0;       // 1 or 2; 0 = not known
  int level = 0, career = 0, vipLevel = 0;
  int gm = 0;  // a game master, 1 or 2

  virtual void setCareer(int value) { career = value; }
  virtual void setLevel(int value);
  void setVipLevel(int value);
};

class FigurePlayerInfo : public BasePlayerInfo {
 public:
  int64_t uniteId = 0;  // of the guild
  std::string uniteName;
  int uniteLevel = 0, uniteJob = 0;  // 1 leads it, 2 is the deputy
  int pvpMode = 0;
  int64_t pvpChangeDate = 0;  // seconds
  int killValue = 0, combat = 0, teamId = 0;
  int shenId = 0, moId = 0;  // posts with the gods and with the demons
  int64_t marryId = 0;
  int marryType = 0;
  std::string marryName;
  int jieyiPos = 0;  // place among the sworn brothers, 1 to 3
  std::string jieyiName;
  TitleList titleInfo;
  Ref<CharacterInfo> characterInfo = make<CharacterInfo>();

  void setCareer(int value) override;
  bool getIsHorse() const { return characterInfo->isHorse; }
  void setIsHorse(bool mounted) { characterInfo->isHorse = mounted; }
  int getHorseId() const { return characterInfo->getStyle(CharacterInfo::rider); }
  void resetCharacter();
  void setNick(const std::string& name);
  void updateDrevoId(int shen, int mo);
  void updateUniteId(int64_t id, int job);
  std::string getClubJobName() const;
  void setPKmode(int mode, bool showTip = false);
  virtual void updateCombat(int value) { combat = value; }
  virtual void clearAllData() { titleInfo.clearAllData(); }

  // What messages tell. `userId` must be set before; the look is refreshed once, at the end.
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
  std::array<int, 4> abilitys{};
  int sunder = 0, criHurt = 0;
  int honour = 0, prestige = 0, charm = 0, renqi = 0;

  void sendPropertyHp();  // the values above have changed
  void setDetailPlayer(const DetailRecord& detail);
};
