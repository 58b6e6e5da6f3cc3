#pragma once
#include <array>
#include <string>
#include <vector>

#include "core/career.h"
#include "data/static/goods/base_goods_info.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// Most lists hold one entry for each level of the skill, the first for level 1: numberAt(needCopper, level - 1).
struct SkillTemplateInfo : BaseGoodsInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  enum Kind : int {
    defaultSkill = 1,  // basic attack of a career
    copySkill = 2,     // skill that a player has only inside a dungeon
  };

  std::vector<int64_t> needAnger;
  std::string name;
  int targetType = 0;                 // 0 = an enemy, 1 = the caster, 4 = the caster, whom the skill carries forward
  int activeType = 0;                 // 0 = active, 2 = assisting
  std::vector<int64_t> coldDownTime;  // milliseconds
  int attackEffect = 0;               // effect that goes from the caster to the target
  bool showWeaponEffect = false;
  int behitEffect = 0;  // effect on every target that is hit
  Kind kind{};
  int distance = 0;  // range in scene pixels
  int place = 0;     // position on the skill bar: 1 = basic attack, then 2 to 5; in the guild war 101 to 104
  BaseCareer needCareer{};
  std::vector<int64_t> needCopper;
  std::vector<GoodsEntry> wakeUpItem;   // price of learning a common skill, which all careers share
  std::vector<int64_t> upgradeNeedCon;  // the first number is 1 for a common skill
  std::vector<GoodsEntry> needBooks;
  std::vector<int64_t> upgradeNeedLevel;  // required player level
  std::vector<int64_t> affectCount;       // maximum number of targets
  std::vector<std::string> descriptText;
  int sound = 0;
  bool isShake = false;
  struct Need {
    int skillId = 0, level = 0;
  };
  std::vector<std::vector<Need>> needSkill;
  std::string skillAttrDespts;
  bool autoSelectTarget = false;
  bool isAFKUse = false;  // auto-fight may cast it
  std::string skillFightList;
  int hitEffectDelay = 0;  // frames from the start of the attack until its effects appear
  // Frames from the start of the hit. If the player is the attacker, shakeDelay counts from the start of the attack.
  int behitEffectDelay = 0, behitActionDelay = 0, bloodDelay = 0, shakeDelay = 0, hitBackDelay = 0;
  bool playAction = false;  // whether the caster plays its attack animation
  int skillType = 0;        // number of the picture that frames a child companion's skill

  void fields(auto& io) {
    io.int32(templateId);
    column::numbers(io, needAnger, '|');
    io.text(name).text(iconPath).int32(targetType).int32(activeType);
    column::numbers(io, coldDownTime, '|');
    io.int32(attackEffect).boolean(showWeaponEffect).int32(behitEffect).byte(kind).int32(distance).int16(place).byte(needCareer);
    column::numbers(io, needCopper, '|');
    column::text(io, wakeUpItem, parseWakeUpItem, [](auto& value) { return joinItems(value, '|'); });
    column::numbers(io, upgradeNeedCon, '|');
    column::text(io, needBooks, parseBooks, [](auto& value) { return joinItems(value, '#'); });
    column::numbers(io, upgradeNeedLevel, '|');
    column::numbers(io, affectCount, '|');
    column::pieces(io, descriptText, '|');
    io.int32(sound).boolean(isShake);
    column::text(io, needSkill, parseNeeds, joinNeeds);
    io.text(skillAttrDespts).boolean(autoSelectTarget).boolean(isAFKUse).text(skillFightList);
    io.byte(hitEffectDelay).byte(behitEffectDelay).byte(behitActionDelay).byte(bloodDelay).byte(shakeDelay).byte(hitBackDelay);
    io.boolean(playAction).byte(skillType);
  }

  int totalLevel() const { return static_cast<int>(coldDownTime.size()); }
  int64_t getCoolDownTime(int level) const;   // milliseconds; a level out of range counts as the first
  GoodsEntry booksForLevel(int level) const;  // price of reaching this level; template id 0 = a common skill that cannot be learned
  bool isDefault() const { return kind == defaultSkill; }
  bool isCopySkill() const { return kind == copySkill; }
  bool isCommon() const { return numberAt(upgradeNeedCon, 0) == 1; }
  bool isAttack() const { return targetType == 0; }
  bool isToSelf() const { return targetType == 1 || targetType == 4; }
  bool isForeword() const { return targetType == 4; }
  bool isActive() const { return activeType == 0; }
  bool isAssist() const { return activeType == 2; }  // unused
  int getMaxHitDelay() const;                        // duration of the attack in frames
  int getMaxBehitDelay() const;                      // duration of the hit in frames
  std::string getDes() const;                        // kind of skill as a text
  std::string getDes2() const;                       // a shorter version of getDes()

 private:
  static std::vector<GoodsEntry> parseWakeUpItem(std::string_view text);  // reads only what is before the first "#"
  static std::vector<GoodsEntry> parseBooks(std::string_view text);       // template id and count, by level: "100116,1#100116,2"
  static std::string joinItems(const std::vector<GoodsEntry>& items, char separator);
  static std::vector<std::vector<Need>> parseNeeds(std::string_view text);  // skills that each level needs: "101,3|102,1#101,5"
  static std::string joinNeeds(const std::vector<std::vector<Need>>& levels);
};

