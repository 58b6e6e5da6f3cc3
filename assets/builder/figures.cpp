#include "builder/figures.h"

#include <algorithm>
#include <iostream>
#include <set>
#include <span>
#include <sstream>

#include "builder/png.h"
#include "builder/sheet.h"
#include "builder/table.h"
#include "data/static/goods/category_type.h"
#include "pictures/kinds.h"
#include "pictures/pieces.h"
#include "pictures/world/companion.h"
#include "pictures/world/creature.h"
#include "pictures/world/figure.h"
#include "pictures/world/scenery.h"

using namespace art;

namespace {

using Draw = std::function<void(cairo_t* pen, Point foot, double turn, Action action, double t)>;

// An action and its code in the names of frames. Frame numbers begin at 200 for figures that face the viewer, and at 400 for figures that
// face away.
struct Act {
  const char* code;
  Action action;
  int frames;
};
constexpr Act HERO_ACTS[] = {
    {"6", Action::Stand, 4}, {"2", Action::Walk, 6}, {"5", Action::Fall, 1}, {"8", Action::Ride, 4}, {"7", Action::Ride, 6}};
constexpr Act MOUNT_ACTS[] = {{"8", Action::Stand, 4}, {"7", Action::Walk, 6}};
constexpr Act PET_ACTS[] = {{"6", Action::Stand, 4}, {"2", Action::Walk, 6}, {"3", Action::Attack, 6}};
constexpr Act MONSTER_ACTS[] = {{"6", Action::Stand, 3}, {"2", Action::Walk, 4}, {"3", Action::Attack, 4}, {"5", Action::Fall, 1}};
constexpr const char* ATTACK_CODES[] = {"10", "3", "9"};  // codes of the attack, by career modulo 3: archers, warriors, mages

struct Canvas {
  int size;
  double foot;  // distance of the feet below the middle of the canvas
};
constexpr Canvas HERO_CANVAS{300, 40}, MONSTER_CANVAS{500, 0};
// The canvas of riders and mounts, which the client draws 35 pixels higher than heroes on foot (`height` 185 in rider.txt instead of 150).
constexpr Canvas RIDE_CANVAS{300, 75};
constexpr double MOUNT_SCALE = 1.2, PET_SCALE = .8;
constexpr double PANEL_MOUNT_SCALE = 1.5, PANEL_PET_SCALE = 2, PANEL_SPRITE_SCALE = 2;  // scale in panels, relative to the size on the map

SheetPart drawFrame(const std::string& name, Canvas on, const Draw& draw, double turn, Action action, double t) {
  Picture picture(on.size, on.size);
  draw(picture.pen(), {on.size / 2., on.size / 2. + on.foot}, turn, action, t);
  return {name, picture};
}

void addAct(std::vector<SheetPart>& parts, const std::string& start, const Act& act, Canvas on, const Draw& draw) {
  for (int away : {0, 1})
    for (int i = 0; i < act.frames; ++i)
      parts.push_back(drawFrame(start + act.code + "_" + std::to_string(200 + away * 200 + i) + ".png", on, draw,
                                away ? 3 * pi / 4 : pi / 4, act.action,
                                act.action == Action::Attack ? (i + .5) / act.frames : static_cast<double>(i) / act.frames));
}

constexpr double NEAR_SCALE = 2;  // scale of the sheets named _near, which panels show instead of enlarging the figure from the map
constexpr Canvas NEAR_HERO_CANVAS{480, HERO_CANVAS.foot * NEAR_SCALE}, NEAR_CANVAS{840, 0};

// Collects the drawing jobs. Leaves out a picture if neither its description nor the drawing code has changed since the last run.
class DrawingJobs {
 public:
  struct SourceHashes {
    uint64_t icons, figures;
  };
  DrawingJobs(fs::path images, fs::path ui, fs::path ledger, SourceHashes sourceHashes)
      : images_(std::move(images)),
        ui_(std::move(ui)),
        ledger_(std::move(ledger)),
        sourceHashes_(sourceHashes),
        previousLines_(readFile(ledger_)) {}

