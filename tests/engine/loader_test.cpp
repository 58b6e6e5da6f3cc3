#include "engine/scene/loader.h"

#include <gtest/gtest.h>

#include "engine/app/services_step.h"
#include "engine/scene/layouts.h"
#include "tests/support/log_capture.h"
#include "tests/support/picture_folder.h"

struct Loader : testing::Test {
  ~Loader() override {
    for (const char* sheet : {"a.json", "res/ui/sheet.json"}) frames().remove(sheet);
    layouts().forget("box");
    textures().releaseAll();
  }
};

TEST_F(Loader, ResultsArriveInTheNextStepInOrder) {
  LogCapture log;
  PictureFolder folder;
  folder.writeText("a", "text");
  folder.writePicture("a.png", 2, 1, 0xFFFFFFFF);
  Owner owner;
  auto ended = std::make_unique<Owner>();
  std::vector<std::string> results;
  auto size = [&](Ref<const Frame> frame) { results.push_back(frame ? std::to_string(frame->size.w) : "none"); };
  loader::readFile("a", owner, [&](auto text) {
    results.push_back(text.value_or("none"));
    loader::readFile("a", owner, [&](auto) { results.push_back("asked for in a handler"); });
  });
  loader::readFile("missing", owner, [&](auto text) { results.push_back(text.value_or("none")); });
  loader::loadPicture("a.png", owner, size);
  loader::loadPicture("a.png", owner, size);
  loader::loadPicture("a", owner, size);
  loader::readFile("a", *ended, [&](auto) { results.push_back("closed screen"); });
  ended.reset();
  EXPECT_TRUE(results.empty());
  stepServices(true);
  EXPECT_EQ(results, (std::vector<std::string>{"text", "none", "2.000000", "2.000000", "none"}));
  stepServices(true);
  EXPECT_EQ(results.back(), "asked for in a handler");
}

TEST_F(Loader, LoadsAPictureThatIsReleasedMeanwhile) {
  PictureFolder folder;
  folder.writePicture("a.png", 2, 1, 0xFFFFFFFF);
  Owner owner;
  Ref<const Frame> found = textures().load("a.png");
  loader::loadPicture("a.png", owner, [&](auto frame) { found = frame; });
  found = {};
  textures().release("a.png");
  stepServices(true);
  stepServices(true);
  EXPECT_TRUE(found);
}

TEST_F(Loader, PreloadsTheLayoutsAndSheetsOfAList) {
  LogCapture log;
  PictureFolder folder;
  folder.writePicture("a.png", 4, 4, 0xFFFFFFFF);
  folder.writeText("a.json", R"({"image":"a.png","frames":{"btn/x.png":[0,0,2,2]}})");
  folder.writeText("box", R"({"size":[7,8]})");
  folder.writeText("list", R"({"layouts":["box","missing"],"sheets":["a.json","missing.json"]})");
  Owner owner;
  int done = 0;
  loader::preload("", "list", owner, [&] { ++done; });
  loader::preload("", "no list", owner, [&] { ++done; });
  stepServices(true);
  EXPECT_EQ(done, 2);  // `done` is called after a failure, too
  EXPECT_TRUE(textures().find("a.png"));
  EXPECT_TRUE(frames().find("btn/x.png"));
  std::filesystem::remove(folder / "box");
  EXPECT_EQ(layouts().make("box")->size(), (Size{7, 8}));
}

TEST_F(Loader, ALoosePictureReplacesItsPartOfASheetUnlessItIsBroken) {
  LogCapture log;
  PictureFolder folder;
  folder.writeText("res/ui/sheet.json", R"({"image":"sheet.png","frames":{"x.png":[0,0,2,2],"y.png":[2,2,2,2],"z.png":[2,0,2,2]}})");
  folder.writeText("res/ui/list", R"({"sheets":["sheet.json"]})");
  folder.writePicture("res/ui/sheet.png", 4, 4, 0xFFFFFFFF);
  folder.writeText("mine/update/res/ui/y.png", "GIF89a");
  folder.writePicture("mine/update/res/ui/x.png", 3, 3, 0xFF102030);
  folder.writePicture("res/ui/z.png", 5, 5, 0xFF102030);
  files::setFolders(folder / "", folder / "mine");
  Owner owner;
  loader::preload("res/ui/", "res/ui/list", owner, [] {});
  stepServices(true);
  EXPECT_EQ(frames().findOrLoad("x.png")->size, (Size{3, 3}));
  EXPECT_EQ(frames().findOrLoad("y.png")->size, (Size{2, 2}));
  EXPECT_EQ(frames().findOrLoad("z.png")->size, (Size{5, 5})) << "a loose picture that is shipped with the game";
  EXPECT_TRUE(files::exists("res/ui/y.png.broken"));
  frames().remove("res/ui/sheet.json");
  textures().releaseAll();
  folder.writePicture("mine/update/res/ui/sheet.png", 4, 4, 0xFFFFFFFF);
  loader::preload("res/ui/", "res/ui/list", owner, [] {});
  stepServices(true);
  EXPECT_EQ(frames().findOrLoad("x.png")->size, (Size{3, 3}));
  EXPECT_EQ(frames().findOrLoad("z.png")->size, (Size{2, 2})) << "the shipped picture is older than the updated sheet";
}
