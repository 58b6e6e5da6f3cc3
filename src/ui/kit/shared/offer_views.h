#pragma once
// The offers of ui/rules/item_offers.h.
#include "data/model/goods/goods_info.h"
#include "ui/kit/windows/pop_up.h"

struct TitleTemplateInfo;

// An offer whose button may count five seconds down.
class OfferView : public PopUp {
 protected:
  using PopUp::PopUp;
  void countDown(std::string_view button, std::function<void()> ended);

 private:
  void tick();
  virtual bool waits() { return false; }  // the count rests
  std::string button_;
  std::function<void()> ended_;
  int ticksLeft_ = 0;
};

// Equipment is put on by itself when the time is up; anything else waits for the player. Where a piece is worn already the player is
// asked. That question would hide a fight, and be gone on arrival: it comes when the hero stands still.
class GuideUseItemView : public OfferView {
 public:
  explicit GuideUseItemView(const Ref<GoodsInfo>& goods);

 private:
  void accept();
  bool waits() override;
  Ref<GoodsInfo> info_;
  Point heroAt_;
};

class GuideTitleItemView : public OfferView {
 public:
  explicit GuideTitleItemView(const TitleTemplateInfo& title);
};
