#pragma once
// The steps of the tutorial that shows the player where to click.
#include <string>

#include "data/static/table/template_list.h"

struct NewlyGuildTemplateInfo {
  int id = 0;
  int x = 0, y = 0, w = 0, h = 0;  // target area in a window of 960 x 640, from the top left; size 0 = no target
  int movieType = 0;               // how GuideTipView points at the target: with a speech bubble, a finger or both
  int callbackType = 0;            // what a touch does, a GuideAction
  int nextId = 0;                  // the next step; 0 = this is the last one
  std::string param;               // "argument,hint"

  int argument = 0;  // for the action of callbackType, such as the id of an NPC or a tab; 0 = none
  std::string hint;

  void fields(auto& io) { io.int32(id).int16(x).int16(y).int16(w).int16(h).byte(movieType).int32(callbackType).int32(nextId).text(param); }
  void derive();
};

class NewlyGuildTemplateList : public TemplateList<NewlyGuildTemplateInfo, &NewlyGuildTemplateInfo::id> {};

namespace allTemplates {
extern Table<NewlyGuildTemplateList> newlyGuildTemplateList;
}
