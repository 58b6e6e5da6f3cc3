/*
 * Fills two lists of gifts, one for player levels and one for VIP levels, on a shared base that
 * owns the list widget. Each view rebuilds its whole list from the tables and the player's state
 * whenever one of its events arrives. Taps send a request and change nothing here; the row's new
 * state appears with the update that follows.
 */
#include "features/welfare/welfare_level_view.h"

#include <algorithm>

#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/events/welfare.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/welfare/welfare_template.h"

namespace {

// Returns pointers into the table instead of copies, so the rows must outlive the result and the
// tap handlers that keep them. Rows of equal level stay in table order.
template <class Row>
std::vector<const Row*> sortedByLevel(const std::deque<Row>& rows) {
  std::vector<const Row*> sorted;
  for (auto& row : rows) sorted.push_back(&row);
  std::ranges::stable_sort(sorted, {}, &Row::level);
  return sorted;
}

}  // namespace

// The base View is built from its layout first, which is why gifts_ can look up listView in the
// initialiser list.
WelfareListView::WelfareListView(std::string_view titleKey, std::string_view titlePicture, std::string_view rowLayout)
    : View("WelfareLevelView"),
      gifts_(
          at<ListView>("listView"),
          {.layout = rowLayout, .title = "levelGift", .cell = "item_bg", .button = "exchangeBTN", .mark = "ImageView_322129", .note = ""}) {
  set("headingLabel", texts(titleKey));
  showArt("title_image", titlePicture);
}

WelfareLevelView::WelfareLevelView() : WelfareListView("WelfareLevelView.text1", "outPic/ui_title_level.png", "WelfareLevelItemView") {
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_levelAward, &WelfareLevelView::updateView, this);
  // A level-up can make further gifts claimable, so it rebuilds the list just as a claim does.
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &WelfareLevelView::updateView, this);
  bus().addEventListener(GlobalEventType::newly_welfareLevelAccept, &WelfareLevelView::claimFirst, this);
  updateView();
}

void WelfareLevelView::updateView() {
  std::vector<ClaimList::Gift> gifts;
  // The handler captures the row pointer by value, because it runs long after this loop has ended.
  for (auto* row : sortedByLevel(allTemplates::welfareLevelTemplateList->getTemplates()))
    gifts.push_back({.title = texts("WelfareLevelItemView.text1", row->level),
                     .rewards = Rewards::ofCareer(row->item_list, selfInfo().career),
                     .state = claimState(selfInfo().level >= row->level, models::welfareInfo->hasGetLevel.contains(row->level)),
                     .onTap = [row] { CommonMessageAdder::senderWelfareLevel(row->level); }});
  gifts_.show(std::move(gifts));
}

// Claims only the gift of the lowest level for the guide. If that one is taken, it does not go on
// to the next; the test for an empty table protects rows[0].
void WelfareLevelView::claimFirst() {
  auto rows = sortedByLevel(allTemplates::welfareLevelTemplateList->getTemplates());
  if (!rows.empty() && !models::welfareInfo->hasGetLevel.contains(rows[0]->level)) CommonMessageAdder::senderWelfareLevel(rows[0]->level);
}

WelfareVipView::WelfareVipView() : WelfareListView("WelfareVipView.text1", "outPic/welfare_vipBg.png", "WelfareVipItemView") {
  selfInfo().vipInfo.addEventListener(GlobalEventType::playerInfo_vipWeekAwardUpdate, &WelfareVipView::updateView, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &WelfareVipView::updateView, this);
  updateView();
}

void WelfareVipView::updateView() {
  std::vector<ClaimList::Gift> gifts;
  for (auto* vip : sortedByLevel(allTemplates::vipTemplateList->getTemplates())) {
    bool isReached = selfInfo().vipLevel >= vip->level;
    bool isTaken = selfInfo().vipInfo.getIsAward(vip->level);
    // At VIP 2, an untaken gift of level 3 is locked and its button leads to the VIP panel. A gift
    // already taken does not count as locked, even if its level is above the player's.
    bool isLocked = !isReached && !isTaken;
    // Both values are copied, since they belong to one pass of the loop. isReached stays as it was
    // when drawn, so a change of VIP level has to rebuild the list.
    auto onTap = [vip, isReached] {
      if (isReached) CommonMessageAdder::sendVipWeekAward(vip->level);
      else modules().open(GlobalEventType::scene_showVipPanel);
    };
    gifts.push_back({.title = std::to_string(vip->level),
                     .rewards = vip->weekAwardList,
                     .state = isLocked ? Claim::leads : claimState(isReached, isTaken),
                     .onTap = onTap,
                     .caption = texts(isReached ? "WelfareVipItemView.text2" : "WelfareVipItemView.text1")});
  }
  gifts_.show(std::move(gifts));
}
