#pragma once

// What the home is opened with. It always shows the own home; a friend's follows by an event.
struct ToHomeModuleData {
  static constexpr int HALL = 1;
  int tab = HALL;  // any other shows nothing
};
