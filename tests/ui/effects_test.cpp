/*
 * Checks how long effects run, where they are drawn, and that they report their end once. play()
 * adds an effect to the scene, starts it, and counts its end in `endCount`. Sheets load in the
 * background, so a test that compares pictures first waits for the sheet. The expected times rest
 * on 60 frames per second. Map coordinates have the opposite vertical direction to node positions,
 * hence the negative y values.
 */
#include "core/global_manager.h"
#include "data/model/goods/goods_info_list.h"
#include "protocol/items.h"
#include "tests/support/items.h"
#include "tests/support/screen_test.h"
#include "ui/kit/effects/base_effect.h"
#include "ui/kit/effects/cd_effect.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/effects/get_item_effect.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/effects/sp_effects.h"
#include "ui/kit/windows/container_manager.h"

struct EffectsTest : ScreenTest, Owner {
  // The first picture is listed twice, so it stays twice as long as the others.
  EffectTemplateInfo info{.frames = {"1", "1", "2", "3"}, .xoffset = 5, .yoffset = -7, .picPath = 2001};
  int endCount = 0;

  template <class Kind, class... Args>
  Ref<Kind> play(const Args&... args) {
    auto effect = make<Kind>(args...);
    scene().add(*effect);
    effect->setCallback(*this, [this] { ++endCount; });
    effect->play();
    return effect;
  }
  std::string picture(const Node& effect) { return dynamic_cast<const Widget&>(*effect.children().at(0)).picture(); }
  void waitForSheet(const Node& effect) {
    ASSERT_TRUE(app().runUntil([&] { return !picture(effect).empty(); }));
  }
};

TEST_F(EffectsTest, AnAnimationShowsEachPictureForTwoFramesAndDisappears) {
  auto effect = play<BaseEffect>(info, Effect::AtEnd::Detach);
  effect->move(10, 20);
  // The offset is added before y is turned around: 10 + 5 = 15 and -(20 - 7) = -13.
  EXPECT_EQ(effect->position(), (Point{15, -13}));
  waitForSheet(*effect);
  std::string shownPictures;
  for (int frame = 0; frame < 100 && effect->parent(); ++frame) {
    shownPictures += picture(*effect).at(10);  // the n in 7_2001_100n.png
    app().runFrames(1);
  }
  // Four entries of two frames each: the first picture is listed twice and lasts four frames, the
  // others two.
  EXPECT_EQ(shownPictures, "00001122");
  EXPECT_EQ(endCount, 1);
  // Detach removes the effect from the scene but does not dispose of it. Doing so later must not
  // report the end again.
  effect->dispose();
  EXPECT_EQ(endCount, 1);
}

TEST_F(EffectsTest, AnAnimationRepeatsForTheGivenTimeOrForever) {
  info.time = 500;
  auto limited = play<BaseEffect>(info);
  auto always = info;
  always.time = 800000000;
  auto endless = play<BaseEffect>(always);
  // 28 frames are about 467 ms, just below the limit of 500. Six more make about 567 ms. One pass
  // takes only eight frames, so the animation has repeated by then.
  app().runFrames(28);
  EXPECT_FALSE(limited->isDisposed());
  app().runFrames(6);
  EXPECT_TRUE(limited->isDisposed());
  runSeconds(10);
  EXPECT_FALSE(endless->isDisposed());
}

TEST_F(EffectsTest, AnAnimationWithoutASheetEndsAtOnce) {
  setLogSink({});  // without a log, because the sheet is missing on purpose
  info.picPath = 1234567;
  auto effect = play<BaseEffect>(info);
  EXPECT_TRUE(app().runUntil([&] { return effect->isDisposed(); }, 30));
  // A missing sheet must still report the end, or whoever waits for the effect would wait forever.
  EXPECT_EQ(endCount, 1);
}

TEST_F(EffectsTest, AMotionStopsRestartsOrReversesAtItsEnd) {
  for (auto [type, x] :
       {std::pair{EffectController::Once, 50.f}, {EffectController::Again, 20.f}, {EffectController::ThereAndBack, 30.f}}) {
    auto node = make<Node>();
    EffectController motion(*node, type);
    motion.start({50, 0}, 20);
    // Four steps of 20 on a way of 50. The third step stops at 50 and drops the rest. Then Once
    // stays at 50, Again starts from 0 and reaches 20, and ThereAndBack returns to 30.
    for (int frame = 0; frame < 4; ++frame) motion.tick(1);
    EXPECT_FLOAT_EQ(node->x(), x);
    EXPECT_EQ(motion.isPlaying(), type != EffectController::Once);
  }
}

