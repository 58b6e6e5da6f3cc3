#pragma once
// The player's seven companions. Each kind has one object, which dispatches the events of core/events/companions.h.
//
//   auto& mount = models::companions->of(CompanionKind::rider);
#include <array>
#include <map>
#include <set>

#include "core/event.h"
#include "core/server_time.h"
#include "data/model/companions/follower_skills.h"
#include "data/model/model.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/talent_rules.h"

struct CompanionUpdate;
struct HidingCompanionUpdate;
struct LookStars;
struct TalentLevel;
struct WingUpdate;

struct CompanionState {
  int stage = 0;               // 0 = the player does not have this companion
  int wish = 0;                // progress towards the next stage
  ServerTime wishDate{};       // when this progress expires
  std::array<int, 3> pills{};  // number of pills taken, by CompanionFacts::Pill
  int fight = 0;
  std::map<int, int> skillList;         // skill id to level
  std::vector<PropertyInfo> valueList;  // current attributes
  bool isShow = false;                  // only for kinds that can be hidden

  int huanhua = 0;                // the appearance in use: a stage or the id of a special appearance; 0 = that of the current stage
  std::set<int> huaXing;          // ids of the special appearances that the player owns for this companion
  std::map<int, int> jinHuaList;  // id of a special appearance to its stars

  SlotLevels talentList{};  // only for pet and mount
  SlotLevels runeList{};    // only for the wing
  int mainRuneLevel = 0;
};

class Companion : public CompanionState, public EventDispatcher {
 public:
  Companion(CompanionKind::Kind ofKind) : kind(ofKind), facts(companionFacts(ofKind)) {}
  const CompanionKind::Kind kind;
  const CompanionFacts& facts;

  const CompanionTemplateInfo* getTemplate() const { return facts.stageRow(stage); }  // nullptr without a stage
  int skillLevel(int skillId) const;                                                  // 0 = not learned
  int starsOf(int look) const;
  int pillsToMaximum(CompanionFacts::Pill pill) const;  // that it can still take at its current stage
  int64_t wishSecondsLeft() const;                      // 0 if there is nothing to expire

  void clearExpiredWish();  // because the server sends no message when it expires
  void updateInfo(const CompanionUpdate& update);
  void updateInfo(const HidingCompanionUpdate& update);
  void updateInfo(const WingUpdate& update);
  void setHuanHua(int look);
  void setHuaXing(const std::vector<int>& looks);
  void setJinhuaInfo(const LookStars& stars);
  void updateTalentInfo(const std::vector<TalentLevel>& levels);
};

class Companions {
 public:
  Companion& of(CompanionKind::Kind kind) { return all[companionFacts(kind).kind - 1]; }
  void initAFKSkills();  // with the attack skills that the pet has learned so far
  void clearAllData();

  std::array<Companion, 7> all{CompanionKind::pet,    CompanionKind::rider,  CompanionKind::wing,   CompanionKind::god,
                               CompanionKind::sprite, CompanionKind::fazhen, CompanionKind::longhun};
  FollowerSkills petSkills;
};

namespace models {
extern Model<Companions> companions;
}
