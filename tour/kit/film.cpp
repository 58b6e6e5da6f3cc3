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

constexpr int WIDEST = 1920, GAP = 2;

// Joins the frames in one picture, side by side and in several lines if necessary.
class Strip {
 public:
  Strip(int count, int w, int h) : w_(w), h_(h), aLine_(std::clamp(WIDEST / (w + GAP), 1, count)) {
    int lines = (count + aLine_ - 1) / aLine_;
    all_ = {aLine_ * (w + GAP), lines * (h + GAP)};
    pixels_.assign(static_cast<size_t>(all_.w) * all_.h, 0);
  }
  void add(const PackedPixels& frame, int left, int top) {
    std::vector<uint32_t> part(static_cast<size_t>(w_) * h_);
    frame.read(left, top, w_, h_, part.data());
    for (int y = 0; y < h_; ++y) {
      size_t row = static_cast<size_t>(taken_ / aLine_) * (h_ + GAP) + y;
      std::copy_n(&part[static_cast<size_t>(y) * w_], w_, &pixels_[row * all_.w + static_cast<size_t>(taken_ % aLine_) * (w_ + GAP)]);
    }
    ++taken_;
  }
  bool save(const std::string& place) const { return savePng(place, {pixels_.data(), all_.w, all_.h, all_.w}, Alpha::ignored); }

 private:
  struct {
    int w, h;
  } all_{};
  int w_, h_, aLine_, taken_ = 0;
  std::vector<uint32_t> pixels_;
};

}  // namespace

void film(const std::string& name, int frames, const Target& around, Size part, int step) {
  journal::step("film " + name, around.line);
  auto found = around.all();
  if (found.empty()) journal::lost("there is no " + around.description + " to film");
  if (!stage().options.pictures) return stage().frames(frames);
  Size window = app().windowSize();
  float scale = app().pixelScale();
  Size seen{std::min(part.w, window.w), std::min(part.h, window.h)};
  Point middle = middleOf(*found[0]);
  if (auto* standing = dynamic_cast<SceneObjNode*>(found[0])) middle.y += standing->getContentSize().h / 2;
  int left = static_cast<int>(std::clamp(middle.x - seen.w / 2, 0.f, window.w - seen.w) * scale);
  int top = static_cast<int>(std::clamp(window.h - middle.y - seen.h / 2, 0.f, window.h - seen.h) * scale);

  std::string file = journal::newPicture(name);
  Strip strip((frames + step - 1) / step, static_cast<int>(seen.w * scale), static_cast<int>(seen.h * scale));
  for (int frame = 0; frame < frames; frame += step) {
    stage().frames(std::min(step, frames - frame));
    Stage::NotTheClient filming;
    auto picture = app().savePicture(file) ? decodePicture(files::readPlace(file).value_or("")) : nullptr;
    if (!picture) return journal::fault("cannot write " + file);
    strip.add(*picture, left, top);
  }
  if (!strip.save(file)) journal::fault("cannot write " + file);
}

}  // namespace tour
