#pragma once
// Widgets that show text. The tint of a label is the colour of its text; all styles come from one font file.
#include "engine/draw/canvas.h"
#include "engine/scene/widget.h"

class Label : public Widget {
 public:
  Label();
  void text(std::string_view value);
  std::string text() const override { return text_; }
  void fontSize(int value);
  int fontSize() const { return fontSize_; }  // 18 by default
  void lineHeight(float value);
  float lineHeight() const;
  void box(float w, float h);  // size of the box in which lines are wrapped; w = 0: no wrapping; h = 0: as high as the text
  void align(Align value);
  Align align() const { return align_; }
  void size(float w, float h) override { box(w, h); }
  Size size() const override;  // measures the text immediately, without drawing it
  int lineCount() const;
  Size textSize() const;  // size of the text itself, whatever the size of the box

 protected:
  virtual bool hasRim() const { return false; }
  TextStyle style() const { return {fontSize_, hasRim()}; }
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;
  Rect touchArea() const override;

 private:
  void onTextChange();
  void measure() const;
  std::string text_;
  int fontSize_ = 18;
  float lineHeight_ = 0;
  Size box_;
  Align align_ = Align::Left;
  mutable std::vector<std::string_view> lines_;
  mutable Size measured_;
  mutable bool needsMeasuring_ = true;
  std::vector<Ref<const Frame>> drawn_;  // one picture for every few lines, because a text may be long
  int generation_ = 0;                   // textGeneration() when the text was drawn; if that changes, the text is drawn again
};

class RimLabel : public Label {  // with a dark outline, for captions over pictures
 protected:
  bool hasRim() const override { return true; }
};

class AtlasLabel : public Label {  // digits from a picture that is divided into equal cells
 public:
  explicit AtlasLabel(std::string_view file = {}, int cellW = 0, int cellH = 0, char first = '0');
  Size size() const override;
  using Label::size;

 protected:
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;
  Rect touchArea() const override;

 private:
  const Frame* cell(char character);  // nullptr if the picture has no cell for it
  Ref<const Frame> picture_;
  std::vector<Ref<Frame>> cells_;
  int cellW_, cellH_;
  char first_;
};
