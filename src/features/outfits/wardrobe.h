#pragma once
// Costumes and footprints are collected by the same rules. This is what their screen needs of either.

#include <array>
#include <functional>
#include <vector>

#include "core/triggers.h"
#include "data/static/hero/property_info.h"
#include "ui/kit/shared/fashion_view_item.h"

class FashionInfo;
class FootPrintInfo;

struct Outfit : FashionViewItem::Card {
  int id = 0;
  std::vector<PropertyInfo> properties, nextProperties;  // at its star, and at the next
  GoodsEntry price;                                      // of the next star; that of the first also activates it
  std::vector<TriggerInfo> deploy;                       // leads to where one gets the price
};

struct Wardrobe {
  std::string title;
  std::function<std::vector<Outfit>()> outfits;  // as they are now, always in the same order
  std::function<void(const Outfit&)> activate, raise, wearOrHide;
  int career = 0;  // of the hero who is shown in them; 0: their icon is shown
};

Wardrobe costumesOf(Ref<FashionInfo> record, int career);
Wardrobe footPrintsOf(Ref<FootPrintInfo> record);
