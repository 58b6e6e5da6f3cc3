#pragma once
// The player's settings, saved on this device.
#include <string>
#include <string_view>

#include "core/event.h"
#include "data/model/model.h"

class GameSetting : public EventDispatcher {
 public:
  bool showOtherPlayer = true;
  bool showOtherPet = true;  // pets and child companions of other players
  bool showOtherPlayerTitle = true;
  int lifeAutoFactor = 80;
  bool autoAcceptTeam = true;  // accepts team requests without asking while the hero fights automatically
  bool autoBuyDrug = true;
  bool musicToggle = true;   // music and sound effects
  bool effectToggle = true;  // visual effects of skills
  bool shakeToggle = true;
  bool tempRequest = true;  // if false, team requests are ignored
  bool imRequest = true;    // if false, friend requests are ignored
  bool showNpcTitle = true;
  bool showMonsterTitle = false;

  GameSetting();                                    // loads the saved settings
  void setValue(std::string_view key, bool value);  // `key` is the name of the field; also saves the value
  bool getValue(std::string_view key) const;
  std::string getDescribe(std::string_view key) const;

 private:
  void saveValues() const;
  void restoreTeamRequests();
};

namespace models {
extern Model<GameSetting> gameSetting;
}
