/*
 * Shows the child's skill bag page by page and reports the chosen slot through onSelected_. One
 * set of cells is shared by all pages and filled again for the current one. select() marks a slot
 * and then reports it, while turning a page reports nothing.
 */
#include "features/child/child_skill_bag.h"

#include "core/events/child.h"
#include "engine/scene/scroll.h"
#include "features/child/child_parts.h"
#include "ui/kit/controls/page_dots.h"

ChildSkillBag::ChildSkillBag(std::function<void(int)> onSelected)
    : View("childSkillBag"), onSelected_(std::move(onSelected)), dots_(putPageDots(*this, "dots")) {
  auto& pages = at<PageView>("pageView");
  pages.pages(ChildInfo::SKILL_BAG_SIZE / SKILLS_PER_PAGE);
  auto emptyPage = make<View>("childSkillPage");
  pages.background(*emptyPage);
  for (int cellNumber = 1; cellNumber <= SKILLS_PER_PAGE; ++cellNumber) {
    auto cellArea = make<Widget>();
    cellArea->name(formatText("bookCell%s", cellNumber));
    cellArea->position(emptyPage->at<Widget>(formatText("emptyCell%s", cellNumber)).position());
    pages.addShared(*cellArea);
  }
  pages.onTurn([this](int pageIndex) { setPage(pageIndex); });
  onTap("earlierBtn", [&pages] { pages.prev(); });
  onTap("laterBtn", [&pages] { pages.next(); });
  models::childInfo->addEventListener(GlobalEventType::childBagSkillUpdate, &ChildSkillBag::updatePage, this);
  // select() calls onSelected_ while this constructor is still running, so the callback must not
  // count on a finished bag.
  if (models::childInfo->skillAt(1)) select(1);
  else updatePage();
}

void ChildSkillBag::setPage(int pageIndex) {
  // A repeated report of the current page leaves the cells and their selection mark alone.
  if (pageIndex == pageIndex_) return;
  pageIndex_ = pageIndex;
  updatePage();
}

void ChildSkillBag::refreshCells(int selectedSlotNumber) {
  dots_.show(ChildInfo::SKILL_BAG_SIZE / SKILLS_PER_PAGE, pageIndex_ + 1);
  for (int cellNumber = 1; cellNumber <= SKILLS_PER_PAGE; ++cellNumber) {
    // Pages count from 0 and slots from 1: with 12 cells to a page, cell 3 on page index 1 is slot
    // 15.
    int slotNumber = pageIndex_ * SKILLS_PER_PAGE + cellNumber;
    showChildSkill(
        *this, formatText("bookCell%s", cellNumber), models::childInfo->skillAt(slotNumber),
        [this](int tappedSlotNumber) { select(tappedSlotNumber); }, slotNumber == selectedSlotNumber);
  }
}

void ChildSkillBag::select(int slotNumber) {
  refreshCells(slotNumber);
  onSelected_(slotNumber);
}
