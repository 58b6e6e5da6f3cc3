#pragma once
#include <string>

#include "engine/app/app.h"

struct CommandLine {
  // The window has the proportions of most screens, so that there are no bars when it is maximised. With an empty dataFolder, the program
  // looks for the folder itself.
  AppOptions app{.title = "霞落青云", .width = 1280, .height = 720, .dataFolder = ""};
  std::string server;  // "" = the servers of this build
  bool help = false;
  std::string error;  // a sentence; "" = the arguments are valid

  CommandLine(int count, char** arguments);
  static const char* usage();
};
