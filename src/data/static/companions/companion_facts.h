#pragma once
// All seven kinds of companions grow by the same rules. Here are the facts in which they differ.
#include <array>
#include <string>
#include <string_view>

#include "data/static/goods/category_type.h"
#include "protocol/companion_kind.h"

struct CompanionTemplateInfo;

// A companion has thirty stages: ten grades with three stars each.
namespace CompanionStage {
inline constexpr int MAX = 30, MIN_FOR_TALENTS = 4, MIN_FOR_WISH_CARDS = 7, MIN_FOR_ALL_GEAR = 12;
constexpr int grade(int stage) { return (stage + 2) / 3; }
constexpr int star(int stage) { return (stage - 1) % 3 + 1; }
constexpr int toUnlockSkill(int number) { return number + 3; }  // skills are numbered from 1
}  // namespace CompanionStage

struct CompanionFacts {
  static constexpr int SKILLS = 6, GEAR_SLOT_COUNT = 4, ATTRIBUTES = 6;
  static constexpr CategoryType::Category SKILL_BOOK_CATEGORY{250}, UNIVERSAL_ADVANCE_CATEGORY{275};  // work for every kind
  static constexpr int MAX_SKILL_LEVEL = 5;
  static constexpr int PET_DEFAULT_SKILL_ID = 3105;
  enum Pill { potential, growth, ascension };
  static constexpr std::array<Pill, 3> PILLS = {potential, growth, ascension};
  struct Item {
    int id;
    CategoryType::Category category;
    constexpr Item(int itemId, int categoryNumber) : id(itemId), category{categoryNumber} {}
  };

  CompanionKind::Kind kind;
  std::string_view nameKey;
  int minPlayerLevel;  // to advance the companion
  Item advanceItem, wishCard;
  std::array<Item, 3> pills;
  int firstSkillId;
  std::array<int, ATTRIBUTES> attributes;  // PropertyType values, in the order in which screens list them
  int stageAwardType;                      // OpenTemplateInfo::type of its stage awards on a new server

  std::string name() const;
  int skillId(int number) const { return firstSkillId + number - 1; }
  const CompanionTemplateInfo* stageRow(int id) const;   // row of a stage or a special appearance; nullptr if there is none
  const CompanionTemplateInfo* figureRow(int id) const;  // row whose pictures are shown: a substitute while picture packs are missing
};

const CompanionFacts& companionFacts(CompanionKind::Kind kind);  // for an unknown kind, returns the nearest known one
int maxPills(const CompanionTemplateInfo& stage, CompanionFacts::Pill pill);

struct BookNeed {
  int grade = 0, count = 0;
};
BookNeed booksForNextLevel(int skillLevel);  // count 0 at the top level, and for a skill that is not learned
