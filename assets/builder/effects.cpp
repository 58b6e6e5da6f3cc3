/*
 * Draws each film of art::films() frame by frame and writes one sheet per film, named after its
 * number. The films are spread over threads, and nothing is drawn while the hash of the drawing
 * sources equals the stamp.
 */
#include "builder/effects.h"

#include <iostream>

#include "builder/sheet.h"
#include "pictures/effects.h"

static void drawFilmSheet(const art::Film& film, const fs::path& target) {
  constexpr int FIRST_FRAME = 1000;  // the client expects an effect's frames to be numbered from here
  std::string number = std::to_string(film.number);
  std::vector<SheetPart> parts;
  for (int i = 0; i < film.pictures; ++i) {
    art::Picture picture(film.w, film.h);
    parts.push_back({"7_" + number + "_" + std::to_string(FIRST_FRAME + i) + ".png", picture});
    // Samples the middle of each time slice: 4 pictures get the times .125, .375, .625 and .875.
    art::drawAt(picture.pen(), {film.w / 2., film.h / 2.}, [&] { film.draw(picture.pen(), (i + .5) / film.pictures); });
  }
  writeSheet(parts, target / (number + ".json"));
}

void makeEffects(const fs::path& drawingSources, const fs::path& target) {
  Stamp stamp(target / "effects.stamp", hashOfFiles(drawingSources, ".h .cpp"));
  if (!stamp.startIfChanged()) return;
  auto& films = art::films();
  runInParallel(films.size(), [&](size_t i) { drawFilmSheet(films[i], target); });
  std::cout << "drew " << films.size() << " effects\n";
  stamp.save();
}
