// The libraries are the top folders of the source code. A file may include only headers of its own library and of those before it in
// LIBRARIES, and features never include each other. In the library ui, the kit does not know the rules,
// and in the library data, the tables do not know the models.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <string>

#include "engine/base/find.h"

namespace {
constexpr std::array LIBRARIES{"engine", "core", "protocol", "data", "ui", "net", "world", "hud", "guide", "features", "boot"};
constexpr std::array OTHER_FOLDERS{"sandbox", "assets"};  // these may include the libraries up to data, and no library may include them

struct Place {
  std::string library, feature;
  explicit Place(std::string path) {  // "src/core/event.h" or, as in an #include line, "core/event.h"
    if (path.starts_with("src/")) path.erase(0, 4);
    library = path.substr(0, path.find('/'));
    if (library == "features") feature = path.substr(9, path.find('/', 9) - 9);
  }
  bool isOtherFolder() const { return contains(OTHER_FOLDERS, library); }
  bool isKnown() const { return isOtherFolder() || contains(LIBRARIES, library); }
  long height() const { return std::ranges::find(LIBRARIES, isOtherFolder() ? "data" : library) - LIBRARIES.begin(); }
};

bool mayInclude(const std::string& file, const std::string& header) {
  if (file.starts_with("src/ui/kit/") && header.starts_with("ui/rules/")) return false;
  if (file.starts_with("src/data/static/") && header.starts_with("data/model/")) return false;
  Place from(file), to(header);
  if (to.isOtherFolder()) return from.library == to.library;
  if (from.isOtherFolder() && !to.isKnown()) return true;  // a header in the file's own folder
  if (to.library == "features" && from.library == "features") return from.feature == to.feature;
  return to.height() <= from.height();
}

// Only a few source files may include large headers of other projects, because these slow down the build.
bool isHeavy(const std::string& header) {
  if (header.ends_with("_fwd.hpp")) return false;  // has only declarations
  return std::ranges::any_of(std::array{"SDL", "nlohmann/", "curl/", "zip", "openssl/", "sndfile", "jpeglib"},
                             [&](auto name) { return header.starts_with(name); });
}

std::string between(const std::string& line, char open, char close) {
  if (!line.starts_with("#include")) return "";
  size_t from = line.find(open), to = line.find(close, from + 1);
  return from == line.npos || to == line.npos ? "" : line.substr(from + 1, to - from - 1);
}
}  // namespace

TEST(Libraries, IncludeOnlyLowerOnes) {
  int files = 0;
  for (std::string root : {"src", "sandbox", "assets"}) {
    for (auto& entry : std::filesystem::recursive_directory_iterator(root)) {
      std::string file = entry.path().generic_string(), ending = entry.path().extension();
      if (ending != ".h" && ending != ".cpp") continue;
      ++files;
      std::ifstream in(file);
      std::string line;
      for (int number = 1; std::getline(in, line); ++number) {
        std::string own = between(line, '"', '"'), foreign = between(line, '<', '>');
        bool mayBeHeavy = !file.starts_with("src/") || (file.starts_with("src/engine/") && ending == ".cpp");
        EXPECT_TRUE(own.empty() || mayInclude(file, own)) << file << ":" << number << " must not include a header of " << own;
        EXPECT_TRUE(mayBeHeavy || !isHeavy(foreign)) << file << ":" << number << " includes " << foreign;
      }
    }
  }
  EXPECT_GT(files, 0);
}

TEST(Libraries, HaveAFixedOrder) {
  struct Case {
    const char *file, *header;
    bool fine;
  };
  for (auto& [file, header, fine] : {
           Case{"src/ui/kit/view.cpp", "core/event.h", true},
           Case{"src/ui/kit/view.cpp", "ui/tips/tip.h", true},
           Case{"src/ui/kit/view.cpp", "ui/rules/payment.h", false},
           Case{"src/data/static/goods/box_template.cpp", "data/model/server_clock.h", false},
           Case{"src/core/event.cpp", "data/models.h", false},
           Case{"src/features/social/mail.cpp", "features/social/chat.h", true},
           Case{"src/features/social/mail.cpp", "features/league/panel.h", false},
           Case{"src/boot/install.cpp", "features/league/install.h", true},
           Case{"sandbox/world.cpp", "protocol/login.h", true},
           Case{"sandbox/world.cpp", "ui/kit/view.h", false},
           Case{"assets/builder/main.cpp", "builder/texts.h", true},
           Case{"src/boot/main.cpp", "sandbox/world.h", false},
       })
    EXPECT_EQ(mayInclude(file, header), fine) << file << " includes " << header;
}
