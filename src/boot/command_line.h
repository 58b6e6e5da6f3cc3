#pragma once
#include <string>

#include "engine/app.h"

struct CommandLine {
  AppOptions app;
  bool help = false;
  std::string error;                                        // a sentence; "" = understood

  CommandLine(int count, char** words);
  static const char* usage();
};