TEST_F(EffectsTest, AProjectileEndsJustBeforeItsTarget) {
  info.param1 = 20;
  auto bullet = play<BulletSpEffect>(info, Effect::AtEnd::Dispose, Point{100, 200}, Point{195, 200});
  EXPECT_EQ(bullet->position(), (Point{100, -200}));
  // param1 is the way per frame: three frames lead from 100 to 160. The fourth leads to 180, less
  // than one step before 195, and ends the flight.
  app().runFrames(3);
  EXPECT_EQ(bullet->position(), (Point{160, -200}));
  EXPECT_EQ(endCount, 0);
  app().runFrames(1);
  EXPECT_EQ(endCount, 1);
}

TEST_F(EffectsTest, ALineEffectRunsFromOnePointToTheOther) {
  info.count = 4;
  // Makes the animation longer than the 12 frames that run before the check, so that the pieces
  // are still there.
  info.frames.resize(12, "3");
  auto line = play<LineSpEffect>(info, Effect::AtEnd::Dispose, Point{1000, 500}, Point{1200, 500});
  app().runFrames(12);
  ASSERT_EQ(line->children().size(), 4u);
  // Four pieces share the distance of 200, one every 50, and each is moved by xoffset. The first
  // is one interval away from the start, the last at the target.
  EXPECT_EQ(line->children()[0]->x(), 50 + 5);
  EXPECT_EQ(line->children()[3]->x(), 200 + 5);
  EXPECT_TRUE(app().runUntil([&] { return line->isDisposed(); }, 60));
  EXPECT_EQ(endCount, 1);
  // Without pieces there is nothing to wait for, so the effect must end by itself.
  info.count = 0;
  auto nothing = play<LineSpEffect>(info, Effect::AtEnd::Dispose, Point{}, Point{});
  app().runFrames(1);
  EXPECT_TRUE(nothing->isDisposed());
}

TEST_F(EffectsTest, ACooldownOverlayShrinksAndDisappears) {
  auto shade = make<CDEffect>(3000, CDEffect::Skill);
  scene().add(*shade);
  // 1.5 of 3 seconds, so half of the overlay is left. The next 91 frames go just past the end.
  app().runFrames(90);
  EXPECT_EQ(dynamic_cast<Widget&>(*shade->children()[0]).percent(), 50);
  app().runFrames(91);
  EXPECT_TRUE(shade->isDisposed());
}

TEST_F(EffectsTest, GainedItemsFlyToTheCornerOneAfterTheOther) {
  loadTables();
  auto place = [](int position, int justGained) {
    return ItemPlaceUpdate::Slot{position, true, justGained, {.templateId = POTION, .position = position}};
  };
  auto flights = [] {
    std::vector<float> places;
    for (auto& child : layers().tipContainer->children())
      if (dynamic_cast<GetItemEffect*>(child.get())) places.push_back(child->x());
    return places;
  };
  // Three places change, but the one with justGained -1 must not fly, so two flights are expected.
  models::goodsInfoList->updateGoods({{place(30, 1), place(31, -1), place(32, 1)}});
  app().runFrames(10);
  EXPECT_EQ(flights(), std::vector{480.0f});
  // The second item starts later than the first: by now the first is near the left edge, while the
  // second has joined it. After ten frames there was only one, in its starting place.
  app().runFrames(140);
  ASSERT_EQ(flights().size(), 2u);
  EXPECT_LT(flights()[0], 120);
  EXPECT_TRUE(app().runUntil([&] { return flights().empty(); }));
}

TEST(EffectsPicture, OnTheMap) {
  checkScreenPicture("effects", {}, [] {
    loadTables();
    auto ground = make<Layout>();
    ground->size(app().windowSize().w, app().windowSize().h);
    ground->fill(Colour::hex(0x6E8B5A));
    layers().mapContainer->add(*ground);
    float x = 80;
    for (int id : {5, 86, 8, 36, 37, 98, 101, 27}) {
      auto effect = globalManager.effectCreator->create(id);
      ground->add(*effect);
      // exchange() returns the old x and stores the next one, so the effects stand 110 pixels
      // apart, beginning at 80.
      effect->move(std::exchange(x, x + 110), -400);
      effect->play();
    }
    PlusNumberEffect::show(50, {100, 100});
  });
}
