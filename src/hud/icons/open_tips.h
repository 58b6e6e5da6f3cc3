#pragma once
// The previews for low-level players: first five companions, then five features.
#include <string>

#include "engine/scene/node.h"

struct OpenTipPreview {
  std::string name;
  Ref<Node> figure;  // positioned around the point of its feet; nullptr if the tables do not contain it
};

struct OpenTipInfo {
  const char* icon;
  int level;
  const char* tip;  // text key: what happens at that level
  OpenTipPreview (*preview)();
};

const OpenTipInfo* getOpenTipInfo();  // nullptr once all of them are unlocked
