#pragma once
// The unlocks that are teased to a low-level character: first five companions, then five features.
#include <string>

#include "engine/scene/node.h"

struct OpenTipPreview {
  std::string name;
  Ref<Node> figure;  // around the point where feet would stand; none if the tables do not have it
};

struct OpenTipInfo {
  const char* icon;
  int level;
  const char* tip;  // a key of the texts: what happens at that level
  OpenTipPreview (*preview)();
};

const OpenTipInfo* getOpenTipInfo();  // none from the level of guilds on
