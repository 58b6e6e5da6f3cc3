/*
 * Picks rows of the arena tables by scanning them in table order, and builds the names of the
 * chaos divisions. Both score limits of a division come from the row that getDailyTemplate()
 * finds.
 */
#include "data/static/arena/arena_template.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/table/define_table.h"

Table<ArenaRankTemplateList> allTemplates::arenaRankTemplateList{92, "arenaRank"};
Table<StarcraftTemplateList> allTemplates::starcraftTemplateList{93, "starcraft"};
Table<ChaosTemplateList> allTemplates::chaosTemplateList{104, "chaos"};

ArenaRankTemplateInfo ArenaRankTemplateList::getFightByValue(int rank, int type) const {
  // The first match wins, so the rows of a type must have ascending `max`: with rows for 10 and
  // 50, rank 11 gets the row for 50.
  for (auto& row : getTemplates())
    if (row.type == type && row.max >= rank) return row;
  return {};
}

const ChaosTemplateInfo* ChaosTemplateList::getDailyTemplate(int division) const {
  // The scan does not stop at a match, so the last of several daily rows for a division counts.
  const ChaosTemplateInfo* last = nullptr;
  for (auto& row : getTemplates())
    if (row.type == ChaosTemplateInfo::daily && row.duanWei == division) last = &row;
  return last;
}

const ChaosTemplateInfo* ChaosTemplateList::getQuarterTemplate(int tier) const {
  return entryAt(rowsWith(ChaosTemplateInfo::quarterly, &ChaosTemplateInfo::type), tier - 1);
}

int ChaosTemplateList::getCurMaxScoreByDuan(int division) const {
  auto* row = getDailyTemplate(division);
  return row ? row->maxRank : 0;
}

int ChaosTemplateList::getCurMinScoreByDuan(int division) const {
  auto* row = getDailyTemplate(division);
  return row ? row->minRank : 0;
}

std::string ChaosTemplateList::getDuanWei(int division) {
  constexpr int DIVISIONS_PER_STAGE = 3;
  if (division < 1 || division > MAX_DIVISION) return texts(Word::none);
  // Division 5 gives stage 2 with the number 2. Division 13 gives stage 5, which has no other
  // division and so gets no number.
  std::string stage = texts("ChaosRank.stage" + std::to_string((division - 1) / DIVISIONS_PER_STAGE + 1));
  return division == MAX_DIVISION ? stage : stage + std::to_string((division - 1) % DIVISIONS_PER_STAGE + 1);
}

const StarcraftTemplateInfo* StarcraftTemplateList::getTemplateByCondition(int stage, int first, int last) const {
  // Both ends must be equal to those of the row; a rank between them finds nothing.
  for (auto& row : getTemplates())
    if (row.stage == stage && row.condition1 == first && row.condition2 == last) return &row;
  return nullptr;
}
