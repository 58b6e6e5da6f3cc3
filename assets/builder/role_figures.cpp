/*
 * Draws each hero standing and attacking, and packs the frames into one sheet per hero. The heroes
 * are drawn in parallel, each with its own list of parts and its own file. One stamp covers them
 * all and is saved last.
 */
#include "builder/role_figures.h"

#include <iostream>

#include "builder/sheet.h"
#include "pictures/world/figure.h"

namespace {
constexpr int CAREER_COUNT = 6, CANVAS_WIDTH = 440, CANVAS_HEIGHT = 560;
constexpr double FIGURE_SCALE = 2.7;
struct Motion {
  art::Action action;
  int frames;
};
constexpr Motion MOTIONS[] = {{art::Action::Stand, 10}, {art::Action::Attack, 8}};

void drawHero(int career, const fs::path& target) {
  std::string name = "login_career" + std::to_string(career);
  art::Point foot{CANVAS_WIDTH / 2., CANVAS_HEIGHT / 2. + 170};
  std::vector<SheetPart> parts;
  for (auto [action, frames] : MOTIONS)
    for (int i = 0; i < frames; ++i) {
      art::Picture picture(CANVAS_WIDTH, CANVAS_HEIGHT);
      art::castShadow(picture.pen(), foot, FIGURE_SCALE);
      // The time runs from 0 to just below 1: ten frames give 0, .1 and so on up to .9.
      art::drawPerson(picture.pen(), foot, art::pi / 7,
                      {.look = art::heroLook(career), .action = action, .t = static_cast<double>(i) / frames}, FIGURE_SCALE);
      // Numbers run on across the motions: frames 0 to 9 stand, 10 to 17 attack.
      parts.push_back({name + "_" + std::to_string(parts.size()) + ".png", picture});
    }
  writeSheet(parts, target / (name + ".json"));
}
}  // namespace

void makeRoleFigures(const fs::path& drawingSources, const fs::path& target) {
  Stamp stamp(target / "role_figures.stamp", hashOfFiles(drawingSources, ".h .cpp", EMBLEM_FILE_NAME));
  if (!stamp.startIfChanged()) return;
  runInParallel(CAREER_COUNT, [&](size_t i) { drawHero(static_cast<int>(i) + 1, target); });
  std::cout << "drew the heroes of the role screens\n";
  stamp.save();
}
