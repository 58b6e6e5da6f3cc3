/*
 * Draws the films listed by art::films() in parallel, one sheet per film, unless the stamp shows
 * that the drawing code is unchanged.
 */
#include "builder/effects.h"

#include <iostream>

#include "builder/sheet.h"
#include "pictures/effects.h"

static void writeFilm(const art::Film& film, const fs::path& target) {
  constexpr int first = 1000;                               // the client counts the pictures of a film from here
  const std::string number = std::to_string(film.number);
  std::vector<std::string> names;
  std::vector<art::Picture> pictures;
  for (int i = 0; i < film.pictures; ++i) {
    names.push_back("7_" + number + "_" + std::to_string(first + i) + ".png");
    const art::Picture& picture = pictures.emplace_back(film.w, film.h);
    // Takes the middle of each time slice: 4 pictures are drawn at .125, .375, .625 and .875,
    // never at 0 or 1.
    art::at(picture.pen(), {film.w / 2., film.h / 2.}, [&] { film.draw(picture.pen(), (i + .5) / film.pictures); });
  }
  writeSheet(names, pictures, target / (number + ".json"));
}

void makeEffects(const fs::path& drawingSources, const fs::path& target) {
  const Stamp stamp(target / "effects.stamp", hashOfFiles(drawingSources, ".h .cpp"));
  if (stamp.valid()) return;
  auto& films = art::films();
  inParallel(films.size(), [&](size_t i) { writeFilm(films[i], target); });
  std::cout << "drew " << films.size() << " effects\n";
  // Kept only after the sheets are written, so an interrupted run draws them again.
  stamp.keep();
}