  void run() {
    // Until all jobs are done, the ledger, a list of the finished pictures, contains only those that need no drawing. If the builder is
    // interrupted, its next run therefore draws all others, even if their sources have been changed back after the interruption.
    writeIfChanged(ledger_, unchangedLines_);
    runInParallel(jobs_.size(), [&](size_t i) { jobs_[i](); });
    if (!jobs_.empty()) std::cout << "drew " << jobs_.size() << " figures and icons\n";
    writeIfChanged(ledger_, currentLines_);
    std::istringstream lines(previousLines_);
    for (std::string file, hash; lines >> file >> hash;) {  // deletes pictures whose rows no longer exist
      // Older versions of the builder listed absolute paths. Such a picture may belong to another copy of the project, so it is kept.
      if (file.starts_with('/')) continue;
      fs::path old = ledger_.parent_path() / file;
      if (files_.contains(old)) continue;
      fs::remove(old);
      fs::remove(old.replace_extension(".png"));
    }
  }

  // Draws a layer of a hero, such as the clothes. Career 0 stands for all careers.
  void addHero(const std::string& pic, int career, const std::string& description, const Draw& draw) {
    addSheet("player/" + pic, description, [=](auto& parts) {
      for (const Act& act : HERO_ACTS) addAct(parts, "1_" + pic + "_", act, act.action == Action::Ride ? RIDE_CANVAS : HERO_CANVAS, draw);
      for (int careerClass : {0, 1, 2})
        if (career == 0 || careerClass == career % 3)
          addAct(parts, "1_" + pic + "_", {ATTACK_CODES[careerClass], Action::Attack, 6}, HERO_CANVAS, draw);
    });
    addNearSheet("player/", "1_", pic, description, HERO_ACTS[0], NEAR_HERO_CANVAS, draw);
  }
  void addNearMonster(const std::string& pic, const std::string& name) {
    addNearSheet("monster/", "8_", pic, name, MONSTER_ACTS[0], NEAR_CANVAS,
                 [creature = creatureNamed(name)](cairo_t* pen, Point foot, double turn, Action action, double t) {
                   drawCreature(pen, foot, turn, creature, {action, t}, 1);
                 });
  }
  void addMonster(const std::string& pic, const std::string& name) {
    addAnimal("monster/" + pic, "8_" + pic + "_", name, MONSTER_ACTS, MONSTER_CANVAS, 1);
  }
  void addPet(const std::string& pic, const std::string& name) {
    addAnimal("pet/" + pic, "4_" + pic + "_", name, PET_ACTS, MONSTER_CANVAS, PET_SCALE);
  }
  void addMount(const std::string& pic, const std::string& name) {
    addAnimal("player/" + pic, "1_" + pic + "_", name, MOUNT_ACTS, RIDE_CANVAS, MOUNT_SCALE);
  }
  // The next two functions draw for panels, which show pets and mounts larger, but only standing and from the front.
  void addPanelPet(const std::string& pic, const std::string& name) {
    addPanelFigure("pet/" + pic, "4_" + pic + "_6_", name, {600, 0}, PET_SCALE * PANEL_PET_SCALE);
  }
  void addPanelMount(const std::string& pic, const std::string& name) {
    addPanelFigure("player/" + pic, "1_" + pic + "_8_", name, {450, RIDE_CANVAS.foot * PANEL_MOUNT_SCALE}, MOUNT_SCALE * PANEL_MOUNT_SCALE);
  }
  // Draws four frames of a figure or thing that never moves from its place.
  void addStanding(const std::string& folder, const std::string& start, const std::string& pic, const std::string& description,
                   const Draw& draw) {
    addSheet(folder + "/" + pic, description, [=](auto& parts) {
      for (int i = 0; i < 4; ++i)
        parts.push_back(drawFrame(start + pic + "_00" + std::to_string(i) + ".png", MONSTER_CANVAS, draw, pi / 7, Action::Stand, i / 4.));
    });
  }
  // Draws a looping effect. `draw` gets a pen whose origin is the middle of the picture, and the time from 0 to 1.
  void addFilm(const std::string& number, const std::string& description, const std::function<void(cairo_t*, double)>& draw,
               int pictures = 12) {
    constexpr int CANVAS_SIZE = 300, FIRST_FRAME = 1000;
    addSheet("effects/" + number, description, [=](auto& parts) {
      for (int i = 0; i < pictures; ++i) {
        Picture picture(CANVAS_SIZE, CANVAS_SIZE);
        drawAt(picture.pen(), {CANVAS_SIZE / 2., CANVAS_SIZE / 2.}, [&] { draw(picture.pen(), static_cast<double>(i) / pictures); });
        parts.push_back({"7_" + number + "_" + std::to_string(FIRST_FRAME + i) + ".png", picture});
      }
    });
  }
  void addImage(const std::string& path, const std::string& description, const std::function<Picture()>& draw) {
    addPicture(images_ / path, description, draw);
  }
  void addUiImage(const std::string& path, const std::string& description, const std::function<Picture()>& draw) {
    addPicture(ui_ / path, description, draw);
  }

