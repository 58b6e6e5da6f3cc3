/*
 * Shows the damage dealt to a guild boss, rewriting the figure whenever the guild model reports
 * league_bossHurt, next to a clock for the time left.
 */
#include "features/guild/copy_league_boss_follow_panel.h"

#include "core/events/guild.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/people/league_info.h"
#include "ui/kit/text/captions.h"

CopyLeagueBossFollowPanel::CopyLeagueBossFollowPanel() : CopyFollowPanel("copyFollowView1") {
  setCaptions(*this, {{"monsterCaption", "CopyLeagueBossFollowPanel.text1"}, {"timeCaption", Word::timeLeftColon}});
  showClock("time_layer", RED_FROM_SECONDS);
  leaveWhenCleared(1);
  models::leagueInfo->addEventListener(GlobalEventType::league_bossHurt, &CopyLeagueBossFollowPanel::showDamage, this);
  // Puts a zero on the label until the first event brings a figure.
  showDamage(0);
}

void CopyLeagueBossFollowPanel::showDamage(int64_t damage) { set("monster_label", amountText(damage)); }
