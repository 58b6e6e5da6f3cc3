#pragma once
// Widgets that show a picture: sprites, stretched images, buttons, progress bars and check boxes.
#include "engine/draw/textures.h"
#include "engine/scene/widget.h"

class Sprite : public Widget {  // always in the size of its picture
 public:
  Sprite();
  void frame(std::string_view name);   // shows a frame of a sprite sheet or a loose file; "" = nothing
  void frame(Ref<const Frame> frame);  // shows a frame that frames().find() returned
  void file(std::string_view path);    // shows a picture file; "" = nothing
  void grey(bool value) { grey_ = value; }
  bool grey() const { return grey_; }
  std::string picture() const override;  // the frame's name or the file's path

  const Ref<const Frame>& shownFrame() const { return shown_; }
  void size(float, float) override {}
  using Widget::size;

 protected:
  virtual void onPictureChange();  // gives the widget the size of its new picture
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;

 private:
  Ref<const Frame> shown_;
  bool grey_ = false;
};

class ImageView : public Sprite {  // as large as its picture, until size() sets another size
 public:
  void slice(Rect middle);  // the stretchable middle, in picture pixels from the top left
  void size(float w, float h) override;
  using Sprite::size;

 protected:
  void onPictureChange() override;
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;
  const Rect& slice() const { return slice_; }

 private:
  Rect slice_;
  bool hasOwnSize_ = false;
};

class Button : public ImageView {  // drawn darker while it is pressed
 public:
  Button();
  void text(std::string_view value);   // sets the text of its child "btnLabel", which is created if needed
  void cover(std::string_view frame);  // shows this frame instead of the button's picture; "" = the button's picture again
  std::string text() const override;

 protected:
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;

 private:
  Ref<const Frame> coveredFrame_;
};

class LoadingBar : public ImageView {  // shows its picture from the left edge up to percent()
 public:
  void percent(float value);  // clamped to 0..100
  float percent() const override { return percent_; }

 protected:
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;

 private:
  float percent_ = 100;
};

class CheckBox : public ImageView {  // toggles after its touch handler has run, then calls onChange
 public:
  CheckBox();
  void frames(std::string_view off, std::string_view on);
  void selected(bool value);  // does not call onChange
  bool selected() const override { return selected_; }
  void onChange(std::function<void(bool)> handler) { onChange_ = std::move(handler); }
  void reach(float right) { reach_ = right; }  // widens the touch area by `right` points, so that it includes the caption
  void dispose() override;

 protected:
  void onTouchEvent(const Touch& touch) override;
  Rect touchArea() const override;

 private:
  void showState();
  std::string off_, on_;
  Handler<bool> onChange_;
  float reach_ = 0;
  bool selected_ = false;
};

class ProgressTimer : public Widget {  // shows a sector of a sprite, which grows clockwise from the top
 public:
  explicit ProgressTimer(Ref<Sprite> sprite = {});  // always shows the current picture of the sprite
  void percent(float value);
  float percent() const override { return percent_; }
  Size size() const override { return sprite_->size(); }
  using Widget::size;
  std::string picture() const override { return sprite_->picture(); }

 protected:
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;

 private:
  Ref<Sprite> sprite_;
  float percent_ = 0;
};
