#pragma once
#include <string>

#include "engine/app/app.h"

struct CommandLine {
  // The window has the shape of most screens: maximised there, it leaves no bars. The folder: "" = where the program finds it.
  AppOptions app{.title = "霞落青云", .width = 1280, .height = 720, .dataFolder = ""};
  std::string server;  // "" = those of the build
  bool help = false;
  std::string error;  // a sentence; "" = understood

  CommandLine(int count, char** words);
  static const char* usage();
};
