#include "features/arena/matching_panel.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "hud/stand_still.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "world/objects/scene_info.h"

constexpr int SECONDS_OF_A_ROUND = 60;

MatchingPanel::MatchingPanel(Search search)
    : PopUp(search.layout),
      search_(std::move(search)),
      page_(search_.called ? nullptr : globalManager.uiPanelContainer->getCurrentPanel()) {
  set("waitingLabel", texts(search_.waiting));
  set("canelBtn", texts("FriendGiveGoldPanel.text7"));
  onClose("canelBtn", [this] { cancel(); });
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &MatchingPanel::dispose, this);
  if (page_) {
    standStill();  // otherwise a walk to an NPC could end in a dialogue, which would close the page
    ticks().addTick(&MatchingPanel::followPage, this);
  }
  countMinute();
  if (!search_.opening.empty()) set("timeLabel", texts(search_.opening));
}

void MatchingPanel::followPage() {
  if (!page_) cancel();
}

void MatchingPanel::countMinute() {
  showSeconds(SECONDS_OF_A_ROUND);
  minute_.start(
      SECONDS_OF_A_ROUND, [this](int left) { showSeconds(left); }, [this] { search_.over&& search_.over() ? dispose() : countMinute(); });
}

void MatchingPanel::showSeconds(int left) { set("timeLabel", left - SECONDS_OF_A_ROUND + search_.from, texts("common.btnlabel64")); }

void MatchingPanel::cancel() {
  search_.cancel();
  dispose();
}
