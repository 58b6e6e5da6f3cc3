/*
 * Loads, changes and saves the player's settings. One table links each on/off setting to its
 * storage key, its field, its description and sometimes an event, and loading, saving and lookup
 * by key all go through it. The life factor is a number, so it is handled beside the table. On
 * Windows the storage is not used: the defaults apply at the start, and changes last until the
 * program ends.
 */
#include "data/model/game_setting.h"

#include "core/events/global.h"
#include "core/events/settings.h"
#include "core/texts.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/services/services.h"

Model<GameSetting> models::gameSetting{Lifetime::allRoles};

namespace {
constexpr const char* FIRST_SAVE_KEY = "userDataSaveFlag";
constexpr const char* LIFE_KEY = "lifeAutoFactor";

// To add an on/off setting, add its field to GameSetting and a row to SWITCHES; loading and saving
// then include it.
struct Switch {
  std::string_view key;
  bool GameSetting::* field;
  const char* describeKey;
  const EventType<>* event = nullptr;  // only for settings that change the scene; dispatched after a change
};
using namespace GlobalEventType;
const Switch SWITCHES[] = {
    {"showOtherPlayer", &GameSetting::showOtherPlayer, "GameSetting.text1", &setting_otherPlayer},
    {"showOtherPet", &GameSetting::showOtherPet, "GameSetting.text2", &setting_otherPet},
    {"showOtherPlayerTitle", &GameSetting::showOtherPlayerTitle, "GameSetting.text3", &setting_otherPlayerTitle},
    {"autoAcceptTeam", &GameSetting::autoAcceptTeam, "GameSetting.text5"},
    {"autoBuyDrug", &GameSetting::autoBuyDrug, "GameSetting.text6"},
    {"musicToggle", &GameSetting::musicToggle, "GameSetting.text7"},
    {"effectToggle", &GameSetting::effectToggle, "GameSetting.text8"},
    {"shakeToggle", &GameSetting::shakeToggle, "GameSetting.text9"},
    {"tempRequest", &GameSetting::tempRequest, "GameSetting.text10"},
    {"imRequest", &GameSetting::imRequest, "GameSetting.text11"},
    {"showNpcTitle", &GameSetting::showNpcTitle, "GameSetting.text12", &setting_npcTitle},
    {"showMonsterTitle", &GameSetting::showMonsterTitle, "GameSetting.text13", &setting_monsterTitle},
};

const Switch* findSwitch(std::string_view key) { return findBy(SWITCHES, key, &Switch::key); }

void muteAll(bool mute) {
  audio().muteEffects(mute);
  audio().muteMusic(mute);
}
}  // namespace

GameSetting::GameSetting() {
  if (platform() == Platform::windows) return;
  bus().addEventListener(GlobalEventType::global_clearAllData, &GameSetting::restoreTeamRequests, this);
  // On the first start the defaults are written out. Without this, the loop below would replace
  // them with whatever the storage returns for keys that were never saved.
  if (!storage().flag(FIRST_SAVE_KEY)) {
    storage().flag(FIRST_SAVE_KEY, true);
    saveValues();
    return;
  }
  for (auto& toggle : SWITCHES) this->*toggle.field = storage().flag(toggle.key);
  lifeAutoFactor = static_cast<int>(storage().number(LIFE_KEY));
  // Sound is touched here only when it is switched off; muteAll covers effects as well as music.
  if (!musicToggle) muteAll(true);
}

void GameSetting::saveValues() const {
  for (auto& toggle : SWITCHES) storage().flag(toggle.key, this->*toggle.field);
  storage().number(LIFE_KEY, lifeAutoFactor);
  storage().saveSoon();
}

// The server switches team requests off for the session if the player keeps refusing the same inviter. This restores the player's own
// setting.
void GameSetting::restoreTeamRequests() { tempRequest = storage().flag("tempRequest"); }

void GameSetting::setValue(std::string_view key, bool value) {
  // Unknown keys are ignored, and so is the key of the life factor, which has no row in the table.
  auto* toggle = findSwitch(key);
  if (!toggle) return;
  this->*toggle->field = value;
  // The field is set before this, so listeners that read it get the new value. The event is sent
  // even if the value is the same as before.
  if (toggle->event) dispatch(*toggle->event);
  if (toggle->field == &GameSetting::musicToggle) muteAll(!value);
  if (platform() == Platform::windows) return;
  storage().flag(toggle->key, value);
  storage().saveSoon();
}

bool GameSetting::getValue(std::string_view key) const {
  auto* toggle = findSwitch(key);
  // An unknown key gives false, just like a setting that is switched off.
  return toggle && this->*toggle->field;
}

std::string GameSetting::getDescribe(std::string_view key) const {
  auto* toggle = findSwitch(key);
  if (toggle) return texts(toggle->describeKey);
  // The life factor has no row in the table, so its text is looked up here. Other unknown keys
  // give an empty description.
  return key == LIFE_KEY ? texts("GameSetting.text4") : "";
}
