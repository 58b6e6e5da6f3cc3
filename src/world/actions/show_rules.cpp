/*
 * Answers two questions from the current state: whether a player is drawn, and whether a drop may
 * be picked up now.
 */
#include "world/actions/show_rules.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/game_setting.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/copies/copy_rules.h"
#include "world/actions/attack_rules.h"
#include "world/objects/scene_info.h"

namespace ShowRules {

// Players who may be attacked are shown even if the setting hides other players.
bool checkPlayerShow(const ScenePlayerInfo& player) {
  auto& scene = sceneInfo();
  if (scene.playArenaMovie) return player.isVirsual;
  auto& self = scene.scenePlayerList.selfPlayer;
  // The local player is shown, and as long as there is none, nobody else is.
  if (!self || &player == self.get()) return static_cast<bool>(self);
  if (player.buffInfo.getIshide()) return false;
  // Where opponents are hideable, the setting applies to everyone; elsewhere it spares those who
  // may be attacked.
  bool isHideable = CopyRules::has(globalData.currentCopyId, CopyRules::HideableOpponents) || !AttackRules::playerCanBeAttack(player);
  return !isHideable || models::gameSetting->showOtherPlayer;
}

bool canPickup(const SceneDropInfo& drop, bool showTips) {
  auto refuseWith = [showTips](const char* tipKey) {
    if (showTips) notice().showTip(texts(tipKey));
    return false;
  };
  if (!models::goodsInfoList->hasRoomFor(drop.templateId)) return refuseWith("scene.pickTips1");
  // Refused without a message, because doDrop() clears this flag when it has already sent a
  // request.
  if (!drop.localPickEnable) return false;
  return drop.canPick() || refuseWith("scene.pickTips2");
}

}  // namespace ShowRules
