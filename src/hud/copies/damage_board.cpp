/*
 * Sorts the damage of the fighters, writes the highest ranks into a list and the player's own rank
 * into a separate row. Rows are added and removed only at the end of the list, so a colour belongs
 * to a rank and not to a fighter. An empty ranking clears both places.
 */
#include "hud/copies/damage_board.h"

#include <algorithm>

#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/color_type.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"

WorldBossFollowItem::WorldBossFollowItem(Names names) : View(names.layout), names_(names) {}

void WorldBossFollowItem::setInfo(const std::string& rank, const Damage& damage) {
  set(names_.rank, rank);
  set(names_.name, damage.name);
  set(names_.value, amountText(damage.value));
}

void WorldBossFollowItem::setTextColor(Colour colour) {
  for (auto label : {names_.rank, names_.name, names_.value}) showColour(label, colour);
}

DamageBoard::DamageBoard(ListView& list, Widget& ownRowArea, Options options)
    : list_(list), options_(options), ownRow_(make<WorldBossFollowItem>(options.row)) {
  ownRow_->setTextColor(ColorType::COLORYELLOW);
  ownRowArea.add(*ownRow_);
}

void DamageBoard::setRanking(std::vector<Damage> damages) {
  if (damages.empty()) {
    if (list_.count() > 0) clear();
    return;
  }
  // Reversed before the stable sort, so that the later of two equal values comes first: A 50, B
  // 80, C 50 becomes C, B, A and then B, C, A.
  std::ranges::reverse(damages);
  std::ranges::stable_sort(damages, std::greater(), &Damage::value);
  int rowCount = std::min(static_cast<int>(damages.size()), options_.rows);
  for (int i = 0; i < rowCount; ++i) findOrAddRow(i).setInfo(std::to_string(i + 1), damages[i]);
  while (list_.count() > rowCount) list_.remove(list_.count() - 1);

  // Searches the whole ranking, so a player below the last listed rank is found too.
  auto ownDamage = std::ranges::find_if(damages, isSelf, &Damage::userId);
  if (ownDamage == damages.end()) return;
  constexpr int MAX_OWN_RANK = 10;
  auto rank = ownDamage - damages.begin() + 1;
  ownRow_->setInfo(rank > MAX_OWN_RANK ? "10+" : std::to_string(rank), *ownDamage);
}

void DamageBoard::clear() {
  while (list_.count() > 0) list_.remove(list_.count() - 1);
  ownRow_->setInfo("", {});
}

// Rows are created once and then reused, because the ranking changes every few seconds during a fight.
WorldBossFollowItem& DamageBoard::findOrAddRow(int index) {
  // setRanking() asks for the rows in rising order from 0, so a missing row is the next one at the
  // end.
  if (index == list_.count()) {
    auto row = make<WorldBossFollowItem>(options_.row);
    if (index == 0) row->setTextColor(ColorType::COLORORANGE);
    if (index == 1) row->setTextColor(ColorType::COLORGREEN);
    list_.push(*row);
  }
  return static_cast<WorldBossFollowItem&>(*list_.item(index));
}
