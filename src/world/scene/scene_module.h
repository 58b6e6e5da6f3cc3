#pragma once
// The world, from the moment when a role enters it. It leads the own player from map to map:
//
//   gotoMap           asks the server for a map, behind the loading screen
//   enterMap          the server names the map: the old one goes, the data of the new one is read
//   mapDataComplete   the ground is known: asks who is there
//   selfComplete      the own player stands on it
//   tick              both have come, and the ground in view is drawn: the player can play
//
// Data and player may come in either order; until both are there, nothing on the map moves or can be touched.
#include "world/actions/attack_tester.h"
#include "world/actions/copy_tester.h"
#include "world/actions/fly_tester.h"
#include "world/actions/walk_tester.h"
#include "world/fight/self_afk_behavior.h"
#include "world/fight/self_player_behavior_list.h"
#include "world/scene/map_controller.h"
#include "world/views/scene_figures.h"

class SceneModule : public Owner {  // globalManager.sceneModule
 public:
  MapController mapController;
  SceneFigures figures;
  WalkTester walkTester;
  FlyTester flyTester{walkTester};
  AttackTester attackTester{walkTester};
  CopyTester copyTester{walkTester};

  SceneModule();
  ~SceneModule();
  void enterWorld();
  void gotoMap(int gateId);  // through a gate; -1: where the server holds us
  void enterMap(int mapId);
  bool playing() const { return hasMapData_ && hasSelf_; }
  bool isAtGate() const { return asked_; }

 private:
  void leaveMap();
  void mapDataComplete(int path);
  void stayHere();
  void mapMissing();
  void selfComplete();
  void tick();
  void clearAllDataHandler();

  SelfPlayerBehaviorList selfBehaviors_{walkTester};
  SelfAFKBehavior afkBehavior_{walkTester, attackTester};
  bool asked_ = false;  // for a map, and the server has not let him in yet
  bool hasMapData_ = false, hasSelf_ = false;
  int waiting_ = 0;        // frames since the last of these steps; 0: the way is over
  int pictureFrames_ = 0;  // that the loading picture has stood
  int missing_ = 0;        // maps that were missing since he last stood on one
};
