#pragma once
// The game world, from the moment a hero enters it. It leads the local player from map to map in these steps:
//
//   gotoMap           asks the server for a map, behind the loading screen
//   enterMap          the server has named the map: removes the old one and reads the data of the new one
//   mapDataComplete   the map data has been read: asks the server which objects are on the map
//   onSelfAdded       the local player has been added to the map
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
  bool isOnMap() const;  // whether the local player stands on a map, also before its ground is drawn and while waiting at a gate
  bool isWaitingForMap() const { return step_ == Step::Requested || step_ == Step::AtGate; }  // for the server's answer to gotoMap()

 private:
  enum class Step {
    NoMap,
    Requested,  // waits for the server to name the first map
    Reading,    // waits for the map data
    Entering,   // waits for the local player, then for the ground in view
    Playing,
    AtGate,  // waits for the server to name the next map, while the player stays on the old one
  };
  void begin(Step step);
  void leaveMap();
  void mapDataComplete(int path);
  void stayOnOldMap();
  void onMapMissing();
  void onSelfAdded();
  void tick();
  void giveUpWaiting();
  void startPlay();
  void clearAllDataHandler();

  SelfPlayerBehaviorList selfBehaviors_{walkTester};
  SelfAFKBehavior afkBehavior_{walkTester, attackTester};
  Step step_ = Step::NoMap;
  int framesWaited_ = 0;         // in this step
  int loadingScreenFrames_ = 0;  // for which the loading screen has been visible
  int missingMapCount_ = 0;      // maps in succession whose data could not be read
};
