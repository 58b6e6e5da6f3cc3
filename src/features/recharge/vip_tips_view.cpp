/*
 * Lists six tiers of VIP attributes and the combat power of each, and shows the details of the
 * selected tier. The constructor adds a row for each tier, sums the power of those the player has
 * reached, and then selects the first. A tap on a row moves the selection through setInfo().
 */
#include "features/recharge/vip_tips_view.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/hero/property_type.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/find.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "ui/kit/prices/price_view.h"

namespace {

constexpr int PRIVILEGE_TIER_COUNT = 6;

// Tier 1 stands for level 4, tier 2 for level 6, and tier 6 for level 14.
int tierLevel(int tier) { return 2 * (tier + 1); }

int tierCombatPower(int tier) {
  auto* vip = allTemplates::vipTemplateList->getTemplate(tierLevel(tier));
  return vip ? vip->itemFight() : 0;
}

class VipTipsAttributeItem : public View {
 public:
  explicit VipTipsAttributeItem(const PropertyInfo& attribute) : View("VIPTipsAttributeItem") {
    set("AttributeLabel", PropertyType::getNameByType(attribute.propertyId));
    set("valueLabel", attribute.propertyValue);
  }
};

}  // namespace

VipTipsView::VipTipsView(int vipLevel) : PopUp("VIPTipsPanel", "close_btn", Click::Silent), vipLevel_(vipLevel) {
  int64_t totalFight = 0;
  for (int tier = 1; tier <= PRIVILEGE_TIER_COUNT; ++tier) {
    addTier(tier);
    // A player at level 9 has reached the tiers of levels 4, 6 and 8, so the total covers those
    // three.
    if (tierLevel(tier) <= vipLevel) totalFight += tierCombatPower(tier);
  }
  set("Label_337753_Copy0", texts("VipTipsView.text7"));
  set("fightLabel_Copy0", totalFight);
  onTap("rechargeBtn_Copy0", openRecharge, Click::Silent);
  closeOnMapChange();
  // Must follow the loop, because setInfo() marks the selected row among those in tiers_.
  setInfo(1);
}

void VipTipsView::addTier(int tier) {
  bool isReached = tierLevel(tier) <= vipLevel_;
  auto row = make<View>("VIPTipsItem");
  row->showFrame("equipmentIMG", formatText("icon/ui_viptips%s.png", tier));
  row->showGrey("equipmentIMG", !isReached);
  row->set("NameLabel", texts(formatText("VipTipsView.text%s", tier)));
  row->set("NameLabel_Copy0", texts(Word::combatPlus));
  row->set("figterNum", tierCombatPower(tier));
  if (!isReached) row->set("VIPLevel", "VIP", tierLevel(tier));
  row->touchable(true);
  // The qualified name picks the handler for the row itself; elsewhere in this class onTap takes
  // the name of a child.
  row->Widget::onTap([this, tier] { setInfo(tier); });
  at<ListView>("ListView").push(*row);
  // Only a plain pointer is kept, so the row must remain in the list for as long as setInfo() can
  // run.
  tiers_.push_back(row.get());
}

void VipTipsView::setInfo(int tier) {
  // The rows were added in order of tier, so the number of a row equals its tier.
  for (auto [number, row] : numbered(tiers_)) row->show("selectView", number == tier);
  auto* vip = allTemplates::vipTemplateList->getTemplate(tierLevel(tier));
  // If the table lacks the level, an empty list clears the attributes of the previous selection.
  fillList<VipTipsAttributeItem>("ListView1", vip ? vip->attrStr : std::vector<PropertyInfo>{});
  show("ImageView_301410", tierLevel(tier) <= vipLevel_);
}
