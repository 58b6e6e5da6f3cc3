#pragma once
// An icon of the main menu with its name below. It can have a red dot and a glow.
#include "engine/scene/sprite.h"

class Effect;
class Label;

class PopIconView : public ImageView {
 public:
  explicit PopIconView(std::string_view picture = {}, std::string_view caption = {});
  void setOpen(bool open);  // false mirrors the icon
  void setShowPop(bool show);
  void setLabel(std::string_view text);  // a text shown instead of the name; "" shows the name again
  void setEffect(bool glow);

 protected:
  Rect touchArea() const override;  // includes the name, because a tap on it would otherwise send the hero to that place on the map

 private:
  void updateDotPosition();
  std::string caption_;
  Ref<ImageView> plate_;  // background of the name, which separates it from other icons and from names on the map
  Ref<Label> label_;
  Ref<Sprite> dot_;
  WeakRef<Effect> glow_;
  bool isOpen_ = true;
};
