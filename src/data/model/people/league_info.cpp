#include "data/model/people/league_info.h"

#include "protocol/league.h"

Model<LeagueInfo> models::leagueInfo;

void CommonMessageAdder::leagueApply(int64_t guildId) {
  models::leagueInfo->hasApplyList.push_back(guildId);
  serverSocket().send(MessageType::LEAGUE_REQUEST, LeagueRequest{guildId});
}
