#pragma once
// Events that open the modules of the game and the windows of its features.
#include "core/event.h"

// What ModuleType::shop opens. A greater number is the template id of an item, which the store then shows.
namespace ShopPage {
enum : int { store = 0, gold = 1, boundGold = 2, honour = 3, prestige = 4, mystical = 9, vipMall = 10 };
}

namespace ModuleType {
inline constexpr EventType<> startLib{1};  // the login
inline constexpr EventType<> scene{2};     // the world
inline constexpr EventType<> bag{4};
inline constexpr EventType<int> chat{5};  // number of the tab to show
inline constexpr EventType<> letter{6};
inline constexpr EventType<int> shop{7};  // a ShopPage
inline constexpr EventType<> skill{8};
inline constexpr EventType<> setting{9};
inline constexpr EventType<> friend_{10};
inline constexpr EventType<> gm{11};  // reports and customer service
inline constexpr EventType<> role{14};
inline constexpr EventType<> furnace{15};
inline constexpr EventType<int> xiaofei{17};  // a CompanionKind or a CompanionPage
inline constexpr EventType<> rank{23};
inline constexpr EventType<> league{24};
inline constexpr EventType<> matter{25};  // the calendar of activities
inline constexpr EventType<> welfare{26};
inline constexpr EventType<> activity{27};
inline constexpr EventType<> lingmai{28};
inline constexpr EventType<> open{29};  // activities of a new server
inline constexpr EventType<> fabao{30};
inline constexpr EventType<> lirevan{32};  // marriage
inline constexpr EventType<> operateActive{33};
inline constexpr EventType<> combinedActive{34};
inline constexpr EventType<> oath{35};
inline constexpr EventType<> collect{36};
inline constexpr EventType<> leagueList{37};
inline constexpr EventType<> home{38};
inline constexpr EventType<> child{39};
inline constexpr EventType<> childFashion{40};  // the costumes of the child companion
inline constexpr EventType<> childFazhen{41};   // the magic circles of the child companion
}  // namespace ModuleType
