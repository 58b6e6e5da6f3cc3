#pragma once

// The kinds of figures on the map. Messages use the same numbers.
namespace SceneObjType {
enum Type : int { none = 0, player = 1, monster = 3, pet = 4, npc = 5, gate = 6, collect = 7, car = 8, child = 9 };
}
