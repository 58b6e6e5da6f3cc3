#pragma once
#include <string_view>

namespace SourceStaticType {

// The folder of a figure's pictures below res/image/.
inline constexpr std::string_view player = "player", monster = "monster", npc = "npc", pet = "pet", collect = "collect", effect = "effect",
                                  rider = "rider", wing = "wing";

// When a picture that is no longer shown is removed from memory. clearFiveM and clearOneM both mean after three minutes, or less while many
// pictures are in memory. With changeSceneAndFiveM, this time begins when the player goes to another map.
enum Clear : int { neverClear = 0, clearImmediately = 1, clearFiveM = 2, changeSceneAndFiveM = 3, clearOneM = 4 };

}  // namespace SourceStaticType
