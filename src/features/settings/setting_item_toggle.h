#pragma once
// One switch: its knob slides to the value that the player chose.
#include "ui/kit/prop_controller.h"
#include "ui/kit/view.h"

class SettingItemToggle : public View {
 public:
  explicit SettingItemToggle(std::string_view key);         // of GameSetting

 private:
  void flip();
  std::string key_;
  PropController slide_;
};
