#include "features/child/child_skill_bag.h"

#include "core/events/child.h"
#include "engine/scene/scroll.h"
#include "features/child/child_parts.h"
#include "ui/kit/controls/page_dots.h"

ChildSkillBag::ChildSkillBag(std::function<void(int)> chosen)
    : View("childSkillBag"), chosen_(std::move(chosen)), dots_(putPageDots(*this, "dots")) {
  auto& pages = at<PageView>("pageView");
  pages.pages(ChildInfo::BAG_PLACES / CELLS);
  auto emptyPage = make<View>("childSkillPage");
  pages.background(*emptyPage);
  for (int cell = 1; cell <= CELLS; ++cell) {
    auto place = make<Widget>();
    place->name(filled("bookCell%s", cell));
    place->position(emptyPage->at<Widget>(filled("emptyCell%s", cell)).position());
    pages.addShared(*place);
  }
  pages.onTurn([this](int page) { setPage(page); });
  onTap("earlierBtn", [&pages] { pages.prev(); });
  onTap("laterBtn", [&pages] { pages.next(); });
  models::childInfo->addEventListener(GlobalEventType::childBagSkillUpdate, &ChildSkillBag::updatePage, this);
  if (models::childInfo->skillAt(1)) select(1);
  else updatePage();
}

void ChildSkillBag::setPage(int page) {
  if (std::exchange(page_, page) != page) updatePage();
}

void ChildSkillBag::drawPage(int marked) {
  dots_.show(ChildInfo::BAG_PLACES / CELLS, page_ + 1);
  for (int cell = 1; cell <= CELLS; ++cell) {
    int position = page_ * CELLS + cell;
    showChildSkill(
        *this, filled("bookCell%s", cell), models::childInfo->skillAt(position), [this](int tapped) { select(tapped); },
        position == marked);
  }
}

void ChildSkillBag::select(int position) {
  drawPage(position);
  chosen_(position);
}
