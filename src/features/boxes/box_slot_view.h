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
  BoxSlotView(int slotNumber, std::function<void()> onChoiceDropped);

  bool isEmpty() const { return state() == State::Empty; }
  const Ref<GoodsInfo>& getChosenBox() const { return chosenBox_; }
  void setChosenBox(const Ref<GoodsInfo>& box);  // nullptr takes the choice back
  void sendChosenBox();

 private:
  enum class State { Empty, Chosen, Counting, Ready };
  State state() const;
  void boxInfoUpdate();
  void update();
  void showTime();
  void showEffects(int templateId);
  void tick();
  void clearChoice();
  void onTapButton();
  void askToOpenEarly();

  int slotNumber_;
  std::function<void()> onChoiceDropped_;
  WeakRef<Alert> openEarlyQuestion_;
  BoxItemInfo questionedBox_;
  Ref<GoodsInfo> chosenBox_;  // kept until the server has accepted the box, so that a refusal changes nothing
  int64_t shownSeconds_ = 0;
  std::vector<WeakRef<Effect>> effects_;
};

std::string boxPicture(int templateId);
