/*
 * Turns the state of a gift into the look of its button, glow and mark, and keeps a scrolling list
 * of such gifts. The list owns the gifts and refers to them by index: rows are built from them on
 * demand, and rows that exist already are filled again when new gifts arrive.
 */
#include "ui/kit/rewards/claim.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "engine/scene/sprite.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_creator.h"

namespace {

constexpr Size GLOWING_BUTTON{130, 48};  // size for which the glow is drawn
constexpr size_t GIFTS_IN_SIGHT = 4;

// The glow is found again by its name, so repeated calls neither stack a second glow nor restart
// one that is playing.
void showGlow(Widget& button, bool isVisible, int effectId) {
  Ref<Node> oldGlow = button.find("claimGlow");
  if (oldGlow && !isVisible) oldGlow->dispose();
  if (oldGlow || !isVisible) return;
  auto glow = globalManager.effectCreator->create(effectId);
  if (!glow) return;
  glow->name("claimGlow");
  // The effect is stretched to the button: one of 65 x 24 points gets a scale of 0.5 in both
  // directions.
  glow->scale(button.size().w / GLOWING_BUTTON.w, button.size().h / GLOWING_BUTTON.h);
  button.add(*glow);
  glow->play();
}

std::string_view buttonFrame(Claim state) {
  switch (state) {
    case Claim::notYet: return "btn/ui_tabBtn1_5.png";
    case Claim::leads: return "btn/ui_tabBtn1_3.png";
    default: return "btn/ui_tabBtn1_4.png";
  }
}

}  // namespace

void showClaim(View& view, std::string_view button, std::string_view mark, Claim state, int glowEffectId) {
  auto& claim = view.at<Button>(button);
  claim.enabled(state != Claim::taken);
  // A button that leads elsewhere stays touchable although its gift is not earned.
  claim.touchable(state != Claim::notYet);
  claim.frame(buttonFrame(state));
  showGlow(claim, state == Claim::ready, glowEffectId);
  if (!mark.empty()) view.show(mark, state == Claim::taken);
}

// Names count from 1 and rewards from 0. With two rewards and four holders, the third and fourth
// are hidden and cleared.
void fillCells(View& view, std::string_view holder, int holders, const Rewards& rewards) {
  for (size_t i = 0; i < static_cast<size_t>(holders); ++i) {
    std::string name = std::string(holder) + std::to_string(i + 1);
    view.show(name, i < rewards.size());
    if (i < rewards.size()) showReward(view, name, rewards[i]);
    else clearArea(view.at<Widget>(name));
  }
}

// The look holds string views, so the names passed in must outlive the list.
ClaimList::ClaimList(ListView& list, Look look)
    : look_(look), rows_(list, [this](int64_t index) { return build(static_cast<size_t>(index)); }) {}

void ClaimList::show(std::vector<Gift> gifts) {
  // Must come first, because both refilling and building rows read the gifts from this member.
  gifts_ = std::move(gifts);
  auto indexes = allIndexes(gifts_.size());
  for (int64_t index : indexes)
    if (auto* row = rows_.find<View>(index)) fill(*row, gifts_[index]);
  rows_.show(std::move(indexes));
  // If every gift is taken, or there are none, this is the number of gifts, one past the last
  // index.
  auto firstUntaken = std::ranges::find_if(gifts_, [](auto& gift) { return gift.state != Claim::taken; }) - gifts_.begin();
  // Updates that leave the first untaken gift in place do not move the list under the player's
  // finger.
  if (firstUntakenIndex_ == firstUntaken) return;
  firstUntakenIndex_ = firstUntaken;
  rows_.scrollTo(static_cast<size_t>(firstUntaken), GIFTS_IN_SIGHT);
}

Ref<Widget> ClaimList::build(size_t index) {
  auto row = make<View>(look_.layout);
  // The tap looks the gift up by index when it happens, so a row kept from an earlier call runs
  // the handler of the current gift.
  row->onTap(look_.button, [this, index] { gifts_[index].onTap(); });
  fill(*row, gifts_[index]);
  return row;
}

void ClaimList::fill(View& row, const Gift& gift) const {
  row.set(look_.title, gift.title);
  bool isEarned = gift.state == Claim::ready || gift.state == Claim::taken;
  row.showColour(look_.title, isEarned ? palette::jade : palette::clay);
  if (!look_.note.empty()) row.set(look_.note, gift.note);
  row.set(look_.button, gift.caption.empty() ? texts(Word::claim) : gift.caption);
  fillCells(row, look_.cell, look_.cells, gift.rewards);
  showClaim(row, look_.button, look_.mark, gift.state);
}
