/*
 * Writes the hero's attributes into numbered rows of labels. The host calls updateView whenever it
 * shows this page; the view has no listeners of its own, so the values are those of that moment.
 */
#include "features/character/role_property_details_view.h"

#include "core/texts.h"
#include "data/model/hero/attribute_lines.h"
#include "engine/base/find.h"
#include "features/character/role_property_panel.h"

RolePropertyDetailsView::RolePropertyDetailsView(RolePropertyPanel& host) : View("RolePropertyDetailsView") {
  set("titleLabel", texts("RolePropertyDetailsView.text1"));
  onTap("backBtn", [&host] { host.showPropertyView(); });
}

void RolePropertyDetailsView::updateView() {
  auto lines = ownAttributeLines();
  // Rows count from 1, and text1 is the title, hence the shift by one: row 1 is explained by
  // text2.
  for (auto [row, line] : numbered(lines)) {
    set(formatText("nameLabel%s", row), line.name, "：");
    set(formatText("valueLabel%s", row), line.value);
    set(formatText("desLabel%s", row), texts(formatText("RolePropertyDetailsView.text%s", row + 1)));  // text2 to text14
  }
}
