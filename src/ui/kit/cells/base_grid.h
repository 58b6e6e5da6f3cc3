#pragma once
// A cell with the icon of an item or a skill. A tap opens its tooltip, unless a click handler is set.
//
//   put<BaseGrid>("rewardCell1").setGoodsTempInfo(goods);             // centred in its place in the layout
#include <cstdint>
#include <functional>
#include <string>

#include "data/static/goods/base_goods_info.h"
#include "engine/base/handler.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/effects/effect.h"

class BaseGrid : public Widget {
 public:
  static constexpr float SIZE = 72;  // width and height of the icon in points

  BaseGrid();

  void setClickHandler(std::function<void()> tapped) { clickHandler_ = std::move(tapped); }
  // With a handler for double taps, single taps are reported 300 ms late.
  void setDoubleClickHandler(std::function<void()> tapped) { doubleClickHandler_ = std::move(tapped); }

  virtual void setGoodsTempInfo(const BaseGoodsInfo* info);  // nullptr empties the cell
  const BaseGoodsInfo* getGoodsTempInfo() const { return info_; }

  void setCount(int64_t count, Colour colour = {});  // 1 and -1 show nothing
  void setNeedCount(int need);                       // shows how many the player owns and how many are needed, "2/3"; -1 hides it
  void setGray(bool grey) { pic_->grey(grey); }
  void showSelectedIcon(bool shown);
  void setQualityEffect(int quality);  // from 3 on, the cell glows
  virtual void setUpIcon(bool shown);  // an arrow: something better is available

 protected:
  virtual void singleClick();
  bool hasClickHandler() const { return static_cast<bool>(clickHandler_); }
  virtual std::string getPicPath() const;
  void showPicture(std::string_view path);
  ImageView& pic() { return *pic_; }

  // Marks over the icon, created when they are first shown. Positions are relative to its centre.
  void showMark(Ref<Sprite>& mark, std::string_view frame, Point at, float scale = 1);   // an empty frame hides it
  void showText(Ref<Label>& label, std::string_view text, Point corner, Colour colour);  // corner: (1, -1) is the lower right one
  void showStage(Ref<Label>& label, int stage);  // above the icon, which shrinks to make room; 0 hides it

 private:
  void onTapped();
  const BaseGoodsInfo* info_ = nullptr;
  std::string picPathRecord_;  // of the picture that is shown
  Ref<ImageView> pic_, selectBoard_;
  Ref<Label> countLabel_;
  Ref<Sprite> upIcon_;
  WeakRef<Effect> effect_;
  Handler<> clickHandler_, doubleClickHandler_;
};
