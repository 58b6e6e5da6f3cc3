/*
 * Fills the loading screen once, when it is built: background, logo and one hint, which therefore
 * stays the same while the view is reused. Later only the progress changes, and the static
 * isShown_ follows whether the view is on the scene.
 */
#include "ui/kit/windows/loading_view.h"

#include <algorithm>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/texts.h"
#include "engine/base/chance.h"
#include "engine/scene/sprite.h"

namespace {
constexpr int FIRST_HINT_ID = 1001801, HINT_ID_COUNT = 99;  // some ids are unused

// Collects the ids from 1001801 to 1001899 that have a text, then picks one, so gaps never give an
// empty hint. Without any text the result is empty.
std::string randomHint() {
  std::vector<std::string> hints;
  for (int id = FIRST_HINT_ID; id < FIRST_HINT_ID + HINT_ID_COUNT; ++id)
    if (auto hint = descriptions(std::to_string(id)); !hint.empty()) hints.emplace_back(hint);
  return hints.empty() ? "" : chance::pick(hints);
}
}  // namespace

LoadingView::LoadingView() : View("loadingView") {
  makeFullScreen(Colour::hex(0x1B2430));
  scaleBackground("backgroundBg");
  set("Label_663252", texts("common.gameTips"));
  set("tipLabel", randomHint());
  globalManager.sourceCacheManager->setImage(at<Sprite>("backgroundBg"), paths::getUISource("outPic/login_loadingBg.png"),
                                             SourceStaticType::neverClear, {}, true);  // loaded before the pictures of the map
  showPicture("logoIcon", paths::getPlatFromPath(globalData.sources, "logo.png"), SourceStaticType::neverClear);
  setProgress(0);
}

void LoadingView::setProgress(float value) {
  // Callers add up steps that may exceed the total: 115 becomes 100. There is no lower limit.
  progress_ = std::min(value, 100.0f);
  showPercent("loadingBar", progress_);
}
