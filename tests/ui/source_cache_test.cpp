/*
 * Checks the cache that loads pictures for widgets and other owners, counts who uses each picture
 * and frees unused ones by their policy. The fixture first writes four pictures into the update
 * folder, from which the tests request them by path. Loading and clearing happen while frames run,
 * so a test makes its requests, runs some frames and then asks the cache what it holds. A picture
 * can be freed once its quotes are gone.
 */
#include <filesystem>

#include "core/global_manager.h"
#include "engine/draw/texture.h"
#include "engine/scene/sprite.h"
#include "engine/services/files.h"
#include "tests/support/screen_test.h"
#include "ui/kit/figures/source_cache_manager.h"

using enum SourceStaticType::Clear;

struct SourceCacheTest : ScreenTest {
  SourceCacheManager& cache = *globalManager.sourceCacheManager;
  SourceCacheTest() {
    std::filesystem::create_directories(files::updateFolder() + "/res");
    for (const char* name : {"a", "b", "c", "d"}) app().savePicture(files::updateFolder() + "/res/" + name + ".png");
  }
  // One minute is 60 seconds of 60 frames, so four minutes run 14400 frames.
  void waitMinutes(int count) { app().runFrames(count * 3600); }
};

TEST_F(SourceCacheTest, APictureIsLoadedOnceForAllWidgetsAndTheLastCallForAWidgetWins) {
  auto first = make<Sprite>(), second = make<Sprite>();
  cache.setImage(*first, "res/a.png");
  cache.setImage(*second, "res/a.png");
  EXPECT_EQ(cache.quoteCount("res/a.png"), 2);
  cache.setImage(*second, "res/b.png");  // while the first picture is still loading
  app().runFrames(10);
  EXPECT_EQ(first->picture(), "res/a.png");
  EXPECT_EQ(second->picture(), "res/b.png");
  // No frame runs before the check, because a loaded picture must be set at once.
  cache.setImage(*second, "res/a.png");  // already loaded
  EXPECT_EQ(second->picture(), "res/a.png");
  // The two users leave in different ways, one by another setImage call and one by its disposal.
  // Both must give up their quote.
  cache.setImage(*second, "");
  first->dispose();
  app().runFrames(2);
  EXPECT_EQ(cache.quoteCount("res/a.png"), 0);
}

TEST_F(SourceCacheTest, UnusedPicturesAreFreedAccordingToTheirPolicy) {
  struct Case {
    SourceStaticType::Clear policy;
    bool changeScene;
    int minutes;
    bool kept;
  };
  // The rows with clearFiveM put its limit between two and four minutes. changeSceneAndFiveM needs
  // the scene change as well: after four minutes without one the picture is still there.
  for (const Case& each : std::initializer_list<Case>{{neverClear, true, 4, true},
                                                      {clearImmediately, false, 0, false},
                                                      {clearFiveM, false, 2, true},
                                                      {clearFiveM, false, 4, false},
                                                      {changeSceneAndFiveM, false, 4, true},
                                                      {changeSceneAndFiveM, true, 4, false}}) {
    // The policy serves as an index, so its value must stay within 0 to 3. Different policies thus
    // use different pictures.
    std::string path = std::string("res/") + "abcd"[each.policy] + ".png";
    Owner owner;
    cache.addQuote(owner, path, {}, each.policy);
    app().runFrames(6);
    // Without this check, a picture that failed to load would pass in the rows that expect it to
    // be gone.
    ASSERT_TRUE(cache.isLoaded(path));
    cache.removeQuote(owner, path);
    if (each.changeScene) cache.changeScene();
    app().runFrames(2);
    waitMinutes(each.minutes);
    EXPECT_EQ(cache.isLoaded(path), each.kept) << "policy " << each.policy;
  }
}

TEST_F(SourceCacheTest, ItemIconsLoadAtOnceAndStayWhenManyPicturesAreLoaded) {
  std::filesystem::create_directories(files::updateFolder() + "/res/image/goods");
  app().savePicture(files::updateFolder() + "/res/image/goods/icon.png");
  Owner town, bag;
  for (const char* path : {"res/a.png", "res/b.png"}) cache.addQuote(town, path, {}, clearFiveM);
  cache.addQuote(bag, "res/image/goods/icon.png", {}, clearFiveM);
  // The icon was requested last, yet two frames are enough for it and not for b.
  app().runFrames(2);
  EXPECT_TRUE(cache.isLoaded("res/image/goods/icon.png"));
  EXPECT_FALSE(cache.isLoaded("res/b.png"));
  app().runFrames(6);

  // This large texture stands for many loaded pictures and must live until the checks. With it,
  // the unused b is freed within ten seconds, although clearFiveM kept a picture for two minutes
  // in the test above.
  auto crowd = make<Texture>(std::make_shared<Pixels>(2000, 2000));
  cache.removeQuote(bag, "res/image/goods/icon.png");
  cache.removeQuote(town, "res/b.png");
  runSeconds(10);
  EXPECT_TRUE(cache.isLoaded("res/image/goods/icon.png"));
  EXPECT_FALSE(cache.isLoaded("res/b.png"));
}

TEST_F(SourceCacheTest, PicturesLoadInOrderButUrgentOnesFirst) {
  std::string arrived;
  Owner owner;
  cache.addQuote(owner, "res/a.png", [&] { arrived += "a"; });
  cache.addQuote(owner, "res/b.png", [&] { arrived += "b"; });
  // The last argument makes this request urgent, so it overtakes a and b, which keep their own
  // order.
  cache.addQuote(owner, "res/c.png", [&] { arrived += "c"; }, neverClear, true);
  app().runFrames(12);
  EXPECT_EQ(arrived, "cab");
}