 private:
  void addNearSheet(const std::string& folder, const std::string& kind, const std::string& pic, const std::string& description, Act act,
                    Canvas on, const Draw& draw) {
    Draw enlarged = [draw](cairo_t* pen, Point foot, double turn, Action action, double t) {
      drawAt(pen, {foot.x, foot.y, NEAR_SCALE, NEAR_SCALE}, [&] { draw(pen, {0, 0}, turn, action, t); });
    };
    addSheet(folder + pic + "_near", description, [=](auto& parts) {
      for (int i = 0; i < act.frames; ++i)
        parts.push_back(drawFrame(kind + pic + "_near_" + act.code + "_" + std::to_string(200 + i) + ".png", on, enlarged, pi / 4,
                                  act.action, static_cast<double>(i) / act.frames));
    });
  }
  void addAnimal(const std::string& path, const std::string& start, const std::string& name, std::span<const Act> acts, Canvas on,
                 double size) {
    addSheet(path, name, [=, creature = creatureNamed(name)](auto& parts) {
      for (const Act& act : acts)
        addAct(parts, start, act, on, [&](cairo_t* pen, Point foot, double turn, Action action, double t) {
          drawCreature(pen, foot, turn, creature, {action, t}, size);
        });
    });
  }
  void addPanelFigure(const std::string& path, const std::string& start, const std::string& name, Canvas on, double size) {
    constexpr int FRAME_COUNT = 4, FIRST_FRAME = 200;
    Draw draw = [size, creature = creatureNamed(name)](cairo_t* pen, Point foot, double turn, Action action, double t) {
      drawCreature(pen, foot, turn, creature, {action, t}, size);
    };
    addSheet(path, name, [=](auto& parts) {
      for (int i = 0; i < FRAME_COUNT; ++i)
        parts.push_back(drawFrame(start + std::to_string(FIRST_FRAME + i) + ".png", on, draw, pi / 4, Action::Stand,
                                  static_cast<double>(i) / FRAME_COUNT));
    });
  }
  void addJob(const fs::path& file, const std::string& description, uint64_t sourceHash, const std::function<void()>& job) {
    if (!files_.insert(file).second) return;  // rows may share a picture, which is then drawn for the first of them
    std::string line =
        file.lexically_relative(ledger_.parent_path()).string() + " " + std::to_string(hashOf(description, sourceHash)) + "\n";
    currentLines_ += line;
    if (previousLines_.find(line) == previousLines_.npos || !fs::exists(file)) jobs_.push_back(job);
    else unchangedLines_ += line;
  }
  void addPicture(const fs::path& file, const std::string& description, const std::function<Picture()>& draw) {
    addJob(file, description, sourceHashes_.icons, [=] { writeIfChanged(file, encodePng(draw())); });
  }
  void addSheet(const std::string& path, const std::string& description, const std::function<void(std::vector<SheetPart>&)>& fill) {
    fs::path file = images_ / (path + ".json");
    addJob(file, description, sourceHashes_.figures, [=] {
      std::vector<SheetPart> parts;
      fill(parts);
      writeSheet(parts, file);
    });
  }

