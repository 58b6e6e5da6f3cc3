/*
 * Moves the hero into and out of dungeons and speeds up the fights there. Actions go through the
 * client's windows, while the server's data tells which run is current and is changed to weaken
 * the enemies. Entering and leaving wait first for the client's dungeon id and then for the
 * arrival on the map.
 */
#include "tour/kit/copies.h"

#include "core/global_data.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/journal.h"
#include "ui/panel_tab.h"

namespace tour {

static sandbox::Run* findCurrentRun() {
  auto* hero = server().world.player(heroId());
  return hero ? server().world.feature<sandbox::Copies>().runOf(*hero) : nullptr;
}

sandbox::Run& currentRun() {
  // Relies on abortScenario() not returning, because the result is dereferenced next.
  if (!findCurrentRun()) journal::abortScenario("the hero is in no dungeon");
  return *findCurrentRun();
}

void openCopyPage(int page) {
  if (!isVisible("copyHub")) {
    open("dailyIcon");
    tap(named("container") / text(PanelTab::getTabTitle(PanelTab::dailyCopy)));
  }
  tap(formatText("copyTab%s", page));
}

void waitForCopy(int copyId, SourceLine line) {
  waitUntil(
      formatText("the hero is in dungeon %s", copyId), [copyId] { return globalData.currentCopyId == copyId; }, WAIT_TIMEOUT_SECONDS, line);
  waitForArrival(currentRun().zone.mapId, line);
}

void enterEvent(int iconId, int copyId) {
  tap(formatText("activityIcon%s", iconId));
  tap("matterPanel/joinBtn");
  waitForCopy(copyId);
}

void waitForEndOfCopy(SourceLine line) {
  waitUntil("the hero has left the dungeon", [] { return globalData.currentCopyId <= 0; }, WAIT_TIMEOUT_SECONDS, line);
  waitForArrival(heroOnServer().hero.mapId, line);
}

void leaveCopy() {
  tap("exitBtn");
  confirm();
  waitForEndOfCopy();
}

static void weakenEnemies() {
  auto* current = findCurrentRun();
  if (!current) return;
  int side = heroOnServer().side;
  // The minimum leaves an enemy with 0 life points dead.
  auto weaken = [](sandbox::Fighter& enemy) { enemy.hp = std::min(enemy.hp, 1); };
  // Monsters of side 0 are enemies even if the hero's side is 0 too.
  for (auto& [id, monster] : current->zone.monsters)
    if (monster.side == 0 || monster.side != side) weaken(monster);
  for (auto& [id, other] : current->zone.players)
    if (other->side != side) weaken(*other);
}

void winUntil(const std::function<bool()>& over, double seconds, SourceLine line) {
  // Weakens at every check, so enemies that appear during the fight are included.
  auto weakenAndCheck = [&] {
    weakenEnemies();
    return over();
  };
  fightUntil(weakenAndCheck, seconds, line);
}

}  // namespace tour
