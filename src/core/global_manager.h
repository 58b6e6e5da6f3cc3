#pragma once
// Pointers to the managers of the screens and of the world. To keep this header light, it only declares their classes. layers() in
// ui/kit/windows/container_manager.h is short for *globalManager.containerManager. bus(), ticks(), modules(), triggers(), notice() and
// texts() have headers of their own.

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
  EffectCreator* effectCreator = nullptr;            // creates effects from the effect table
  SourceCacheManager* sourceCacheManager = nullptr;  // loads and caches pictures
  UIClickContainer* uiClickContainer = nullptr;      // the stack of modal pop-ups
  UIPanelContainer* uiPanelContainer = nullptr;      // the tabbed window
  TipsManager* tipsManager = nullptr;                // floating messages and tooltips
  AStar* astar = nullptr;                            // finds paths on the current map
  SceneModule* sceneModule = nullptr;                // the world; nullptr before a hero has entered it
  Display* display = nullptr;                        // the HUD
};
inline GlobalManager globalManager;
