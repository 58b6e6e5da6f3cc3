/*
 * Fills one boss card from the monster and boss templates and from the state that the server sent.
 * setData draws the fixed facts, then works out presence for showState, or falls back to the empty
 * card. The state field is read in two ways: for a world boss it is compared with ALIVE, for an
 * elite boss it is a server time.
 */
#include "features/bosses/world_boss_item.h"

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/server_clock.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/world/monster_template.h"
#include "ui/tips/tips_manager.h"

namespace {
// The highest threshold reached wins: level 85 misses 100 and 90 and gets ITEMCOLOR4, and below 70
// the default stays.
Colour levelTint(int level) {
  using namespace ColorType;
  Colour colour = ITEMCOLOR2;
  if (level >= 100) colour = ITEMCOLOR7;
  else if (level >= 90) colour = ITEMCOLOR5;
  else if (level >= 80) colour = ITEMCOLOR4;
  else if (level >= 70) colour = ITEMCOLOR3;
  return palette::readable(colour, palette::ink);
}

// Text key for the next of the hours at which world bosses appear. The last key is for the first hour of tomorrow.
const char* nextAppearanceKey() {
  constexpr auto& HOURS = WorldBossTemplateInfo::APPEARANCE_HOURS;
  constexpr std::array<const char*, HOURS.size() + 1> KEYS{"WorldBossItem.text3", "WorldBossItem.text4", "WorldBossItem.text5",
                                                           "WorldBossItem.text6", "WorldBossItem.text7"};
  int64_t hour = models::systemDateInfo->getZeroPassTime() / 3600;
  // Finds the first hour later than the current one, so HOURS must ascend. An hour that has
  // already begun counts as past, and after the last one the index is HOURS.size(), the extra key.
  return KEYS.at(std::ranges::upper_bound(HOURS, hour) - HOURS.begin());
}

std::string respawnTimeText(int64_t seconds) {
  return texts("WorldBossItem.returns", models::systemDateInfo->secondsToDateString4(seconds));
}
}  // namespace

WorldBossItem::WorldBossItem(bool isElite) : View("worldBossItem"), isElite_(isElite) {
  onTap("kuangbao_btn", [] { globalManager.tipsManager->showString(texts("WorldBossItem.text8")); });
}

void WorldBossItem::setData(const WorldBossInfo* boss) {
  auto* monster = boss ? allTemplates::monsterTemplateList->getTemplate(boss->id) : nullptr;
  auto* row = monster ? allTemplates::worldBossTemplateList->getTemplate(boss->id) : nullptr;
  // Catches a null boss and a missing row in either table, since each lookup depends on the one
  // before.
  if (!row) return showEmptyCard();
  bossId_ = boss->id;
  showPicture("headIcon", paths::getMonsterHead(monster->headPath));
  show("kuangbao_btn", row->isKuangbao());
  showColour("bossLevelBg", row->isKuangbao() ? palette::vermilion : levelTint(monster->level));
  set("levelLabel", monster->level);
  set("nameLabel", monster->name);

  if (!isElite_) return showState(boss->state == WorldBossInfo::ALIVE, texts(nextAppearanceKey()));
  int64_t secondsLeft = secondsUntil(ServerTime{boss->state});
  // The text is built even for a boss that is present, so the clamp keeps a negative time out of
  // it.
  showState(secondsLeft < 0, respawnTimeText(std::max<int64_t>(0, secondsLeft)));
}

void WorldBossItem::showState(bool isPresent, const std::string& absenceText) {
  show("kill_icon", !isPresent);
  showGrey("headIcon", !isPresent);
  set("stateLabel", isPresent ? texts("WorldBossVipItem.text3") : absenceText);
  showColour("stateLabel", isPresent ? palette::jade : palette::clay);
}

void WorldBossItem::showEmptyCard() {
  bossId_ = 0;
  // Comes first, because it shows the kill icon that is hidden again below.
  showState(false, "");
  set("levelLabel", "？");
  set("nameLabel", texts("WorldBossItem.text1"));
  showFrame("headIcon", "headIcons/bossIcon1.png");
  showColour("bossLevelBg", palette::stone);
  show("kill_icon", false);
  show("kuangbao_btn", false);
}
