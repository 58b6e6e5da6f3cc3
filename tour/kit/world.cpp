/*
 * Moves the hero about and touches figures by tapping the screen, as a player would. The client's
 * own path finder, tables and scene records tell where to tap. tapFigure() and walkTo() both go in
 * strides: each round looks at the current positions afresh, calls stride() for one tap on the
 * ground, and gives up after MAX_STRIDES. Map changes go through waitForArrival(), which also
 * checks that the map's NPCs and gates are there.
 */
#include <algorithm>

#include "core/global_manager.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/container_manager.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace tour {
namespace {

// In tapFigure(), rounds that merely wait count towards this limit too.
constexpr int MAX_STRIDES = 80;
constexpr float ARRIVAL_DISTANCE = 45;

// Between two maps there is no hero, so this first waits for the arrival. Callers fetch the hero
// anew after each wait instead of keeping the reference.
SelfScenePlayerInfo& self() {
  if (!isOnMap()) waitForArrival();
  return *selfOnMap();
}

// Whether a touch at `place` on the map hits the figure `wanted`, or the bare ground if `wanted` is nullptr.
bool hits(Point place, const SceneObjInfo* wanted) {
  // If a window or button lies over the map here, it would get the touch instead.
  if (layers().mapContainer.get() != finger.widgetAt(mapToWindow(place))) return false;
  auto* figure = globalManager.sceneModule->mapController.getSoController().getSelectObj(place);
  return (figure ? &figure->getObjInfo() : nullptr) == wanted;
}

// Taps the farthest touchable ground on the way to the goal, and waits until the hero stands still.
void stride(Point goal) {
  constexpr float MAX_STRIDE_DISTANCE = 400, STEP_DISTANCE = 20;
  std::vector<Point> way = globalManager.astar->findPath(self().getPosition(), goal);
  if (way.empty()) journal::abortScenario(formatText("there is no way to %s, %s", goal.x, goal.y));
  std::optional<Point> best;
  float walked = 0;
  for (size_t i = 1; i < way.size(); ++i) {
    float length = distance(way[i - 1], way[i]);
    // Tests a point every 20 units and clamps the last one to the end of the section: a section of
    // 50 is tested at 20, 40 and 50. Beyond 400 units the search goes on only while no touchable
    // ground has been found.
    for (float done = STEP_DISTANCE; done < length + STEP_DISTANCE && (walked < MAX_STRIDE_DISTANCE || !best);
         done += STEP_DISTANCE, walked += STEP_DISTANCE) {
      Point place = way[i - 1] + (way[i] - way[i - 1]) * std::min(1.f, done / std::max(length, 1.f));
      // A later match replaces an earlier one, so the point on the way itself, tried last, wins
      // over its neighbours, and a farther step wins over a nearer one.
      for (Point aside : {Point{0, 30}, {30, 0}, {-30, 0}, {0, 0}})
        if (hits(place + aside, nullptr) && sceneInfo().sceneMapList.canWalk(place + aside)) best = place + aside;
    }
  }
  if (!best) return waitSeconds(0.5);  // waits, because figures cover the ground
  tapAt(mapToWindow(*best));
  // The tap may lead the hero off the map. isOnMap() must be asked first, since self() would
  // otherwise begin a wait of its own inside this condition.
  stage().runUntil([] { return !isOnMap() || !self().isWalking; }, WAIT_TIMEOUT_SECONDS);
}

std::optional<Point> findTouchableSpot(const SceneObjInfo& figure) {
  // Other figures may cover part of this one, so up to twelve points are tried, and the first
  // where a touch would select exactly this figure is taken.
  for (float up : {40.f, 15.f, 70.f, 95.f})
    for (float aside : {0.f, -30.f, 30.f})
      if (Point place = figure.getPosition() + Point{aside, -up}; hits(place, &figure)) return place;
  return {};
}

// Walks near the figure and taps it. `findFigure` returns the figure, and is called again after each step of the walk. `searchPlace` is
// where to search if the figure is not in sight.
void tapFigure(const std::string& description, const std::function<Ref<SceneObjInfo>()>& findFigure,
               std::optional<Point> searchPlace = {}) {
  constexpr float TOUCH_DISTANCE = 150;
  journal::logStep("touch " + description);
  for (int strides = 0; strides < MAX_STRIDES; ++strides) {
    Point heroPosition = self().getPosition();
    auto figure = findFigure();
    if (auto spot = figure ? findTouchableSpot(*figure) : std::nullopt) return tapAt(mapToWindow(*spot));
    auto goal = figure ? figure->getPosition() : searchPlace;
    // Within 150 units walking no longer helps: the figure is covered or, at the search place, has
    // yet to appear. With neither a figure nor a search place, the 80 rounds amount to 40 seconds
    // of waiting.
    if (goal && distance(heroPosition, *goal) > TOUCH_DISTANCE) stride(*goal);
    else waitSeconds(0.5);
  }
  // Looks for the figure once more, to tell a covered one from a missing one.
  journal::abortScenario("could not touch " + description + (findFigure() ? ": something lies over it" : ": there is none near"));
}

template <class Records>
Ref<SceneObjInfo> findNearest(const Records& records, const void* kind) {
  // Stays null if no record matches. `kind` is compared by address, so it must be the row from the
  // template list itself; nullptr accepts every kind.
  Ref<SceneObjInfo> best;
  Point heroPosition = self().getPosition();
  for (auto& [id, info] : records) {
    if (kind && &info->getTemplate() != kind) continue;
    if (!best || distance(heroPosition, info->getPosition()) < distance(heroPosition, best->getPosition())) best = info;
  }
  return best;
}

}  // namespace

