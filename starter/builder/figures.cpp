#include "builder/figures.h"

#include <algorithm>
#include <iostream>
#include <set>
#include <span>
#include <sstream>

#include "builder/png.h"
#include "builder/sheet.h"
#include "builder/table.h"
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
constexpr Act heroActs[] = {
    {"6", Action::Stand, 4}, {"2", Action::Walk, 6}, {"5", Action::Fall, 1}, {"8", Action::Ride, 4}, {"7", Action::Ride, 6}};
constexpr Act mountActs[] = {{"8", Action::Stand, 4}, {"7", Action::Walk, 6}};
constexpr Act petActs[] = {{"6", Action::Stand, 4}, {"2", Action::Walk, 6}, {"3", Action::Attack, 6}};
constexpr Act monsterActs[] = {{"6", Action::Stand, 3}, {"2", Action::Walk, 4}, {"3", Action::Attack, 4}, {"5", Action::Fall, 1}};
constexpr const char* heroAttack[] = {"10", "3", "9"};  // codes of the attack, by career modulo 3: archers, warriors, mages

struct Canvas {
  int size;
  double foot;  // distance of the feet below the middle of the canvas
};
constexpr Canvas heroCanvas{300, 40}, canvas{500, 0};
// The canvas of riders and mounts, which the client draws 35 pixels higher than heroes on foot (`height` 185 in rider.txt instead of 150).
constexpr Canvas rideCanvas{300, 75};
constexpr double mountSize = 1.2, petSize = .8;
constexpr double mountInPanels = 1.5, petInPanels = 2, spriteInPanels = 2;  // scale in panels, relative to the size on the map

Part frame(const std::string& name, Canvas on, const Draw& draw, double turn, Action action, double t) {
  Picture picture(on.size, on.size);
  draw(picture.pen(), {on.size / 2., on.size / 2. + on.foot}, turn, action, t);
  return {name, picture};
}

void addAct(std::vector<Part>& parts, const std::string& start, const Act& act, Canvas on, const Draw& draw) {
  for (const int away : {0, 1})
    for (int i = 0; i < act.frames; ++i)
      parts.push_back(frame(start + act.code + "_" + std::to_string(200 + away * 200 + i) + ".png", on, draw, away ? 3 * pi / 4 : pi / 4,
                            act.action, act.action == Action::Attack ? (i + .5) / act.frames : double(i) / act.frames));
}

constexpr double nearSize = 2;  // scale of the sheets named _near, which panels show instead of enlarging the figure from the map
constexpr Canvas nearHeroCanvas{480, heroCanvas.foot * nearSize}, nearCanvas{840, 0};

// Collects the drawing jobs. Leaves out a picture if neither its description, `words`, nor the drawing code has changed since the last run.
class Work {
 public:
  struct Programs {
    uint64_t icons, figures;
  };
  Work(fs::path images, fs::path ui, fs::path ledger, Programs programs)
      : images_(std::move(images)), ui_(std::move(ui)), ledger_(std::move(ledger)), programs_(programs), before_(read(ledger_)) {}

  void run() {
    // Until all jobs are done, the ledger, a list of the finished pictures, contains only those that need no drawing. If the builder is
    // interrupted, its next run therefore draws all others, even if their sources have been changed back after the interruption.
    write(ledger_, kept_);
    inParallel(jobs_.size(), [&](size_t i) { jobs_[i](); });
    if (!jobs_.empty()) std::cout << "drew " << jobs_.size() << " figures and icons\n";
    write(ledger_, now_);
    std::istringstream lines(before_);
    for (std::string file, hash; lines >> file >> hash;) {  // deletes pictures whose rows no longer exist
      // Older versions of the builder listed absolute paths. Such a picture may belong to another copy of the project, so it is kept.
      if (file.starts_with('/')) continue;
      if (fs::path old = ledger_.parent_path() / file; !files_.contains(old)) fs::remove(old), fs::remove(old.replace_extension(".png"));
    }
  }

