#pragma once
#include <string>

#include "engine/app/app.h"

struct CommandLine {
  AppOptions app{.title = "霞落青云", .dataFolder = ""};  // the folder: "" = where the program finds it
  std::string server;                                     // "" = those of the build
  bool help = false;
  std::string error;  // a sentence; "" = understood

  CommandLine(int count, char** words);
  static const char* usage();
};
