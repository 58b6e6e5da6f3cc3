#pragma once
// What stands over a head: the name, further lines above it, then a title; beside the name the sign of a camp.
#include <string>
#include <vector>

#include "ui/kit/shared/title_item_view.h"

class SceneNameLabel : public Node {
 public:
  struct Line {
    std::string text;
    Colour colour;
    bool small = false;
    friend bool operator==(const Line&, const Line&) = default;
  };
  struct Words {
    std::vector<Line> lines;  // from below
    std::string campIcon;
    int titleId = 0;
    friend bool operator==(const Words&, const Words&) = default;
  };

  SceneNameLabel();
  void update(const Words& words);

 private:
  Words words_;
  Ref<Node> lines_;
  Ref<TitleItemView> title_ = make<TitleItemView>();
};
