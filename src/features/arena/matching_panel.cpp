/*
 * Shows a countdown that restarts each minute while a search runs, until checkOver() reports the
 * end. The pop-up can close in two ways: cancel() first asks the server to end the search, while
 * dispose() alone leaves that request out. A map change, a closed page or a tap on the button
 * leads to one of the two.
 */
#include "features/arena/matching_panel.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "hud/stand_still.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "world/objects/scene_info.h"

constexpr int ROUND_SECONDS = 60;

// search_ must stay declared before page_, whose initialiser reads it.
MatchingPanel::MatchingPanel(Search search)
    : PopUp(search.layout),
      search_(std::move(search)),
      page_(search_.isStartedByServer ? nullptr : globalManager.uiPanelContainer->getCurrentPanel()) {
  set("waitingLabel", texts(search_.captionKey));
  set("canelBtn", texts(Synonym::cancel));
  onClose("canelBtn", [this] { cancel(); });
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &MatchingPanel::onMapChange, this);
  if (page_) {
    standStill();  // otherwise a walk to an NPC could end in a dialogue, which would close the page
    ticks().addTick(&MatchingPanel::cancelWithoutPage, this);
  }
  countMinute();
  // Must follow countMinute(), which writes a number into the same label.
  if (!search_.firstTimeKey.empty()) set("timeLabel", texts(search_.firstTimeKey));
}

void MatchingPanel::onMapChange() {
  if (search_.cancelsOnMapChange) cancel();
  else dispose();
}

void MatchingPanel::cancelWithoutPage() {
  if (!page_) cancel();
}

void MatchingPanel::countMinute() {
  showSeconds(ROUND_SECONDS);
  minuteCountDown_.start(ROUND_SECONDS, [this](int secondsLeft) { showSeconds(secondsLeft); }, [this] { onMinuteEnd(); });
}

void MatchingPanel::onMinuteEnd() {
  if (search_.checkOver && search_.checkOver()) dispose();
  else countMinute();
}

// secondsLeft starts at 60, so with firstNumber 59 the label begins at 60 - 60 + 59 = 59 and shows
// 0 when one second is left.
void MatchingPanel::showSeconds(int secondsLeft) {
  set("timeLabel", secondsLeft - ROUND_SECONDS + search_.firstNumber, texts(Word::seconds));
}

void MatchingPanel::cancel() {
  search_.cancel();
  dispose();
}
