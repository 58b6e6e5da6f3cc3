// All pictures, sounds, screens and texts that the code names must exist.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "core/global_data.h"
#include "core/paths.h"
#include "data/static/hero/skill_template.h"
#include "data/static/table/table_loader.h"
#include "data/static/world/map_block_type.h"
#include "data/static/world/map_file.h"
#include "data/static/world/map_template.h"
#include "data/static/world/npc_template.h"
#include "engine/base/bytes.h"
#include "engine/base/find.h"

namespace {
namespace fs = std::filesystem;

// A file that cannot be opened gives an empty text.
std::string read(const fs::path& file) {
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

struct Literal {
  std::string text, before, file;  // before: the line up to the opening quotation mark
};

// All string literals in src/.
const std::vector<Literal>& literals() {
  // The sources are read once, at the first call, and the tests share the result.
  static const auto found = [] {
    std::vector<Literal> all;
    for (auto& entry : fs::recursive_directory_iterator("src")) {
      const std::string ending = entry.path().extension();
      if (ending != ".h" && ending != ".cpp") continue;
      std::ifstream in(entry.path());
      for (std::string line; std::getline(in, line);) {
        // Literals that begin in a remark are left out. Without a remark, the limit is the end of
        // the line.
        const size_t remark = std::min(line.find("//"), line.size());
        size_t begin = line.find('"'), end = line.find('"', begin + 1);
        // If the line has no further quotation mark, `begin` is npos, which is not below `remark`,
        // so the loop ends.
        while (begin < remark && end != line.npos) {
          all.push_back({line.substr(begin + 1, end - begin - 1), line.substr(0, begin), entry.path().string()});
          // The search goes on after the closing mark, so the code between two literals is not
          // taken for one.
          begin = line.find('"', end + 1);
          end = line.find('"', begin + 1);
        }
      }
    }
    return all;
  }();
  return found;
}

bool isDigit(unsigned char c) { return std::isdigit(c); }

// `more` lists characters that are allowed besides letters, digits and underscores, such as "/" in
// paths. An empty text is no word.
bool isWord(std::string_view text, std::string_view more = "") {
  return !text.empty() &&
         std::ranges::all_of(text, [&](unsigned char c) { return std::isalnum(c) || c == '_' || more.find(char(c)) != more.npos; });
}

// Returns "icon/gift" for "icon/gift.png", and "" for a literal that names no picture.
std::string pictureName(const std::string& literal) {
  // A short literal is compared whole, and ".png" alone is rejected because it begins with a dot.
  // For an empty literal, the comparison of the ending fails before literal[0] is looked at.
  const size_t stem = literal.size() > 4 ? literal.size() - 4 : 0;
  const std::string ending = literal.substr(stem);
  return (ending == ".png" || ending == ".jpg") && std::isalnum(static_cast<unsigned char>(literal[0])) ? literal.substr(0, stem) : "";
}

// The names of all pictures in res/: their paths, the short names of those in the interface's folder, and the frames of sheets.
const std::set<std::string>& pictures() {
  static const auto found = [] {
    std::set<std::string> all;
    const std::string ui = paths::getUIPath();
    for (auto& entry : fs::recursive_directory_iterator("res")) {
      const std::string path = entry.path().generic_string();
      all.insert(path);
      all.insert(path.starts_with(ui) ? path.substr(ui.size()) : entry.path().filename().string());
      if (entry.path().extension() != ".json") continue;
      std::istringstream lines(read(path));  // the description of a sheet has a line for each frame
      for (std::string line; std::getline(lines, line);)
        if (line[0] == '"') all.insert(line.substr(1, line.find('"', 1) - 1));
    }
    return all;
  }();
  return found;
}
}  // namespace

// Literals that are no complete picture name pass: for them pictureName() is empty or, as in
// "icon/%d.png", contains a character that isWord() refuses.
TEST(Resources, HaveThePicturesThatTheCodeNames) {
  for (auto& [text, before, file] : literals())
    EXPECT_TRUE(!isWord(pictureName(text), "/") || pictures().contains(text)) << file << " names " << text;
}

TEST(Resources, HavePicturesForNamesThatTheCodeComposes) {
  for (auto& [text, before, file] : literals()) {
    // "icon/skill%d.png" gives "icon/skill". A literal without % stays whole and is skipped, and
    // so is one whose beginning has no folder, as that would say too little.
    const std::string start = text.substr(0, text.find('%'));
    if (start == text || pictureName(text).empty() || start.find('/') == start.npos) continue;
    // The names are sorted, so those with this beginning stand together, and the first name that
    // is not less than it is one of them if there are any.
    const auto next = pictures().lower_bound(start);
    EXPECT_TRUE(next != pictures().end() && next->starts_with(start))
        << file << " composes " << text << ": a line in assets/pictures/names.txt is missing";
  }
}

TEST(Resources, HaveTheSoundsThatTheTablesName) {
  ASSERT_TRUE(loadTables());
  // A skill without a sound has the number 0, while a map without music has the text "0".
  for (auto& skill : allTemplates::skillTemplateList->getTemplates())
    EXPECT_TRUE(skill.sound == 0 || fs::exists(paths::getMusicPath(skill.sound))) << skill.name;
  for (auto& map : allTemplates::mapTemplateList->getTemplates())
    EXPECT_TRUE(map.music == "0" || fs::exists(paths::getMusicPath(map.music))) << map.name;
}

TEST(Resources, KeepFiguresInsideTheirCanvas) {
  for (auto* folder : {"player", "monster", "pet", "npc"})
    for (auto& entry : fs::directory_iterator(fs::path("res/image") / folder)) {
      if (entry.path().extension() != ".json") continue;
      std::istringstream frames(read(entry.path()));
      for (std::string line; std::getline(frames, line);) {  // "name": [x, y, w, h in the sheet, x, y on the canvas of this w, h]
        int w = 0, h = 0, x = 0, y = 0, canvasW = 0, canvasH = 0;
        const size_t numbers = line.find('[');
        // Passes over lines without a name or without a list of numbers.
        if (line[0] != '"' || numbers == line.npos) continue;
        // The first two numbers are skipped. Values that cannot be read stay 0, and the check
        // below then fails.
        std::sscanf(line.c_str() + numbers, "[%*d, %*d, %d, %d, %d, %d, %d, %d", &w, &h, &x, &y, &canvasW, &canvasH);
        // At least one free point must remain on each side, because a figure that touches the edge
        // may be cut off. With w = 30 on a canvas of 32, x = 1 passes, since 31 < 32, but x = 2
        // does not.
        EXPECT_TRUE(x > 0 && y > 0 && x + w < canvasW && y + h < canvasH) << entry.path() << " cuts off " << line.substr(0, numbers);
      }
    }
}

TEST(Resources, PlaceNoNpcBehindATree) {
  ASSERT_TRUE(loadTables());
  for (auto& npc : allTemplates::npcTemplateList->getTemplates()) {
    auto* place = allTemplates::mapTemplateList->getTemplate(npc.mapId);
    // An NPC whose map is not in the table has no grid to check.
    if (!place) continue;
    const std::string file = read(paths::getMapConfigPath(std::to_string(place->mapPath)));
    MapFile map;
    ByteReader(file).record(map);
    // The cells are stored row by row, and each division must round down before the row is
    // multiplied. If cells were 20 points wide and a row had 100 of them, the place (130, 45)
    // would be in column 6 of row 2, which is cell 206.
    const int cell = npc.sceneY / GlobalData::GRID_SIZE * map.grid.columns + npc.sceneX / GlobalData::GRID_SIZE;
    // at() throws for a cell outside the grid, so an NPC beyond the edge of its map also fails the
    // test.
    EXPECT_EQ(map.grid.cells.at(size_t(cell)), MapBlockType::full) << npc.name;
  }
}

TEST(Resources, HaveTheScreensThatTheCodeBuilds) {
  for (auto& [text, before, file] : literals()) {
    // Matches the start of an initializer list with a capitalized base class, such as "Bag() :
    // Window(", on the same line or a new one. Members, which begin with a small letter, do not
    // match. It is static so that it is compiled only once.
    static const std::regex beginsWithItsBase(R"((^ *|\) ): [A-Z]\w*\($)");
    const bool isScreen = isWord(text) && std::regex_search(before, beginsWithItsBase);
    EXPECT_TRUE(!isScreen || fs::exists(paths::getUIJson(text))) << file << " builds " << text;
  }
}

TEST(Resources, HaveTheTextsThatTheCodeShows) {
  // The line break in front lets the first key of the file be found like the others, as a whole
  // key at the start of a line.
  const std::string pack = "\n" + read(paths::getLanguagePath());
  for (auto& [key, before, file] : literals()) {
    const size_t dot = key.find('.');
    // A key has exactly one dot, since isWord() refuses a second one, and does not begin with a
    // digit, which rules out numbers such as "0.5".
    if (dot == key.npos || !isWord(key.substr(0, dot)) || !isWord(key.substr(dot + 1)) || isDigit(key[0])) continue;
    if (contains(std::array{"png", "jpg", "txt", "data"}, key.substr(dot + 1))) continue;
    // A key that ends with a digit must match exactly, or "text1" would be satisfied by "text12".
    // "DemonPanel.text", on the other hand, may be found as "DemonPanel.text1".
    const std::string_view next = isDigit(key.back()) ? "=" : "=123456789";  // the code may append a number
    EXPECT_TRUE(std::ranges::any_of(next, [&](char c) { return pack.find("\n" + key + c) != pack.npos; })) << file << " shows " << key;
  }
}

// The key of a text for an argument in the code: "DemonPanel.text12" or Word::buy. Empty if it is composed of parts.
static std::string keyOf(const std::string& argument) {
  static const std::string words = read("src/core/words.h");
  // For "Word::buy", the name is "buy". Without a colon, npos + 1 is 0, and the whole argument is
  // taken.
  const size_t name = argument.rfind(':') + 1;  // in words.h, the names of Synonym come after those of Word
  const std::string line = " " + argument.substr(name) + " = ";
  if (argument.starts_with("Word::") || argument.starts_with("Synonym::")) {
    const size_t key = (argument[0] == 'W' ? words.find(line) : words.rfind(line)) + line.size();
    return words.substr(key + 1, words.find('"', key + 1) - key - 1);
  }
  // The second quotation mark must be the last character, so a key that is put together with +
  // gives no key.
  const bool isLiteral = argument.starts_with('"') && argument.find('"', 1) + 1 == argument.size();
  return isLiteral ? argument.substr(1, argument.size() - 2) : "";
}

// texts("key", first, second) must give as many values as the text has placeholders.
TEST(Resources, HaveAPlaceholderForEachValueThatTheCodeGives) {
  const std::string pack = "\n" + read(paths::getLanguagePath());
  for (auto& entry : fs::recursive_directory_iterator("src")) {
    if (entry.path().extension() != ".cpp") continue;
    const std::string source = read(entry.path()), call = "texts(";
    for (size_t at = source.find(call); at != source.npos; at = source.find(call, at + 1)) {
      const size_t keyStart = at + call.size();
      // `next` stays on this comma or parenthesis, so the loop below counts a comma here as the
      // start of the first value.
      size_t next = source.find_first_of(",)", keyStart);
      const std::string key = keyOf(source.substr(keyStart, next - keyStart));
      const size_t line = pack.find("\n" + key + "=");
      // Keys that are composed, and so empty here, or are not in the pack cannot be checked.
      if (line == pack.npos) continue;
      int values = 0;
      // Only commas between the arguments themselves count. In texts("a.b", f(x, y), "1,2"), the
      // one inside f() is at depth 2 and the one in the literal is jumped over, so there are 2
      // values.
      for (int depth = 1; depth > 0; ++next) {
        if (source[next] == '"') next = source.find('"', next + 1);
        else if (source[next] == '(' || source[next] == '{') ++depth;
        else if (source[next] == ')' || source[next] == '}') --depth;
        else if (source[next] == ',' && depth == 1) ++values;
      }
      // `line` is the position of the line break before the key, hence the + 1.
      const std::string text = pack.substr(line + 1, pack.find('\n', line + 1) - line - 1);
      int placeholders = 0;
      for (size_t at = text.find("%s"); at != text.npos; at = text.find("%s", at + 1)) ++placeholders;
      EXPECT_EQ(placeholders, values) << entry.path() << " gives texts() another number of values than this has places for: " << text;
    }
  }
}

TEST(Resources, DefineEachTextOnce) {
  std::map<std::string, std::string> files;  // by key
  for (auto& entry : fs::directory_iterator("assets/texts")) {
    const std::string file = entry.path().filename();
    std::istringstream lines(read(entry.path()));
    for (std::string line; std::getline(lines, line);) {
      // Blank lines and remarks give an empty key, which may occur repeatedly.
      const std::string key = line.substr(0, line.find_first_of(" =#"));
      auto [first, isNew] = files.emplace(key, file);
      EXPECT_TRUE(key.empty() || isNew) << key << " is defined in " << first->second << " and again in " << file;
    }
  }
}

// Whoever edits a text must see where it appears, so common.txt has those, and only those, that several libraries or features show.
TEST(Resources, HaveSharedTextsInCommonTxt) {
  // The pack has "key=", while the sources in assets/texts have a space before the equals sign, so
  // the two are searched differently.
  const std::string pack = "\n" + read(paths::getLanguagePath()), common = "\n" + read("assets/texts/common.txt");
  std::map<std::string, std::string> users;  // the library or feature that shows each text
  for (auto& [key, before, file] : literals()) {
    if (key.find('.') == key.npos || pack.find("\n" + key + "=") == pack.npos) continue;
    const std::string_view root = file.starts_with("src/features/") ? "src/features/" : "src/";
    // Gives "src/features/social" for a file of that feature and "src/ui" for one in the library
    // ui.
    const std::string user = file.substr(0, file.find('/', root.size()));
    // emplace() returns the first user if there is one, so a second library or feature with the
    // same literal fails. With a name in core/words.h, the literal stands only in src/core.
    EXPECT_EQ(users.emplace(key, user).first->second, user) << key << " needs a name in core/words.h";
    // Comparing the two conditions checks both directions: a shared text missing from common.txt
    // fails, and so does a text there that only one library or feature uses.
    EXPECT_EQ(common.find("\n" + key + " =") != common.npos, user == "src/core") << key << " is in the wrong file of assets/texts";
  }
}
