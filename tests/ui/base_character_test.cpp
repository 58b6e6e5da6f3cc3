/*
 * Checks which pictures a figure shows for its look, direction and animation. A figure has one
 * sprite per layer, and the tests compare the names of the sprites' pictures, from back to front.
 * Sheets load in the background, so a test that changes the look must run frames until the look
 * callback has counted up `looks`; `ends` counts finished animations. In a name such as
 * 1_110100_6_205.png, 110100 is the sheet, 6 the action, the 2 in 205 the direction and the 5 the
 * step.
 */
#include "ui/kit/figures/base_character.h"

#include <filesystem>

#include "core/events/global.h"
#include "data/model/hero/character_info.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/world/direct_type.h"
#include "engine/services/files.h"
#include "tests/support/items.h"
#include "tests/support/screen_test.h"
#include "ui/kit/figures/source_cache_manager.h"

using enum CharacterInfo::Style;

struct BaseCharacterTest : ScreenTest {
  Ref<CharacterInfo> hero = make<CharacterInfo>();
  Ref<BaseCharacter> figure = make<BaseCharacter>(hero);
  int looks = 0, ends = 0;

  BaseCharacterTest() {
    loadTables();
    hero->career = Career{1};
    hero->setStyleBin(weapon, LEVEL_1_SWORD);
    figure->setLookChangedCallback([this] { ++looks; });
    figure->setAnimaCompleteCallback([this] { ++ends; });
    scene().add(*figure);
    // The first look must be complete before a test starts. The tests that wait for another look
    // therefore wait for `looks == 2`.
    app().runUntil([this] { return looks == 1; });
  }
  // Layers without a picture are skipped, so the result has no gaps.
  std::string pictures() const {  // of all layers, from the back to the front
    std::string all;
    for (auto& layer : figure->children())
      if (auto picture = dynamic_cast<Sprite&>(*layer).picture(); !picture.empty()) all += (all.empty() ? "" : " ") + picture;
    return all;
  }
  // The last seven characters are, for example, "205.png", of which the first three are kept. This
  // is the direction and step of the front layer.
  std::string step() const { return pictures().substr(pictures().size() - 7, 3); }
};

TEST_F(BaseCharacterTest, ShowsThePicturesOfItsDirection) {
  struct Case {
    int direction;
    const char* pictures;
    float mirrored;
  };
  // There are no pictures for the left: they are those of the right, mirrored by a horizontal
  // scale of -1. Seen from behind, with 400 instead of 200, the two layers also change their
  // order.
  for (auto& [direction, expected, mirrored] :
       std::initializer_list<Case>{{DirectType::bottom, "1_110100_6_200.png 1_110800_6_200.png", 1},
                                   {DirectType::leftBottom, "1_110100_6_200.png 1_110800_6_200.png", -1},
                                   {DirectType::rightTop, "1_110800_6_400.png 1_110100_6_400.png", 1},
                                   {DirectType::leftTop, "1_110800_6_400.png 1_110100_6_400.png", -1},
                                   {DirectType::left, "1_110100_6_200.png 1_110800_6_200.png", -1}}) {
    figure->show(direction);
    EXPECT_EQ(pictures(), expected) << direction;
    EXPECT_EQ(figure->children()[0]->scale().x, mirrored) << direction;
  }
}

TEST_F(BaseCharacterTest, APanelUsesTheLargeSheetUnlessTheSheetForTheMapWasReplaced) {
  std::filesystem::create_directories(files::updateFolder() + "/res/image/player");
  // copy_file() throws if the target exists, so the update folder must not contain this sheet yet.
  std::filesystem::copy_file(files::diskPath("res/image/player/110100.png"), files::updateFolder() + "/res/image/player/110100.png");
  figure = make<BaseCharacter>(hero, BaseCharacter::Near);
  figure->setLookChangedCallback([this] { ++looks; });
  scene().add(*figure);
  app().runUntil([this] { return looks == 2; });
  // Only the sheet without a copy in the update folder comes in its "near" form. It is drawn at
  // half scale, as the next check shows.
  EXPECT_EQ(pictures(), "1_110100_6_200.png 1_110800_near_6_200.png");
  EXPECT_EQ(figure->children().back()->scale().y, 0.5f);
}

TEST_F(BaseCharacterTest, WalkingStartsAtOnceAndAdvancesWithTheClock) {
  app().runFrames(3);
  figure->doAnima(AnimaInfoList::walk1);
  // No frame has run since doAnima(), so the picture must have changed within the call.
  EXPECT_EQ(pictures(), "1_110100_2_200.png 1_110800_2_200.png");
  std::string steps;
  for (int i = 0; i < 7; ++i) {
    steps += step().back();
    // Asking for the running animation again must not restart it, or the steps would not advance.
    // Seven samples, eight frames apart, pass through steps 0 to 5 and return to 0.
    figure->doAnima(AnimaInfoList::walk1);
    app().runFrames(8);
  }
  EXPECT_EQ(steps, "0123450");
}