// Whether all NPCs and gates that this map has in the tables are shown.
static bool areNpcsAndGatesShown() {
  // A record alone is not enough: the scene must also have a figure for it.
  auto isInScene = [](const auto& records, auto* row) {
    auto record = records.find(row->templateId);
    return record != records.end() && globalManager.sceneModule->figures.find(*record->second);
  };
  auto npcs = allTemplates::npcTemplateList->getNpcByScene(mapId());
  auto gates = allTemplates::gateTemplateList->getGateByScene(mapId());
  // Hidden gates need not be there, and a map without NPCs or gates in the tables counts as
  // complete.
  return std::ranges::all_of(npcs, [&](auto* row) { return isInScene(sceneInfo().sceneNpcList.records(), row); }) &&
         std::ranges::all_of(gates, [&](auto* row) { return row->isHide || isInScene(sceneInfo().sceneGateList.getGates(), row); });
}

void waitForArrival(int map, SourceLine line) {
  // Map 0 stands for any map. count() includes hidden nodes, so the loading view must be gone
  // altogether, not just invisible.
  auto hasArrived = [map] { return isOnMap() && (map == 0 || mapId() == map) && count("loadingView") == 0; };
  waitUntil(map ? formatText("the hero is on map %s", map) : "the hero is on a map", hasArrived, WAIT_TIMEOUT_SECONDS, line);
  auto isMapComplete = [] { return !isOnMap() || areNpcsAndGatesShown(); };  // the hero may already be leaving the map again
  expect(isMapComplete, [] { return formatText("every NPC and gate of map %s to stand there", mapId()); }, line);
}

void travelTo(int map) {
  if (mapId() == map) return;
  auto* row = allTemplates::mapTemplateList->getTemplate(map);
  if (!row) journal::abortScenario(formatText("there is no map %s", map));
  open("mapBtn/mapBtn");
  std::string label = waitFor(named("worldMap") / text(row->name)).name();
  // The label and the button of a map share the number in their names: a label whose name ends in
  // its first digits, "12", leads to "worldMap/btn12".
  tap("worldMap/btn" + label.substr(label.find_first_of("0123456789")));
  waitForArrival(map);
}

