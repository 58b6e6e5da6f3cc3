#pragma once
// One of the three slots in which treasure boxes are opened: empty, with a box that the player has chosen, counting down, or ready.
#include <functional>
#include <vector>

#include "data/model/goods/goods_info.h"
#include "protocol/boxes.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"
#include "ui/kit/windows/alert.h"

class BoxSlotView : public View {
 public:
  BoxSlotView(int slot, std::function<void()> choiceDropped);

  bool isEmpty() const { return state() == State::Empty; }
  const Ref<GoodsInfo>& getChoice() const { return choice_; }
  void setChoice(const Ref<GoodsInfo>& box);  // nullptr takes the choice back
  void sendChoice();

 private:
  enum class State { Empty, Chosen, Counting, Ready };
  State state() const;
  void boxInfoUpdate();
  void update();
  void showTime();
  void showEffects(int templateId);
  void tick();
  void dropChoice();
  void pressButton();
  void askToOpenEarly();

  int slot_;
  std::function<void()> choiceDropped_;
  WeakRef<Alert> question_;  // asks whether to open the box early
  BoxItemInfo askedFor_;
  Ref<GoodsInfo> choice_;  // kept until the server has accepted the box, so that a refusal changes nothing
  int64_t shownSeconds_ = 0;
  std::vector<WeakRef<Effect>> effects_;
};

std::string boxPicture(int templateId);
