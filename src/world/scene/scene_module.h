#pragma once
// The game world, from the moment a hero enters it. It leads the local player from map to map in these steps:
//
//   gotoMap           asks the server for a map, behind the loading screen
//   enterMap          the server has named the map: removes the old one and reads the data of the new one
//   mapDataComplete   the map data has been read: asks the server which objects are on the map
//   selfComplete      the local player has been added to the map
//   tick              map data, player and the ground in view are there: play begins
//
// Map data and player may arrive in either order. Until both are there, the camera stands still, and the map ignores taps.
#include "world/actions/attack_tester.h"
#include "world/actions/copy_tester.h"
#include "world/actions/fly_tester.h"
#include "world/actions/walk_tester.h"
#include "world/fight/self_afk_behavior.h"
#include "world/fight/self_player_behavior_list.h"
#include "world/scene/map_controller.h"
#include "world/views/scene_figures.h"

class SceneModule : public Owner {  // the instance is globalManager.sceneModule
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
  void gotoMap(int gateId);  // asks for the map behind a gate; -1 = the map on which the server has stored the player
  void enterMap(int mapId);
  bool playing() const { return hasMapData_ && hasSelf_; }
  bool isAtGate() const { return asked_; }  // whether the client waits for the server's answer to gotoMap()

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
  bool asked_ = false;  // gotoMap() has asked for a map, and the server has not answered yet
  bool hasMapData_ = false, hasSelf_ = false;
  int waiting_ = 0;        // frames since the latest of the steps above; 0 when no map change is in progress
  int pictureFrames_ = 0;  // frames for which the loading screen has been visible
  int missing_ = 0;        // number of maps in succession whose data could not be read
};
