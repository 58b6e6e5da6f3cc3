#pragma once
// A tab of the forge. It lives as long as the window, but ignores events while another tab is shown.
#include <array>
#include <functional>
#include <vector>

#include "core/event.h"
#include "data/model/goods/goods_info.h"
#include "ui/kit/view.h"

// The places of the equipment in the order in which the forge suggests them: the weapon first.
inline constexpr std::array FORGE_PLACES = {5, 6, 7, 8, 9, 0, 1, 2, 3, 4};

class ForgeTab : public View {
 public:
  using View::View;
  virtual void initEvent() = 0;  // it comes on the screen: hear() what it follows
  virtual void setup() = 0;      // then: show how things stand
  void removeEvent();            // it leaves the screen
  virtual void stopTick() {}     // ends what runs by itself
  virtual void setSelectGoods(const Ref<GoodsInfo>&) {}

 protected:
  template <class Event, class Function, class Tab>
  void hear(EventDispatcher& source, Event event, Function function, Tab* tab) {
    source.addEventListener(event, function, tab);
    removals_.push_back([=, &source] { source.removeEventListener(event, function, tab); });
  }
  void showCopperPrice(std::string_view place, int64_t copper);
  void celebrate();                                   // something has risen
  void showGain(int64_t gain, std::string_view bar);  // "+3" rises from a bar

 private:
  std::vector<std::function<void()>> removals_;
};

void showPurse(View& view);                        // below the places of the equipment
Ref<GoodsInfo> stillWorn(const GoodsInfo& piece);  // its present record; none if it has left its place
bool refuse(std::string_view key);                 // tells the player this text; always false
bool hasCopper(int64_t price);                     // tells the player if not
