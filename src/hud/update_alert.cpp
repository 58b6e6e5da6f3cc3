/*
 * Runs the given action and then disposes of itself when the player taps nomalBtn1.
 */
#include "hud/update_alert.h"

#include "core/texts.h"
#include "core/words.h"

UpdateAlert::UpdateAlert(std::function<void()> confirmed) : PopUp("plusAlertPanel", "nomalBtn2") {
  set("nomalBtn1", texts("UpdateAlert.text4"));
  set("nomalBtn2", texts(Word::later));
  set("Label_701616", texts("UpdateAlert.text1"));
  set("Label_701618", texts("UpdateAlert.text2"));
  set("Label_701619", texts("UpdateAlert.text3"));
  // The handler owns `confirmed`, because the constructor's parameter is gone by the time of a
  // tap.
  onTap("nomalBtn1", [this, confirmed = std::move(confirmed)] {
    confirmed();
    dispose();
  });
}
