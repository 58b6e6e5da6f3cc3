/*
 * Joins an icon, a touch area and a skill into one button of the skill bar. Touches shrink the
 * icon and a tap calls the function given by the owner. The skill reports its cooldown by an
 * event, which puts a new shadow on the icon. A button must be enabled before it gets its skill,
 * because a disabled one ignores cooldowns.
 */
#include "hud/scene_skill_item_view.h"

#include "core/events/skills.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/sounds.h"
#include "data/static/goods/goods_type.h"
#include "engine/scene/sprite.h"
#include "hud/skill_cool_down.h"
#include "ui/kit/figures/source_cache_manager.h"

constexpr float PRESSED_SCALE = 0.9f;

std::string skillIcon(std::string_view folder) { return paths::getDisplayItemPath(folder, GoodsIconPathType::SKILL_ICON); }

SceneSkillItemView::SceneSkillItemView(Sprite& icon, Widget& button, std::function<void()> onTap, int number)
    : place(number), icon_(icon), button_(button) {
  // Read once, while the icon is at rest. Taking the current scale at each touch would shrink the
  // icon further with every move.
  float fullScale = icon.scale().x;
  button.touchable(true);
  button.onTouch([this, fullScale](const Touch& touch) {
    bool isPressed = touch.phase == Phase::Began || touch.phase == Phase::Moved;
    icon_->scale(isPressed ? fullScale * PRESSED_SCALE : fullScale);
  });
  button.onTap([onTap = std::move(onTap)] {
    sounds::playSound(sounds::BTN);
    onTap();
  });
}

void SceneSkillItemView::setEnabled(bool enabled) {
  if (isEnabled_ == enabled) return;
  isEnabled_ = enabled;
  icon_->enabled(enabled);
  button_->enabled(enabled);
}

// Hides a new skill without disabling it, until its announcement has flown to this button.
void SceneSkillItemView::setVisible(bool visible) {
  icon_->visible(visible);
  button_->touchable(visible);
}

void SceneSkillItemView::setImage(std::string_view path) {
  globalManager.sourceCacheManager->setImage(*icon_, path, SourceStaticType::neverClear);
}

void SceneSkillItemView::setSkillInfo(Ref<SkillItemInfo> skill) {
  // Setting the same skill again keeps the listener and the running shadow.
  if (info_ == skill) return;
  if (info_) info_->removeEventListener(GlobalEventType::playerInfo_skillCD, &SceneSkillItemView::updateCDEffect, this);
  info_ = std::move(skill);
  if (info_) info_->addEventListener(GlobalEventType::playerInfo_skillCD, &SceneSkillItemView::updateCDEffect, this);
  // The listener reports later changes only, so a cooldown that is already running must be fetched
  // here.
  updateCDEffect(info_ ? info_->getLeftCoolingTime() : 0);
}

void SceneSkillItemView::updateCDEffect(int64_t leftMs) {
  if (!isEnabled_) return;
  // The old shadow goes first, or two would lie on the icon. This also clears it when no time is
  // left.
  if (coolDown_) coolDown_->dispose();
  if (leftMs <= 0) return;
  auto shadow = make<SkillCoolDown>(leftMs);
  icon_->add(*shadow, 9);
  coolDown_ = shadow;
}
