/*
 * Stores the child's record and equipment as the server sends them and derives skills, looks and
 * properties from static tables. updateChildInfo() replaces the record, tidies the skill bag and
 * then rebuilds the skills in use from it; updateEquipInfo() tidies the stones of each piece. The
 * property and combat power methods read both models, so their results depend on the latest record
 * of each.
 */
#include "data/model/child/child_info.h"

#include "core/events/child.h"
#include "core/events/player.h"
#include "core/events/tasks.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/people/marry_info.h"
#include "data/model/server_clock.h"
#include "data/static/child/child_template.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Model<ChildInfo> models::childInfo;
Model<ChildEquipInfo> models::childEquipInfo;

// Logs a number outside 1 to last and returns true, so that callers can use it directly as the
// condition for erasing an entry.
static bool isOutOfRange(int number, int last, std::string_view kind) {
  bool wrong = number < 1 || number > last;
  if (wrong) logLine(formatText("A child has no %s %s", kind, number));
  return wrong;
}

// Takes a snapshot of the player's own collection at the time of the call; the suit levels and
// bonuses of the child's looks are worked out from it.
static OwnLooks playersLooks() {
  auto& circles = models::companions->of(CompanionKind::fazhen).jinHuaList;
  auto& wardrobe = *models::fashionInfo;
  OwnLooks looks{{circles.begin(), circles.end()}, {}};
  for (int id : wardrobe.hasIdList) looks.costumes[id] = valueAt(wardrobe.hasStarList, id);
  return looks;
}

bool OutLookInfo::atTop() const { return isActive && row->level >= maxLookLevel(row->type); }

// Falls back to the current row if the look is not active, is at its top level or has no row for
// the next level, so callers get a row in each case.
const ChildOutLookTemplateInfo* OutLookInfo::nextStep() const {
  bool canRise = isActive && !atTop();
  auto* next = canRise ? childLookRow(row->id, row->sex, row->level + 1) : nullptr;
  return next ? next : row;
}

ChildProperties OutLookInfo::suitAt(int level) const { return lookSuitBonus(*row, level); }

void ChildInfo::updateChildInfo(const ChildInfoRecord& record) {
  constexpr int GRADES = 5;
  // Replaces only the part inherited from the record; skills is a separate member and survives,
  // which the reuse of known skills below relies on.
  static_cast<ChildInfoRecord&>(*this) = record;
  std::erase_if(bagSkillList, [](auto& skill) {
    // A wrong place ends the test, so an entry is logged once even if its grade is wrong too.
    return isOutOfRange(skill.position, SKILL_BAG_SIZE, "place") || isOutOfRange(skill.stage, GRADES, "grade");
  });
  std::ranges::stable_sort(bagSkillList, {}, &ChildSkill::position);

  if (!skills.defaultSkill) skills.defaultSkill = make<SkillItemInfo>(CompanionFacts::PET_DEFAULT_SKILL_ID);
  auto before = std::exchange(skills.afkSkills, {});  // known skills are reused, so that their cooldowns continue
  for (auto& skill : onEquipmentSkillList()) {
    auto* row = allTemplates::skillTemplateList->getTemplate(skill.skillId);
    // A skill equipped in two places is added once. As the bag is sorted by position, the level of
    // the lower place counts.
    if (!row || !row->isActive() || contains(skills.afkSkills, skill.skillId, &SkillItemInfo::templateId)) continue;
    auto known = firstWith(before, skill.skillId, &SkillItemInfo::templateId);
    skills.afkSkills.push_back(known ? known : make<SkillItemInfo>(skill.skillId));
    // Set for reused skills as well, since the level may have changed since the last record.
    skills.afkSkills.back()->level = skill.level;
  }
  // Sent with each record that has level 1, not just with the first one.
  if (level == 1) bus().dispatch(GlobalEventType::playerInfo_taskSubmit);
  dispatch(GlobalEventType::childInfoUpdate);
  dispatch(GlobalEventType::childBagSkillUpdate);
}

void ChildInfo::clearAllData() {
  static_cast<ChildInfoRecord&>(*this) = {};
  skills = {};
}

const ChildSkill* ChildInfo::skillAt(int position) const { return findBy(bagSkillList, position, &ChildSkill::position); }

