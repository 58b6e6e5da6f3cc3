/*
 * Handles requests to enter or leave a dungeon, which arrive as events on the bus. Entering first
 * passes the local checks in entryRefusal() and stops there with a message if one fails. After
 * that, a player in a team sends an application for a team dungeon, and everyone else stops moving
 * and enters directly.
 */
#include "world/actions/copy_tester.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"
#include "data/model/people/team_data.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/map_template.h"
#include "protocol/copies.h"
#include "protocol/copy_vote.h"
#include "world/actions/walk_tester.h"

namespace {
// The first reason why the player may not enter the dungeon, or an empty string. The server checks the rest.
std::string entryRefusal(const CopyTemplateInfo& copy) {
  auto& self = selfInfo();
  if (isInCopy()) return texts("scene.copyTips1");
  // The remaining entries matter only in dungeons that count them.
  if (CopyRules::checkCount(copy.copyId) && models::copyInfo->getCopyLeftCount(copy.copyId) <= 0) return texts("scene.copyTips2");
  if (self.level < copy.minLevel) return texts("scene.copyTips3", copy.minLevel);
  if (self.level > copy.maxLevel) return texts("scene.copyTips4");
  // League level 0 has its own message. Otherwise the next check names the level needed, for
  // example 3 for a league of level 2.
  if (models::leagueInfo->level == 0 && copy.leagueLevel > 0) return texts("scene.copyTips5");
  if (models::leagueInfo->level < copy.leagueLevel) return texts("scene.copyTips6", copy.leagueLevel);
  // A player without a team passes this check and enters a team dungeon directly.
  if (copy.isTeamCopy() && models::teamData->teamId > 0 && !models::teamData->isLeader()) return texts("scene.copyTips7");
  return {};
}
}  // namespace

CopyTester::CopyTester(WalkTester& walkTester) : walkTester_(walkTester) {
  bus().addEventListener(GlobalEventType::playerInfo_enterCopy, &CopyTester::enterCopy, this);
  bus().addEventListener(GlobalEventType::playerInfo_exitCopy, &CopyTester::exitCopy, this);
}

void CopyTester::enterCopy(const CopyEntry& entry) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(entry.copyId);
  if (!copy) return;
  if (std::string refusal = entryRefusal(*copy); !refusal.empty()) return notice().showTip(refusal);
  selfInfo().outCopyTrigger.clear();  // removes actions left over from an earlier request that the server refused
  // The player is not stopped here, because this only applies for entry.
  if (copy->isTeamCopy() && models::teamData->teamId > 0) return SceneMessageSender::sendEnterCopyApply(entry.copyId);
  walkTester_.stopMoving();
  SceneMessageSender::sendEnterCopy(entry.copyId, entry.choice);
}

void CopyTester::exitCopy() { SceneMessageSender::sendQuitCopy(); }
