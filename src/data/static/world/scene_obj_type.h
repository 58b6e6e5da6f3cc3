#pragma once

// The kind of a figure on the map, also in messages.
namespace SceneObjType {
enum : int { none = 0, player = 1, monster = 3, pet = 4, npc = 5, gate = 6, collect = 7, car = 8, child = 9 };
}
