#pragma once
// The player's seven companions: one record for each kind, which raises the events of core/events/companion.h on itself.
//
//   auto& mount = models::companions->of(CompanionKind::rider);
#include <array>
#include <map>
#include <set>

#include "core/event.h"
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
  int stage = 0;               // 0: the player does not have it
  int wish = 0, wishDate = 0;  // gathered towards the next stage, and the second when that lapses; 0 = never
  std::array<int, 3> pills{};  // taken, by CompanionFacts::Pill
  int fight = 0;
  std::map<int, int> skillList;         // id and level
  std::vector<PropertyInfo> valueList;  // its attributes now
  bool isShow = false;                  // of those who can hide

  int huanhua = 0;                // the look that it wears: a stage or a special look; 0 = that of its stage
  std::set<int> huaXing;          // the special looks that it owns
  std::map<int, int> jinHuaList;  // their stars

  PlaceLevels talentList{};  // of the pet and the mount
  PlaceLevels runeList{};    // of the wing
  int mainRuneLevel = 0;
};

class Companion : public CompanionState, public EventDispatcher {
 public:
  Companion(int ofKind) : kind(ofKind), facts(companionFacts(ofKind)) {}
  const int kind;
  const CompanionFacts& facts;

  const CompanionTemplateInfo* getTemplate() const { return facts.stageRow(stage); }  // none without a stage
  int skillLevel(int skillId) const;                                                  // 0: not learned
  int starOf(int look) const;
  int pillRoom(CompanionFacts::Pill pill) const;  // how many more it can take at its stage
  int64_t wishSecondsLeft() const;                // 0 unless there is a wish that is going to lapse

  void dropLapsedWish();  // the server does not tell when its time is up
  void updateInfo(const CompanionUpdate& update);
  void updateInfo(const HidingCompanionUpdate& update);
  void updateInfo(const WingUpdate& update);
  void setHuanHua(int look);
  void setHuaXing(const std::vector<int>& looks);
  void setJinhuaInfo(const LookStars& stars);
  void updateTalentInfo(const std::vector<TalentLevel>& levels);

 private:
  void setStage(int reached);
};

class Companions {
 public:
  Companion& of(int kind) { return all[static_cast<size_t>(companionFacts(kind).kind - 1)]; }
  void initAFKSkills();  // those that the pet has gained by its stages
  void clearAllData();

  std::array<Companion, 7> all{1, 2, 3, 4, 5, 6, 7};
  FollowerSkills petSkills;
};

namespace models {
extern Model<Companions> companions;
}
