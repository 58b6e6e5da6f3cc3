/*
 * Draws gifts that can be claimed: the button in its state, the cells of the rewards, and whole
 * lists of such rows. ClaimList knows a gift and its row by the same index, so show() refills the
 * rows that exist and build() makes the others from gifts_. Both go through fill(), which leaves
 * the cells to fillCells() and the button to showClaim().
 */
#include "ui/kit/shared/claim.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/texts.h"
#include "engine/scene/sprite.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_creator.h"

namespace {

constexpr Size GLOWING_BUTTON{130, 48};  // size for which the glow is drawn
constexpr size_t GIFTS_IN_SIGHT = 4;

// The child named "claimGlow" is the only record that a button glows. A glow that is already there
// plays on instead of starting again.
void glowIf(Widget& button, bool glowing, int effect) {
  Ref<Node> shining = button.find("claimGlow");
  if (shining && !glowing) shining->dispose();
  if (shining || !glowing) return;
  auto glow = globalManager.effectCreator->create(effect);
  if (!glow) return;
  glow->name("claimGlow");
  // Each axis is stretched by itself: a button 65 wide gets a horizontal scale of 65 / 130 = 0.5.
  glow->scale(button.size().w / GLOWING_BUTTON.w, button.size().h / GLOWING_BUTTON.h);
  button.add(*glow);
  glow->play();
}

}  // namespace

void showClaim(View& view, std::string_view button, std::string_view mark, Claim state, int glow) {
  auto& claim = view.at<Button>(button);
  claim.enabled(state != Claim::taken);
  claim.touchable(state != Claim::notYet);
  claim.frame(state == Claim::notYet ? "btn/ui_tabBtn1_5.png" : state == Claim::leads ? "btn/ui_tabBtn1_3.png" : "btn/ui_tabBtn1_4.png");
  glowIf(claim, state == Claim::ready, glow);
  if (!mark.empty()) view.show(mark, state == Claim::taken);
}

// Holders are numbered from 1. With four holders and two rewards, the last two are hidden and
// emptied, so a refilled row keeps nothing of its former gift; rewards beyond the holders are left
// out.
void fillCells(View& view, std::string_view holder, int holders, const Rewards& rewards) {
  for (size_t i = 0; i < static_cast<size_t>(holders); ++i) {
    std::string name = std::string(holder) + std::to_string(i + 1);
    view.show(name, i < rewards.size());
    if (i < rewards.size()) showReward(view, name, rewards[i]);
    else emptied(view.at<Widget>(name));
  }
}

ClaimList::ClaimList(ListView& list, Look look)
    : look_(look), rows_(list, [this](int64_t place) { return build(static_cast<size_t>(place)); }) {}

void ClaimList::show(std::vector<Gift> gifts) {
  gifts_ = std::move(gifts);
  auto places = firstIndexes(gifts_.size());
  // gifts_ is replaced before this, because rows that are built later read it as well.
  for (int64_t place : places)
    if (auto* row = rows_.find<View>(place)) fill(*row, gifts_[static_cast<size_t>(place)]);
  rows_.show(std::move(places));
  auto first = std::ranges::find_if(gifts_, [](auto& gift) { return gift.state != Claim::taken; }) - gifts_.begin();
  // Scrolls only when the first gift not yet taken has changed, so another refresh leaves the list
  // where the player moved it.
  if (std::exchange(firstLeft_, first) != first) rows_.scrollTo(static_cast<size_t>(first), GIFTS_IN_SIGHT);
}

Ref<Widget> ClaimList::build(size_t place) {
  auto row = make<View>(look_.layout);
  // The handler keeps the index, not the gift, so a row that outlives show() calls the current
  // one.
  row->onTap(look_.button, [this, place] {
    auto tapped = gifts_[place].tapped;  // copied: the call may replace the gifts
    if (tapped) tapped();
  });
  fill(*row, gifts_[place]);
  return row;
}

void ClaimList::fill(View& row, const Gift& gift) const {
  row.set(look_.title, gift.title);
  row.at<Widget>(look_.title).tint(gift.state == Claim::notYet || gift.state == Claim::leads ? palette::clay : palette::jade);
  if (!look_.note.empty()) row.set(look_.note, gift.note);
  row.set(look_.button, gift.caption.empty() ? texts("common.btnlabel37") : gift.caption);
  fillCells(row, look_.cell, look_.cells, gift.rewards);
  showClaim(row, look_.button, look_.mark, gift.state);
}
