/*
 * Builds a monster's view from its table row, which may borrow the figure of a pet or a
 * collectable thing, or show a plain effect. The constructor chooses the figure, and getMotions()
 * must choose the matching animations by the same characterType(). Rules of the current dungeon
 * influence the owner's name, the name's visibility and the health bar. Clicking selects the
 * monster and starts the attack.
 */
#include "world/views/scene_monster.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/split.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/model/game_setting.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_template.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/effects/effect_creator.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"
#include "world/views/base_scene_obj.h"

namespace {
enum { FIGURE_OF_ITS_OWN = 0, EFFECT = 2, PET = 3, COLLECT = 4 };  // values of MonsterTemplateInfo::characterType()

Ref<CharacterInfo> makeLook(std::string_view kind, const std::string& picture) {
  auto look = make<CharacterInfo>(kind);
  look->picture = picture;
  return look;
}

// A face outside 1 to 4 gives a random direction, so such monsters do not all look the same way.
int initialDirection(int face) {
  switch (face) {
    case 1: return DirectType::rightBottom;
    case 2: return DirectType::leftBottom;
    case 3: return DirectType::rightTop;
    case 4: return DirectType::leftTop;
    default: return DirectType::getRandomDir();
  }
}
}  // namespace

SceneMonster::SceneMonster(SceneMonsterInfo& info) : SceneAttackableRole(info) {
  auto& row = info.getTemplate().figure();
  // For the borrowed kinds and effects, picPath holds an id. Text that is no number becomes 0.
  int picture = static_cast<int>(toNumber(row.picPath).value_or(0));
  switch (row.characterType()) {
    case FIGURE_OF_ITS_OWN:
      // A picPath of "0" means no figure, so getCharacter() stays null.
      if (row.picPath != "0") createFigure(info.characterInfo, figureOffset(row), row.scale);
      break;
    case EFFECT:
      if (auto effect = globalManager.effectCreator->create(picture, Effect::AtEnd::Stay)) {
        effect->move(0, 0);
        // An effect is no BaseCharacter, so getCharacter() stays null and the code for walking,
        // attacking and direction skips it.
        attachFigure(*effect, effect->position());
        effect->play();
      }
      break;
    case PET:
      // The picture and scale come from the pet's row, but the offset from the monster's. A
      // collectable thing below supplies all three itself.
      if (auto* pet = allTemplates::petTemplateList->getFigure(picture))
        createFigure(makeLook(SourceStaticType::pet, pet->picPath), figureOffset(row), pet->scale);
      break;
    case COLLECT:
      if (auto* thing = allTemplates::collectTemplateList->getTemplate(picture))
        createFigure(makeLook(SourceStaticType::collect, thing->picPath), figureOffset(*thing), thing->scale);
      break;
  }
  bool ownFigure = row.characterType() == FIGURE_OF_ITS_OWN;
  // Only a direction of 0, meaning none given, is replaced. The row's face applies just to figures
  // of its own; borrowed ones look to the bottom.
  if (getCharacter() && info.getDir() == 0) getCharacter()->updateDir(ownFigure ? initialDirection(row.face) : DirectType::bottom);
  if (CopyRules::has(globalData.currentCopyId, CopyRules::GuildsOwnMonsters))
    info.setOwnerName(models::copyBZInfo->ownerOf(info.getTemplate().monsterId));
  bus().addEventListener(GlobalEventType::scene_monsterOwnerChange, &SceneMonster::ownerNameChangeHandler, this);
}

void SceneMonster::ownerNameChangeHandler(int64_t id) {
  // The event goes through the shared bus and reaches each monster's view, so the id picks out the
  // one concerned.
  if (id == getObjInfo().getObjId()) updateName();
}

bool SceneMonster::responseMouse() const {
  auto& self = selfOnMap();
  // A warState of 0 belongs to no side: 1 and 1 are allies and the monster ignores the mouse,
  // while 0 and 0 are not.
  bool ally = self && self->warState != 0 && self->warState == getObjInfo().warState;
  return !ally && getObjInfo().canBeSelect();
}

void SceneMonster::doMouseClick() {
  sceneInfo().setCurrentSelectObjInfo(getObjInfo());
  globalManager.sceneModule->attackTester.startAttack();
}

Size SceneMonster::getContentSize() const {
  auto& row = getObjInfo().getTemplate().figure();
  // This size also sets the shadow and the name height: a width of 160 gives a shadow size of 160
  // / 80 = 2, a height of 100 puts the name at 112.
  return {static_cast<float>(row.monsterWidth), static_cast<float>(row.monsterHeight)};
}

Point SceneMonster::getBehitPos() const { return getScenePos() + getObjInfo().getHitOffset(); }

SceneAttackableRole::Motions SceneMonster::getMotions() const {
  using namespace AnimaInfoList;
  // Borrowed figures need the animations of their own kind. Things have a single one for all four
  // motions, and pets stand instead of falling. The default also covers EFFECT, where no animation
  // is played.
  switch (getObjInfo().getTemplate().figure().characterType()) {
    case PET: return {petStand, petWalk, petAttack, petStand};
    case COLLECT: return {collectStand, collectStand, collectStand, collectStand};
    default: return {monsterStand, monsterWalk, monsterAttack, monsterHitDown};
  }
}

bool SceneMonster::showShadow() const { return getObjInfo().getTemplate().showShadow(); }
bool SceneMonster::showBloodLabel() const {
  return !CopyRules::has(globalData.currentCopyId, CopyRules::NoMonsterHealth) && getObjInfo().getTemplate().canBeAttack();
}

bool SceneMonster::showName() const {
  // Where guilds own the monsters, names appear regardless of the player's setting and the table
  // row, since they tell whose monster it is.
  return CopyRules::has(globalData.currentCopyId, CopyRules::GuildsOwnMonsters) ||
         (models::gameSetting->showMonsterTitle && getObjInfo().getTemplate().showName());
}

std::vector<SceneNameLabel::Line> SceneMonster::getNameLines() const {
  auto lines = SceneAttackableRole::getNameLines();
  // Lines run from bottom to top, so the owner appears above the monster's name.
  if (auto& owner = getObjInfo().getOwnerName(); !owner.empty()) lines.push_back({owner, ColorType::COLORGREEN});
  return lines;
}
