#include "boot/login/career_figure.h"

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "data/static/hero/career_type.h"
#include "engine/base/text.h"
#include "ui/kit/figures/source_cache_manager.h"

namespace {
struct Motion {
  int first;   // first frame in the sprite sheet
  int frames;  // number of frames
  int ticks;   // for which each frame is shown
};
constexpr Motion STAND{0, 10, 9}, STRIKE{10, 8, 5};

std::string sheetOf(BaseCareer career) { return paths::getCharacterPath("player", formatText("login_career%s.png", career)); }
}  // namespace

CareerFigure::CareerFigure() { ticks().addTick(&CareerFigure::tick, this); }

void CareerFigure::setCareer(Career heroCareer) {
  auto career = CareerType::getCareer(heroCareer);
  if (career == career_) return;
  auto& pictures = *globalManager.sourceCacheManager;  // the sheets are large, so only visible ones stay in memory
  if (career_) pictures.removeQuote(*this, sheetOf(career_));
  if (career) pictures.addPlist(*this, sheetOf(career), {}, SourceStaticType::clearImmediately);
  career_ = career;
  animationTicks_ = 0;
  isShowingSkill_ = false;
  frame("");
  tick();  // shows the figure immediately if its sheet is already loaded
}

void CareerFigure::showSkill() {
  animationTicks_ = 0;
  isShowingSkill_ = true;
}

void CareerFigure::tick() {
  if (!career_) return;
  const Motion& motion = isShowingSkill_ ? STRIKE : STAND;
  int step = animationTicks_ / motion.ticks;
  if (animationTicks_ % motion.ticks == 0 || !shownFrame()) {
    auto nextFrame = frames().find(formatText("login_career%s_%s.png", career_, motion.first + step));
    if (!nextFrame) return;  // the sheet is still loading
    frame(nextFrame);
  }
  if (++animationTicks_ < motion.frames * motion.ticks) return;
  animationTicks_ = 0;
  isShowingSkill_ = false;
}
