/*
 * Applies server messages to the player's companions and derives the pet's fight skills. A message
 * for a companion that can be hidden, or for the wing, first stores its own fields and then passes
 * through the common update, which dispatches its events last, so listeners see the complete new
 * state. That update also copies the stage to selfInfo(), where the equipment model reads it.
 * initAFKSkills() goes by the stored stage, so it has to run after the update that changes the
 * stage.
 */
#include "data/model/companions/companions.h"

#include "core/events/companions.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/hero/skill_template.h"
#include "protocol/companions.h"

Model<Companions> models::companions;

// Talents and runes that the message does not contain keep their levels.
static void storeLevels(SlotLevels& stored, const std::vector<TalentLevel>& received, int maxLevel) {
  // A slot number without an entry is skipped. Levels are clamped, so -1 is stored as 0.
  for (auto [slotNumber, level] : received)
    if (int* known = findNth(stored, slotNumber)) *known = std::clamp(level, 0, maxLevel);
}

int Companion::skillLevel(int skillId) const { return valueAt(skillList, skillId); }

int Companion::starsOf(int look) const { return valueAt(jinHuaList, look); }

int Companion::pillsToMaximum(CompanionFacts::Pill pill) const {
  auto* row = getTemplate();
  // If more pills were taken than the stage allows, the result is 0 and not negative: maximum 10,
  // taken 12 gives 0.
  return row ? std::max(0, maxPills(*row, pill) - pills[pill]) : 0;
}

int64_t Companion::wishSecondsLeft() const {
  if (wish <= 0 || wishDate == ServerTime::never) return 0;
  return std::max<int64_t>(0, secondsUntil(wishDate));
}

void Companion::clearExpiredWish() {
  // wishDate keeps the expired date. wishSecondsLeft() still returns 0 then, because wish is 0.
  if (wishDate != ServerTime::never && wishDate < serverTime()) wish = 0;
}

void Companion::updateInfo(const CompanionUpdate& update) {
  int previousStage = std::exchange(stage, std::max(0, update.stage));
  // Must come before the events below, so that their listeners read the new stage from selfInfo()
  // too.
  selfInfo().companionStages[kind] = stage;
  wishDate = update.wishDate;
  wish = update.wish;
  // The message may contain a wish whose date has already passed.
  clearExpiredWish();
  // The order must match CompanionFacts::Pill, which is the index into this array.
  pills = {update.qianneng, update.chengzhang, update.feisheng};
  fight = update.fight;
  huanhua = update.huanhua;
  skillList.clear();
  // The pet's default skill is left out here; initAFKSkills() keeps it separately as the fallback.
  for (auto& skill : update.skills)
    if (kind != CompanionKind::pet || skill.id != CompanionFacts::PET_DEFAULT_SKILL_ID) skillList[skill.id] = skill.level;
  valueList.clear();
  for (auto& attribute : update.values) valueList.push_back({attribute.propertyId, static_cast<double>(attribute.value)});
  if (stage != previousStage) dispatch(GlobalEventType::companion_stage);
  // From stage 0 to 1 all three events are dispatched, from 1 to 2 only companion_stage and
  // companion_info.
  if (stage != previousStage && stage == 1) dispatch(GlobalEventType::companion_added);
  dispatch(GlobalEventType::companion_info);
}

void Companion::updateInfo(const HidingCompanionUpdate& update) {
  isShow = update.isShow;
  // Without the cast, overload resolution would pick this same method again and recurse endlessly.
  updateInfo(static_cast<const CompanionUpdate&>(update));
}

void Companion::updateInfo(const WingUpdate& update) {
  mainRuneLevel = std::max(0, update.mainRuneLevel);
  storeLevels(runeList, update.runes, INT16_MAX);
  updateInfo(static_cast<const CompanionUpdate&>(update));
}

void Companion::setHuanHua(int look) {
  if (huanhua == look) return;
  huanhua = look;
  dispatch(GlobalEventType::companion_huanhua);
}

void Companion::setHuaXing(const std::vector<int>& looks) {
  huaXing = {looks.begin(), looks.end()};
  dispatch(GlobalEventType::companion_huaXing);
}

void Companion::setJinhuaInfo(const LookStars& stars) {
  jinHuaList.clear();
  // Values out of range are dropped, not clamped, so such an appearance has no entry afterwards.
  for (auto [id, star] : stars.looks)
    if (star >= 0 && star <= HuaXingStarTemplateInfo::MAX_LOOK_STARS) jinHuaList[id] = star;
  dispatch(GlobalEventType::companion_jinHua);
}

void Companion::updateTalentInfo(const std::vector<TalentLevel>& levels) {
  storeLevels(talentList, levels, TalentRules::MAX_LEVEL);
  dispatch(GlobalEventType::companion_talents);
}

// Keeps the SkillItemInfo of known skills, because it holds the cooldown. Otherwise an update during a fight would allow an extra attack.
void Companions::initAFKSkills() {
  if (!petSkills.defaultSkill) petSkills.defaultSkill = make<SkillItemInfo>(CompanionFacts::PET_DEFAULT_SKILL_ID);
  // The new list is in order of stage, so the order that moveToBack() produced is lost.
  auto previous = std::exchange(petSkills.afkSkills, {});
  for (int stage = 1; stage <= of(CompanionKind::pet).stage; ++stage) {
    auto* row = allTemplates::petTemplateList->getTemplate(stage);
    // Stages may lack a row, and the default skill must not appear in the list as well.
    if (!row || row->skillId == CompanionFacts::PET_DEFAULT_SKILL_ID) continue;
    auto* skill = allTemplates::skillTemplateList->getTemplate(row->skillId);
    if (!skill || !skill->isAttack() || !skill->isActive()) continue;
    auto known = firstWith(previous, row->skillId, &SkillItemInfo::templateId);
    petSkills.afkSkills.push_back(known ? known : make<SkillItemInfo>(row->skillId));
  }
}

void Companions::clearAllData() {
  // Assigns only the CompanionState part. The kind, the facts and the registered listeners of each
  // companion stay.
  for (CompanionState& companion : all) companion = {};
  petSkills = {};
}
