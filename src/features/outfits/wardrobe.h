#pragma once
// Costumes and footprints are collected by the same rules. This file describes both in the same way, for the screen that they share.

#include <array>
#include <functional>
#include <vector>

#include "core/career.h"
#include "core/triggers.h"
#include "data/static/hero/property_info.h"
#include "ui/kit/people/fashion_view_item.h"

class FashionInfo;
class FootPrintInfo;

struct Outfit : FashionViewItem::Card {
  int id = 0;
  std::vector<PropertyInfo> properties;      // at the current star
  std::vector<PropertyInfo> nextProperties;  // at the next star
  GoodsEntry price;                          // price of the next star; paying for the first star activates the outfit
  std::vector<TriggerInfo> deploy;           // leads to where the player can get the items for the price
};

struct Wardrobe {
  std::string title;
  std::function<std::vector<Outfit>()> outfits;  // as they are now, always in the same order
  std::function<void(const Outfit&)> activate, addStar, wearOrHide;
  BaseCareer career{};  // of the hero who is shown wearing them; if 0, their icons are shown instead
};

Wardrobe makeCostumeWardrobe(Ref<FashionInfo> record, BaseCareer career);
Wardrobe makeFootPrintWardrobe(Ref<FootPrintInfo> record);
