#pragma once
// What is allowed and what is shown in certain dungeons. The dungeon table does not hold these rules. Outside of dungeons, the id is -1,
// and every rule answers as for an ordinary dungeon.
//
//   if (!CopyRules::canRider(globalData.currentCopyId)) ...
#include <algorithm>
#include <initializer_list>

#include "data/static/copies/copy_id.h"

namespace CopyRules {
using namespace CopyId;

constexpr bool oneOf(int copyId, std::initializer_list<int> copies) { return std::ranges::find(copies, copyId) != copies.end(); }

// Entering and leaving.
constexpr bool needGetTimeAndMonsterInfo(int id) {
  return !oneOf(id, {DATI, MINESWEEPER, YUANGU, ZHANXIAN, TANBAO, YICHUI, CHAOS, BANGZHAN, SHU_LINGJING, HUA_LINGJING, DEFENED, STARCRAFT,
                     CROSSBOSS, SKYDREAMLAND});
}
constexpr bool checkCount(int id) { return !oneOf(id, {DUJIE, TREASURE, QIN_QI_LINGJING, SHU_LINGJING, HUA_LINGJING}); }

// Fights.
constexpr bool isWarState(int id) { return oneOf(id, {CHAOS, DEFENED, YUANGU, SKYDREAMLAND}); }  // players can attack only other camps
constexpr bool canAttackLeague(int id) { return !oneOf(id, {BANGZHAN, CROSSBOSS}); }
constexpr bool autoSelectAttackPlayer(int id) { return oneOf(id, {DATI, YUANGU}); }
constexpr bool canSkillsAutoTargetPlayers(int id) { return oneOf(id, {DATI, YUANGU}); }
constexpr bool walkCompleteSelectPlayer(int id) { return !oneOf(id, {DATI, YUANGU}); }
constexpr bool canUseCommonOrDefaultSkill(int id) { return !oneOf(id, {DATI, YICHUI, TANBAO, MINESWEEPER}); }
constexpr bool canHangup(int id) { return !oneOf(id, {CHAOS, DATI, YUANGU, MINESWEEPER, ZHANXIAN, TANBAO, BANGZHAN, STARCRAFT}); }
constexpr bool isCanStopColl(int id) { return oneOf(id, {SKYDREAMLAND, CHAOS}); }
constexpr bool showRelivePanel(int id) { return id != ZHANXIAN; }
constexpr bool yuandiRelivePanel(int id) {
  return oneOf(id, {TAOYUAN, CHAOS, YUANGU, BANGZHAN, CROSSBOSS, SKYDREAMLAND, BOSSVIP1, BOSSVIP2, BOSSVIP3});
}

constexpr bool autoDropWhenWalk(int id) { return oneOf(id, {TANBAO, YICHUI}); }

// Figures.
constexpr bool canRider(int id) { return !oneOf(id, {SKYDREAMLAND, CHAOS, DATI, BANGZHAN, STARCRAFT, CROSSBOSS, MINESWEEPER}); }
constexpr bool isShowPet(int id) { return !oneOf(id, {DATI, YICHUI, TANBAO, MINESWEEPER}); }
constexpr bool isHidePetFigure(int id) { return oneOf(id, {BANGZHAN, YUANGU, CROSSBOSS}); }
constexpr bool hideTitle(int id) { return oneOf(id, {DATI, YICHUI, TANBAO, BANGZHAN, CROSSBOSS}); }
constexpr bool showClubName(int id) { return id != YUANGU; }
constexpr bool showSprite(int id) { return !oneOf(id, {DATI, YUANGU, YICHUI, TANBAO, BANGZHAN, STARCRAFT, CROSSBOSS, MINESWEEPER}); }
constexpr bool showLonghun(int id) { return !oneOf(id, {CHAOS, BANGZHAN, STARCRAFT, CROSSBOSS}); }
constexpr bool showFazhen(int id) { return id != CHAOS; }
constexpr bool showFoot(int id) { return id != CHAOS; }
constexpr bool showWing(int id) { return !oneOf(id, {BANGZHAN, CROSSBOSS}); }
constexpr bool showOtherCollectState(int id) { return id == TANBAO; }

}  // namespace CopyRules
