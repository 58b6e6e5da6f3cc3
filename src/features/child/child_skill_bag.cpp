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
  for (int cell = 1; cell <= SKILLS_PER_PAGE; ++cell) {
    auto cellArea = make<Widget>();
    cellArea->name(formatText("bookCell%s", cell));
    cellArea->position(emptyPage->at<Widget>(formatText("emptyCell%s", cell)).position());
    pages.addShared(*cellArea);
  }
  pages.onTurn([this](int page) { setPage(page); });
  onTap("earlierBtn", [&pages] { pages.prev(); });
  onTap("laterBtn", [&pages] { pages.next(); });
  models::childInfo->addEventListener(GlobalEventType::childBagSkillUpdate, &ChildSkillBag::updatePage, this);
  if (models::childInfo->skillAt(1)) select(1);
  else updatePage();
}

void ChildSkillBag::setPage(int page) {
  if (page == page_) return;
  page_ = page;
  updatePage();
}

void ChildSkillBag::refreshCells(int selectedSkillSlot) {
  dots_.show(ChildInfo::SKILL_BAG_SIZE / SKILLS_PER_PAGE, page_ + 1);
  for (int cell = 1; cell <= SKILLS_PER_PAGE; ++cell) {
    int skillSlot = page_ * SKILLS_PER_PAGE + cell;
    showChildSkill(
        *this, formatText("bookCell%s", cell), models::childInfo->skillAt(skillSlot),
        [this](int tappedSkillSlot) { select(tappedSkillSlot); }, skillSlot == selectedSkillSlot);
  }
}

void ChildSkillBag::select(int skillSlot) {
  refreshCells(skillSlot);
  onSelected_(skillSlot);
}
