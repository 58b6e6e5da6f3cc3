/*
 * Covers the window with the loading screen: a randomly chosen tip, background, logo and a bar
 * that setProgress() moves.
 */
#include "ui/kit/loading_view.h"

#include <algorithm>

#include "core/global_data.h"
#include "core/paths.h"
#include "core/texts.h"
#include "engine/text.h"

namespace {
constexpr int FIRST_TIP = 1001801, LAST_TIP = 1001899;
}

LoadingView::LoadingView() : View("loadingView") {
  coverWindow();
  set("Label_663252", texts("common.gameTips"));
  set("tipLabel", descriptions(std::to_string(chance::whole(FIRST_TIP, LAST_TIP))));
  picture("backgroundBg", paths::getUISource("outPic/login_loadingBg.png"), SourceStaticType::neverClear);
  picture("logoIcon", paths::getPlatFromPath(globalData.sources, "logo.png"), SourceStaticType::neverClear);
  setProgress(0);
}

void LoadingView::setProgress(float value) {
  // Limited at the top only: 130 becomes 100, while a negative value is passed on as it is.
  progress_ = std::min(value, 100.0f);
  percent("loadingBar", progress_);
}
