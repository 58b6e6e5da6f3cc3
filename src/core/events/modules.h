#pragma once
// Events that open the modules of the game and the windows of its features.
#include "core/event.h"

namespace ChatTab {
enum Tab : int { first = 0, world = 1, nearby, guild, team, loudspeaker, system };
}

enum class CompanionPage : int { pet = 1, rider, wing, god, sprite, fazhen, longhun, riderTalents, petTalents, runes, godTalents };

namespace ShopPage {
enum Page : int { store = 0, gold = 1, boundGold = 2, honour = 3, prestige = 4, mystical = 9, vipMall = 10 };
constexpr Page ofItem(int templateId) { return Page{templateId}; }  // the store with this item; ids are greater than the numbers above
}  // namespace ShopPage

namespace ModuleType {
inline constexpr BusEvent<> startLib{1};  // the login
inline constexpr BusEvent<> scene{2};     // the world
inline constexpr BusEvent<> bag{4};
inline constexpr BusEvent<ChatTab::Tab> chat{5};
inline constexpr BusEvent<> letter{6};
inline constexpr BusEvent<ShopPage::Page> shop{7};
inline constexpr BusEvent<> skill{8};
inline constexpr BusEvent<> setting{9};
inline constexpr BusEvent<> friend_{10};
inline constexpr BusEvent<> gm{11};  // reports and customer service
inline constexpr BusEvent<> role{14};
inline constexpr BusEvent<> furnace{15};
inline constexpr BusEvent<CompanionPage> xiaofei{17};  // the companions
inline constexpr BusEvent<> rank{23};
inline constexpr BusEvent<> league{24};
inline constexpr BusEvent<> matter{25};  // the calendar of activities
inline constexpr BusEvent<> welfare{26};
inline constexpr BusEvent<> activity{27};
inline constexpr BusEvent<> lingmai{28};
inline constexpr BusEvent<> open{29};  // activities of a new server
inline constexpr BusEvent<> fabao{30};
inline constexpr BusEvent<> lirevan{32};  // marriage
inline constexpr BusEvent<> operateActive{33};
inline constexpr BusEvent<> combinedActive{34};
inline constexpr BusEvent<> oath{35};
inline constexpr BusEvent<> collect{36};
inline constexpr BusEvent<> leagueList{37};
inline constexpr BusEvent<> home{38};
inline constexpr BusEvent<> child{39};
inline constexpr BusEvent<> childFashion{40};  // the costumes of the child companion
inline constexpr BusEvent<> childFazhen{41};   // the magic circles of the child companion
}  // namespace ModuleType
