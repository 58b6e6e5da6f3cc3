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

constexpr int MOST_STRIDES = 80;
constexpr float NEAR_ENOUGH = 45;

SelfScenePlayerInfo& self() {
  if (!playing()) arrive();
  return *selfOnMap();
}

// Whether a touch at `place` on the map hits the figure `wanted`, or the bare ground if `wanted` is nullptr.
bool meets(Point place, const SceneObjInfo* wanted) {
  if (layers().mapContainer.get() != finger.under(inWindow(place))) return false;
  auto* figure = globalManager.sceneModule->mapController.getSoController().getSelectObj(place);
  return (figure ? &figure->getObjInfo() : nullptr) == wanted;
}

// Taps the farthest touchable ground on the way to the goal, and waits until the hero stands still.
void stride(Point goal) {
  constexpr float FARTHEST = 400, STEP = 20;
  std::vector<Point> way = globalManager.astar->findPath(self().getPosition(), goal);
  if (way.empty()) journal::lost(filled("there is no way to %s, %s", goal.x, goal.y));
  std::optional<Point> best;
  float walked = 0;
  for (size_t i = 1; i < way.size(); ++i) {
    float length = distance(way[i - 1], way[i]);
    for (float done = STEP; done < length + STEP && (walked < FARTHEST || !best); done += STEP, walked += STEP) {
      Point place = way[i - 1] + (way[i] - way[i - 1]) * std::min(1.f, done / std::max(length, 1.f));
      for (Point aside : {Point{0, 30}, {30, 0}, {-30, 0}, {0, 0}})
        if (meets(place + aside, nullptr) && sceneInfo().sceneMapList.canWalk(place + aside)) best = place + aside;
    }
  }
  if (!best) return pass(0.5);  // waits, because figures cover the ground
  tapAt(inWindow(*best));
  stage().wait([] { return !playing() || !self().isWalking; }, PATIENCE);
}

std::optional<Point> touchableSpot(const SceneObjInfo& figure) {
  for (float up : {40.f, 15.f, 70.f, 95.f})
    for (float aside : {0.f, -30.f, 30.f})
      if (Point place = figure.getPosition() + Point{aside, -up}; meets(place, &figure)) return place;
  return {};
}

// Walks near the figure and taps it. `wanted` returns the figure, and is called again after each step of the walk. `home` is where to
// search if the figure is not in sight.
void tapFigure(const std::string& what, const std::function<Ref<SceneObjInfo>()>& wanted, std::optional<Point> home = {}) {
  constexpr float IN_SIGHT = 150;
  journal::step("touch " + what);
  for (int strides = 0; strides < MOST_STRIDES; ++strides) {
    Point own = self().getPosition();
    auto figure = wanted();
    if (auto spot = figure ? touchableSpot(*figure) : std::nullopt) return tapAt(inWindow(*spot));
    auto goal = figure ? figure->getPosition() : home;
    if (goal && distance(own, *goal) > IN_SIGHT) stride(*goal);
    else pass(0.5);
  }
  journal::lost("could not touch " + what + (wanted() ? ": something lies over it" : ": there is none near"));
}

template <class Records>
Ref<SceneObjInfo> nearestOf(const Records& records, const void* kind) {
  Ref<SceneObjInfo> best;
  Point own = self().getPosition();
  for (auto& [id, info] : records) {
    if (kind && &info->getTemplate() != kind) continue;
    if (!best || distance(own, info->getPosition()) < distance(own, best->getPosition())) best = info;
  }
  return best;
}

}  // namespace

// Whether all NPCs and gates that this map has in the tables are shown.
static bool allStandThere() {
  auto stands = [](const auto& records, auto* row) {
    auto record = records.find(row->templateId);
    return record != records.end() && globalManager.sceneModule->figures.find(*record->second);
  };
  auto npcs = allTemplates::npcTemplateList->getNpcByScene(mapId());
  auto gates = allTemplates::gateTemplateList->getGateByScene(mapId());
  return std::ranges::all_of(npcs, [&](auto* row) { return stands(sceneInfo().sceneNpcList.records(), row); }) &&
         std::ranges::all_of(gates, [&](auto* row) { return row->isHide || stands(sceneInfo().sceneGateList.getGates(), row); });
}

