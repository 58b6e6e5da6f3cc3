#pragma once
// An on-off switch for one of the game settings.
#include "ui/kit/view.h"

class SettingItemToggle : public View {
 public:
  SettingItemToggle(std::string_view key, std::string_view icon);  // `key`: the name of a field of GameSetting

 private:
  void toggle();
  std::string key_;
};
