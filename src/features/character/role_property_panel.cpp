#include "features/character/role_property_panel.h"

#include "features/character/role_property_details_view.h"
#include "features/character/role_property_view.h"
#include "features/character/title_view.h"

template <class Page>
Page& RolePropertyPanel::turnTo(Page*& page) {
  if (shown_) shown_->enabled(false);
  if (!page) page = &put<Page>("pages", *this);
  shown_ = page;
  page->enabled(true);
  return *page;
}

void RolePropertyPanel::showPropertyView() { turnTo(summary_).updateView(); }
void RolePropertyPanel::showPropertyDetailsView() { turnTo(details_).updateView(); }
void RolePropertyPanel::showTitleView() { turnTo(titles_); }
