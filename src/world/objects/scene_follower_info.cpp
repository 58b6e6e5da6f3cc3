#include "world/objects/scene_follower_info.h"

#include <utility>

#include "core/events/companion.h"
#include "core/events/scene.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/child/child_rules.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/outfit_template.h"
#include "engine/base/text.h"
#include "world/objects/scene_info.h"
#include "world/objects/stand_in_row.h"

namespace {
constexpr int MOVES_PER_LOOK = 4;  // of the owner, before a follower looks where it has gone
constexpr SceneFollowerInfo::Leash PET{GlobalData::PET_FOLLOW_MAXDISTANCE, GlobalData::PET_FOLLOW_DISTANCE, 120};
constexpr SceneFollowerInfo::Leash CHILD{GlobalData::CHILD_FOLLOW_MAXDISTANCE, GlobalData::CHILD_FOLLOW_DISTANCE, 80};

const PetTemplateInfo& petRow(int templateId) { return rowOrStandIn(*allTemplates::petTemplateList, "pet", templateId); }
}  // namespace

SceneFollowerInfo::SceneFollowerInfo(int type, Leash leash, ScenePlayerInfo& owner)
    : SceneAttackableInfo(type), characterInfo(make<CharacterInfo>(SourceStaticType::pet)), leash_(leash) {
  setObjId(owner.getObjId());
  auto aside = [&] { return static_cast<float>(chance::whole(-leash.around, leash.around)); };
  setScenePos(owner.getPosition() + Point{aside(), aside()});
  speed = owner.speed;
  setFollower(owner);
}

bool SceneFollowerInfo::isSelf() const { return getObjId() == models::selfPlayerInfo->userId; }
std::string SceneFollowerInfo::getName() const { return template_->name; }
int SceneFollowerInfo::getLevel() const { return follower_ ? follower_->getLevel() : 0; }

void SceneFollowerInfo::setPicture(const PetTemplateInfo& row) {
  auto* shown = allTemplates::petTemplateList->getFigure(row.templateId);
  setPicture(row, shown ? shown->picPath : "", row.offsetX, row.offsetY);
}

void SceneFollowerInfo::setPicture(const PetTemplateInfo& row, const std::string& picture, int offsetX, int offsetY) {
  template_ = &row;
  offset_ = {static_cast<float>(offsetX), static_cast<float>(offsetY)};
  characterInfo->picture = picture;
  characterInfo->updateStyleBin();
}

void SceneFollowerInfo::setFollower(ScenePlayerInfo& owner) {
  if (follower_.get() == &owner) return;
  if (follower_) follower_->removeEventListener(GlobalEventType::sceneinfo_move, &SceneFollowerInfo::followerMoveHandler, this);
  follower_ = owner;
  owner.addEventListener(GlobalEventType::sceneinfo_move, &SceneFollowerInfo::followerMoveHandler, this);
}

void SceneFollowerInfo::followerMoveHandler() {
  if (++followMoveCount_ % MOVES_PER_LOOK != 0 || distance(getPosition(), follower_->getPosition()) <= leash_.longest) return;
  std::vector<Point> path{getPosition(), follower_->getPosition()};
  globalData.sceneInfo->sceneMapList.cutPathEnd(path, leash_.left);
  setPath(std::move(path));
}

ScenePetInfo::ScenePetInfo(ScenePlayerInfo& owner, int templateId) : SceneFollowerInfo(SceneObjType::pet, PET, owner) {
  setTemplate(templateId);
}

void ScenePetInfo::setTemplate(int templateId) {
  if (std::exchange(templateId_, templateId) != templateId) setPicture(petRow(templateId));
}

SceneChildInfo::SceneChildInfo(ScenePlayerInfo& owner, const Details& details) : SceneFollowerInfo(SceneObjType::child, CHILD, owner) {
  setChildInfo(details);
}

void SceneChildInfo::setChildInfo(const Details& details) {
  auto old = std::exchange(details_, details);
  if (old.stage != details.stage || old.fazhenId != details.fazhenId) dispatch(GlobalEventType::playerInfo_fazhenTemplate);
  auto& child = petRow(details.sex == 1 ? PetTemplateInfo::BOY_ID : PetTemplateInfo::GIRL_ID);
  auto* costume = childLookRow(details.fashionId, details.sex, 0);
  if (!costume) costume = allTemplates::childOutLookTemplateList->getFigure(details.fashionId);
  costume ? setPicture(child, costume->picPath, costume->offX, costume->offY) : setPicture(child);
}
