#pragma once
// Pictures: sprites, stretched images, buttons, bars and boxes.
#include "engine/draw/textures.h"
#include "engine/scene/widget.h"

class Sprite : public Widget {  // always at its natural size
 public:
  Sprite();
  void frame(std::string_view name);   // from a sheet; "" = empty
  void frame(Ref<const Frame> frame);  // found before by frames().find()
  void file(std::string_view path);    // a picture file; "" = empty
  void grey(bool value) { grey_ = value; }
  bool grey() const { return grey_; }
  std::string picture() const override;  // the frame's name or the file's path

  const Ref<const Frame>& shownFrame() const { return shown_; }
  void size(float, float) override {}
  using Widget::size;

 protected:
  virtual void pictureChanged();  // follows the size of the picture
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;

 private:
  Ref<const Frame> shown_;
  bool grey_ = false;
};

class ImageView : public Sprite {  // size() fixes the size; until then it follows the picture
 public:
  void slice(Rect middle);  // the stretchable middle, in picture pixels from the top left
  void size(float w, float h) override;
  using Sprite::size;

 protected:
  void pictureChanged() override;
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;
  const Rect& slice() const { return slice_; }

 private:
  Rect slice_;
  bool fixed_ = false;
};

class Button : public ImageView {  // a held one is drawn darker
 public:
  Button();
  void text(std::string_view value);   // of its child "btnLabel", made when there is none
  void cover(std::string_view frame);  // shown in place of its own picture; "" = its own again
  std::string text() const override;

 protected:
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;

 private:
  Ref<const Frame> covered_;
};

class LoadingBar : public ImageView {  // cut from the right
 public:
  void percent(float value);  // clamped to 0..100
  float percent() const override { return percent_; }

 protected:
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;

 private:
  float percent_ = 100;
};

class CheckBox : public ImageView {  // toggles after the touch handler, then raises onChange
 public:
  CheckBox();
  void frames(std::string_view off, std::string_view on);
  void selected(bool value);  // from code: raises nothing
  bool selected() const override { return selected_; }
  void onChange(std::function<void(bool)> handler) { onChange_ = std::move(handler); }
  void reach(float right) { reach_ = right; }  // so far beside it, over its caption, a touch toggles it too
  void dispose() override;

 protected:
  void touched(const Touch& touch) override;
  Rect touchArea() const override;

 private:
  void showState();
  std::string off_, on_;
  Handler<bool> onChange_;
  float reach_ = 0;
  bool selected_ = false;
};

class ProgressTimer : public Widget {  // a sector that grows clockwise from the top
 public:
  explicit ProgressTimer(Ref<Sprite> sprite = {});  // shows the picture that the sprite has at each moment
  void percent(float value);
  float percent() const override { return percent_; }
  Size size() const override { return sprite_->size(); }
  using Widget::size;
  std::string picture() const override { return sprite_->picture(); }

 protected:
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;

 private:
  Ref<Sprite> sprite_;
  float percent_ = 0;
};
