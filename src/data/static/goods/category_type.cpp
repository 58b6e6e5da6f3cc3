/*
 * Translates an item category into its equipment slot and its display name.
 */
#include "data/static/goods/category_type.h"

#include "core/texts.h"

namespace CategoryType {

// Slots have an order of their own: WEAPON is category 1 but slot 5. IsEquip() accepts HUIZHANG,
// yet the result here is -1, so test for that before using it as an index.
int getEquipPlace(Category category) {
  switch (category) {
    case SHOUDER: return 0;
    case CLOTH: return 1;
    case CUFF: return 2;
    case CAESTUS: return 3;
    case AMULET: return 4;
    case WEAPON: return 5;
    case BANGLE: return 6;
    case RING: return 7;
    case NECKLACK: return 8;
    case FABAO: return 9;
    default: return -1;
  }
}

// The numbers in the text keys do not follow the category values. Categories not listed, HUIZHANG
// among them, share one general name.
std::string getCategoryName(Category category) {
  switch (category) {
    case WEAPON: return texts("CategoryType.text1");
    case NECKLACK: return texts("CategoryType.text2");
    case CLOTH: return texts("CategoryType.text3");
    case CAESTUS: return texts("CategoryType.text5");
    case BANGLE: return texts("CategoryType.text6");
    case CUFF: return texts("XiaofeiComparePanel.text17");
    case RING: return texts("CategoryType.text8");
    case SHOUDER: return texts("CategoryType.text9");
    case AMULET: return texts("CategoryType.text4");
    case FABAO: return texts("CategoryType.text10");
    default: return texts("CategoryType.text11");
  }
}

}  // namespace CategoryType
