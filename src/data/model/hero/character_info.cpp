/*
 * Works out the sprite sheets, standing animation and name height of a figure from its slots,
 * flags and kind. The slots hold only ids, and each picture is looked up during the call, so a
 * changed slot counts at the next query. A player is drawn in layers, and an empty picture name
 * means that a layer is missing. While isbuffChange is set, the monster replaces everything that
 * is worn.
 */
#include "data/model/hero/character_info.h"

#include "core/events/player.h"
#include "core/paths.h"
#include "core/split.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/world/monster_template.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

constexpr int NAME_HEIGHT = 150;

static std::string goodsPicture(int id) {
  auto* goods = allTemplates::goodsTemplateList->getTemplate(id);
  return goods ? goods->figure().picPath : "";
}

int CharacterInfo::getStyle(Style slot) const { return valueAt(styleList_, slot); }

void CharacterInfo::updateStyleBin() { dispatch(GlobalEventType::playerInfo_style); }

// Flag and slot change together, because getPaths() reads the slot only while the flag is set. The
// slots of worn items are not touched, so 0 brings them back.
void CharacterInfo::forceChange(int monsterId) {
  isbuffChange = monsterId != 0;
  setStyleBin(change, monsterId);
  updateStyleBin();
}

// The position tells which layer an entry is. A player therefore gets four entries in either case,
// and a transformed one has the monster in the place of the body.
std::vector<CharacterInfo::Layer> CharacterInfo::getPaths() const {
  auto layer = [](std::string_view folder, std::string name) {
    return name.empty() ? Layer{} : Layer{paths::getCharacterPath(folder, name), name};
  };
  if (sourceType_ != SourceStaticType::player) return {layer(sourceType_, picture)};
  if (isbuffChange) {
    auto* monster = allTemplates::monsterTemplateList->getTemplate(getStyle(change));
    return {layer(SourceStaticType::monster, monster ? monster->figure().picPath : ""), {}, {}, {}};
  }
  return {layer(sourceType_, bodyPicture()), layer(sourceType_, weaponPicture()), layer(sourceType_, mountPicture()),
          layer(sourceType_, wingPicture())};
}

std::string CharacterInfo::bodyPicture() const {
  std::string costume = goodsPicture(getStyle(fashion));
  if (!costume.empty()) return costume;
  // contains() tests only whether the slot exists, so even a cloth entry with id 0 counts as
  // dressed.
  bool isDressed = showDefaultCloth || styleList_.contains(cloth);
  return isDressed ? getDefaultClothPath() : "";
}

// A god weapon hides the normal one even if its stage is not found; then no weapon is drawn. The
// career number is added to the number of the stage: "100" and 3 give "103".
std::string CharacterInfo::weaponPicture() const {
  if (getStyle(god) <= 0) return goodsPicture(getStyle(weapon));
  auto* stage = allTemplates::godTemplateList->getFigure(getStyle(god));
  return stage ? std::to_string(toNumber(stage->picPath).value_or(0) + CareerType::getCareerNoSex(career)) : "";
}

std::string CharacterInfo::mountPicture() const {
  // An ordinary figure shows its mount only while riding. A preview shows it without riding and
  // prefers showPath, with picPath as the fallback.
  if (showDefaultCloth && !isHorse) return "";
  auto* stage = allTemplates::riderTemplateList->getFigure(getStyle(rider));
  if (!stage) return "";
  bool inPanel = !showDefaultCloth && !stage->showPath.empty();
  return inPanel ? stage->showPath : stage->picPath;
}

std::string CharacterInfo::wingPicture() const {
  auto* stage = hideWing ? nullptr : allTemplates::wingTemplateList->getFigure(getStyle(wing));
  return stage ? stage->picPath : "";
}

std::string CharacterInfo::getDefaultClothPath() const {
  int base = CareerType::getCareer(career);
  // A base career of 2 gives "120800". Any value out of range gives "", which leaves the body
  // layer empty.
  if (base >= CareerType::career1 && base <= CareerType::career6) return formatText("1%s0800", base);
  logOnce("career", formatText("a figure has no career: %s", career));
  return "";
}

// For a pet, picture "12" and action "3" give "4_12_3_"; kinds without actions leave the action
// out, so an npc gets "3_12_". The test for monsters comes first, or a transformed player would
// get the prefix of players.
std::string CharacterInfo::getSourceTypeValue(std::string_view layerPicture, std::string_view action) const {
  auto still = [&](const char* kind) { return std::string(kind).append(layerPicture).append("_"); };
  auto acting = [&](const char* kind) { return still(kind).append(action).append("_"); };
  if (sourceType_ == SourceStaticType::monster || isbuffChange) return acting("8_");
  if (sourceType_ == SourceStaticType::npc) return still("3_");
  if (sourceType_ == SourceStaticType::player) return acting("1_");
  if (sourceType_ == SourceStaticType::pet) return acting("4_");
  if (sourceType_ == SourceStaticType::collect) return still("5_");
  return "";
}

const CharacterAnimaInfo& CharacterInfo::getDefaultAnima() const {
  if (defaultAnima) return *defaultAnima;
  if (sourceType_ == SourceStaticType::monster || isbuffChange) return AnimaInfoList::monsterStand;
  if (sourceType_ == SourceStaticType::npc) return AnimaInfoList::npcStand;
  if (sourceType_ == SourceStaticType::pet) return AnimaInfoList::petStand;
  if (sourceType_ == SourceStaticType::collect) return AnimaInfoList::collectStand;
  return rides() ? AnimaInfoList::stand2 : AnimaInfoList::stand1;
}

int CharacterInfo::getRiderHeight() const {
  auto* stage = rides() ? allTemplates::riderTemplateList->getFigure(getStyle(rider)) : nullptr;
  return stage ? stage->picHeight : NAME_HEIGHT;
}

// A picPath that is not a number gives -1, just like a missing stage.
int CharacterInfo::getSprite() const {
  auto* stage = allTemplates::spriteTemplateList->getFigure(getStyle(sprite));
  return stage ? static_cast<int>(toNumber(stage->picPath).value_or(-1)) : -1;
}
