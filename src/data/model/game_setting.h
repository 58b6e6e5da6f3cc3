#pragma once
// What the player switched on and off on this device.
#include <string>
#include <string_view>

#include "core/event.h"
#include "data/model/model.h"

class GameSetting : public EventDispatcher {
 public:
  bool showOtherPlayer = true;
  bool showOtherPet = true;  // pets and children
  bool showOtherPlayerTitle = true;
  int lifeAutoFactor = 80;
  bool autoAcceptTeam = true;  // while the own player fights by itself
  bool autoBuyDrug = true;
  bool musicToggle = true;   // music and effects
  bool effectToggle = true;  // what skills look like
  bool shakeToggle = true;
  bool tempRequest = true;  // team requests are listed
  bool imRequest = true;    // friend requests are listed
  bool showNpcTitle = true;
  bool showMonsterTitle = false;

  GameSetting();                                    // as they were saved
  void setValue(std::string_view key, bool value);  // by the name of the field; saves it
  bool getValue(std::string_view key) const;
  std::string getDescribe(std::string_view key) const;

 private:
  void saveValues() const;
  void sessionEnds();
};

namespace models {
extern Model<GameSetting> gameSetting;
}
