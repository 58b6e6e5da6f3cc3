#pragma once
// A tab of the forge. It lives as long as the window, but ignores events while another tab is shown.
#include <array>
#include <functional>
#include <vector>

#include "core/event.h"
#include "data/model/goods/goods_info.h"
#include "ui/kit/view.h"

// The equipment slots in the order in which the forge suggests them: the weapon first.
inline constexpr std::array FORGE_SLOTS = {5, 6, 7, 8, 9, 0, 1, 2, 3, 4};

class ForgeTab : public View {
 public:
  using View::View;
  virtual void initEvent() = 0;  // called when the tab is shown; uses listenWhileShown()
  virtual void setup() = 0;      // called after initEvent(): shows the current state
  void removeEvent();            // called when the tab is hidden
  virtual void stopTick() {}     // stops upgrades that repeat automatically
  virtual void setSelectGoods(const Ref<GoodsInfo>&) {}

 protected:
  void listenWhileShown(auto& source, auto event, auto function, auto* tab) {
    source.addEventListener(event, function, tab);
    removals_.push_back([=, &source] { source.removeEventListener(event, function, tab); });
  }
  void showCopperPrice(std::string_view widgetName, int64_t copper);
  void showSuccessEffect();
  void showGain(int64_t gain, std::string_view bar);  // shows the gain, such as "+3", rising from a bar

 private:
  std::vector<std::function<void()>> removals_;
};

void showPurse(View& view);                       // below the equipment
Ref<GoodsInfo> findWorn(const GoodsInfo& piece);  // the current data of this equipment; nullptr if it is no longer worn
bool refuse(std::string_view key);                // tells the player this text; always returns false
bool checkCopper(int64_t price);                  // if the player has less, says so and returns false
