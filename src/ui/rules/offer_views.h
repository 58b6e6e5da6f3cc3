#pragma once
// The pop-ups of ui/rules/item_offers.h, which offer to wear an item, use an item or show a title.
#include <optional>

#include "core/count_down.h"
#include "data/model/goods/goods_info.h"
#include "ui/kit/windows/pop_up.h"

class GoodsInfoGrid;
struct TitleTemplateInfo;

// An offer whose button can count down five seconds. It appears at the lower edge, left of the skills, where it covers no fight.
class OfferView : public PopUp {
 public:
  bool canOpenByItself() const override { return true; }

 protected:
  explicit OfferView(std::string_view layout, std::string_view closeButton = "closeBtn");
  void countDown(std::string_view button, std::function<void()> ended);

 private:
  void updatePosition(bool isAboveMenu);
  CountDown count_;
};

// Offers to use an item. A piece of equipment for an empty slot is put on automatically after a countdown. Anything else waits for the
// player, because the server may use up the piece that is replaced.
class GuideUseItemView : public OfferView {
 public:
  explicit GuideUseItemView(const Ref<GoodsInfo>& goods);
  static bool isToWear(const GoodsInfo& goods);  // equipment, of the hero or of a companion
  const GoodsInfo& offered() const { return *info_; }

 private:
  Ref<GoodsInfo> findOffered() const;
  void onBagChanged();
  void onWornChanged();
  void showCount();
  void accept();
  Ref<GoodsInfo> info_;
  std::optional<std::string> replacedPiece_;
  GoodsInfoGrid* cell_;
  CountDown closeDelay_;
};

class GuideTitleItemView : public OfferView {
 public:
  explicit GuideTitleItemView(const TitleTemplateInfo& title);

 private:
  void onTitleChanged(int wornId) {  // the server may put the new title on at once
    if (wornId == titleId_) dispose();
  }
  int titleId_;
};
