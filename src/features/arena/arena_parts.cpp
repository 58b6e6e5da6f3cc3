/*
 * Calculates percentages, copies player data and sets widgets that the arena screens share by
 * name. Only Glow has state: it remembers its effect so that a later call can switch it off.
 */
#include "features/arena/arena_parts.h"

#include "core/global_manager.h"
#include "engine/base/divide.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/ui_panel_container.h"

// Rounding up makes small progress visible: 1 of 300 gives 1, not 0. Values outside the range
// count as 0 or as the maximum.
int percentRoundedUp(int64_t value, int64_t maximum) {
  return maximum > 0 ? static_cast<int>(divideUp(std::clamp<int64_t>(value, 0, maximum) * 100, maximum)) : 0;
}

void closeWindow() { globalManager.uiPanelContainer->close(); }

Ref<FigurePlayerInfo> cloneFigurePlayerInfo(const FigurePlayerInfo& player) {
  auto clone = make<FigurePlayerInfo>();
  // Negating as unsigned wraps around for the smallest id, where a signed negation would overflow.
  clone->userId = static_cast<int64_t>(0 - static_cast<uint64_t>(player.userId));
  clone->serverId = player.serverId;
  clone->combat = player.combat;
  clone->nick = player.nick;
  clone->level = player.level;
  clone->setCareer(player.career);
  clone->characterInfo->copyStyles(*player.characterInfo);
  return clone;
}

void showVerdict(View& view, bool won) {
  view.showFrame("signImg", won ? "arena/succ.png" : "arena/fail.png");
  view.set("signLabel", won ? "胜利" : "失败");
  view.showColour("signLabel", won ? palette::brightGold : palette::brightVermilion);
}

void showAttemptsLeft(View& view, int tries) {
  constexpr int ICONS = 5;
  for (int icon = 1; icon <= ICONS; ++icon) view.show(formatText("fightIcon%s", icon), icon <= tries);
}

void Glow::show(bool on) { switchEffect(effect_, on, target_, id_, scale_); }
