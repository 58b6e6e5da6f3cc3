/*
 * Defines the tables of the home and works out what a hall level offers. derive() needs the texts
 * that fields() reads and turns them into exchanges, while the list methods search the rows in
 * table order and return the first match.
 */
#include "data/static/home/home_template.h"

#include <algorithm>
#include <deque>
#include <map>

#include "core/split.h"
#include "data/static/table/define_table.h"

Table<HomeTemplateList> allTemplates::homeTemplateList{121, "home"};
Table<LandTemplateList> allTemplates::landTemplateList{124, "land"};
Table<SeedTemplateList> allTemplates::seedTemplateList{125, "seed"};

// Combines factoryList and factoryAwardList: within each category, the k-th materials make the k-th product.
void HomeTemplateInfo::derive() {
  using Fields = std::vector<TextOrNumbers>;
  // A missing field counts as 0, so a short entry still gives an exchange.
  auto number = [](const Fields& entry, int field, int index = 0) {
    auto* found = findNth(entry, field);
    return found ? intAt(numbersOf(*found), index) : 0;
  };
  auto goods = [&](const Fields& entry, int field) { return GoodsCount{number(entry, field), number(entry, field, 1)}; };
  std::map<int, std::deque<Fields>> products;
  // Queues keep the products of a category in file order, so taking from the front pairs first
  // with first, even when the categories are mixed in the text.
  for (auto& product : changeStr1(factoryAwardList)) products[number(product, 1)].push_back(product);
  for (auto& materials : changeStr1(factoryList)) {
    auto& waiting = products[number(materials, 1)];
    if (waiting.empty()) continue;
    auto& product = waiting.front();
    exchanges.push_back({number(product, 1),
                         number(product, 2),
                         number(product, 4),
                         number(materials, 3) == 1,
                         {goods(materials, 5), goods(materials, 6)},
                         goods(product, 5)});
    // Removed only after the push, because product refers to this front element.
    waiting.pop_front();
  }
}

// The array follows the order of Building, which starts at 1, hence the subtraction.
int HomeTemplateInfo::levelOf(Building building) const {
  return std::array{luckTreeLevel, poolLevel, farmLevel, factorylevel, smithyLevel, towerLevel}[static_cast<size_t>(building) - 1];
}

// Looks for exactly one building level more: with a farm at 2, the first row with farm level 3
// answers. An unknown hallLevel gives 0, not nullopt.
std::optional<int> HomeTemplateList::getHallLevel(int hallLevel, Building building) const {
  auto* current = getTemplate(hallLevel);
  if (!current) return 0;
  for (auto& row : getTemplates())
    if (row.levelOf(building) == current->levelOf(building) + 1) return row.hallLevel;
  return {};
}

std::optional<int> HomeTemplateList::getTJSystemOpenLevel(CompanionKind::Kind kind) const {
  for (auto& row : getTemplates())
    if (contains(row.specialList, kind)) return row.smithyLevel;
  return {};
}
