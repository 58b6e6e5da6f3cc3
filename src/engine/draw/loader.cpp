/*
 * Reads files on the background lane for files and passes the results to a callback. In each
 * function, the first task given to background::run() reads and decodes, while the second one
 * touches the shared stores of textures, layouts and frames. Tasks own copies of their paths,
 * because a string_view may no longer be valid when they run.
 */
#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/scene/layouts.h"
#include "engine/services/files.h"

namespace loader {
void bytes(std::string_view path, Owner& owner, std::function<void(std::optional<std::string>)> done) {
  background::run(
      background::Lane::files, owner, [path = std::string(path)] { return files::read(path); }, std::move(done));
}

void picture(std::string_view path, Owner& owner, std::function<void(Ref<const Frame>)> done) {
  // A picture that is already loaded is not read again, but its answer still takes the route
  // through background::run().
  bool loaded = static_cast<bool>(textures().find(path));
  background::run(
      background::Lane::files, owner,
      [path = std::string(path), loaded] { return loaded ? nullptr : files::readSound(path, decodePicture); },
      [path = std::string(path), loaded, &owner, done = std::move(done)](std::shared_ptr<const PackedPixels> pixels) {
        Ref<const Frame> known = textures().find(path);           // somebody else may have asked for it too
        // Nothing was read in this case, so there are no pixels to adopt and the request starts
        // afresh.
        if (loaded && !known) return picture(path, owner, done);  // released since it was asked for
        done(known ? known : textures().adopt(path, std::move(pixels)));
      });
}

void preload(std::string_view folder, std::string_view list, Owner& owner, std::function<void()> done) {
  struct Sheet {
    std::string description, picture;
    std::shared_ptr<const PackedPixels> pixels;
  };
  struct Found {
    bool listed = false;
    std::vector<std::pair<std::string, std::string>> layouts;  // path and text
    std::vector<Sheet> sheets;
  };
  auto read = [folder = std::string(folder), list = std::string(list), drawing = app().options().drawing] {
    Found found;
    Json names = files::readSound(list, Json::parse);
    found.listed = static_cast<bool>(names);
    // Checking between files lets the task stop early at shutdown, with a partial result.
    for (int i = 0; i < names["layouts"].count() && !background::ending(); ++i) {
      // The names are simply appended, so the folder needs its closing slash: "ui/" and "a" give
      // "ui/a".
      std::string path = folder + names["layouts"][i].asText();
      found.layouts.emplace_back(path, files::read(path).value_or(""));
    }
    for (int i = 0; i < names["sheets"].count() && !background::ending(); ++i) {
      Sheet sheet{folder + names["sheets"][i].asText(), "", nullptr};
      sheet.picture = sheetPicture(sheet.description);
      if (drawing && !sheet.picture.empty()) sheet.pixels = files::readSound(sheet.picture, decodePicture);
      found.sheets.push_back(std::move(sheet));
    }
    return found;
  };
  background::run(background::Lane::files, owner, read, [list = std::string(list), done = std::move(done)](Found found) {
    if (!found.listed) logLine("no preload list: " + list);
    for (auto& [path, text] : found.layouts) layouts().keep(path, std::move(text));
    for (Sheet& sheet : found.sheets) {
      // Two sheets may share a picture; the second finds it present and its pixels are discarded.
      if (sheet.pixels && !textures().find(sheet.picture)) textures().adopt(sheet.picture, std::move(sheet.pixels));
      frames().add(sheet.description);
    }
    // Called even if the list could not be read, so a caller waiting for it can go on.
    done();
  });
}
}  // namespace loader
