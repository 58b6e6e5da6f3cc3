/*
 * Turns the tables and a player's record into the uniform list of outfits that the window shows.
 * An outfit starts from its table row, gets its ownership from the record, and then its values and
 * price from the star tables. The two factories at the end pack this, along with the matching
 * server requests, into a Wardrobe.
 */
#include "features/outfits/wardrobe.h"

#include "core/split.h"
#include "core/texts.h"
#include "data/model/hero/outfit_info.h"
#include "data/static/companions/look_template.h"
#include "data/static/hero/fashion_template.h"
#include "data/static/hero/outfit_template.h"
#include "engine/base/find.h"
#include "protocol/outfits.h"

namespace {

// Makes an outfit from its table row. The combat power and properties are those without a star, until addStars() replaces them.
Outfit plainOutfit(const auto& row, const std::vector<PropertyInfo>& properties, const std::map<int, int>& stars) {
  Outfit outfit;
  outfit.id = row.templateId;
  outfit.name = row.name;
  // An icon path that is not a number gives item 0.
  outfit.iconItem = static_cast<int>(toNumber(row.iconPath).value_or(0));
  outfit.fight = row.fightValue;
  outfit.properties = properties;
  outfit.deploy = row.deploy;
  // An outfit without an entry in the record should count as star 0; the clamp keeps other values
  // within the range the star display knows.
  outfit.star = std::clamp(valueAt(stars, outfit.id), 0, FashionViewItem::MAX_STARS);
  return outfit;
}

// The two star tables name their property lists differently, so the caller passes the member to
// read. Without a reached row the plain values stay. Without a next row, as at the last star, the
// price and next properties keep their defaults.
template <class StarRow>
void addStars(Outfit& outfit, const StarRow* reached, const StarRow* next, std::vector<PropertyInfo> StarRow::* properties) {
  if (reached) {
    outfit.fight = reached->fightValue;
    outfit.properties = reached->*properties;
  }
  if (next) {
    outfit.price = entryAt(next->amountList, 0);
    outfit.nextProperties = next->*properties;
  }
}

std::vector<Outfit> costumes(const FashionInfo& record, BaseCareer career) {
  std::vector<Outfit> outfits;
  for (auto& [id, row] : allTemplates::fashionTemplateList->getInfoByCarrer(career)) {
    auto& outfit = outfits.emplace_back(plainOutfit(*row, row->attrStr, record.hasStarList));
    outfit.owned = record.has(id);
    outfit.worn = outfit.owned && record.currentFashion == id;
    // Must precede the star lookup: for a costume not owned, the price then comes from the row of
    // star 1.
    if (!outfit.owned) outfit.star = 0;
    auto& stars = allTemplates::fashionStarTemplateList;
    addStars(outfit, stars->getTemplate(id, outfit.star), stars->getTemplate(id, outfit.star + 1), &FashionStarTemplateInfo::attrStr);
  }
  return outfits;
}

std::vector<Outfit> footPrints(const FootPrintInfo& record) {
  std::vector<Outfit> outfits;
  for (auto& row : allTemplates::footPrintTemplateList->getTemplates()) {
    auto& outfit = outfits.emplace_back(plainOutfit(row, row.attrList, record.hasList));
    // One map serves twice: having the key means owned, and the value is the star.
    outfit.owned = record.hasList.contains(outfit.id);
    outfit.worn = outfit.owned && record.currentFootPrint == outfit.id;
    // This star table is also keyed by a type, so the footprint type goes into each lookup.
    auto starRow = [&](int star) {
      return allTemplates::huaXingStarTemplateList->getTemplate(HuaXingStarTemplateInfo::FOOTPRINT, outfit.id, star);
    };
    addStars(outfit, starRow(outfit.star), starRow(outfit.star + 1), &HuaXingStarTemplateInfo::attrList);
  }
  return outfits;
}

}  // namespace

// The list function holds its own reference to the record and reads it anew on each call, so the
// window sees later changes to it. The star request names the star to reach: from star 2 it sends
// 3.
Wardrobe makeCostumeWardrobe(Ref<FashionInfo> record, BaseCareer career) {
  using namespace CommonMessageAdder;
  return {.title = texts("FashionViewPanel.costumes"),
          .outfits = [record, career] { return costumes(*record, career); },
          .activate = [](auto& costume) { sendFashionActive(costume.id); },
          .addStar = [](auto& costume) { sendFashionStarUp(costume.id, costume.star + 1); },
          .wearOrHide =
              [](auto& costume) { sendFashionState(costume.id, costume.worn ? FashionStateRequest::takeOff : FashionStateRequest::wear); },
          .career = career};
}

// Leaves the career out, which makes the window show an icon. The star request carries just the
// id, and wearing is sent as 1, hiding as 0.
Wardrobe makeFootPrintWardrobe(Ref<FootPrintInfo> record) {
  using namespace CommonMessageAdder;
  return {.title = texts("FashionViewPanel.footPrints"),
          .outfits = [record] { return footPrints(*record); },
          .activate = [](auto& print) { sendFootPrintActive(print.id); },
          .addStar = [](auto& print) { sendFootPrintStarUp(print.id); },
          .wearOrHide = [](auto& print) { sendFootPrintEquipOrHide(print.id, print.worn ? 0 : 1); }};
}
