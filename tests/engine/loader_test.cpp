#include "engine/scene/loader.h"

#include <gtest/gtest.h>

#include "engine/app/services_step.h"
#include "engine/scene/layouts.h"
#include "tests/support/heard.h"
#include "tests/support/pictures.h"

TEST(Loader, ResultsArriveInTheNextStepInOrder) {
  Heard log;
  Pictures folder;
  folder.text("a", "text");
  folder.picture("a.png", 2, 1, 0xFFFFFFFF);
  Owner owner;
  auto ended = std::make_unique<Owner>();
  std::vector<std::string> heard;
  auto size = [&](Ref<const Frame> frame) { heard.push_back(frame ? std::to_string(frame->size.w) : "none"); };
  loader::bytes("a", owner, [&](auto text) {
    heard.push_back(text.value_or("none"));
    loader::bytes("a", owner, [&](auto) { heard.push_back("asked for in a handler"); });
  });
  loader::bytes("missing", owner, [&](auto text) { heard.push_back(text.value_or("none")); });
  loader::picture("a.png", owner, size);
  loader::picture("a.png", owner, size);
  loader::picture("a", owner, size);
  loader::bytes("a", *ended, [&](auto) { heard.push_back("closed screen"); });
  ended.reset();
  EXPECT_TRUE(heard.empty());
  stepServices(true);
  EXPECT_EQ(heard, (std::vector<std::string>{"text", "none", "2.000000", "2.000000", "none"}));
  stepServices(true);
  EXPECT_EQ(heard.back(), "asked for in a handler");
}

TEST(Loader, LoadsAPictureThatIsReleasedMeanwhile) {
  Pictures folder;
  folder.picture("a.png", 2, 1, 0xFFFFFFFF);
  Owner owner;
  Ref<const Frame> found = textures().file("a.png");
  loader::picture("a.png", owner, [&](auto frame) { found = frame; });
  found = {};
  textures().release("a.png");
  stepServices(true);
  stepServices(true);
  EXPECT_TRUE(found);
}

TEST(Loader, PreloadsTheLayoutsAndSheetsOfAList) {
  Heard log;
  Pictures folder;
  folder.picture("a.png", 4, 4, 0xFFFFFFFF);
  folder.text("a.json", R"({"image":"a.png","frames":{"btn/x.png":[0,0,2,2]}})");
  folder.text("box", R"({"size":[7,8]})");
  folder.text("list", R"({"layouts":["box","missing"],"sheets":["a.json","missing.json"]})");
  Owner owner;
  int done = 0;
  loader::preload("", "list", owner, [&] { ++done; });
  loader::preload("", "no list", owner, [&] { ++done; });
  stepServices(true);
  EXPECT_EQ(done, 2);  // `done` is called after a failure, too
  EXPECT_TRUE(textures().find("a.png") && frames().find("btn/x.png"));
  std::filesystem::remove(folder / "box");
  EXPECT_EQ(layouts().make("box")->size(), (Size{7, 8}));
  frames().remove("a.json");
  layouts().forget("box");
}

TEST(Loader, ALoosePictureReplacesItsPartOfASheetUnlessItIsBroken) {
  Heard log;
  Pictures folder;
  folder.text("res/ui/sheet.json", R"({"image":"sheet.png","frames":{"x.png":[0,0,2,2],"y.png":[2,2,2,2],"z.png":[2,0,2,2]}})");
  folder.text("res/ui/list", R"({"sheets":["sheet.json"]})");
  folder.picture("res/ui/sheet.png", 4, 4, 0xFFFFFFFF);
  folder.text("mine/update/res/ui/y.png", "GIF89a");
  folder.picture("mine/update/res/ui/x.png", 3, 3, 0xFF102030);
  folder.picture("res/ui/z.png", 5, 5, 0xFF102030);
  files::folders(folder / "", folder / "mine");
  Owner owner;
  loader::preload("res/ui/", "res/ui/list", owner, [] {});
  stepServices(true);
  EXPECT_EQ(frames().frame("x.png")->size, (Size{3, 3}));
  EXPECT_EQ(frames().frame("y.png")->size, (Size{2, 2}));
  EXPECT_EQ(frames().frame("z.png")->size, (Size{5, 5})) << "a loose picture that is shipped with the game";
  EXPECT_TRUE(files::exists("res/ui/y.png.broken"));
  frames().remove("res/ui/sheet.json");
  textures().releaseAll();
  folder.picture("mine/update/res/ui/sheet.png", 4, 4, 0xFFFFFFFF);
  loader::preload("res/ui/", "res/ui/list", owner, [] {});
  stepServices(true);
  EXPECT_EQ(frames().frame("x.png")->size, (Size{3, 3}));
  EXPECT_EQ(frames().frame("z.png")->size, (Size{2, 2})) << "the shipped picture is older than the updated sheet";
  frames().remove("res/ui/sheet.json");
  textures().releaseAll();
}