std::vector<ChildSkill> ChildInfo::onEquipmentSkillList() const {
  auto equipped = bagSkillList;
  std::erase_if(equipped, [](auto& skill) { return !skill.equipped; });
  return equipped;
}

// The table row is shared by all grades, so the icon of a grade is written to a copy kept per
// skill and grade. Without a row for the grade, the plain table row is returned, which is null for
// an unknown skill.
const SkillTemplateInfo* ChildInfo::getChildSkillTemplate(int skillId, int grade) {
  auto* row = allTemplates::skillTemplateList->getTemplate(skillId);
  auto* graded = allTemplates::childSkillAttrTemplateList->getTemplate(skillId, grade, 1);
  if (!row || !graded) return row;
  auto& skill = graded_.try_emplace({skillId, grade}, *row).first->second;
  skill.iconPath = std::to_string(graded->path);
  return &skill;
}

int64_t ChildInfo::secondsToLevel() const { return secondsUntil(time); }

int64_t ChildInfo::secondsToFreeDraw() const { return secondsUntil(randomSkillTime); }

std::vector<OutLookInfo> ChildInfo::getOutLookInfo(ChildOutLookTemplateInfo::Type kind) const {
  std::vector<OutLookInfo> looks;
  for (auto& row : allTemplates::childOutLookTemplateList->getTemplates()) {
    auto* owned = findBy(outLookList, row.id, &ChildLook::id);
    // Leaves one level per look: a look owned at level 3 is shown by its level 3 row, one that is
    // not owned by its level 0 row.
    if (row.type != kind || row.sex != sex || row.level != (owned ? owned->level : 0)) continue;
    looks.push_back({&row, owned != nullptr, owned && owned->worn, lookSuitLevel(row, owned != nullptr, playersLooks())});
  }
  return looks;
}

int ChildInfo::growthStage() { return models::marryInfo->marryType + 1; }

// Only the level can be chosen freely, which allows a preview; growth stage, equipment and looks
// are the current ones.
ChildProperties ChildInfo::getPropertyNumList(int atLevel) const {
  return childProperties(*this, growthStage(), atLevel, models::childEquipInfo->equipInfoList, lookSuitBonuses(*this, playersLooks()));
}

void ChildEquipInfo::updateEquipInfo(const ChildEquipRecord& record) {
  equipInfoList = record.pieces;
  for (auto& piece : equipInfoList) {
    std::erase_if(piece.stones, [](auto& stone) {
      return isOutOfRange(stone.slotNumber, ChildPiece::STONE_SLOTS, "slot") ||
             isOutOfRange(stone.shape, ChildPiece::STONE_SHAPES, "shape");
    });
    std::erase_if(piece.suitShapes, [](int shape) { return isOutOfRange(shape, ChildPiece::STONE_SHAPES, "shape"); });
    // Runs after the filter, so that wrong shapes do not take the place of valid ones. The minimum
    // keeps a shorter list from being padded with zeros.
    piece.suitShapes.resize(std::min<size_t>(piece.suitShapes.size(), ChildPiece::STONE_SLOTS));
  }
  dispatch(GlobalEventType::childInfo_equipmentUpdate);
}

// Returns a copy. An empty position gives a blank piece with its position set, so callers need no
// null check but cannot tell from a pointer that nothing is there.
ChildPiece ChildEquipInfo::at(int position) const {
  auto* piece = findBy(equipInfoList, position, &ChildPiece::position);
  return piece ? *piece : ChildPiece{.position = position};
}

double ChildEquipInfo::getZhanLiByEquipPos(int position) const {
  constexpr int PERCENT_OF = 1000;
  if (!contains(equipInfoList, position, &ChildPiece::position)) return 0;
  auto base = childBaseProperties(*models::childInfo, ChildInfo::growthStage(), models::childInfo->level);
  double sum = 0;
  // Ids from 1000 on are percentages of the child's base property with the id less 1000. For id
  // 1005 with value 10 and a base of 200.4, the base is rounded up to 201 and 20.1 is scored as
  // property 5. Smaller ids are scored with their value as it is.
  for (auto [id, value, unused] : pieceProperties(at(position)))
    sum += id < PERCENT_OF ? PropertyType::fightCalculate(id, value)
                           : PropertyType::fightCalculate(id - PERCENT_OF, std::ceil(propertyOf(base, id - PERCENT_OF)) * value / 100);
  return sum;
}
