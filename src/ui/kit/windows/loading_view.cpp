#include "ui/kit/windows/loading_view.h"

#include <algorithm>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/texts.h"
#include "engine/base/text.h"
#include "engine/scene/sprite.h"

namespace {
constexpr int FIRST_TIP = 1001801, TIPS = 99;  // first id and number of ids of the hints; some ids are unused

std::string anyTip() {
  std::vector<std::string> tips;
  for (int id = FIRST_TIP; id < FIRST_TIP + TIPS; ++id)
    if (auto tip = descriptions(std::to_string(id)); !tip.empty()) tips.emplace_back(tip);
  return tips.empty() ? "" : tips[static_cast<size_t>(chance::whole(0, static_cast<int64_t>(tips.size()) - 1))];
}
}  // namespace

LoadingView::LoadingView() : View("loadingView") {
  coverWindow(Colour::hex(0x1B2430));
  fillWindow("backgroundBg");
  set("Label_663252", texts("common.gameTips"));
  set("tipLabel", anyTip());
  globalManager.sourceCacheManager->setImage(at<Sprite>("backgroundBg"), paths::getUISource("outPic/login_loadingBg.png"),
                                             SourceStaticType::neverClear, {}, true);  // loaded before the pictures of the map
  picture("logoIcon", paths::getPlatFromPath(globalData.sources, "logo.png"), SourceStaticType::neverClear);
  setProgress(0);
}

void LoadingView::setProgress(float value) {
  progress_ = std::min(value, 100.0f);
  percent("loadingBar", progress_);
}