void walkTo(Point place) {
  journal::logStep(formatText("walk to %s, %s", place.x, place.y));
  int map = mapId();
  // The goal is a place on the starting map, so the walk ends without complaint once the hero gets
  // to another map.
  for (int strides = 0; mapId() == map && distance(self().getPosition(), place) > ARRIVAL_DISTANCE; ++strides) {
    Point heroPosition = self().getPosition();
    if (strides == MAX_STRIDES)
      journal::abortScenario(
          formatText("could not walk to %s, %s: the hero is at %s, %s", place.x, place.y, heroPosition.x, heroPosition.y));
    stride(place);
  }
}

void visitNpc(int npcId) {
  auto* npc = allTemplates::npcTemplateList->getTemplate(npcId);
  if (!npc) journal::abortScenario(formatText("there is no NPC %s", npcId));
  // Open windows would cover the map, and hits() would then refuse every place.
  closeAll();
  travelTo(npc->mapId);
  tapFigure(npc->name, [npcId] { return sceneInfo().sceneNpcList.getNpc(npcId); });
  waitFor("npcPanel");
}

void tapPlayer(int64_t userId) {
  tapFigure(formatText("player %s", userId), [userId] { return sceneInfo().scenePlayerList.getPlayer(userId); });
}

void tapMonster(int templateId) {
  auto* row = templateId ? allTemplates::monsterTemplateList->getTemplate(templateId) : nullptr;
  if (templateId && !row) journal::abortScenario(formatText("there is no monster %s", templateId));
  // The table's place is of use only on the monster's own map. This function does not travel, so
  // the caller must have brought the hero there.
  auto searchPlace = row && row->sceneId == mapId() ? std::optional<Point>(row->rndPoints) : std::nullopt;
  tapFigure(row ? row->name : "a monster", [row] { return findNearest(sceneInfo().sceneMonsterList.records(), row); }, searchPlace);
}

void tapCollect(int templateId) {
  auto* row = templateId ? allTemplates::collectTemplateList->getTemplate(templateId) : nullptr;
  if (templateId && !row) journal::abortScenario(formatText("there is no kind %s to gather", templateId));
  auto searchPlace = row && row->mapId == mapId() ? std::optional<Point>(row->randomPoint) : std::nullopt;
  tapFigure("something to gather", [row] { return findNearest(sceneInfo().sceneCollectList.records(), row); }, searchPlace);
}

// Uses auto-fight if the hero has it, otherwise single attacks.
void fightUntil(const std::function<bool()>& over, double seconds, SourceLine line) {
  journal::logStep("fight", line);
  auto automatic = [] { return isOnMap() && self().stateInfo.getAfk(); };
  bool switchedOn = false;
  // `over` is tested for up to 0.4 seconds before each round, so a fight that ends just at the
  // time limit still counts as over.
  for (int64_t end = timeMs() + static_cast<int64_t>(seconds * 1000); !stage().runUntil(over, 0.4);) {
    if (timeMs() > end) journal::abortScenario(formatText("the fight was not over after %s s", seconds));
    // While auto-fight is on or the hero is between maps, there is nothing to tap.
    if (!isOnMap() || automatic()) continue;
    if (self().stateInfo.getIsDead()) journal::abortScenario("the hero has died in the fight");
    if (tapIfThere("hangup_btn")) switchedOn = true;
    else if (!tapIfThere("skillBtn1")) tapIfThere("headIcon/click_btn");
  }
  // The notices are kept per touch, so the tap that switches auto-fight off could lose those of
  // the fight. They are put back for a later waitForNotice(). Auto-fight that was already on
  // before stays on.
  auto notices = stage().notices;
  if (switchedOn && automatic()) tapIfThere("hangup_btn");
  stage().notices = notices;
}

}  // namespace tour
