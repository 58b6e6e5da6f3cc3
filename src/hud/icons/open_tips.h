#pragma once
// Previews of what a low-level player unlocks next: first five companions, then five features.
#include <string>
#include <string_view>

#include "engine/scene/node.h"

struct OpenTipPreview {
  std::string name;
  Ref<Node> figure;  // with its feet at (0, 0); nullptr if the tables do not contain it
};

struct OpenTipInfo {
  const char* icon;
  int level;
  std::string_view tipKey;  // what happens at that level
  OpenTipPreview (*preview)();
};

const OpenTipInfo* getOpenTipInfo();  // the next preview; nullptr once everything is unlocked