  fs::path images_, ui_, ledger_;
  SourceHashes sourceHashes_;
  std::string previousLines_, currentLines_, unchangedLines_;
  std::set<fs::path> files_;
  std::vector<std::function<void()>> jobs_;
};

int toNumber(const std::string& text) { return std::atoi(text.c_str()); }

bool isSet(const std::string& number) { return !number.empty() && number != "0"; }

constexpr CategoryType::Category MAX_EQUIPMENT_CATEGORY{19}, COSTUME_CATEGORY{240};

void addGoods(DrawingJobs& jobs, const fs::path& table) {
  for (auto& row : readTable(table, {"category", "name", "pic", "icon", "quality"})) {
    std::string name = row["name"], folder = "goods/" + row["icon"] + "/", pic = row["pic"];
    std::string description = name + row["quality"];
    int quality = toNumber(row["quality"]);
    CategoryType::Category category{toNumber(row["category"])};
    int career = isSet(pic) ? pic[1] - '0' : 0;
    if (isSet(row["icon"])) {
      for (const char* file : {"icon.jpg", "shopIcon.jpg"})
        jobs.addImage(folder + file, description, [=] { return itemInCell(Name(name), quality); });
      jobs.addImage(folder + "sceneIcon.png", description, [=] { return art::drawPicture("item/" + name); });
      bool hasStages = category <= MAX_EQUIPMENT_CATEGORY || category == CategoryType::LINGSHI_TYPE;
      if (hasStages)
        for (int stage = 1; stage <= 3; ++stage)
          jobs.addImage(folder + "icon" + std::to_string(stage) + ".jpg", description,
                        [=] { return itemInCell(Name(name), std::max(quality, stage + 1)); });
    }
    if (career && category == CategoryType::WEAPON)
      jobs.addHero(pic, career, name, [=, arm = art::heroLook(career).arm](cairo_t* pen, Point foot, double turn, Action action, double t) {
        drawWeapon(pen, foot, turn, poseOf(action, t, arm, turn), arm, Name(name).accent());
      });
    if (career && (category == CategoryType::CLOTH || category == COSTUME_CATEGORY))
      jobs.addHero(pic, career, name,
                   [=, look = heroInClothes(career, name)](cairo_t* pen, Point foot, double turn, Action action, double t) {
                     drawBody(pen, foot, turn, poseOf(action, t, look.arm, turn), look);
                   });
  }
}

void addGodWeapon(DrawingJobs& jobs, const std::string& name, int career, int figure, int effect) {
  Arm arm = art::heroLook(career).arm;
  jobs.addHero(std::to_string(figure), career, name, [=](cairo_t* pen, Point foot, double turn, Action action, double t) {
    drawGodWeapon(pen, foot, turn, poseOf(action, t, arm, turn), arm, name);
  });
  jobs.addFilm(std::to_string(effect), name, [=](cairo_t* pen, double t) { showGodWeapon(pen, arm, name, t); });
}

// Draws the picture of a companion's special appearance for the list in which the player chooses one. The file is named after the item id
// of the card that unlocks the appearance.
void addLookCard(DrawingJobs& jobs, const fs::path& tables, TableRow& look) {
  std::map<std::string, std::string> tableOfKind = {{"1", "pet.txt"}, {"2", "rider.txt"}, {"3", "wing.txt"}, {"6", "fazhen.txt"}};
  std::string table = tableOfKind.at(look["kind"]);
  for (auto& row : readTable(tables / table, {"id", "name"}))
    if (row["id"] == look["id"])
      jobs.addUiImage("outPic/" + std::to_string(toNumber(look["card"])) + ".png", row["name"], [table, name = row["name"]] {
        Picture picture(96, 96);
        cairo_t* pen = picture.pen();
        if (table == "wing.txt") drawAt(pen, {48, 48, .36, .36}, [&] { showWings(pen, name, 0); });
        else if (table == "fazhen.txt") drawAt(pen, {48, 48, .55, .8}, [&] { showArray(pen, name, 0); });
        else drawCreature(pen, {44, 82}, pi / 4, creatureNamed(name), {}, .7);
        return picture;
      });
}

void addCompanions(DrawingJobs& jobs, const fs::path& tables) {
  for (auto& row : readTable(tables / "pet.txt", {"name", "pic", "show"})) {
    jobs.addPet(row["pic"], row["name"]);
    jobs.addPanelPet(row["show"], row["name"]);
  }
  for (auto& row : readTable(tables / "rider.txt", {"name", "pic", "show"})) {
    jobs.addMount(row["pic"], row["name"]);
    jobs.addPanelMount(row["show"], row["name"]);
  }
  for (auto& row : readTable(tables / "sprite.txt", {"name", "show"})) {
    constexpr int FRAME_COUNT = 6;
    auto draw = [name = row["name"]](cairo_t* pen, double t) {
      drawAt(pen, {0, 0, PANEL_SPRITE_SCALE, PANEL_SPRITE_SCALE}, [&] { showSprite(pen, name, t); });
    };
    jobs.addFilm(row["show"], row["name"], draw, FRAME_COUNT);
  }
  for (auto& row : readTable(tables / "wing.txt", {"name", "pic", "show"})) {
    std::string name = row["name"];
    jobs.addHero(row["pic"], 0, name, [=](cairo_t* pen, Point foot, double turn, Action action, double t) {
      drawNamedWings(pen, foot, turn, poseOf(action, t, Arm::None, turn), name);
    });
    jobs.addFilm(row["show"], name, [=](cairo_t* pen, double t) { showWings(pen, name, t); });
  }
  for (auto& row : readTable(tables / "god.txt", {"name", "pic", "show"}))
    for (int career : {1, 2, 3}) addGodWeapon(jobs, row["name"], career, toNumber(row["pic"]) + career, toNumber(row["show"]) + career - 1);
  for (auto [table, show] : {std::pair{"sprite.txt", &showSprite}, {"fazhen.txt", showArray}})
    for (auto& row : readTable(tables / table, {"name", "pic"}))
      jobs.addFilm(row["pic"], row["name"], [show, name = row["name"]](cairo_t* pen, double t) { show(pen, name, t); });
  for (auto& row : readTable(tables / "longhun.txt", {"name", "pic", "show"}))
    for (bool aroundHero : {true, false})
      jobs.addFilm(row[aroundHero ? "pic" : "show"], row["name"],
                   [=, name = row["name"]](cairo_t* pen, double t) { showDragonSoul(pen, name, t, aroundHero); });
  for (auto& row : readTable(tables / "huaxing.txt", {"id", "kind", "card"})) addLookCard(jobs, tables, row);
}

void addPeople(DrawingJobs& jobs, const fs::path& tables) {
  // The boss of the material dungeon, and the fairy that players protect in the guard dungeon.
  std::set<std::string> enlargedInPanels = {"102020", "102023"};
  auto monsters = readTable(tables / "monster.txt", {"id", "name", "pic", "head"});
  // Monsters may share a picture. It is drawn for the first of them, so those whose id is the picture's number come first.
  std::stable_partition(monsters.begin(), monsters.end(), [](TableRow& row) { return row["id"] == row["pic"]; });
  for (auto& row : monsters) {
    if (isSet(row["pic"])) jobs.addMonster(row["pic"], row["name"]);
    if (enlargedInPanels.contains(row["pic"])) jobs.addNearMonster(row["pic"], row["name"]);
    if (isSet(row["head"]))
      jobs.addImage("monsterhead/" + row["head"] + ".png", row["name"], [name = row["name"]] { return creaturePortrait(name, 2); });
  }
  for (auto& row : readTable(tables / "npc.txt", {"name", "func", "pic", "head"})) {
    std::string npc = row["name"] + row["func"];
    jobs.addStanding("npc", "3_", row["pic"], npc, [look = npcLook(npc)](cairo_t* pen, Point foot, double turn, Action action, double t) {
      drawPerson(pen, foot, turn, {.look = look, .action = action, .t = t});
    });
    if (isSet(row["head"])) jobs.addUiImage("npchead/" + row["head"] + ".png", npc, [npc] { return portrait(Name(npc), 2); });
  }
  for (auto& row : readTable(tables / "collect.txt", {"name", "pic"}))
    jobs.addStanding("collect", "5_", row["pic"], row["name"], [name = row["name"]](cairo_t* pen, Point foot, double, Action, double t) {
      drawGlow(pen, {foot.x, foot.y - 12}, 40, 30, fade(gold, .25 + .2 * std::sin(2 * pi * t)));  // makes it visible from far away
      drawThing({pen, {foot.x, foot.y + 6}, CELL_SIZE, CELL_SIZE, seedOf(name), name, ""});
    });
}

// Draws the titles that are shown as a picture instead of text.
void addTitles(DrawingJobs& jobs, const fs::path& tables) {
  for (auto& row : readTable(tables / "title.txt", {"name", "picture", "quality"}))
    if (isSet(row["picture"]) && row["picture"] != "-")
      jobs.addImage("title/" + row["picture"] + ".png", row["name"] + row["quality"],
                    [name = row["name"], quality = toNumber(row["quality"])] {
                      return titlePlate(name, QUALITY_COLOURS[std::clamp(quality, 0, 6)]);
                    });
}

void addSkills(DrawingJobs& jobs, const fs::path& tables) {
  for (auto& row : readTable(tables / "skill.txt", {"name", "icon"})) {
    std::string folder = "goods/" + row["icon"] + "/", name = row["name"];
    jobs.addImage(folder + "skillIcon.png", name, [=] { return medal(Name(name), 72, mix(Name(name).accent(), night, .45)); });
  }
  struct Basic {  // the large button of the skill bar: the attack of each career, and gathering
    const char *folder, *sign;
  };
  for (auto& [folder, sign] : {Basic{"300001", "sword"}, Basic{"300002", "staff"}, Basic{"300003", "bow"}, Basic{"300005", "herb"}})
    jobs.addImage("goods/" + std::string(folder) + "/skillIcon.png", sign, [=] { return medal(Name(sign), 114, mix(jade, night, .5)); });
  for (auto& row : readTable(tables / "buff.txt", {"name", "pic"}))
    jobs.addImage("buff/" + row["pic"] + ".jpg", row["name"], [name = row["name"]] { return itemInCell(Name(name), 2); });
}

// Draws the equipment slots on the page of gems, the parts of the martial soul, and the magic treasures.
void addForge(DrawingJobs& jobs, const fs::path& tables) {
  constexpr std::pair<const char*, const char*> EQUIPMENT_SLOTS[] = {{"110601", "护肩"},   {"110801", "衣"}, {"110901", "蓝护腕"},
                                                                     {"111001", "红护手"}, {"111101", "符"}, {"110401", "绿镯"},
                                                                     {"110501", "红戒"},   {"110201", "链"}, {"111201", "塔"}};
  for (auto& [folder, sign] : EQUIPMENT_SLOTS)
    for (int stage = 0; stage <= 2; ++stage)
      jobs.addImage("goods/" + std::string(folder) + "/icon" + (stage ? std::to_string(stage) : "") + ".jpg", sign,
                    [=] { return itemInCell(Name(sign), stage + 1); });
  int soulPart = 0;
  for (const char* sign : {"heart", "sword", "shield", "fire", "water", "taiji", "helmet", "thunder"})
    jobs.addImage("goods/" + std::to_string(++soulPart) + "/skillIcon.png", sign,
                  [=] { return medal(Name(sign), 72, mix(violet, night, .5)); });
  for (auto& row : readTable(tables / "fabao.txt", {"name", "pic"}))
    jobs.addImage("fabao/" + row["pic"] + ".png", row["name"],
                  [name = row["name"]] { return medal(Name(name), 120, mix(jade, night, .55)); });
}

}  // namespace

void makeFigures(const fs::path& tables, const fs::path& drawingSources, const fs::path& res, const fs::path& ui) {
  std::string builder = readFile(drawingSources.parent_path() / "builder/figures.cpp");
  DrawingJobs jobs(
      res / "image", ui, res / "figures.stamp",
      {hashOf(builder, hashOfFiles(drawingSources, ".h .cpp")), hashOf(builder, hashOfFiles(drawingSources, ".h .cpp", EMBLEM_FILE_NAME))});
  addGoods(jobs, tables / "goods.txt");
  addPeople(jobs, tables);
  addCompanions(jobs, tables);
  addSkills(jobs, tables);
  addTitles(jobs, tables);
  addForge(jobs, tables);
  jobs.run();
}
