/*
 * Plays the game through simulated touches and reports how far it got. walk() is the script. Its
 * steps wait for something on the screen, frame by frame, and then touch it or take a picture. The
 * first wait that fails sets lost_, after which the remaining taps, walks and stations do nothing,
 * so the script needs no checks of its own. run() turns lost_ into the exit code.
 */
#include "boot/tour.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "core/global_manager.h"
#include "data/static/world/npc_template.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "engine/base/text.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
constexpr int PATIENCE = 60 * 30;  // frames that a station may take
}

// The road. Each new part of the game makes it longer.
void Tour::walk() {
  app().frames(60);  // the title fades in
  station("splash", "splash");
  tap("splash");
  station("login", "quickBtn");
  // The seconds since 1970 make the account name differ from one tour to the next.
  type("accountInput", "tour" + std::to_string(unixSeconds()));  // a new player each time
  type("passwordInput", "on the road");
  tap("quickBtn");
  station("new_hero", "createBtn");
  tap("career5btn");
  station("another_hero", "createBtn");
  tap("createBtn");
  arrive("town");
  stroll(300, -120);
  arrive("in_the_town");
  tap("menuBtn");
  tap("setupBtn");
  station("settings", "changeIdBtn");
  tap("changeIdBtn");
  station("still_open", "nomalBtn2");
  tap("nomalBtn2");
  tap("quickBtn");
  station("heroes", "enterBtn");
  tap("enterBtn");
  arrive("back_again");
  visit(100102);
  station("druggist", "npcName_field");  // her words hold links
  tap("closeBtn");
  tap("taskItem/bg");  // the tracker leads to who has a task
  station("mayor", "npcName_field");
  tap("btn");
  station("woodcutter_behind_the_gate", "npcName_field");
  tap("btn");
  app().frames(120);  // the tracker shows the next task
  tap("taskItem/bg");
  station("another_task", "npcName_field");
  tap("btn");
  app().frames(200);
  station("fight", "skillBtn1");
  station("fight_won", "npcName_field");
  tap("btn");
}

int Tour::run() {
  std::error_code ignored;
  std::filesystem::create_directories(folder_, ignored);
  // Clears the results of the previous tour. tour.txt has to go because write() only appends.
  // Files of other kinds stay.
  for (const auto& old : std::filesystem::directory_iterator(folder_, ignored))
    if (old.path().extension() == ".png" || old.path().filename() == "tour.txt") std::filesystem::remove(old, ignored);
  walk();
  write(lost_ ? "The tour ended early." : "The last station was reached.");
  return lost_ ? 1 : 0;
}

void Tour::station(std::string_view name, std::string_view sees) {
  if (lost_) return;
  lost_ = !app().until([&] { return seen(sees) != nullptr; }, PATIENCE);
  // Taken even when the wait has failed, so the last picture shows what was on the screen instead.
  picture(name, sees);
}

void Tour::arrive(std::string_view name) {
  if (lost_) return;
  // The scene module may not exist yet, so it is tested before playing(). The loading bar must be
  // gone too, or it would cover the map.
  lost_ = !app().until([] { return globalManager.sceneModule && globalManager.sceneModule->playing() && !seen("loadingBar"); }, PATIENCE);
  picture(name, "a map");
}

// Scene positions grow downwards, so y is turned round: from a hero at (500, 400) to a place at
// (800, 300) the way is 300 right and 100 up.
Point Tour::wayTo(Point place) const {
  Point hero = globalData.sceneInfo->scenePlayerList.selfPlayer->getPosition();
  return {place.x - hero.x, hero.y - place.y};
}

void Tour::touchGround(Point way) {
  Point hero = globalData.sceneInfo->scenePlayerList.selfPlayer->getPosition();
  // The container counts y from the bottom. With a window height of 640, a hero at y = 400 and a
  // way of 100 up, the tap lands at 640 - 400 + 100 = 340.
  finger.tap(globalManager.containerManager->sceneObjContainer->toWindow({hero.x + way.x, app().windowSize().h - hero.y + way.y}));
}

void Tour::stroll(float right, float up) {
  if (lost_) return;
  auto& hero = globalData.sceneInfo->scenePlayerList.selfPlayer;
  Point place = hero->getPosition();
  touchGround({right, up});
  // Two things count as failure: still walking when the patience runs out, and standing where the
  // walk began.
  lost_ = !app().until([&] { return !hero->isWalking; }, PATIENCE) || hero->getPosition() == place;
  if (lost_) write("the hero does not walk");
}

void Tour::visit(int npcId) {
  auto* npc = allTemplates::npcTemplateList->getTemplate(npcId);
  Point place{static_cast<float>(npc->sceneX), static_cast<float>(npc->sceneY)}, way;
  // Also refreshes `way`, which the loop and the last tap use, so it has to run before each of
  // them.
  auto inSight = [&] {
    way = wayTo(place);
    return std::abs(way.x) < 300 && std::abs(way.y) < 160;
  };
  while (!lost_ && !inSight()) stroll(std::clamp(way.x, -300.f, 300.f), std::clamp(way.y, -160.f, 160.f));
  if (!lost_) touchGround({way.x, way.y + 40});  // she stands on her place
}

void Tour::picture(std::string_view name, std::string_view waitedFor) {
  if (!lost_) app().frames(30);  // what slides in has come to rest
  std::string number = std::to_string(++stations_);
  // Pads the number to two digits so that the files sort in order: 7 becomes "07", while 12 and
  // 123 stay as they are.
  std::string file = std::string(2 - std::min<size_t>(2, number.size()), '0') + number + "-" + std::string(name) + ".png";
  app().savePicture(folder_ + "/" + file);
  write(format(lost_ ? "%s  waited in vain for %s" : "%s", file, waitedFor));
}

void Tour::tap(std::string_view name) {
  if (lost_) return;
  lost_ = !app().until([&] { return reachable(name) != nullptr; }, PATIENCE);
  if (lost_) write(format("could not tap %s", name));
  else finger.tap(*reachable(name));
}

void Tour::type(std::string_view box, std::string_view text) {
  tap(box);
  finger.type(text);
}

Widget* Tour::seen(std::string_view name) {
  auto* widget = app().scene() ? app().scene()->find<Widget>(name) : nullptr;
  // A widget is on show only if it and all its ancestors are visible, and those that are widgets
  // are enabled.
  for (Node* node = widget; node; node = node->parent()) {
    auto* part = dynamic_cast<Widget*>(node);
    if (!node->visible() || (part && !part->enabled())) return nullptr;
  }
  return widget;
}

Widget* Tour::reachable(std::string_view name) {
  Widget* widget = seen(name);
  if (!widget) return nullptr;
  // The topmost node may be a part of the widget, such as a label on a button, so its ancestors
  // are compared as well. Anything else on top means that the widget is covered.
  for (Node* top = finger.under(widget->windowRect().centre()); top; top = top->parent())
    if (top == widget) return widget;
  return nullptr;
}

void Tour::write(std::string_view line) {
  // The file is opened and closed for each line, so the lines so far are in it even if the program
  // ends abruptly.
  std::ofstream(folder_ + "/tour.txt", std::ios::app) << line << '\n';
  std::printf("%.*s\n", static_cast<int>(line.size()), line.data());
}
