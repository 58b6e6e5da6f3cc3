// Builds all resources but the data tables:
//   builder ASSETS_FOLDER SOURCES_OF_THE_CLIENT RES_FOLDER
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>

#include <cstdlib>
#include <cstring>
#include <iostream>

#include "builder/effects.h"
#include "builder/figures.h"
#include "builder/layout/node.h"
#include "builder/layouts.h"
#include "builder/maps.h"
#include "builder/pictures.h"
#include "builder/role_figures.h"
#include "builder/sounds.h"
#include "builder/texts.h"

static std::string jsonList(const std::vector<std::string>& names) {
  std::string text;
  for (auto& name : names) text += (text.empty() ? "\"" : ", \"") + name + "\"";
  return "[" + text + "]";
}

// Each copy of the project has a game world of its own, so the ports are derived from the inode of its folder, which differs between
// copies and stays the same when the folder is renamed. If other programs use these ports, write another port into sandbox.port.
static std::string makeConfig(const fs::path& file) {
  struct stat folder{};
  stat((file.parent_path() / "..").c_str(), &folder);
  int chosen = std::atoi(readFile(file.parent_path() / "../sandbox.port").c_str());
  int port = chosen >= 1024 && chosen <= 65534 ? chosen : 20000 + 2 * static_cast<int>(hashOf(std::to_string(folder.st_ino)) % 6000);
  std::string text = layout::readJson(file).dump(2);
  for (const auto& [name, number] : {std::pair("GAME_PORT", port), std::pair("WEB_PORT", port + 1)})
    for (size_t at = text.find(name); at != text.npos; at = text.find(name)) text.replace(at, std::strlen(name), std::to_string(number));
  return text;
}

int main(int count, char** arguments) {
  if (count != 4) {
    std::cerr << "builder ASSETS_FOLDER SOURCES_OF_THE_CLIENT RES_FOLDER\n";
    return 1;
  }
  fs::path assets = arguments[1], client = arguments[2], res = arguments[3];
  fs::path ui = res / "GameUI_vlmr";
  fs::create_directories(res);
  // ./test and ./play may build at the same time; the later build waits, then finds everything done.
  flock(open(res.c_str(), O_RDONLY), LOCK_EX);
  makeTexts(assets / "texts", res / "data/yuyanbao.txt");
  makeDescriptions(assets / "descriptions.txt", res / "data/descriptC.txt");
  makeRandomNames(assets / "random_names.txt", res / "data/phRandomNick.txt");
  writeIfChanged(res / "config.json", makeConfig(assets / "config.json"));
  makeSounds(assets / "sounds", assets / "builder/sound", res / "music");

  WantedPictures wanted;
  auto layouts = makeLayouts(assets / "layouts", ui, wanted);
  addPicturesFromCode(client, wanted);
  addPicturesFromList(assets / "pictures/names.txt", wanted);
  auto sheets = makePictures(wanted, assets / "pictures", res, ui);
  makeFigures(assets / "tables", assets / "pictures", res, ui);
  makeMaps(assets / "maps", assets / "tables", assets / "pictures", res / "image/map");
  makeRoleFigures(assets / "pictures", res / "image/player");
  makeEffects(assets / "pictures", res / "image/effects");
  writeIfChanged(ui / "ui.data", "{\"layouts\": " + jsonList(layouts) + ",\n\"sheets\": " + jsonList(sheets) + "}\n");
}
