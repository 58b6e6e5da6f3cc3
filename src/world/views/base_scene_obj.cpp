/*
 * Draws one map object and keeps the picture in step with its SceneObjInfo. Position, direction
 * and translucency are compared with the model in updateFrame(), while a change of selection
 * arrives as an event. Name, shadow, selection mark, figure and effects hang in body_, and the
 * view itself enters or leaves the map's object layer through setFigureVisible(). init() has to
 * follow construction, because it gives shadow, name and visibility their first values.
 */
#include "world/views/base_scene_obj.h"

#include <utility>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "data/model/hero/character_info.h"
#include "data/static/copies/copy_rules.h"
#include "ui/kit/effects/effect_creator.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
constexpr float FADE_SECONDS = 0.25f;

// Stops whatever the node is running, so that two fades do not pull its opacity in different
// directions.
void fade(Node& node, int opacity) {
  node.stopActions();
  node.run(fadeTo(FADE_SECONDS, opacity));
}

// Requires an existing scene module.
LibSceneObjController& objectLayer() { return globalManager.sceneModule->mapController.getSoController(); }
}  // namespace

BaseSceneObj::BaseSceneObj(SceneObjInfo& info) : info_(info), shownPosition_(info.getPosition()) {
  // Both levels pass their opacity on to their children. The view's own opacity serves appearing
  // and vanishing, that of body_ translucency, so neither fade stops the other.
  cascadeOpacity(true);
  body_->cascadeOpacity(true);
  add(*body_);
  body_->add(*nameField_, NAME);
  shadow_->frame("sceneShadow.png");
  body_->add(*shadow_, GROUND);
  body_->add(*selectView_, GROUND);
  info.addEventListener(GlobalEventType::sceneinfo_target, &BaseSceneObj::selectChangeHandler, this);
}

void BaseSceneObj::init() {
  updateShadow();
  selectChangeHandler();  // the map object may have been selected before this view existed
  updateVisible();
}

void BaseSceneObj::updateFrame() {
  if (shownPosition_ != info_->getPosition()) {
    shownPosition_ = info_->getPosition();
    objectLayer().moveSceneObj(*this);
  }
  // A direction of 0 or less leaves the figure looking where it did.
  if (character_ && info_->getDir() > 0) character_->updateDir(info_->getDir());
  // Fades only when the value changes; otherwise the fade would start again in every frame.
  bool wasTranslucent = std::exchange(isTranslucent_, shouldBeTranslucent());
  if (isTranslucent_ != wasTranslucent) fade(*body_, isTranslucent_ ? TRANSLUCENT_OPACITY : 255);
}

// --- visibility

bool BaseSceneObj::checkShow() const { return !sceneInfo().playArenaMovie; }

bool BaseSceneObj::isInSight() const { return sceneInfo().rules.isInSight(*info_); }

// Showing fades in from 0, hiding takes effect at once. Repeated calls with the same value do
// nothing, so the view is not added to the layer twice.
void BaseSceneObj::setFigureVisible(bool visible) {
  if (figureVisible_ == visible) return;
  figureVisible_ = visible;
  if (!visible) return objectLayer().removeSceneObj(*this);
  opacity(0);
  fade(*this, 255);
  objectLayer().addSceneObj(*this);
}

// A hidden view has nothing to fade and is disposed of immediately. Otherwise disposal is the last
// step of the action, so stopping the view's actions meanwhile would cancel it too.
void BaseSceneObj::fadeAway() {
  if (!figureVisible_) return dispose();
  stopActions();
  run(sequence(fadeTo(FADE_SECONDS, 0), call([this] { dispose(); })));
}

void BaseSceneObj::dispose() {
  // The destructor of SceneModule resets this pointer before its members are destroyed, and then
  // the object layer can no longer be reached.
  if (globalManager.sceneModule) setFigureVisible(false);
  SceneObjNode::dispose();
}

// --- figure and shadow

BaseCharacter& BaseSceneObj::createFigure(Ref<CharacterInfo> look, Point offset, float scale) {
  character_ = make<BaseCharacter>(std::move(look));
  character_->scale(scale);
  character_->show(info_->getDir());
  // Stays invisible until the callback reports a look. Later changes find an opacity above 0 and
  // do not fade in again.
  character_->opacity(0);
  character_->setLookChangedCallback([this] {
    if (character_->opacity() == 0) character_->run(fadeIn(FADE_SECONDS));
    onLookChange();
  });
  attachFigure(*character_, offset);
  return *character_;
}

void BaseSceneObj::attachFigure(Node& figure, Point offset) {
  figure_ = figure;
  body_->add(figure, FIGURE);
  placeFigure(offset);
}

// The offset is not stored, so a call before attachFigure() has no effect.
void BaseSceneObj::placeFigure(Point offset) {
  if (figure_) figure_->position(offset);
}

void BaseSceneObj::updateShadow() {
  shadow_->visible(showShadow());
  shadow_->scale(getShadowSize());
  selectView_->scale(getShadowSize());
}

// The same ID keeps the current effect, even if another scale is passed. The ID is stored before
// creation, so an effect that could not be created is not tried again until the ID changes. A
// scale of 0 or less keeps the effect's own size.
Effect* BaseSceneObj::replaceEffect(AttachedEffect& attached, int effectId, Depth depth, float scale) {
  if (attached.id == effectId) return attached.effect.get();
  attached.id = effectId;
  if (attached.effect) attached.effect->dispose();
  attached.effect = {};
  auto effect = globalManager.effectCreator->create(effectId, Effect::AtEnd::Dispose);
  if (!effect) return nullptr;
  if (scale > 0) effect->scale(scale);
  body_->add(*effect, depth);
  effect->move(0, 0);
  effect->play();
  attached.effect = effect;
  return effect.get();
}

// --- name and selection

void BaseSceneObj::updateName() {
  SceneNameLabel::Content content{.campIcon = getCampIcon()};
  // Selection shows a name that is otherwise off, but hideName() overrules both. The camp icon
  // does not depend on either.
  bool isNameWanted = showName() || info_->getIsSelect();
  if (isNameWanted && !hideName() && !info_->getName().empty()) {
    content.lines = getNameLines();
    content.titleId = CopyRules::hideTitle(globalData.currentCopyId) ? 0 : info_->getTitleId();
  }
  nameField_->update(content);
  nameField_->y(getNameHeight());
}

// State 1 is blue and state 2 red. State 3 is red with two camps but green with three, and state 0
// gives no icon with two camps but green with three.
std::string BaseSceneObj::campIconOf(int warState) {
  bool hasThreeCamps = CopyRules::has(globalData.currentCopyId, CopyRules::ThreeCampIcons);
  bool hasTwoCamps = CopyRules::has(globalData.currentCopyId, CopyRules::TwoCampIcons) && warState != 0;
  if (!hasThreeCamps && !hasTwoCamps) return {};
  if (warState == 1) return "icon/copyBlueIcon.png";
  if (warState == 2 || hasTwoCamps) return "icon/copyRedIcon.png";
  return "icon/copyGreenIcon.png";
}

std::vector<SceneNameLabel::Line> BaseSceneObj::getNameLines() const { return {{info_->getName(), info_->getNameColor()}}; }

void BaseSceneObj::selectChangeHandler() {
  // Needed here because updateName() also shows the name of a selected object.
  updateName();
  selectView_->frame(info_->getIsSelect() ? getSelectIcon() : "");
}
