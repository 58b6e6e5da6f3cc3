/*
 * Builds the records of pets and children that walk behind a player, and chooses the picture they
 * wear. A pet takes its row from its template id and a child from its sex; both end in the longer
 * setPicture, which stores the row, figure and offset and then refreshes the character's style.
 * The owner's id serves as the follower's id too, which is how isSelf() recognises the local
 * player's companions.
 */
#include "world/objects/scene_follower_info.h"

#include <utility>

#include "core/events/companions.h"
#include "core/events/global.h"
#include "core/events/scene.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/child/child_rules.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/outfit_template.h"
#include "world/objects/row_or_placeholder.h"
#include "world/objects/scene_info.h"

namespace {
const PetTemplateInfo& petRow(int templateId) { return rowOrPlaceholder(*allTemplates::petTemplateList, "pet", templateId); }
}  // namespace

SceneFollowerInfo::SceneFollowerInfo(SceneObjType::Type type, FollowBehavior::Distances distances, ScenePlayerInfo& owner)
    : SceneAttackableInfo(type), characterInfo(make<CharacterInfo>(SourceStaticType::pet)), followBehavior_(*this, distances, owner) {
  setObjId(owner.getObjId());
}

bool SceneFollowerInfo::isSelf() const { return getObjId() == selfInfo().userId; }
std::string SceneFollowerInfo::getName() const { return template_->name; }
// The level is the owner's; 0 stands for a follower whose owner is not available.
int SceneFollowerInfo::getLevel() const { return followBehavior_.owner() ? followBehavior_.owner()->getLevel() : 0; }

void SceneFollowerInfo::setPicture(const PetTemplateInfo& row) {
  auto& figure = shownFigure(row, *allTemplates::petTemplateList);
  setPicture(row, figure.picPath, figure.offsetX, figure.offsetY);
}

void SceneFollowerInfo::setPicture(const PetTemplateInfo& row, const std::string& picture, int offsetX, int offsetY) {
  template_ = &row;
  // The figure comes from the row even when a costume supplies the picture and offset, so
  // getFigure() does not describe the costume.
  figure_ = &shownFigure(row, *allTemplates::petTemplateList);
  offset_ = {static_cast<float>(offsetX), static_cast<float>(offsetY)};
  characterInfo->picture = picture;
  characterInfo->updateStyleBin();
}

void SceneFollowerInfo::setFollower(ScenePlayerInfo& owner) { followBehavior_.setOwner(owner); }

ScenePetInfo::ScenePetInfo(ScenePlayerInfo& owner, int templateId) : SceneFollowerInfo(SceneObjType::pet, FollowBehavior::PET, owner) {
  setTemplate(templateId);
  // Once the missing pictures have been downloaded, the pet's own picture replaces its substitute.
  bus().addEventListener(GlobalEventType::global_extImageLoaded, &ScenePetInfo::showFigure, this);
}

void ScenePetInfo::setTemplate(int templateId) {
  if (templateId_ == templateId) return;
  templateId_ = templateId;
  showFigure();
}

// The image event calls this directly, because setTemplate returns early when the id has not
// changed.
void ScenePetInfo::showFigure() { setPicture(petRow(templateId_)); }

SceneChildInfo::SceneChildInfo(ScenePlayerInfo& owner, const Details& details)
    : SceneFollowerInfo(SceneObjType::child, FollowBehavior::CHILD, owner) {
  setChildInfo(details);
}

void SceneChildInfo::setChildInfo(const Details& details) {
  // The new details are in place before the event goes out, so listeners that call getStage() or
  // getFazhenId() read the new values; the old ones are kept only for the comparison.
  auto old = std::exchange(details_, details);
  if (old.stage != details.stage || old.fazhenId != details.fazhenId) dispatch(GlobalEventType::playerInfo_fazhenTemplate);
  auto& child = petRow(details.sex == PetTemplateInfo::boy ? PetTemplateInfo::BOY_ID : PetTemplateInfo::GIRL_ID);
  auto* costume = childLookRow(details.fashionId, details.sex, 0);
  // The second table is asked by fashion id alone. If it has no row either, the child wears the
  // plain picture for its sex.
  if (!costume) costume = allTemplates::childOutLookTemplateList->getFigure(details.fashionId);
  if (costume) setPicture(child, costume->picPath, costume->offX, costume->offY);
  else setPicture(child);
}
