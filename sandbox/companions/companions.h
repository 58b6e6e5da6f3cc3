#pragma once
// Each hero's seven companions: ownership, stats and appearance. Other server features in this folder upgrade them, let the pet fight, and
// give out free materials on the trial server.
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/rune_rules.h"
#include "protocol/companion_gear.h"
#include "protocol/companions.h"
#include "sandbox/kept.h"

namespace sandbox {

struct KeptCompanion {
  int stage = 0, wish = 0, wishDate = 0;
  std::array<int, 3> pills{};
  std::array<int, CompanionFacts::SKILLS> skillRaises{};  // by skill: levels beyond the first
  int look = 0;                                           // appearance; 0 = that of the current stage
  bool hidden = false;
  std::map<int, int> specialLooks;  // number of stars, by id of the appearance
  PlaceLevels places{};             // levels of talents or runes, by position
  int mainRune = 0;
  std::map<int, int> drawn;                  // by attribute id: what random draws have added to the god weapon
  std::map<int, SpecialInfo::Piece> pieces;  // by equipment slot

  int skillLevel(int number) const {
    return stage >= CompanionStage::ofSkill(number) ? 1 + skillRaises[static_cast<size_t>(number - 1)] : 0;
  }
  int shownLook() const { return hidden ? 0 : look ? look : stage; }
  void fields(auto& io) { io(stage, wish, wishDate, pills, skillRaises, look, hidden, specialLooks, places, mainRune, drawn, pieces); }
};

std::vector<TalentLevel> levelsOnTheWire(const PlaceLevels& places);

class Companions : public Topic {
 public:
  explicit Companions(World& theWorld);

  KeptCompanion read(const Hero& hero, int kind);  // also for bots, whose companions depend on their level
  KeptCompanion& of(Player& player, int kind);
  void changed(Player& player, int kind);  // notifies the player and everybody who sees the player

  std::vector<PropertyInfo> values(const Hero& hero, int kind);    // attributes from the companion's stage, pills and skills
  std::vector<PropertyInfo> allGiven(const Hero& hero, int kind);  // values() plus appearances, talents, runes, draws and equipment
  int fight(const Hero& hero, int kind);                           // combat power of allGiven()

  // For players who inspect the hero: the equipment in the reply to INFO_QUERY, and the seven messages that follow it.
  std::vector<InspectedPiece> piecesOf(const Hero& hero);
  void tellSummaries(Player& viewer, const Hero& hero);

 private:
  struct Kept {
    std::array<KeptCompanion, 7> kinds;
    void fields(auto& io) { io(kinds); }
  };

  void equipForTrial(Player& player) override;
  void loggedIn(Player& player) override;
  void levelled(Player& player, int before) override;
  void did(Player& player, const Deed& deed) override;
  void addPowers(const Hero& hero, Attributes& sum) override;
  void dress(const Hero& hero, FigureRecord& figure) override;
  void appear(const Player& player, Appearance& entry) override;

  void activate(Player& player, int kind);
  void handOver(Player& player);  // gives the player the companions whose quests are already done
  void tell(Player& player, int kind);

  PerHero<Kept> kept_{world, "companions"};
};

}  // namespace sandbox