void arrive(int map, Line line) {
  auto there = [map] { return playing() && (map == 0 || mapId() == map) && count("loadingView") == 0; };
  until(map ? filled("the hero is on map %s", map) : "the hero is on a map", there, PATIENCE, line);
  auto whole = [] { return !playing() || allStandThere(); };  // the hero may already be leaving the map again
  expect(whole, [] { return filled("every NPC and gate of map %s to stand there", mapId()); }, line);
}

void travel(int map) {
  if (mapId() == map) return;
  auto* row = allTemplates::mapTemplateList->getTemplate(map);
  if (!row) journal::lost(filled("there is no map %s", map));
  open("mapBtn/mapBtn");
  std::string label = see(named("worldMap") / text(row->name)).name();
  tap("worldMap/btn" + label.substr(label.find_first_of("0123456789")));
  arrive(map);
}

void walkTo(Point place) {
  journal::step(filled("walk to %s, %s", place.x, place.y));
  int map = mapId();
  for (int strides = 0; mapId() == map && distance(self().getPosition(), place) > NEAR_ENOUGH; ++strides) {
    Point own = self().getPosition();
    if (strides == MOST_STRIDES) journal::lost(filled("could not walk to %s, %s: the hero is at %s, %s", place.x, place.y, own.x, own.y));
    stride(place);
  }
}

void visit(int npcId) {
  auto* npc = allTemplates::npcTemplateList->getTemplate(npcId);
  if (!npc) journal::lost(filled("there is no NPC %s", npcId));
  closeAll();
  travel(npc->mapId);
  tapFigure(npc->name, [npcId] { return sceneInfo().sceneNpcList.getNpc(npcId); });
  see("npcPanel");
}

void tapPlayer(int64_t userId) {
  tapFigure(filled("player %s", userId), [userId] { return sceneInfo().scenePlayerList.getPlayer(userId); });
}

void tapMonster(int templateId) {
  auto* row = templateId ? allTemplates::monsterTemplateList->getTemplate(templateId) : nullptr;
  if (templateId && !row) journal::lost(filled("there is no monster %s", templateId));
  auto home = row && row->sceneId == mapId() ? std::optional<Point>(row->rndPoints) : std::nullopt;
  tapFigure(row ? row->name : "a monster", [row] { return nearestOf(sceneInfo().sceneMonsterList.records(), row); }, home);
}

void tapCollect(int templateId) {
  auto* row = templateId ? allTemplates::collectTemplateList->getTemplate(templateId) : nullptr;
  if (templateId && !row) journal::lost(filled("there is no kind %s to gather", templateId));
  auto home = row && row->mapId == mapId() ? std::optional<Point>(row->randomPoint) : std::nullopt;
  tapFigure("something to gather", [row] { return nearestOf(sceneInfo().sceneCollectList.records(), row); }, home);
}

// Uses auto-fight if the hero has it, otherwise single attacks.
void fightUntil(const std::function<bool()>& over, double seconds, Line line) {
  journal::step("fight", line);
  auto automatic = [] { return playing() && self().stateInfo.getAfk(); };
  bool switchedOn = false;
  for (int64_t end = timeMs() + static_cast<int64_t>(seconds * 1000); !stage().wait(over, 0.4);) {
    if (timeMs() > end) journal::lost(filled("the fight was not over after %s s", seconds));
    if (!playing() || automatic()) continue;
    if (self().stateInfo.getIsDead()) journal::lost("the hero has died in the fight");
    if (tapIfThere("hangup_btn")) switchedOn = true;
    else if (!tapIfThere("skillBtn1")) tapIfThere("headIcon/click_btn");
  }
  auto notices = stage().notices;
  if (switchedOn && automatic()) tapIfThere("hangup_btn");
  stage().notices = notices;
}

}  // namespace tour
