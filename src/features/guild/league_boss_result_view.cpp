/*
 * Shows what a boss fight earned and, while the dungeon still has living bosses, a note. The
 * dungeon is taken when the window is created: the current one if the player is still inside,
 * otherwise the last one. Progress that arrives later only changes the note.
 */
#include "features/guild/league_boss_result_view.h"

#include "core/events/guild.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"
#include "data/static/copies/copy_template.h"
#include "features/guild/league_panel.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

// The rate comes in hundredths of a percent, so 2550 stands for 25.5 percent.
LeagueBossResultView::LeagueBossResultView(const GuildCopyAward& award) : PopUp("leagueBossResultView", "okBtn") {
  setCaptions(*this, {{"titleLabel", "LeagueBossResultView.text1"},
                      {"rateCaption", "LeagueBossResultView.text2"},
                      {"expCaption", "LeagueBossResultView.text3"},
                      {"gongxianCaption", "LeagueBossResultView.text4"},
                      {"noteLabel", "LeagueBossResultView.text5"},
                      {"okBtn", Word::ok}});
  set("expLabel", award.exp);
  set("gongxianLabel", award.contribution);
  set("rateLabel", award.rate / 100.0, "%");
  onTap("okBtn", [this] {
    dispose();
    // A player who is no longer in a guild has no boss page to go to, so the button only closes
    // the window.
    if (selfInfo().uniteId > 0) openPage(GuildPage::bosses);
  });
  models::leagueInfo->addEventListener(GlobalEventType::league_bossHp, &LeagueBossResultView::showNote, this);
  showNote();
}

// The note says that other members can continue the fight. It is hidden once all bosses are dead.
void LeagueBossResultView::showNote() {
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId_);
  // Without a template the progress can't be worked out, and the note stays visible.
  show("noteLabel", !copy || models::leagueInfo->bossPercent(*copy) < 100);
}
