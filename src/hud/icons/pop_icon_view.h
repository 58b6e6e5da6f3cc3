#pragma once
// An icon of the main menu: its name below, a red dot when something waits, a glow when it is worth a look.
#include "engine/scene/sprite.h"

class Effect;
class Label;

class PopIconView : public ImageView {
 public:
  explicit PopIconView(std::string_view picture = {}, std::string_view caption = {});
  void setOpen(bool open);  // false: mirrored
  void setShowPop(bool show);
  void setLabel(std::string_view text);  // what can be had here, in place of the name; "": the name again
  void setEffect(bool glow);

 protected:
  Rect touchArea() const override;  // with the name: a tap on it would send the hero there

 private:
  void placeDot();
  std::string caption_;
  Ref<ImageView> plate_;  // parts it from the next one, and from names on the map
  Ref<Label> label_;
  Ref<Sprite> dot_;
  WeakRef<Effect> effect_;
  bool isOpen_ = true;
};
