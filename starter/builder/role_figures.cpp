/*
 * Draws the standing and attacking frames of each hero into a sheet of the hero's own, and does
 * nothing when the stamp does not begin.
 */
#include "builder/role_figures.h"

#include <iostream>

#include "builder/sheet.h"
#include "pictures/world/figure.h"

namespace {
constexpr int careers = 6, w = 440, h = 560;
constexpr double size = 2.7;
struct Motion {
  art::Action action;
  int frames;
};
constexpr Motion motions[] = {{art::Action::Stand, 10}, {art::Action::Attack, 8}};

void drawHero(int career, const fs::path& target) {
  const std::string name = "login_career" + std::to_string(career);
  // This is (220, 450), low in the picture, because the figure rises from its foot.
  const art::Point foot{w / 2., h / 2. + 170};
  std::vector<Part> parts;
  for (auto [action, frames] : motions)
    for (int i = 0; i < frames; ++i) {
      const art::Picture picture(w, h);
      art::castShadow(picture.pen(), foot, size);
      // With ten frames t runs from 0 to 0.9; it never reaches 1.
      art::drawPerson(picture.pen(), foot, art::pi / 7, {.look = art::career(career), .action = action, .t = double(i) / frames}, size);
      // The numbers run on from one motion to the next: standing has 0 to 9, attacking 10 to 17.
      parts.push_back({name + "_" + std::to_string(parts.size()) + ".png", picture});
    }
  writeSheet(parts, target / (name + ".json"));
}
}  // namespace

void makeRoleFigures(const fs::path& drawingSources, const fs::path& target) {
  Stamp stamp(target / "role_figures.stamp", hashOfFiles(drawingSources, ".h .cpp", EMBLEMS));
  if (!stamp.begins()) return;
  inParallel(careers, [&](size_t i) { drawHero(int(i) + 1, target); });
  std::cout << "drew the heroes of the role screens\n";
  stamp.keep();
}
