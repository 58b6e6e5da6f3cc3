/*
 * Fills one view with the benefits of whichever VIP level setLevel() receives. Gifts, flags and
 * description are overwritten in place, whereas the main reward is a separate view that is built
 * anew for each level. Which main reward a level has comes from a fixed list here, not from the
 * VIP table; the table supplies the combat power.
 */
#include "features/recharge/vip_des_view.h"

#include <algorithm>

#include "core/paths.h"
#include "core/texts.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/find.h"
#include "protocol/companion_kind.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/people/title_item_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/rewards/showcase.h"

namespace {

constexpr int VIP_GIFT_CELL_COUNT = 4, COMBAT_LIGHT_EFFECT = 20;

struct VipMainReward {
  enum Kind { keepsake = 1, mount, chest, title };  // also the numbers of the captions "VipSpecialView.text1" to "text4"
  int level;
  Kind kind;
  int id;  // of the picture, the mount or the title
};

VipMainReward mainRewardOfLevel(int level) {
  using enum VipMainReward::Kind;
  // Each entry holds level, kind and id. Levels that are not listed, such as 3, get the chest with
  // picture 5. The entry is returned by value because the array is local to this function.
  constexpr VipMainReward MAIN_REWARDS[] = {{4, keepsake, 1},  {5, title, 202},  {6, keepsake, 4},  {7, title, 205},
                                            {8, keepsake, 6},  {9, title, 210},  {10, keepsake, 3}, {11, title, 215},
                                            {12, keepsake, 2}, {13, title, 220}, {14, keepsake, 7}, {15, mount, 103}};
  auto* reward = findBy(MAIN_REWARDS, level, &VipMainReward::level);
  return reward ? *reward : VipMainReward{level, chest, 5};
}

class VipSpecialView : public View {
 public:
  explicit VipSpecialView(const VipTemplateInfo& vip) : View("VipSpecialView") {
    auto piece = mainRewardOfLevel(vip.level);
    set("typeLabel", texts(formatText("VipSpecialView.text%s", int{piece.kind})));
    if (piece.kind == VipMainReward::keepsake || piece.kind == VipMainReward::mount) showRays(at<Widget>("effect"));
    if (piece.kind == VipMainReward::title) showTitle(piece.id);
    else if (piece.kind == VipMainReward::mount) put<CompanionFigure>("figure", CompanionKind::rider, piece.id);
    else put<BobbingPicture>("piece", paths::getUISource(formatText("outPic/vipAward%s.png", piece.id)), 15.f, 0.5f);
    // A chest passes 0, which hides the combat power whatever the table says.
    showFight(piece.kind == VipMainReward::chest ? 0 : vip.vipPanelFight);
  }

 private:
  void showTitle(int titleId) {
    auto& title = put<TitleItemView>("piece");
    title.setTitleId(titleId);
    title.scale(1.5f);
  }

  void showFight(int value) {
    // The area is shown or hidden before the early return, so a value of 0 or less leaves neither
    // a label nor a light effect.
    show("fight", value > 0);
    if (value <= 0) return;
    set("fightLabel", "+", value);
    playEffectOn(at<Widget>("fightLight"), COMBAT_LIGHT_EFFECT);
  }
};

}  // namespace

VipDesView::VipDesView() : View("VipDesView") {}

void VipDesView::setLevel(const VipTemplateInfo& vip) {
  // The same level can be requested several times in a row, for example when VipPanel sets a page
  // and then shows it. Returning here avoids rebuilding the showcase. level_ starts at 0, so a
  // level 0 would never be drawn.
  if (level_ == vip.level) return;
  level_ = vip.level;
  set("titleLabel", texts("VipDesView.text1", vip.level));
  fillCells(*this, "bagCell", VIP_GIFT_CELL_COUNT, vip.showAwardList);
  // Cells and flags are numbered from 1. If the level has fewer gifts than cells, gift is null and
  // the flag of the spare cell is hidden.
  for (int cell = 1; cell <= VIP_GIFT_CELL_COUNT; ++cell) {
    auto* gift = findNth(vip.showAwardList, cell);
    show(formatText("flag%s", cell), gift && gift->flag == 1);
  }
  showRichText("scrollView", vip.descript());
  // The main reward of the previous level must go first, or the new one would be added to the same
  // area beside it.
  clearArea(at<Widget>("showcase"));
  put<VipSpecialView>("showcase", vip);
}
