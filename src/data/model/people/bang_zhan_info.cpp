/*
 * Stores the figures and guild ranking of the guild war and dispatches an event after each update.
 */
#include "data/model/people/bang_zhan_info.h"

#include "core/events/guild_war.h"

Model<BangZhanInfo> models::bangZhanInfo;

void BangZhanInfo::setApplicantNum(int count) {
  applicantNum = count;
  dispatch(GlobalEventType::bangzhan_applicantNum);
}

void BangZhanInfo::updateInfo(const GuildWarPersonRank& page) {
  totalPage = page.totalPage;
  victoryNum = page.victoryNum;
  personScore = page.personScore;
  // Replaces the entry of the same rank and keeps the others, so pages may arrive in any order or
  // repeatedly.
  for (auto& club : page.clubs) rankInfoList[club.rank] = club;
  dispatch(GlobalEventType::bangzhanRankInfo_update);
}

void BangZhanInfo::clearAllData() {
  applicantNum = totalPage = victoryNum = personScore = 0;
  rankInfoList.clear();
}
