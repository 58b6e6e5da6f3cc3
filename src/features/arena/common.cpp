/*
 * Helpers that fill named widgets of a screen, compute a percentage and copy a player's figure.
 * They hold no state apart from Glow, which passes its weak reference to switchEffect on each
 * change.
 */
#include "features/arena/common.h"

#include "core/global_manager.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/ui_panel_container.h"

int percentUp(int64_t part, int64_t whole) {
  // Adding whole - 1 before dividing rounds up: 1 of 300 gives (100 + 299) / 300 = 1. The clamp
  // keeps the result between 0 and 100.
  return whole > 0 ? static_cast<int>((std::clamp<int64_t>(part, 0, whole) * 100 + whole - 1) / whole) : 0;
}

void closeTabbedWindow() { globalManager.uiPanelContainer->close(); }

Ref<FigurePlayerInfo> cloneFigurePlayerInfo(const FigurePlayerInfo& player) {
  auto clone = make<FigurePlayerInfo>();
  // Unsigned arithmetic wraps, so even the smallest int64_t can be negated without signed
  // overflow.
  clone->userId = static_cast<int64_t>(0 - static_cast<uint64_t>(player.userId));
  clone->serverId = player.serverId;
  clone->combat = player.combat;
  clone->nick = player.nick;
  clone->level = player.level;
  clone->setCareer(player.career);
  clone->characterInfo->copyStyleBin(*player.characterInfo);
  return clone;
}

void showSign(View& view, bool won) {
  view.frame("signImg", won ? "arena/succ.png" : "arena/fail.png");
  view.set("signLabel", won ? "胜利" : "失败");
  view.at<Label>("signLabel").tint(won ? palette::brightGold : palette::brightVermilion);
}

void showTries(View& view, int tries) {
  constexpr int ICONS = 5;
  // More than five tries light all five icons, and zero or fewer hide them all.
  for (int icon = 1; icon <= ICONS; ++icon) view.show(filled("fightIcon%s", icon), icon <= tries);
}

void Glow::show(bool on) { switchEffect(effect_, on, place_, id_, scale_); }