  // Draws a layer of a hero, such as the clothes. Career 0 stands for all careers.
  void hero(const std::string& pic, int career, const std::string& words, const Draw& draw) {
    sheet("player/" + pic, words, [=](auto& parts) {
      for (const Act& act : heroActs) addAct(parts, "1_" + pic + "_", act, act.action == Action::Ride ? rideCanvas : heroCanvas, draw);
      for (int any : {0, 1, 2})
        if (career == 0 || any == career % 3) addAct(parts, "1_" + pic + "_", {heroAttack[any], Action::Attack, 6}, heroCanvas, draw);
    });
    near("player/", "1_", pic, words, heroActs[0], nearHeroCanvas, draw);
  }
  void nearMonster(const std::string& pic, const std::string& name) {
    near("monster/", "8_", pic, name, monsterActs[0], nearCanvas,
         [who = creature(name)](cairo_t* pen, Point foot, double turn, Action action, double t) {
           drawCreature(pen, foot, turn, who, {action, t}, 1);
         });
  }
  void monster(const std::string& pic, const std::string& name) {
    animal("monster/" + pic, "8_" + pic + "_", name, monsterActs, canvas, 1);
  }
  void pet(const std::string& pic, const std::string& name) { animal("pet/" + pic, "4_" + pic + "_", name, petActs, canvas, petSize); }
  void mount(const std::string& pic, const std::string& name) {
    animal("player/" + pic, "1_" + pic + "_", name, mountActs, rideCanvas, mountSize);
  }
  // The next two functions draw for panels, which show pets and mounts larger, but only standing and from the front.
  void shownPet(const std::string& pic, const std::string& name) {
    shown("pet/" + pic, "4_" + pic + "_6_", name, {600, 0}, petSize * petInPanels);
  }
  void shownMount(const std::string& pic, const std::string& name) {
    shown("player/" + pic, "1_" + pic + "_8_", name, {450, rideCanvas.foot * mountInPanels}, mountSize * mountInPanels);
  }
  // Draws four frames of a figure or thing that never moves from its place.
  void standing(const std::string& folder, const std::string& start, const std::string& pic, const std::string& words, const Draw& draw) {
    sheet(folder + "/" + pic, words, [=](auto& parts) {
      for (int i = 0; i < 4; ++i)
        parts.push_back(frame(start + pic + "_00" + std::to_string(i) + ".png", canvas, draw, pi / 7, Action::Stand, i / 4.));
    });
  }
  // Draws a looping effect. `draw` gets a pen whose origin is the middle of the picture, and the time from 0 to 1.
  void film(const std::string& number, const std::string& words, const std::function<void(cairo_t*, double)>& draw, int pictures = 12) {
    constexpr int side = 300, first = 1000;
    sheet("effects/" + number, words, [=](auto& parts) {
      for (int i = 0; i < pictures; ++i) {
        const Picture picture(side, side);
        at(picture.pen(), {side / 2., side / 2.}, [&] { draw(picture.pen(), double(i) / pictures); });
        parts.push_back({"7_" + number + "_" + std::to_string(first + i) + ".png", picture});
      }
    });
  }
  void image(const std::string& path, const std::string& words, const std::function<Picture()>& draw) {
    single(images_ / path, words, draw);
  }
  void uiImage(const std::string& path, const std::string& words, const std::function<Picture()>& draw) { single(ui_ / path, words, draw); }

