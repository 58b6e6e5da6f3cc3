/*
 * Fills a collection card from its data; the icon is greyed and the stars are disabled while the
 * item is not owned.
 */
#include "ui/kit/people/fashion_view_item.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/base_grid.h"

void FashionViewItem::setData(const Card& card) {
  // The grid is created once and found again by its name, so a card can be given new data
  // repeatedly.
  auto* icon = find<BaseGrid>("equipmentIMG/icon");
  if (!icon) icon = &put<BaseGrid>("equipmentIMG");
  icon->name("icon");
  icon->setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(card.iconItem));
  icon->setGray(!card.owned);
  set("NameLabel", card.name);
  set("tipsLabel", texts(Word::combatPlus));
  set("figterNum", card.fight);
  set("stateLabel", card.owned ? "" : texts("FashionViewItem.text1"));
  show("getIcon", card.worn);
  showOutfitStars(*this, card.owned, card.star);
}

void showOutfitStars(View& view, bool owned, int star) {
  for (int each = 1; each <= FashionViewItem::MAX_STARS; ++each) {
    auto& label = view.at<Widget>(formatText("level_label%s", each));
    label.enabled(owned);
    // With star = 3, labels 1 to 3 are gold, 4 and 5 stone.
    label.tint(each <= star ? palette::brightGold : palette::stone);
  }
}
