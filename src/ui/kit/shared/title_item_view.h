#pragma once
// The title that somebody wears: a text, a picture or an effect, as the title table says.
#include "engine/scene/node.h"

class TitleItemView : public Node {
 public:
  void setTitleId(int id);  // one without a row shows nothing

 private:
  int titleId_ = -1;
};
