#include "core/modules.h"

#include <gtest/gtest.h>

#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "engine/base/log.h"

namespace {
std::string steps;

struct Heard : Notice {
  Heard() {
    useNotice(this);
    steps.clear();
    readTexts("ModuleManager.text1=closed");
    logTo([this](std::string_view line) { log += line; });
  }
  ~Heard() override {
    useNotice(nullptr);
    forgetTexts();
    logTo({});
  }
  void tip(std::string_view text) override { steps += text; }
  void fightChange(int64_t, int64_t) override {}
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
  Heard notice;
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

TEST(Modules, AWrongCallLeavesAWordInsteadOfACrash) {
  Heard notice;
  Game game;
  modules().open(42, 1);
  EXPECT_EQ(steps, "closed");
  EXPECT_EQ(notice.log, "no module of type 42");
  notice.log.clear();
  steps.clear();
  modules().add<Page>(1);
  modules().open(1, std::string("not a page"));
  EXPECT_EQ(steps, "page setup 0 ");
  EXPECT_FALSE(notice.log.empty());
}

TEST(Modules, EndWithTheGame) {
  Heard notice;
  {
    Game game;
    modules().add<Plain>(3);
    modules().open(3);
  }
  modules().open(3);
  EXPECT_EQ(steps, "plain closed");
}
