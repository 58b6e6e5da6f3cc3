#pragma once
// Shows the player a short message, from any layer: notice().tip(texts("PKmodeType.text1", mode)).
#include <cstdint>
#include <string_view>

struct Notice {
  virtual ~Notice() = default;
  virtual void tip(std::string_view text) = 0;                 // a quick tip over the scene
  virtual void gain(std::string_view text) { tip(text); }      // what he has earned: these come in swarms, and make room for tips
  virtual void fightChange(int64_t before, int64_t gain) = 0;  // the combat power moved
};

Notice& notice();                // writes to the log until a screen takes over
void useNotice(Notice* notice);  // nullptr = the log again
