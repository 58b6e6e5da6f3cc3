/*
 * Switches between the pages of the character tab. The three public methods differ only in the
 * member they pass to showPage and in whether they refresh the page afterwards.
 */
#include "features/character/role_property_panel.h"

#include "features/character/role_property_details_view.h"
#include "features/character/role_property_view.h"
#include "features/character/title_view.h"

// The pointer is passed by reference, so that a page created here is stored in the caller's member
// and found again next time.
template <class Page>
Page& RolePropertyPanel::showPage(Page*& page) {
  if (shownPage_) shownPage_->enabled(false);
  if (!page) page = &put<Page>("pages", *this);
  shownPage_ = page;
  page->enabled(true);
  return *page;
}

void RolePropertyPanel::showPropertyView() { showPage(summaryPage_).updateView(); }
void RolePropertyPanel::showPropertyDetailsView() { showPage(detailsPage_).updateView(); }
void RolePropertyPanel::showTitleView() { showPage(titlesPage_); }
