#include "core/modules.h"

#include <gtest/gtest.h>

#include "core/game.h"
#include "engine/base/log.h"

namespace {
std::string steps;

struct Heard {
  Heard() {
    steps.clear();
    logTo([this](std::string_view line) { log += line; });
  }
  ~Heard() { logTo({}); }
  std::string log;
};

class Page : public Module<int> {
 public:
  explicit Page(std::string name = "page") : name_(std::move(name)) {}

 private:
  void setup(int page) override {
    steps += name_ + " setup ";
    if (page == 9) modules().open(1, 8);
    configure(page);
  }
  void configure(int page) override { steps += std::to_string(page) + " "; }
  std::string name_;
};

struct Plain : Module<> {
  void configure() override { steps += "plain "; }
};
}  // namespace

TEST(Modules, AreSetUpOnceAndThenShowWhatIsAsked) {
  Heard heard;
  Game game;
  modules().add<Page>(1);
  modules().add<Page>(2, "other");
  modules().add<Plain>(3);
  modules().open(1, 9);  // opens itself again while it is set up
  modules().open(1);
  modules().open(2, 5);
  modules().open(3, 77);
  EXPECT_EQ(steps, "page setup 8 9 0 other setup 5 plain ");
}

TEST(Modules, AWrongCallLeavesALineInsteadOfACrash) {
  Heard heard;
  Game game;
  modules().open(42, 1);
  EXPECT_EQ(heard.log, "no module of type 42");
  heard.log.clear();
  modules().open(EventType<>{7});
  EXPECT_EQ(std::exchange(heard.log, {}), "no panel opens on event 7");
  modules().add<Page>(1);
  modules().open(1, std::string("not a page"));
  EXPECT_EQ(steps, "page setup 0 ");
  EXPECT_FALSE(heard.log.empty());
}

TEST(Modules, EndWithTheGame) {
  Heard heard;
  {
    Game game;
    modules().add<Plain>(3);
    modules().open(3);
  }
  modules().open(3);
  EXPECT_EQ(steps, "plain ");
}
