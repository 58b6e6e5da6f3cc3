#pragma once
// The door to what steers the screens and the world: globalManager.containerManager->showNpcPanel(npc).
//
// As with globalData, names only. bus(), ticks(), modules(), triggers(), notice() and texts() need no door.

struct GlobalManager {};
inline GlobalManager globalManager;
