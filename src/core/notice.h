#pragma once
// Shows the player a short message, from any layer: notice().showTip(texts("PKmodeType.text1", mode)).
#include <cstdint>
#include <string_view>

struct Notice {
  virtual ~Notice() = default;
  virtual void showTip(std::string_view text) = 0;  // floats over the scene for a moment
  // Something that the player has gained. Such messages come in large numbers and make room for those of showTip().
  virtual void showGain(std::string_view text) { showTip(text); }
  virtual void showCombatChange(int64_t before, int64_t gain) = 0;
};

Notice& notice();                // writes to the log until a screen replaces it with useNotice()
void useNotice(Notice* notice);  // nullptr = messages go to the log again
