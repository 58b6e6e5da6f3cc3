#pragma once
// One switch: its knob slides to the value that the player chose.
#include "ui/kit/view.h"

class SettingItemToggle : public View {
 public:
  SettingItemToggle(std::string_view key, std::string_view icon);  // `key`: the name of a field of GameSetting

 private:
  void flip();
  std::string key_;
};
