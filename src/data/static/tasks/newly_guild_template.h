#pragma once
// The steps of the tutorial that shows the player where to click.
#include <string>

#include "data/static/table/template_list.h"

struct NewlyGuildTemplateInfo {
  int id = 0;
  int x = 0, y = 0, w = 0, h = 0;  // target area in a window of 960 x 640, from the top left; size 0 = no target
  int movieType = 0;               // how the guide points at the target: see GuideTipView
  int callbackType = 0;            // what a touch does: see GuideAction
  int nextId = 0;                  // 0 ends the guide
  std::string param;               // "argument,hint"

  int argument = 0;  // for the action of callbackType, such as an NPC or a tab; 0 = none
  std::string hint;

  void fields(auto& io) { io.int32(id).int16(x).int16(y).int16(w).int16(h).byte(movieType).int32(callbackType).int32(nextId).text(param); }
  void derive();
};

class NewlyGuildTemplateList : public TemplateList<NewlyGuildTemplateInfo, &NewlyGuildTemplateInfo::id> {};

namespace allTemplates {
extern Table<NewlyGuildTemplateList> newlyGuildTemplateList;
}
