#include "data/model/people/league_info.h"

Model<LeagueInfo> models::leagueInfo;
