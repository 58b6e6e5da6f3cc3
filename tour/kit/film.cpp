/*
 * Runs the stage for a number of frames and saves a strip of pictures of one cut-out of the
 * window. film() places the cut-out around the first match once, so a target that moves may leave
 * it. Each screenshot goes through the file that later holds the strip: it is written, decoded and
 * copied into Strip, and the finished strip replaces the last one.
 */
#include <algorithm>
#include <vector>

#include "engine/app/app.h"
#include "engine/draw/save_png.h"
#include "engine/draw/texture.h"
#include "engine/draw/textures.h"
#include "engine/services/files.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "world/map/scene_obj_node.h"

namespace tour {
namespace {

constexpr int MAX_STRIP_WIDTH = 1920, FRAME_GAP = 2;

// Joins the frames in one picture, side by side and in several lines if necessary.
class Strip {
 public:
  // Needs a count of at least 1, as the upper bound of the clamp. Ten frames 400 pixels wide give
  // 1920 / 402 = 4 per line and (10 + 3) / 4 = 3 lines; a frame wider than 1918 pixels still gets
  // a line of its own.
  Strip(int count, int w, int h) : w_(w), h_(h), framesPerLine_(std::clamp(MAX_STRIP_WIDTH / (w + FRAME_GAP), 1, count)) {
    int lines = (count + framesPerLine_ - 1) / framesPerLine_;
    stripSize_ = {framesPerLine_ * (w + FRAME_GAP), lines * (h + FRAME_GAP)};
    pixels_.assign(static_cast<size_t>(stripSize_.w) * stripSize_.h, 0);
  }
  void add(const PackedPixels& frame, int left, int top) {
    std::vector<uint32_t> framePixels(static_cast<size_t>(w_) * h_);
    frame.read(left, top, w_, h_, framePixels.data());
    for (int y = 0; y < h_; ++y) {
      // With 4 frames per line, frame 5 starts one line down and one column in, at row h + 2 and
      // column w + 2.
      size_t row = static_cast<size_t>(frameCount_ / framesPerLine_) * (h_ + FRAME_GAP) + y;
      std::copy_n(&framePixels[static_cast<size_t>(y) * w_], w_,
                  &pixels_[row * stripSize_.w + static_cast<size_t>(frameCount_ % framesPerLine_) * (w_ + FRAME_GAP)]);
    }
    ++frameCount_;
  }
  bool save(const std::string& file) const {
    return savePng(file, {pixels_.data(), stripSize_.w, stripSize_.h, stripSize_.w}, Alpha::ignored);
  }

 private:
  struct {
    int w, h;
  } stripSize_{};
  int w_, h_, framesPerLine_, frameCount_ = 0;
  std::vector<uint32_t> pixels_;
};

}  // namespace

void film(const std::string& name, int frames, const Target& around, Size area, int step) {
  journal::logStep("film " + name, around.line);
  auto matches = around.findAll();
  if (matches.empty()) journal::abortScenario("there is no " + around.description + " to film");
  // The frames run even without pictures, so the scenario goes on from the same point with either
  // option.
  if (!stage().options.takesPictures) return stage().runFrames(frames);
  Size window = app().windowSize();
  float scale = app().pixelScale();
  Size visible{std::min(area.w, window.w), std::min(area.h, window.h)};
  Point middle = middleOf(*matches[0]);
  if (auto* standing = dynamic_cast<SceneObjNode*>(matches[0])) middle.y += standing->getContentSize().h / 2;
  int left = static_cast<int>(std::clamp(middle.x - visible.w / 2, 0.f, window.w - visible.w) * scale);
  // The window's y grows upwards and the picture's downwards, hence the flip. The clamp moves a
  // cut-out near the edge back inside: height 640, middle 600 and cut-out 200 give -60, which
  // becomes 0.
  int top = static_cast<int>(std::clamp(window.h - middle.y - visible.h / 2, 0.f, window.h - visible.h) * scale);

  std::string file = journal::nextPictureFile(name);
  Strip strip((frames + step - 1) / step, static_cast<int>(visible.w * scale), static_cast<int>(visible.h * scale));
  for (int frame = 0; frame < frames; frame += step) {
    // The last pass may be shorter: 10 frames in steps of 4 run as 4, 4 and 2, which matches the 3
    // places reserved in the strip.
    stage().runFrames(std::min(step, frames - frame));
    Stage::UncountedWork filming;
    auto picture = app().savePicture(file) ? decodePicture(files::readFromDisk(file).value_or("")) : nullptr;
    if (!picture) return journal::reportFault("cannot write " + file);
    strip.add(*picture, left, top);
  }
  if (!strip.save(file)) journal::reportFault("cannot write " + file);
}

}  // namespace tour
