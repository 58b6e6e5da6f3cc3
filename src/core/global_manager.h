#pragma once
// Access to the managers of the screens and the world: layers().showNpcPanel(npc).
//
// Like globalData, only forward declarations. bus(), ticks(), modules(), triggers(), notice() and texts() are free functions.

class AStar;
class ContainerManager;
class Display;
class DoubleClickManager;
class EffectCreator;
class SceneModule;
class SourceCacheManager;
class TipsManager;
class UIClickContainer;
class UIPanelContainer;

struct GlobalManager {
  ContainerManager* containerManager = nullptr;  // the layers of the screen
  DoubleClickManager* doubleClickManager = nullptr;
  EffectCreator* effectCreator = nullptr;            // what the effect table describes
  SourceCacheManager* sourceCacheManager = nullptr;  // pictures from files
  UIClickContainer* uiClickContainer = nullptr;      // the modal stack
  UIPanelContainer* uiPanelContainer = nullptr;      // the tabbed window
  TipsManager* tipsManager = nullptr;                // notices and tips
  AStar* astar = nullptr;                            // ways on the present map
  SceneModule* sceneModule = nullptr;                // the world; none before a role has entered it
  Display* display = nullptr;                        // what lies over it
};
inline GlobalManager globalManager;
