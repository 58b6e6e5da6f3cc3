#pragma once

// The modules that the module registry can open. The numbers stay inside the client.
namespace ModuleType {
enum : int {
  startLib = 1,   // login
  scene = 2,      // the world
  main_menu = 3,  // the in-game display
  bag = 4,
  chat = 5,
  letter = 6,
  shop = 7,
  skill = 8,
  setting = 9,
  friend_ = 10,
  gm = 11,  // reports and customer service
  role = 14,
  furnace = 15,
  xiaofei = 17,  // the seven companions
  rank = 23,
  league = 24,
  matter = 25,  // the calendar of activities
  welfare = 26,
  activity = 27,
  lingmai = 28,
  open = 29,  // activities of a new server
  fabao = 30,
  lirevan = 32,  // marriage
  operateActive = 33,
  combinedActive = 34,
  oath = 35,
  collect = 36,
  doubleEleven = 37,  // no module yet
  home = 38,
  child = 39,
  childFashion = 40,  // the child companion on its looks page
  childFazhen = 41,   // the child companion on its array page
  childHuaxing = 42,  // no module yet
};
}
