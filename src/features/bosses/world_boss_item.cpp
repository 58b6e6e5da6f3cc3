#include "features/bosses/world_boss_item.h"

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/server_clock.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/world/monster_template.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/tips/tips_manager.h"

namespace {
Colour levelTint(int level) {
  using namespace ColorType;
  Colour colour = level >= 100 ? ITEMCOLOR7 : level >= 90 ? ITEMCOLOR5 : level >= 80 ? ITEMCOLOR4 : level >= 70 ? ITEMCOLOR3 : ITEMCOLOR2;
  return palette::readable(colour, palette::ink);
}

// Text key for the next of the four times a day at which world bosses appear.
const char* nextComing() {
  int64_t hour = models::systemDateInfo->getZeroPassTime() / 3600;
  if (hour < 10) return "WorldBossItem.text3";
  if (hour < 14) return "WorldBossItem.text4";
  if (hour < 16) return "WorldBossItem.text5";
  return hour < 22 ? "WorldBossItem.text6" : "WorldBossItem.text7";
}

std::string hoursUntilBack(int64_t seconds) {
  auto two = SystemDateInfo::singleToDouble;
  return texts("WorldBossItem.returns", texts("DemonPanel.text13", two(seconds / 3600), two(seconds / 60 % 60)));
}
}  // namespace

WorldBossItem::WorldBossItem(bool elite) : View("worldBossItem"), elite_(elite) {
  onTap("kuangbao_btn", [] { globalManager.tipsManager->showString(texts("WorldBossItem.text8")); });
}

void WorldBossItem::setData(const WorldBossInfo* boss) {
  auto* monster = boss ? allTemplates::monsterTemplateList->getTemplate(boss->id) : nullptr;
  auto* row = monster ? allTemplates::worldBossTemplateList->getTemplate(boss->id) : nullptr;
  if (!row) return showNobody();
  bossId_ = boss->id;
  picture("headIcon", paths::getMonsterHead(monster->headPath));
  show("kuangbao_btn", row->isKuangbao());
  at<Widget>("bossLevelBg").tint(row->isKuangbao() ? palette::vermilion : levelTint(monster->level));
  set("levelLabel", monster->level);
  set("nameLabel", monster->name);

  int64_t left = secondsUntil(boss->state);
  if (elite_) showState(left < 0, hoursUntilBack(std::max<int64_t>(0, left)));
  else showState(boss->state == 1, texts(nextComing()));
}

void WorldBossItem::showState(bool there, const std::string& until) {
  show("kill_icon", !there);
  at<Sprite>("headIcon").grey(!there);
  set("stateLabel", there ? texts("WorldBossVipItem.text3") : until);
  at<Label>("stateLabel").tint(there ? palette::jade : palette::clay);
}

void WorldBossItem::showNobody() {
  bossId_ = 0;
  showState(false, "");
  set("levelLabel", "？");
  set("nameLabel", texts("WorldBossItem.text1"));
  frame("headIcon", "headIcons/bossIcon1.png");
  at<Widget>("bossLevelBg").tint(palette::stone);
  show("kill_icon", false);
  show("kuangbao_btn", false);
}
