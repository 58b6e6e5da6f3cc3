/*
 * Mirrors the local hero's buffs as a row of icons, at most one for each template id. When the
 * hero joins the map's player list, the panel copies the buffs already active and then follows the
 * add and remove events of that hero's buffInfo. It empties itself before the scene's data is
 * cleared.
 */
#include "hud/buff_panel.h"

#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/static/world/buff_template.h"
#include "engine/scene/sprite.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "world/objects/scene_info.h"

constexpr float BUFF_ICON_SIZE = 20;

BuffPanel::BuffPanel() {
  size(8 * BUFF_ICON_SIZE, BUFF_ICON_SIZE);
  direction(Direction::Horizontal);
  margin(3);
  touchable(false);
  sceneInfo().scenePlayerList.addEventListener(GlobalEventType::sceneInfo_selfInfo, &BuffPanel::onSelfAdded, this);
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &BuffPanel::clearAll, this);
}

void BuffPanel::onSelfAdded() {
  // Old icons must go first, because addBuff() skips every id that is still in icons_.
  clearAll();
  auto& buffs = selfOnMap()->buffInfo;
  for (auto& [id, buff] : buffs.getBuffList()) addBuff(buff);
  buffs.addEventListener(GlobalEventType::playerInfo_addBuff, &BuffPanel::addBuff, this);
  buffs.addEventListener(GlobalEventType::playerInfo_removeBuff, &BuffPanel::removeBuff, this);
}

void BuffPanel::addBuff(Ref<BuffItemInfo> buff) {
  auto* row = buff->getTemplate();
  // A picture path of "0" means that the buff has no icon.
  if (!row || row->picPath == "0" || icons_.contains(buff->templateId)) return;
  auto icon = make<ImageView>();
  icon->size(BUFF_ICON_SIZE, BUFF_ICON_SIZE);
  globalManager.sourceCacheManager->setImage(*icon, paths::getBuffImgPath(row->picPath));
  icons_[buff->templateId] = icon;
  push(*icon);
}

void BuffPanel::removeBuff(Ref<BuffItemInfo> buff) {
  auto icon = icons_.find(buff->templateId);
  if (icon == icons_.end()) return;
  // The icon is disposed while the map still holds it; erasing first would invalidate the
  // iterator.
  icon->second->dispose();
  icons_.erase(icon);
  refresh();
}

void BuffPanel::clearAll() {
  for (auto& [id, icon] : icons_) icon->dispose();
  icons_.clear();
  removeAll();
}
