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
constexpr float FADE = 0.25f;  // seconds

void fade(Node& node, int opacity) {
  node.stopActions();
  node.run(fadeTo(FADE, opacity));
}

LibSceneObjController& layer() { return globalManager.sceneModule->mapController.getSoController(); }
}  // namespace

BaseSceneObj::BaseSceneObj(SceneObjInfo& info) : info_(info), place_(info.getPosition()) {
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

void BaseSceneObj::follow() {
  if (std::exchange(place_, info_->getPosition()) != place_) layer().moveSceneObj(*this);
  if (character_ && info_->getDir() > 0) character_->updateDir(info_->getDir());
  bool wasInMask = std::exchange(inMask_, isInMask());
  if (inMask_ != wasInMask) fade(*body_, inMask_ ? SEE_THROUGH : 255);
}

// --- visibility

bool BaseSceneObj::checkShow() const { return !sceneInfo().playArenaMovie; }

bool BaseSceneObj::isInSight() const { return sceneInfo().rules.isInSight(*info_); }

void BaseSceneObj::setFigureVisible(bool visible) {
  if (std::exchange(figureVisible_, visible) == visible) return;
  if (!visible) return layer().removeSceneObj(*this);
  opacity(0);
  fade(*this, 255);
  layer().addSceneObj(*this);
}

void BaseSceneObj::fadeAway() {
  if (!figureVisible_) return dispose();
  stopActions();
  run(sequence(fadeTo(FADE, 0), call([this] { dispose(); })));
}

void BaseSceneObj::dispose() {
  if (globalManager.sceneModule) setFigureVisible(false);
  SceneObjNode::dispose();
}

// --- figure and shadow

BaseCharacter& BaseSceneObj::makeFigure(Ref<CharacterInfo> look, Point offset, float scale) {
  character_ = make<BaseCharacter>(std::move(look));
  character_->scale(scale);
  character_->show(info_->getDir());
  character_->opacity(0);
  character_->setLookCallback([this] {
    if (character_->opacity() == 0) character_->run(fadeIn(FADE));
    lookHandler();
  });
  useFigure(*character_, offset);
  return *character_;
}

void BaseSceneObj::useFigure(Node& figure, Point offset) {
  figure_ = figure;
  body_->add(figure, FIGURE);
  placeFigure(offset);
}

void BaseSceneObj::placeFigure(Point offset) {
  if (figure_) figure_->position(offset);
}

void BaseSceneObj::updateShadow() {
  shadow_->visible(showShadow());
  shadow_->scale(getShadowSize());
  selectView_->scale(getShadowSize());
}

Effect* BaseSceneObj::wear(Worn& worn, int effectId, Depth depth, float scale) {
  if (std::exchange(worn.id, effectId) == effectId) return worn.effect.get();
  if (worn.effect) worn.effect->dispose();
  worn.effect = {};
  auto effect = globalManager.effectCreator->create(effectId, Effect::AtEnd::Dispose);
  if (!effect) return nullptr;
  if (scale > 0) effect->scale(scale);
  body_->add(*effect, depth);
  effect->move(0, 0);
  effect->play();
  worn.effect = effect;
  return effect.get();
}

// --- name and selection

void BaseSceneObj::updateName() {
  SceneNameLabel::Words words{.campIcon = getCampIcon()};
  if (!hideName() && (showName() || info_->getIsSelect()) && !info_->getName().empty()) {
    words.lines = getNameLines();
    words.titleId = CopyRules::hideTitle(globalData.currentCopyId) ? 0 : info_->getTitleId();
  }
  nameField_->update(words);
  nameField_->y(getNameHeight());
}

std::string BaseSceneObj::campIcon(int warState) {
  bool threeCamps = globalData.currentCopyId == CopyId::YUANGU;
  if (!threeCamps && (globalData.currentCopyId != CopyId::CHAOS || warState == 0)) return {};
  return warState == 1 ? "icon/copyBlueIcon.png" : warState == 2 || !threeCamps ? "icon/copyRedIcon.png" : "icon/copyGreenIcon.png";
}

std::vector<SceneNameLabel::Line> BaseSceneObj::getNameLines() const { return {{info_->getName(), info_->getNameColor()}}; }

void BaseSceneObj::selectChangeHandler() {
  updateName();
  selectView_->frame(info_->getIsSelect() ? getSelectIcon() : "");
}