 private:
  void near(const std::string& folder, const std::string& kind, const std::string& pic, const std::string& words, Act act, Canvas on,
            const Draw& draw) {
    const Draw enlarged = [draw](cairo_t* pen, Point foot, double turn, Action action, double t) {
      at(pen, {foot.x, foot.y, nearSize, nearSize}, [&] { draw(pen, {0, 0}, turn, action, t); });
    };
    sheet(folder + pic + "_near", words, [=](auto& parts) {
      for (int i = 0; i < act.frames; ++i)
        parts.push_back(frame(kind + pic + "_near_" + act.code + "_" + std::to_string(200 + i) + ".png", on, enlarged, pi / 4, act.action,
                              double(i) / act.frames));
    });
  }
  void animal(const std::string& path, const std::string& start, const std::string& name, std::span<const Act> acts, Canvas on,
              double size) {
    sheet(path, name, [=, who = creature(name)](auto& parts) {
      for (const Act& act : acts)
        addAct(parts, start, act, on, [&](cairo_t* pen, Point foot, double turn, Action action, double t) {
          drawCreature(pen, foot, turn, who, {action, t}, size);
        });
    });
  }
  void shown(const std::string& path, const std::string& start, const std::string& name, Canvas on, double size) {
    constexpr int frames = 4, first = 200;
    const Draw draw = [size, who = creature(name)](cairo_t* pen, Point foot, double turn, Action action, double t) {
      drawCreature(pen, foot, turn, who, {action, t}, size);
    };
    sheet(path, name, [=](auto& parts) {
      for (int i = 0; i < frames; ++i)
        parts.push_back(frame(start + std::to_string(first + i) + ".png", on, draw, pi / 4, Action::Stand, double(i) / frames));
    });
  }
  void add(const fs::path& file, const std::string& words, uint64_t program, const std::function<void()>& job) {
    if (!files_.insert(file).second) return;  // rows may share a picture, which is then drawn for the first of them
    const std::string line = file.lexically_relative(ledger_.parent_path()).string() + " " + std::to_string(hashOf(words, program)) + "\n";
    now_ += line;
    if (before_.find(line) == before_.npos || !fs::exists(file)) jobs_.push_back(job);
    else kept_ += line;
  }
  void single(const fs::path& file, const std::string& words, const std::function<Picture()>& draw) {
    add(file, words, programs_.icons, [=] { write(file, png(draw())); });
  }
  void sheet(const std::string& path, const std::string& words, const std::function<void(std::vector<Part>&)>& fill) {
    const fs::path file = images_ / (path + ".json");
    add(file, words, programs_.figures, [=] {
      std::vector<Part> parts;
      fill(parts);
      writeSheet(parts, file);
    });
  }

  fs::path images_, ui_, ledger_;
  Programs programs_;
  std::string before_, now_, kept_;
  std::set<fs::path> files_;
  std::vector<std::function<void()>> jobs_;
};

int number(const std::string& text) { return std::atoi(text.c_str()); }

bool isSet(const std::string& number) { return !number.empty() && number != "0"; }

void addGoods(Work& work, const fs::path& table) {
  for (auto& row : readTable(table, {"category", "name", "pic", "icon", "quality"})) {
    const std::string name = row["name"], folder = "goods/" + row["icon"] + "/", pic = row["pic"];
    const std::string words = name + row["quality"];
    const int quality = number(row["quality"]), category = number(row["category"]), career = isSet(pic) ? pic[1] - '0' : 0;
    if (isSet(row["icon"])) {
      for (const char* file : {"icon.jpg", "shopIcon.jpg"}) work.image(folder + file, words, [=] { return ware(Name(name), quality); });
      work.image(folder + "sceneIcon.png", words, [=] { return art::draw("item/" + name); });
      for (int stage = 1; (category < 20 || category == 290) && stage <= 3; ++stage)
        work.image(folder + "icon" + std::to_string(stage) + ".jpg", words, [=] { return ware(Name(name), std::max(quality, stage + 1)); });
    }
    if (career && category == 1)
      work.hero(pic, career, name, [=, arm = art::career(career).arm](cairo_t* pen, Point foot, double turn, Action action, double t) {
        drawWeapon(pen, foot, turn, poseOf(action, t, arm, turn), arm, Name(name).accent());
      });
    if (career && (category == 3 || category == 240))  // category 3 is clothes, 240 costumes
      work.hero(pic, career, name, [=, look = outfit(career, name)](cairo_t* pen, Point foot, double turn, Action action, double t) {
        drawBody(pen, foot, turn, poseOf(action, t, look.arm, turn), look);
      });
  }
}

void addGodWeapon(Work& work, const std::string& name, int career, int figure, int effect) {
  const Arm arm = art::career(career).arm;
  work.hero(std::to_string(figure), career, name, [=](cairo_t* pen, Point foot, double turn, Action action, double t) {
    drawGodWeapon(pen, foot, turn, poseOf(action, t, arm, turn), arm, name);
  });
  work.film(std::to_string(effect), name, [=](cairo_t* pen, double t) { showGodWeapon(pen, arm, name, t); });
}

