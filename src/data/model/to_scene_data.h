#pragma once

// What the world is opened with: modules().open(ModuleType::scene, ToSceneData{mapId}).
struct ToSceneData {
  int mapId = -1;  // where the own player stands; -1 = the server will say
  int bornX = -1, bornY = -1;
  bool isRelogin = false;  // the world stands already and has to ask for everything anew
};
