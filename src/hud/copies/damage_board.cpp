#include "hud/copies/damage_board.h"

#include <algorithm>

#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/color_type.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"

WorldBossFollowItem::WorldBossFollowItem(Names names) : View(names.layout), names_(names) {}

void WorldBossFollowItem::setInfo(const std::string& rank, const Damage& damage) {
  set(names_.rank, rank);
  set(names_.name, damage.name);
  set(names_.value, purse::amountText(damage.value));
}

void WorldBossFollowItem::setTextColor(Colour colour) {
  for (auto label : {names_.rank, names_.name, names_.value}) at<Label>(label).tint(colour);
}

DamageBoard::DamageBoard(ListView& list, Widget& ownPlace, Kind kind)
    : list_(list), kind_(kind), own_(make<WorldBossFollowItem>(kind.row)) {
  own_->setTextColor(ColorType::COLORYELLOW);
  ownPlace.add(*own_);
}

void DamageBoard::setRanking(std::vector<Damage> damages) {
  if (damages.empty()) return list_.count() > 0 ? clear() : void();
  std::ranges::reverse(damages);
  std::ranges::stable_sort(damages, std::greater(), &Damage::value);
  size_t shown = std::min(damages.size(), kind_.rows);
  for (size_t i = 0; i < shown; ++i) row(i).setInfo(std::to_string(i + 1), damages[i]);
  while (static_cast<size_t>(list_.count()) > shown) list_.remove(list_.count() - 1);

  auto own = std::ranges::find_if(damages, isSelf, &Damage::userId);
  if (own == damages.end()) return;
  auto rank = static_cast<size_t>(own - damages.begin()) + 1;
  own_->setInfo(rank > kind_.rows ? "10+" : std::to_string(rank), *own);
}

void DamageBoard::clear() {
  while (list_.count() > 0) list_.remove(list_.count() - 1);
  own_->setInfo("", {});
}

// Rows are created once and then reused, because the ranking changes every few seconds during a fight.
WorldBossFollowItem& DamageBoard::row(size_t index) {
  if (index == static_cast<size_t>(list_.count())) {
    auto made = make<WorldBossFollowItem>(kind_.row);
    if (index < 2) made->setTextColor(index == 0 ? ColorType::COLORORANGE : ColorType::COLORGREEN);
    list_.push(*made);
  }
  return static_cast<WorldBossFollowItem&>(*list_.item(static_cast<int>(index)));
}
