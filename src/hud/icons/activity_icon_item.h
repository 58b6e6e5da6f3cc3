#pragma once
// The icon of a timed event. It shows when the event begins, or how long it still runs. A tap opens the window to join it.
#include "core/count_down.h"
#include "data/model/activities/activity_icon_list.h"
#include "ui/kit/view.h"

class PopIconView;

class ActivityIconItem : public View {
 public:
  explicit ActivityIconItem(Ref<ActivityIconInfo> info);
  const Ref<ActivityIconInfo>& info() const { return info_; }
  void update();

 private:
  void open() const;
  Ref<ActivityIconInfo> info_;
  PopIconView& icon_;
  CountDown countDown_;
};