TEST_F(BaseCharacterTest, AnAttackPlaysOnceAndKeepsItsLastFrame) {
  figure->doAnima(AnimaInfoList::attack2);
  // Too early for the end of the attack. After one more second it has ended once and still shows
  // step 5 in direction 2.
  app().runFrames(17);
  EXPECT_EQ(ends, 0);
  runSeconds(1);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(step(), "205");
}

TEST_F(BaseCharacterTest, AnAnimationWithoutPicturesKeepsTheCurrentOne) {
  for (auto* anima : {&AnimaInfoList::stand3, &AnimaInfoList::jump}) {
    figure->doAnima(*anima);
    app().runFrames(30);
    EXPECT_EQ(pictures(), "1_110100_6_200.png 1_110800_6_200.png");
  }
  EXPECT_EQ(ends, 1) << "only the jump ends, because it does not repeat";
}

// `march` refuses stand1 through its list. `twin` looks like an attack but has the type of
// `march`, so it is refused as long as replaceSame is false. attack1 has another type and is not
// on the list, so it gets through.
TEST_F(BaseCharacterTest, AnOfferedAnimationPlaysOnlyIfTheCurrentOneAllowsIt) {
  using namespace AnimaInfoList;
  const CharacterAnimaInfo* barred[] = {&stand1};
  CharacterAnimaInfo march = walk1, twin = attack1;
  march.unreplaceList = barred;
  twin.animaType = march.animaType;
  auto actionAfter = [&](const CharacterAnimaInfo& offered) {
    figure->doAnima(march);
    figure->playAnimaIfIdle(offered);
    // Character 9 of "1_110100_6_200.png" is the action, here 6, which can be compared with
    // sourceValue.
    return pictures().substr(9, 1);
  };
  EXPECT_EQ(actionAfter(stand1), march.sourceValue);
  EXPECT_EQ(actionAfter(twin), march.sourceValue);
  EXPECT_EQ(actionAfter(attack1), attack1.sourceValue);
  march.replaceSame = true;
  EXPECT_EQ(actionAfter(twin), twin.sourceValue);
  // `march` and `twin` are local, but the figure lives until the fixture is destroyed. It
  // therefore goes back to a lasting animation before they disappear.
  figure->doAnima(stand1);
}

TEST_F(BaseCharacterTest, ANewLookAppearsWhenAllItsSheetsAreLoaded) {
  hero->setStyleBin(fashion, LEVEL_10_ARMOUR);
  hero->setStyleBin(weapon, 0);
  // setStyleBin() alone does not change the figure. updateStyleBin() starts the change, and even
  // then the old look stays until the new sheets are there, so the figure never has missing parts.
  EXPECT_EQ(pictures(), "1_110100_6_200.png 1_110800_6_200.png");
  hero->updateStyleBin();
  EXPECT_EQ(pictures(), "1_110100_6_200.png 1_110800_6_200.png");
  app().runUntil([this] { return looks == 2; });
  EXPECT_EQ(pictures().substr(0, 11), "1_110801_6_");
  EXPECT_EQ(globalManager.sourceCacheManager->quoteCount("res/image/player/110801.png"), 1);
  figure->dispose();
  // The figure's claim on the sheet is gone within two frames after dispose(), so the count goes
  // from 1 to 0.
  app().runFrames(2);
  EXPECT_EQ(globalManager.sourceCacheManager->quoteCount("res/image/player/110801.png"), 0);
}

TEST_F(BaseCharacterTest, AMissingSheetIsShownOnceADownloadedPackContainsIt) {
  setLogSink({});  // without a log, because the sheet is missing on purpose
  auto stranger = make<CharacterInfo>(SourceStaticType::monster);
  stranger->picture = "9";
  auto shown = make<BaseCharacter>(stranger);
  shown->setLookChangedCallback([this] { ++looks; });
  scene().add(*shown);
  // The fixture's figure has already counted one look. The second call shows that a look counts as
  // finished even if its sheet is missing, so nobody waits for it forever.
  EXPECT_TRUE(app().runUntil([this] { return looks == 2; }, 60));
  std::string sheet = files::updateFolder() + "/res/image/monster/9";
  files::writeAtomically(sheet + ".json", R"({"image": "9.png", "frames": {"8_9_6_200.png": [0, 0, 9, 9]}})");
  // The content of the picture does not matter, because the test compares only its name. Both
  // files must be in place before the event below makes the figure look for its sheet again.
  app().savePicture(sheet + ".png");
  bus().dispatch(GlobalEventType::global_extImageLoaded);
  EXPECT_TRUE(app().runUntil([&] { return dynamic_cast<Sprite&>(*shown->children()[0]).picture() == "8_9_6_200.png"; }, 60));
}
