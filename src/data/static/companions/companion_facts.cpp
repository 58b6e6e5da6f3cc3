/*
 * Holds the fixed facts of each companion kind in one array and leads from a kind to its stage
 * table. companionFacts() returns the entry of a kind, and the entry's methods then ask the
 * matching table through askStageTable(). A new kind needs a row in the array, a case in the
 * switch and a new upper limit in companionFacts().
 */
#include "data/static/companions/companion_facts.h"

#include <algorithm>

#include "core/texts.h"
#include "core/words.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/hero/property_type.h"

namespace {

// Six of the seven kinds differ only in the last attribute of their first skill, so the other five
// are listed once here.
constexpr std::array<int, 6> usualAttributesAnd(int sixth) {
  using namespace PropertyType;
  return {HEARTH_POWER, NORMAL_ATTACK, NORMAL_DEFENSE, PROPERTY_ATTACK, PROPERTY_DEFENSE, sixth};
}
// The pet has a set of its own, without HEARTH_POWER and the two usual defenses.
constexpr std::array<int, 6> PET_ATTRIBUTES = {PropertyType::NORMAL_ATTACK, PropertyType::PROPERTY_ATTACK, PropertyType::MUMP_DEFENSE,
                                               PropertyType::HURT,          PropertyType::HITTARGET,       PropertyType::POWER_HIT};

// clang-format off
constexpr CompanionFacts COMPANION_FACTS[] = {
  // Items are {id, category}.
  // kind                   name           level                               advance item   wish card
  //   potential         growth         ascension        skill 1 attributes                       stage award
  {CompanionKind::pet,     Word::pet,     NewModuleLevelConfig::petLevel,     {101005, 212}, {160238, 215},
    {{{101006, 214}, {101007, 213}, {160584, 292}}}, 3211, PET_ATTRIBUTES,                              3},
  {CompanionKind::rider,   Word::rider,   NewModuleLevelConfig::riderLevel,   {101010, 216}, {160230, 219},
    {{{101011, 218}, {101012, 217}, {160583, 291}}}, 3311, usualAttributesAnd(PropertyType::DELIGENCY),     4},
  {CompanionKind::wing,    Word::wing,    NewModuleLevelConfig::wingLevel,    {101020, 226}, {160246, 229},
    {{{101021, 228}, {101022, 227}, {160585, 293}}}, 3511, usualAttributesAnd(PropertyType::MUMP_DEFENSE),  5},
  {CompanionKind::god,     Word::god,     NewModuleLevelConfig::weaponLevel,  {101015, 222}, {160254, 225},
    {{{101016, 224}, {101017, 223}, {160586, 294}}}, 3411, usualAttributesAnd(PropertyType::POWER_HIT),     7},
  {CompanionKind::sprite,  Word::sprite,  NewModuleLevelConfig::spriteLevel,  {101025, 230}, {160262, 233},
    {{{101026, 232}, {101027, 231}, {160587, 295}}}, 3611, usualAttributesAnd(PropertyType::DUCK),          6},
  {CompanionKind::fazhen,  Word::fazhen,  NewModuleLevelConfig::fazhenLevel,  {101135, 280}, {160270, 283},
    {{{101136, 282}, {101137, 281}, {160588, 296}}}, 7121, usualAttributesAnd(PropertyType::MAGIC_DEFENSE), 29},
  {CompanionKind::longhun, Word::longhun, NewModuleLevelConfig::longhunLevel, {101140, 284}, {160278, 287},
    {{{101141, 286}, {101142, 285}, {160589, 297}}}, 7111, usualAttributesAnd(PropertyType::HITTARGET),     28},
};
// clang-format on

const CompanionTemplateInfo* askStageTable(CompanionKind::Kind kind, auto ask) {
  // The caller passes the question as a function, so stageRow() and figureRow() share this one
  // choice of table. Kinds without a case of their own are answered from the longhun table.
  switch (kind) {
    case CompanionKind::pet: return ask(*allTemplates::petTemplateList);
    case CompanionKind::rider: return ask(*allTemplates::riderTemplateList);
    case CompanionKind::wing: return ask(*allTemplates::wingTemplateList);
    case CompanionKind::god: return ask(*allTemplates::godTemplateList);
    case CompanionKind::sprite: return ask(*allTemplates::spriteTemplateList);
    case CompanionKind::fazhen: return ask(*allTemplates::fazhenTemplateList);
    default: return ask(*allTemplates::longhunTemplateList);
  }
}

}  // namespace

const CompanionFacts& companionFacts(CompanionKind::Kind kind) {
  // The array is indexed by kind - 1, so its rows must stay in the order of CompanionKind,
  // starting with pet. A kind outside the range gets the facts of the pet or of longhun instead of
  // reading past the array.
  return COMPANION_FACTS[std::clamp<int>(kind, CompanionKind::pet, CompanionKind::longhun) - 1];
}

// The text is looked up at each call; the array holds only its key.
std::string CompanionFacts::name() const { return texts(nameKey); }

const CompanionTemplateInfo* CompanionFacts::stageRow(int id) const {
  return askStageTable(kind, [id](auto& table) { return table.getTemplate(id); });
}

const CompanionTemplateInfo* CompanionFacts::figureRow(int id) const {
  return askStageTable(kind, [id](auto& table) { return table.getFigure(id); });
}

int maxPills(const CompanionTemplateInfo& stage, CompanionFacts::Pill pill) {
  // `pill` is the index here, so the three limits must stand in the order of the Pill values.
  return std::array{stage.maxQianNeng, stage.maxChengZhang, stage.maxFeiSheng}[pill];
}

BookNeed booksForNextLevel(int skillLevel) {
  // The entry at index 0 is for going from level 1 to 2, so a skill at level 3 needs {2, 4}.
  constexpr BookNeed FROM_LEVEL[] = {{1, 1}, {2, 1}, {2, 4}, {2, 16}};
  // At the last level, and for levels below 1, the result is an empty BookNeed. The four entries
  // cover levels 1 to 4, so a MAX_SKILL_LEVEL above 5 would need more of them.
  if (skillLevel < 1 || skillLevel >= CompanionFacts::MAX_SKILL_LEVEL) return {};
  return FROM_LEVEL[skillLevel - 1];
}
