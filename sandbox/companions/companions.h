#pragma once
// Each hero's seven companions: ownership, stats and appearance. Other server features in this folder upgrade them, let the pet fight, and
// give out free materials on the trial server.
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/rune_rules.h"
#include "protocol/companion_gear.h"
#include "protocol/companions.h"
#include "sandbox/saved_data.h"

namespace sandbox {

struct OwnedCompanion {
  int stage = 0, wish = 0, wishExpiresAtSeconds = 0;
  std::array<int, 3> pills{};
  std::array<int, CompanionFacts::SKILLS> skillRaises{};  // by skill: levels beyond the first
  int look = 0;                                           // appearance; 0 = that of the current stage
  bool isHidden = false;
  std::map<int, int> specialLooks;  // number of stars, by id of the appearance
  SlotLevels talentLevels{};        // levels of talents or runes, by position
  int mainRune = 0;
  std::map<int, int> drawnProperties;        // by attribute id: what random draws have added to the god weapon
  std::map<int, SpecialInfo::Piece> pieces;  // by slot number

  void clearWish() {
    wish = 0;
    wishExpiresAtSeconds = 0;
  }
  int skillLevel(int number) const { return stage >= CompanionStage::toUnlockSkill(number) ? 1 + skillRaises[number - 1] : 0; }
  int shownLook() const {
    if (isHidden) return 0;
    return look ? look : stage;
  }
  void fields(auto& io) {
    io(stage, wish, wishExpiresAtSeconds, pills, skillRaises, look, isHidden, specialLooks, talentLevels, mainRune, drawnProperties,
       pieces);
  }
};

std::vector<TalentLevel> toTalentLevels(const SlotLevels& talentLevels);

class Companions : public Feature {
 public:
  explicit Companions(World& theWorld);

  OwnedCompanion read(const Hero& hero, CompanionKind::Kind kind);  // also for bots, whose companions depend on their level
  OwnedCompanion& stateOf(Player& player, CompanionKind::Kind kind);
  void refresh(Player& player, CompanionKind::Kind kind);  // notifies the player and everybody who sees the player

  std::vector<PropertyInfo> baseProperties(const Hero& hero, CompanionKind::Kind kind);  // from the companion's stage, pills and skills
  // baseProperties() plus appearances, talents, runes, draws and equipment.
  std::vector<PropertyInfo> totalProperties(const Hero& hero, CompanionKind::Kind kind);
  int combatPower(const Hero& hero, CompanionKind::Kind kind);  // combat power of totalProperties()

  // For players who inspect the hero: the equipment in the reply to INFO_QUERY, and the seven messages that follow it.
  std::vector<InspectedPiece> inspectedPieces(const Hero& hero);
  void sendSummaries(Player& viewer, const Hero& hero);

 private:
  struct OwnedCompanions {
    std::array<OwnedCompanion, 7> kinds;
    void fields(auto& io) { io(kinds); }
  };

  void equipForTrial(Player& player) override;
  void onLogin(Player& player) override;
  void onLevelUp(Player& player, int previousLevel) override;
  void onDeed(Player& player, const Deed& deed) override;
  void addAttributes(const Hero& hero, Attributes& sum) override;
  void fillFigure(const Hero& hero, FigureRecord& figure) override;
  void fillAppearance(const Player& player, Appearance& entry) override;

  void activate(Player& player, CompanionKind::Kind kind);
  void activateEarned(Player& player);  // gives the player the companions whose quests are already done
  void sendState(Player& player, CompanionKind::Kind kind);

  PerHero<OwnedCompanions> states_{world, "companions"};
};

}  // namespace sandbox
