#include "tour/kit/copies.h"

#include "core/global_data.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/journal.h"
#include "ui/panel_tab.h"

namespace tour {

static sandbox::Run* runOfTheHero() {
  auto* hero = server().world.player(heroId());
  return hero ? server().world.topic<sandbox::Copies>().runOf(*hero) : nullptr;
}

sandbox::Run& run() {
  if (!runOfTheHero()) journal::lost("the hero is in no dungeon");
  return *runOfTheHero();
}

void openCopyPage(int page) {
  if (!sees("copyHub")) {
    open("dailyIcon");
    tap(named("container") / text(PanelTab::getTabTitle(PanelTab::dailyCopy)));
  }
  tap(filled("copyTab%s", page));
}

void arriveInCopy(int copyId, Line line) {
  until(filled("the hero is in dungeon %s", copyId), [copyId] { return globalData.currentCopyId == copyId; }, PATIENCE, line);
  arrive(run().field.mapId, line);
}

void enterEvent(int iconId, int copyId) {
  tap(filled("activityIcon%s", iconId));
  tap("matterPanel/joinBtn");
  arriveInCopy(copyId);
}

void arriveOutside(Line line) {
  until("the hero has left the dungeon", [] { return globalData.currentCopyId <= 0; }, PATIENCE, line);
  arrive(heroOnServer().hero.mapId, line);
}

void leaveCopy() {
  tap("exitBtn");
  confirm();
  arriveOutside();
}

static void weakenTheOthers() {
  auto* his = runOfTheHero();
  if (!his) return;
  int side = heroOnServer().side;
  auto weaken = [](sandbox::Fighter& one) { one.hp = std::min(one.hp, 1); };
  for (auto& [id, monster] : his->field.monsters)
    if (monster.side == 0 || monster.side != side) weaken(monster);
  for (auto& [id, other] : his->field.players)
    if (other->side != side) weaken(*other);
}

void winUntil(const std::function<bool()>& over, double seconds, Line line) {
  fightUntil([&] { return weakenTheOthers(), over(); }, seconds, line);
}

}  // namespace tour