class SkillTemplateList : public TemplateList<SkillTemplateInfo, &SkillTemplateInfo::templateId> {
 public:
  // Skills that every player has while inside certain dungeons.
  enum : int {
    DATISKILL1 = 3901,
    DATISKILL2,
    DOUSKILL2,
    BEARSKILL2,
    SLJMSKILL2,
    DOUSKILL1,
    BEARSKILL1,
    SLJMSKILL1,
    CHILD3SKILL1 = 3930,
    CHILD3SKILL2,
    CHILD2SKILL1,
    CHILD2SKILL2,
    CHILD1SKILL1,
    CHILD1SKILL2,
    YICHUI1 = 3940,
    YICHUI2,
    YICHUI3,
    TANBAO1 = 3950,
    TANBAO2,
    TANBAO3,
    TANBAO4,
    TANBAO5,
    LEAGUEWAR1 = 3960,
    LEAGUEWAR2,
    LEAGUEWAR3,
    LEAGUEWAR4,
    SAOLEI1 = 9020,
    SAOLEI2,
  };
  static constexpr std::array<int, 16> copySkillList = {DATISKILL1, DATISKILL2, YICHUI1, YICHUI2, YICHUI3,    TANBAO1,
                                                        TANBAO2,    TANBAO3,    TANBAO4, TANBAO5, LEAGUEWAR1, LEAGUEWAR2,
                                                        LEAGUEWAR3, LEAGUEWAR4, SAOLEI1, SAOLEI2};
  static bool isDatiSkill(int id) { return id == DATISKILL1 || id == DATISKILL2; }
  static bool isDoubiSkill(int id) { return id >= DOUSKILL2 && id <= SLJMSKILL1; }
  static bool isYiChui(int id) { return id >= YICHUI1 && id <= YICHUI3; }
  static bool isTanBao(int id) { return id >= TANBAO1 && id <= TANBAO5; }
  static bool isBangZhan(int id) { return id >= LEAGUEWAR1 && id <= LEAGUEWAR4; }
  static bool isShaoLei(int id) { return id == SAOLEI1 || id == SAOLEI2; }
  static bool isCanUseInSelfCantAttack(int id) { return id >= LEAGUEWAR2 && id <= LEAGUEWAR4; }

  std::vector<const SkillTemplateInfo*> getCareerSkill(BaseCareer career) const;  // skills of the skill bar, sorted by place
  std::vector<const SkillTemplateInfo*> getCommonSkills() const;  // skills that heroes of every career can learn once awakened
};

namespace allTemplates {
extern Table<SkillTemplateList> skillTemplateList;
}
