#pragma once
// A player's title: a text, a picture or an effect, depending on the title table.
#include "engine/scene/node.h"

class TitleItemView : public Node {
 public:
  void setTitleId(int id);  // an unknown id shows nothing

 private:
  int titleId_ = -1;
};
