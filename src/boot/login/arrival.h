#pragma once
// The end of the way in, as long as there is no world behind it: the hero stands before his map.
#include "core/modules.h"
#include "data/model/to_scene_data.h"
#include "ui/kit/panel_slot.h"

class ArrivalView : public View {
 public:
  explicit ArrivalView(const ToSceneData& place);
};

class ArrivalModule : public Module<ToSceneData> {
 public:
  ArrivalModule();

 protected:
  void configure(ToSceneData place) override { view_.reopen(place); }

 private:
  PanelSlot<ArrivalView> view_;
};
