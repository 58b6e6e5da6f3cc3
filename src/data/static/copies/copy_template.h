#pragma once
#include <string>
#include <vector>

#include "data/static/copies/copy_id.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A stage of a dungeon: its map, its boss and its rewards.
struct CopyMissionTemplateInfo {
  int copyId = 0, missionId = 0, mapId = 0;
  int needLevel = 0;
  int bossId = 0;
  int awardExp = 0, copper = 0;
  std::string rewardItems;                // see getRewardItems()
  std::vector<CareerReward> firstAwards;  // for the first victory ever
  int firstTitleId = 0;
  int64_t fight = 0;  // recommended combat power; for a guild boss, the total health of this boss and those before it
  std::vector<CareerReward> todayFirstAwards;  // for the first victory of a day

  void fields(auto& io) {
    io.int32(copyId).int32(missionId).int32(mapId).int16(needLevel).int32(bossId).int32(awardExp).int32(copper);
    column::numberText(io, rewardItems, "#|,");
    column::rewards(io, firstAwards);
    io.int32(firstTitleId).number(fight);
    column::rewards(io, todayFirstAwards);
  }
  // Only the material dungeon has a different list for each `day`, 1 to 7.
  std::vector<Reward> getRewardItems(int day = 1) const;
};
int materialDay(int64_t serverDay);  // day of the material dungeon, 1 to 7
class CopyMissionTemplateList : public TemplateList<CopyMissionTemplateInfo, &CopyMissionTemplateInfo::missionId> {};

struct CopyTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  enum CardType : int { demonCard = 2 };
  enum Type : int { leagueBoss = 5 };

  int copyId = 0;
  CardType cardType{};
  Type type{};
  std::string name, descript;
  int dayTimes = 0;  // attempts a day
  int recommend = 0;
  int minLevel = 0, maxLevel = 0;
  int minPlayer = 0, maxPlayer = 0;
  int copyTime = 0;  // seconds that a run may last
  int leagueLevel = 0;
  int buffId = 0, cost = 0;
  std::vector<int64_t> missions;  // mission ids, in order
  std::string copyAward;          // see getTreasureAward()
  int flushTime = 0;              // seconds until a defeated boss comes back

  void fields(auto& io) {
    io.int32(copyId).byte(cardType).byte(type).text(name).text(descript).int16(dayTimes).byte(recommend);
    io.int16(minLevel).int16(maxLevel).int16(minPlayer).int16(maxPlayer).int32(copyTime).byte(leagueLevel).int32(buffId).int32(cost);
    column::numbers(io, missions, ',');
    column::numberText(io, copyAward, "#|,");
    io.int32(flushTime);
  }
  bool isTeamCopy() const { return maxPlayer > 1 && maxPlayer != 999; }
  std::vector<Reward> getTreasureAward(int hard) const;                 // `hard` is the difficulty, counted from 1
  const CopyMissionTemplateInfo* findMission(int missionNumber) const;  // `missionNumber` is counted from 1
  const CopyMissionTemplateInfo* getFirstMission() const { return findMission(1); }
  int missionIndexToId(int missionNumber) const;  // returns 0 if there is no such mission
  // Returns the number of a mission, counted from 1. When all missions are done, the server sends an id after the last one: for this id,
  // returns the number of missions + 1. Returns -1 for any other unknown id.
  int missionIdToIndex(int missionId) const;
};
class CopyTemplateList : public TemplateList<CopyTemplateInfo, &CopyTemplateInfo::copyId> {
 public:
  bool isXMCopy(int copyId) const;
  const std::vector<const CopyTemplateInfo*>& getXMCopy() const { return xmList_; }  // demon dungeons, sorted by id
  const std::vector<const CopyTemplateInfo*>& getLeagueBossCopyList() const { return leagueList_; }

 private:
  void complete() override;
  std::vector<const CopyTemplateInfo*> xmList_, leagueList_;
};

// The six prizes on the wheel of fortune at the end of a dungeon.
struct CopyPlateTemplateInfo {
  int id = 0;  // id of the dungeon
  std::string name;
  struct Prize {
    int templateId = 0, count = 0;
    int unused = 0;
    BaseCareer career{};  // who can win the prize
  };
  std::vector<Prize> items;
  void fields(auto& io) {
    io.int32(id).text(name);
    column::entries<4>(io, items, &Prize::templateId, &Prize::count, &Prize::unused, &Prize::career);
  }
};
class CopyPlateTemplateList : public TemplateList<CopyPlateTemplateInfo, &CopyPlateTemplateInfo::id> {};

struct CopyCompleteAwardTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int copyId = 0;
  int missionId = 0;  // despite its name, the number of the mission that follows the chest, counted from 1
  std::vector<Reward> rewardItems;
  void fields(auto& io) {
    io.int32(copyId).int32(missionId);
    column::rewards(io, rewardItems);
  }
};
class CopyCompleteAwardTemplateList : public TemplateGrid<CopyCompleteAwardTemplateInfo, &CopyCompleteAwardTemplateInfo::copyId,
                                                          &CopyCompleteAwardTemplateInfo::missionId> {};

namespace allTemplates {
extern Table<CopyTemplateList> copyTemplateList;
extern Table<CopyMissionTemplateList> copyMissionTemplateList;
extern Table<CopyPlateTemplateList> copyPlateTemplateList;
extern Table<CopyCompleteAwardTemplateList> copyCompleteAwardTemplateList;
}  // namespace allTemplates
