#pragma once
// All seven companions grow by the same rules. This is what they differ in.
#include <array>
#include <string>
#include <string_view>

#include "protocol/companion_kind.h"

struct CompanionTemplateInfo;

// Thirty stages make ten grades of three stars.
namespace CompanionStage {
inline constexpr int TOP = 30, TALENTS = 4, WISH_CARDS = 7;  // from which stage on
constexpr int grade(int stage) { return (stage + 2) / 3; }
constexpr int star(int stage) { return (stage - 1) % 3 + 1; }
constexpr int ofSkill(int number) { return number + 3; }  // skills count from 1
}  // namespace CompanionStage

struct CompanionFacts {
  static constexpr int SKILLS = 6, PLACES = 4, ATTRIBUTES = 6;
  static constexpr int SKILL_BOOKS = 250, ADVANCES_ALL = 275;  // categories of items that serve every kind
  static constexpr int TOP_SKILL_LEVEL = 5;
  static constexpr int PET_DEFAULT_SKILL = 3105;
  enum Pill { potential, growth, ascension };
  static constexpr std::array<Pill, 3> PILLS = {potential, growth, ascension};
  struct Item {
    int id, category;
  };

  int kind;
  std::string_view nameKey;
  int level;  // of the player, from which it advances
  Item advanceItem, wishCard;
  std::array<Item, 3> pills;
  int firstSkill;
  std::array<int, ATTRIBUTES> attributes;  // of PropertyType, as the screens list them
  int stageAward;                          // the type of its rows among the awards of a new server

  std::string name() const;
  int skillId(int number) const { return firstSkill + number - 1; }
  const CompanionTemplateInfo* stageRow(int id) const;   // of a stage or a special look; none if there is none
  const CompanionTemplateInfo* figureRow(int id) const;  // the row whose pictures are shown for it now
};

const CompanionFacts& companionFacts(int kind);  // an unknown kind counts as the nearest
int mostPills(const CompanionTemplateInfo& stage, CompanionFacts::Pill pill);

struct BookNeed {
  int grade = 0, count = 0;
};
BookNeed booksToRaise(int skillLevel);  // none at the top, and for a skill that is not learned
