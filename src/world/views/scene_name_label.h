#pragma once
// The label above a figure: the name, further lines above it, then a title. The camp's icon is beside the name.
#include <string>
#include <vector>

#include "ui/kit/people/title_item_view.h"

class SceneNameLabel : public Node {
 public:
  struct Line {
    std::string text;
    Colour colour;
    bool isSmall = false;
    friend bool operator==(const Line&, const Line&) = default;
  };
  struct Content {
    std::vector<Line> lines;  // from bottom to top
    std::string campIcon;
    int titleId = 0;
    friend bool operator==(const Content&, const Content&) = default;
  };

  SceneNameLabel();
  void update(const Content& content);

 private:
  Content content_;
  Ref<Node> lines_;
  Ref<TitleItemView> title_ = make<TitleItemView>();
};
