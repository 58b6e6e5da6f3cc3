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
Colour levelTint(int level) {
  using namespace ColorType;
  Colour colour = ITEMCOLOR2;
  if (level >= 100) colour = ITEMCOLOR7;
  else if (level >= 90) colour = ITEMCOLOR5;
  else if (level >= 80) colour = ITEMCOLOR4;
  else if (level >= 70) colour = ITEMCOLOR3;
  return palette::readable(colour, palette::ink);
}

// Text key for the next of the four times a day at which world bosses appear.
const char* nextAppearanceKey() {
  int64_t hour = models::systemDateInfo->getZeroPassTime() / 3600;
  if (hour < 10) return "WorldBossItem.text3";
  if (hour < 14) return "WorldBossItem.text4";
  if (hour < 16) return "WorldBossItem.text5";
  return hour < 22 ? "WorldBossItem.text6" : "WorldBossItem.text7";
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
  if (!row) return showEmptyCard();
  bossId_ = boss->id;
  showPicture("headIcon", paths::getMonsterHead(monster->headPath));
  show("kuangbao_btn", row->isKuangbao());
  showColour("bossLevelBg", row->isKuangbao() ? palette::vermilion : levelTint(monster->level));
  set("levelLabel", monster->level);
  set("nameLabel", monster->name);

  int64_t secondsLeft = secondsUntil(boss->state);
  if (isElite_) showState(secondsLeft < 0, respawnTimeText(std::max<int64_t>(0, secondsLeft)));
  else showState(boss->state == WorldBossInfo::ALIVE, texts(nextAppearanceKey()));
}

void WorldBossItem::showState(bool isPresent, const std::string& absenceText) {
  show("kill_icon", !isPresent);
  showGrey("headIcon", !isPresent);
  set("stateLabel", isPresent ? texts("WorldBossVipItem.text3") : absenceText);
  showColour("stateLabel", isPresent ? palette::jade : palette::clay);
}

void WorldBossItem::showEmptyCard() {
  bossId_ = 0;
  showState(false, "");
  set("levelLabel", "？");
  set("nameLabel", texts("WorldBossItem.text1"));
  showFrame("headIcon", "headIcons/bossIcon1.png");
  showColour("bossLevelBg", palette::stone);
  show("kill_icon", false);
  show("kuangbao_btn", false);
}