// Draws the picture of a companion's special appearance for the list in which the player chooses one. The file is named after the item id
// of the card that unlocks the appearance.
void addLookCard(Work& work, const fs::path& tables, TableRow& look) {
  const std::map<std::string, std::string> tableOfKind = {{"1", "pet.txt"}, {"2", "rider.txt"}, {"3", "wing.txt"}, {"6", "fazhen.txt"}};
  const std::string table = tableOfKind.at(look["kind"]);
  for (auto& row : readTable(tables / table, {"id", "name"}))
    if (row["id"] == look["id"])
      work.uiImage("outPic/" + std::to_string(number(look["card"])) + ".png", row["name"], [table, name = row["name"]] {
        const Picture picture(96, 96);
        cairo_t* pen = picture.pen();
        if (table == "wing.txt") at(pen, {48, 48, .36, .36}, [&] { showWings(pen, name, 0); });
        else if (table == "fazhen.txt") at(pen, {48, 48, .55, .8}, [&] { showArray(pen, name, 0); });
        else drawCreature(pen, {44, 82}, pi / 4, creature(name), {}, .7);
        return picture;
      });
}

void addCompanions(Work& work, const fs::path& tables) {
  for (auto& row : readTable(tables / "pet.txt", {"name", "pic", "show"})) {
    work.pet(row["pic"], row["name"]);
    work.shownPet(row["show"], row["name"]);
  }
  for (auto& row : readTable(tables / "rider.txt", {"name", "pic", "show"})) {
    work.mount(row["pic"], row["name"]);
    work.shownMount(row["show"], row["name"]);
  }
  for (auto& row : readTable(tables / "sprite.txt", {"name", "show"})) {
    constexpr int pictures = 6;
    const auto draw = [name = row["name"]](cairo_t* pen, double t) {
      at(pen, {0, 0, spriteInPanels, spriteInPanels}, [&] { showSprite(pen, name, t); });
    };
    work.film(row["show"], row["name"], draw, pictures);
  }
  for (auto& row : readTable(tables / "wing.txt", {"name", "pic", "show"})) {
    const std::string name = row["name"];
    work.hero(row["pic"], 0, name, [=](cairo_t* pen, Point foot, double turn, Action action, double t) {
      drawNamedWings(pen, foot, turn, poseOf(action, t, Arm::None, turn), name);
    });
    work.film(row["show"], name, [=](cairo_t* pen, double t) { showWings(pen, name, t); });
  }
  for (auto& row : readTable(tables / "god.txt", {"name", "pic", "show"}))
    for (int career : {1, 2, 3}) addGodWeapon(work, row["name"], career, number(row["pic"]) + career, number(row["show"]) + career - 1);
  for (auto [table, show] : {std::pair{"sprite.txt", &showSprite}, {"fazhen.txt", showArray}})
    for (auto& row : readTable(tables / table, {"name", "pic"}))
      work.film(row["pic"], row["name"], [show, name = row["name"]](cairo_t* pen, double t) { show(pen, name, t); });
  for (auto& row : readTable(tables / "longhun.txt", {"name", "pic", "show"}))
    for (bool aroundHero : {true, false})
      work.film(row[aroundHero ? "pic" : "show"], row["name"],
                [=, name = row["name"]](cairo_t* pen, double t) { showDragonSoul(pen, name, t, aroundHero); });
  for (auto& row : readTable(tables / "huaxing.txt", {"id", "kind", "card"})) addLookCard(work, tables, row);
}

void addPeople(Work& work, const fs::path& tables) {
  // The boss of the material dungeon, and the fairy that players protect in the guard dungeon.
  const std::set<std::string> enlargedInPanels = {"102020", "102023"};
  auto monsters = readTable(tables / "monster.txt", {"id", "name", "pic", "head"});
  // Monsters may share a picture. It is drawn for the first of them, so those whose id is the picture's number come first.
  std::stable_partition(monsters.begin(), monsters.end(), [](TableRow& row) { return row["id"] == row["pic"]; });
  for (auto& row : monsters) {
    if (isSet(row["pic"])) work.monster(row["pic"], row["name"]);
    if (enlargedInPanels.contains(row["pic"])) work.nearMonster(row["pic"], row["name"]);
    if (isSet(row["head"]))
      work.image("monsterhead/" + row["head"] + ".png", row["name"], [name = row["name"]] { return creaturePortrait(name, 2); });
  }
  for (auto& row : readTable(tables / "npc.txt", {"name", "func", "pic", "head"})) {
    const std::string who = row["name"] + row["func"];
    work.standing("npc", "3_", row["pic"], who, [look = passer(who)](cairo_t* pen, Point foot, double turn, Action action, double t) {
      drawPerson(pen, foot, turn, {.look = look, .action = action, .t = t});
    });
    if (isSet(row["head"])) work.uiImage("npchead/" + row["head"] + ".png", who, [who] { return portrait(Name(who), 2); });
  }
  for (auto& row : readTable(tables / "collect.txt", {"name", "pic"}))
    work.standing("collect", "5_", row["pic"], row["name"], [name = row["name"]](cairo_t* pen, Point foot, double, Action, double t) {
      glow(pen, {foot.x, foot.y - 12}, 40, 30, fade(gold, .25 + .2 * std::sin(2 * pi * t)));  // makes it visible from far away
      drawThing({pen, {foot.x, foot.y + 6}, cellSize, cellSize, seedOf(name), name, ""});
    });
}

