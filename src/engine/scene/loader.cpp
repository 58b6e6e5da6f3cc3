/*
 * Moves the slow part of loading, reading and decoding files, to the background, and hands the
 * results to the shared stores for layouts, textures and frames. Each request is a pair of
 * functions: the first does the file work and returns plain data, the second receives this data,
 * registers it and then calls `done`. preload() reads a list and starts one such request for the
 * sheets and one for the layouts.
 */
#include "engine/scene/loader.h"

#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/scene/layouts.h"
#include "engine/services/files.h"

namespace {
using Paths = std::vector<std::string>;

Paths pathsOf(std::string_view folder, const Json& names) {
  Paths paths;
  for (int i = 0; i < names.count(); ++i) paths.push_back(std::string(folder) + names[i].asText());
  return paths;
}

void preloadLayouts(Paths paths, Owner& owner, std::function<void()> done) {
  using Texts = std::vector<std::pair<std::string, std::string>>;  // pairs of path and text
  auto read = [paths = std::move(paths)] {
    Texts texts;
    // A file that cannot be read is kept as an empty text, so the failure shows up when its layout
    // is made. Once the program is stopping, the remaining files are skipped.
    for (auto& path : paths)
      if (!background::isStopping()) texts.emplace_back(path, files::read(path).value_or(""));
    return texts;
  };
  background::run(background::Lane::files, owner, std::move(read), [done = std::move(done)](Texts texts) {
    for (auto& [path, text] : texts) layouts().parseLater(path, std::move(text));
    done();
  });
}

void preloadSheets(std::string_view folder, Paths descriptions, Owner& owner, std::function<void()> done) {
  struct Sheet {
    std::string description;
    Json parsed;
    std::vector<std::pair<std::string, std::shared_ptr<const PackedPixels>>> pictures;  // pairs of path and picture
  };
  auto read = [folder = std::string(folder), descriptions = std::move(descriptions), drawing = app().options().drawing] {
    std::vector<Sheet> sheets;
    for (auto& description : descriptions) {
      if (background::isStopping()) break;
      // The reference is good for this pass only, because the next emplace_back() may move the
      // sheets.
      Sheet& sheet = sheets.emplace_back(Sheet{description, files::readAndParse(description, Json::parse)});
      auto decode = [&](const std::string& path) { sheet.pictures.emplace_back(path, files::readAndParse(path, decodePicture)); };
      auto picture = sheetPicture(description, sheet.parsed);
      if (drawing && !picture.empty()) decode(picture);
      // A loose picture replaces the part of the sheet that has its name. For a sheet from an update, the shipped loose pictures
      // are ignored, because they are older.
      auto counts = files::isUpdated(picture) ? files::isUpdated : files::exists;
      for (auto& name : sheet.parsed["frames"].keys())
        if (counts(folder + name)) decode(folder + name);
    }
    return sheets;
  };
  background::run(background::Lane::files, owner, std::move(read), [done = std::move(done)](std::vector<Sheet> sheets) {
    // Pictures that could not be decoded are skipped, and a texture that is already known is kept
    // instead of being replaced.
    for (Sheet& sheet : sheets) {
      for (auto& [path, pixels] : sheet.pictures)
        if (pixels && !textures().find(path)) textures().addDecoded(path, std::move(pixels));
      frames().add(sheet.description, sheet.parsed);
    }
    done();
  });
}
}  // namespace

namespace loader {
void readFile(std::string_view path, Owner& owner, std::function<void(std::optional<std::string>)> done) {
  background::run(background::Lane::files, owner, [path = std::string(path)] { return files::read(path); }, std::move(done));
}

// A picture that is already loaded takes the same way through the background, with nothing to
// read, so that `done` is called later in this case too.
void loadPicture(std::string_view path, Owner& owner, std::function<void(Ref<const Frame>)> done) {
  bool loaded = static_cast<bool>(textures().find(path));
  background::run(
      background::Lane::files, owner,
      [path = std::string(path), loaded] { return loaded ? nullptr : files::readAndParse(path, decodePicture); },
      [path = std::string(path), loaded, &owner, done = std::move(done)](std::shared_ptr<const PackedPixels> pixels) {
        Ref<const Frame> known = textures().find(path);               // another request may have loaded the picture first
        if (loaded && !known) return loadPicture(path, owner, done);  // the picture has been released since the request: loads it again
        done(known ? known : textures().addDecoded(path, std::move(pixels)));
      });
}

// Layouts and sheets take about the same time, so they are read in parallel.
void preload(std::string_view folder, std::string_view list, Owner& owner, std::function<void()> done) {
  // Both requests get a copy of this function, so the counter is shared through a pointer. It goes
  // from 2 to 1 after the first half and to 0 after the second, which calls `done`.
  auto halfDone = [left = std::make_shared<int>(2), done = std::move(done)] {
    if (--*left == 0) done();
  };
  // The list itself is read at once, during the call. If it is missing, both halves are still
  // started, because `done` waits for both of them.
  Json names = files::readAndParse(list, Json::parse);
  if (!names) logLine("no preload list: " + std::string(list));
  preloadSheets(folder, pathsOf(folder, names["sheets"]), owner, halfDone);
  preloadLayouts(pathsOf(folder, names["layouts"]), owner, halfDone);
}
}  // namespace loader
