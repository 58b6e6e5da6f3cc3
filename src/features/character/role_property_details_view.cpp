#include "features/character/role_property_details_view.h"

#include "core/texts.h"
#include "data/model/hero/attribute_lines.h"
#include "features/character/role_property_panel.h"

RolePropertyDetailsView::RolePropertyDetailsView(RolePropertyPanel& host) : View("RolePropertyDetailsView") {
  set("titleLabel", texts("RolePropertyDetailsView.text1"));
  onTap("backBtn", [&host] { host.showPropertyView(); });
}

void RolePropertyDetailsView::updateView() {
  for (int row = 1; auto& line : ownAttributeLines()) {
    set(filled("nameLabel%s", row), line.name, "：");
    set(filled("valueLabel%s", row), line.value);
    set(filled("desLabel%s", row), texts(filled("RolePropertyDetailsView.text%s", row + 1)));
    ++row;
  }
}