// Draws the titles that are shown as a picture instead of text.
void addTitles(Work& work, const fs::path& tables) {
  for (auto& row : readTable(tables / "title.txt", {"name", "picture", "quality"}))
    if (isSet(row["picture"]) && row["picture"] != "-")
      work.image("title/" + row["picture"] + ".png", row["name"] + row["quality"],
                 [name = row["name"], quality = number(row["quality"])] { return titlePlate(name, qualities[std::clamp(quality, 0, 6)]); });
}

void addSkills(Work& work, const fs::path& tables) {
  for (auto& row : readTable(tables / "skill.txt", {"name", "icon"})) {
    const std::string folder = "goods/" + row["icon"] + "/", name = row["name"];
    work.image(folder + "skillIcon.png", name, [=] { return medal(Name(name), 72, mix(Name(name).accent(), night, .45)); });
  }
  struct Basic {  // the large button of the skill bar: the attack of each career, and gathering
    const char *folder, *sign;
  };
  for (auto& [folder, sign] : {Basic{"300001", "sword"}, Basic{"300002", "staff"}, Basic{"300003", "bow"}, Basic{"300005", "herb"}})
    work.image("goods/" + std::string(folder) + "/skillIcon.png", sign, [=] { return medal(Name(sign), 114, mix(jade, night, .5)); });
  for (auto& row : readTable(tables / "buff.txt", {"name", "pic"}))
    work.image("buff/" + row["pic"] + ".jpg", row["name"], [name = row["name"]] { return ware(Name(name), 2); });
}

// Draws the equipment slots on the page of gems, the parts of the martial soul, and the magic treasures.
void addForge(Work& work, const fs::path& tables) {
  const std::pair<const char*, const char*> places[] = {{"110601", "护肩"},   {"110801", "衣"}, {"110901", "蓝护腕"},
                                                        {"111001", "红护手"}, {"111101", "符"}, {"110401", "绿镯"},
                                                        {"110501", "红戒"},   {"110201", "链"}, {"111201", "塔"}};
  for (auto& [folder, sign] : places)
    for (int stage = 0; stage <= 2; ++stage)
      work.image("goods/" + std::string(folder) + "/icon" + (stage ? std::to_string(stage) : "") + ".jpg", sign,
                 [=] { return ware(Name(sign), stage + 1); });
  int part = 0;
  for (const char* sign : {"heart", "sword", "shield", "fire", "water", "taiji", "helmet", "thunder"})
    work.image("goods/" + std::to_string(++part) + "/skillIcon.png", sign, [=] { return medal(Name(sign), 72, mix(violet, night, .5)); });
  for (auto& row : readTable(tables / "fabao.txt", {"name", "pic"}))
    work.image("fabao/" + row["pic"] + ".png", row["name"], [name = row["name"]] { return medal(Name(name), 120, mix(jade, night, .55)); });
}

}  // namespace

void makeFigures(const fs::path& tables, const fs::path& drawingSources, const fs::path& res, const fs::path& ui) {
  const std::string builder = read(drawingSources.parent_path() / "builder/figures.cpp");
  Work work(res / "image", ui, res / "figures.stamp",
            {hashOf(builder, hashOfFiles(drawingSources, ".h .cpp")), hashOf(builder, hashOfFiles(drawingSources, ".h .cpp", EMBLEMS))});
  addGoods(work, tables / "goods.txt");
  addPeople(work, tables);
  addCompanions(work, tables);
  addSkills(work, tables);
  addTitles(work, tables);
  addForge(work, tables);
  work.run();
}
