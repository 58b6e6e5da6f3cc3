/*
 * Defines the tables of dungeons, missions, prize wheels and chests, and the lookups that link
 * them. A dungeon lists the ids of its missions in order; callers mostly work with a mission's
 * number, which is translated to an id and then to a row of the mission table. Some rewards are
 * kept as text and are split and parsed at each call.
 */
#include "data/static/copies/copy_template.h"

#include <algorithm>

#include "data/static/copies/copy_rules.h"
#include "data/static/table/define_table.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Table<CopyTemplateList> allTemplates::copyTemplateList{23, "copy"};
Table<CopyMissionTemplateList> allTemplates::copyMissionTemplateList{24, "copyMission"};
Table<CopyPlateTemplateList> allTemplates::copyPlateTemplateList{25, "copyPlate"};
Table<CopyCompleteAwardTemplateList> allTemplates::copyCompleteAwardTemplateList{88, "copyCompleteAward"};

// Returns one of the lists in a text, which are separated by "#". `number` is counted from 1.
static std::string listNumber(const std::string& text, int number) { return entryAt(splitString(text, "#"), number - 1); }

// In the weekday case the text holds one list per day, and day 2 reads the second. Otherwise the
// whole text is one list and `day` is ignored.
std::vector<Reward> CopyMissionTemplateInfo::getRewardItems(int day) const {
  return column::parseRewards(CopyRules::has(copyId, CopyRules::RewardsByWeekday) ? listNumber(rewardItems, day) : rewardItems);
}

// In C++ the remainder of a negative number is not positive, hence the added 7: day 0 gives -1,
// then 6, then 7. Day 8 gives 0, then 1.
int materialDay(int64_t serverDay) { return static_cast<int>(((serverDay - 1) % 7 + 7) % 7) + 1; }

std::vector<Reward> CopyTemplateInfo::getTreasureAward(int hard) const { return column::parseRewards(listNumber(copyAward, hard)); }

const CopyMissionTemplateInfo* CopyTemplateInfo::findMission(int missionNumber) const {
  int missionId = missionIndexToId(missionNumber);
  auto* mission = allTemplates::copyMissionTemplateList->getTemplate(missionId);
  // A number outside the list has become id 0 and is not reported. Only a listed id without a row
  // is a mistake in the data.
  if (missionId && !mission) logOnce("mission", formatText("copy %s names mission %s, which has no row", copyId, missionId));
  return mission;
}

int CopyTemplateInfo::missionIndexToId(int missionNumber) const {
  auto* id = findNth(missions, missionNumber);
  return id ? static_cast<int>(*id) : 0;
}

int CopyTemplateInfo::missionIdToIndex(int missionId) const {
  auto at = std::ranges::find(missions, missionId);
  // For missions 101, 102 and 103, id 102 gives 2, 104 gives 4 and 50 gives -1. The test for an
  // empty list must come first, because back() needs an element.
  if (at == missions.end() && (missions.empty() || missionId < missions.back())) return -1;
  return static_cast<int>(at - missions.begin()) + 1;
}

// Goes by the card type in the table, not by the id range in CopyId. An unknown id gives false.
bool CopyTemplateList::isXMCopy(int copyId) const {
  auto* copy = getTemplate(copyId);
  return copy && copy->cardType == CopyTemplateInfo::demonCard;
}

// Clears both lists first, so that a repeated call does not add dungeons twice. They hold pointers
// to the table's rows, not copies, so the rows must not move afterwards.
void CopyTemplateList::complete() {
  xmList_.clear();
  leagueList_.clear();
  for (auto& copy : getTemplates()) {
    if (copy.cardType == CopyTemplateInfo::demonCard) xmList_.push_back(&copy);
    if (copy.type == CopyTemplateInfo::leagueBoss) leagueList_.push_back(&copy);
  }
  std::ranges::stable_sort(xmList_, {}, &CopyTemplateInfo::copyId);
  std::ranges::stable_sort(leagueList_, {}, &CopyTemplateInfo::copyId);
}
