#include "engine/scene/label.h"

#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/app/display.h"
#include "engine/base/background.h"
#include "engine/base/text.h"
#include "engine/draw/texture.h"
#include "tests/support/log_capture.h"

namespace {

AppOptions window(int width, int height) {
  AppOptions options;
  options.headless = true;
  options.width = width;
  options.height = height;
  return options;
}

class LabelTest : public testing::Test {
 protected:
  std::unique_ptr<AppWindow> display = openAppWindow(window(960, 640));
};
using Lines = std::vector<std::string>;

Lines breakIntoLines(std::string_view text, float width) {
  std::vector<std::string_view> lines;
  breakLines(text, {20, false}, width, lines);
  return {lines.begin(), lines.end()};
}

}  // namespace

TEST_F(LabelTest, LinesBreakOnlyWhereTheyMay) {  // a Chinese character is 20 points wide here
  struct {
    std::string_view text;
    float width;
    Lines lines;
  } cases[] = {
      {"", 100, {}},
      {"天地玄黄宇宙洪荒", 80, {"天地玄黄", "宇宙洪荒"}},
      {"天地玄黄宇宙洪荒", 0, {"天地玄黄宇宙洪荒"}},
      {"天地玄黄，宇宙", 80, {"天地玄", "黄，宇宙"}},  // no closing mark at the start
      {"天地玄《黄宇》", 80, {"天地玄", "《黄宇》"}},  // no opening mark at the end
      {"天地玄黄！？！宇", 80, {"天地玄", "黄！？！", "宇"}},
      {"！！！！！！", 80, {"！！！！", "！！"}},  // there is no better place to break
      {"hello big world", 60, {"hello", "big", "world"}},
      {"hello    ", 50, {"hello"}},
      {"天地 level 12", 80, {"天地", "level 12"}},
      {"天\n\n地\n", 80, {"天", "", "地", ""}},
      {"天地玄黄", 1, {"天", "地", "玄", "黄"}},
  };
  for (auto& test : cases) EXPECT_EQ(breakIntoLines(test.text, test.width), test.lines) << test.text;
  Lines cut = breakIntoLines("incomprehensibilities", 60);  // a word longer than its line
  EXPECT_GT(cut.size(), 2u);
  for (const std::string& line : cut) EXPECT_LE(textWidth(line, {20, false}), 60);
}

TEST_F(LabelTest, MeasuresInPointsWhateverTheWindow) {
  auto label = make<Label>();
  EXPECT_EQ(label->size().w, 0);
  label->text("天地玄黄");
  EXPECT_EQ(label->size(), (Size{72, 22}));
  label->text("Level 12, 天地");
  Size small = label->size();
  display.reset();
  display = openAppWindow(window(1920, 1080));
  label->fontSize(19);
  label->fontSize(18);
  EXPECT_EQ(label->size(), small);
  label->box(40, 0);
  EXPECT_EQ(label->size(), (Size{40, 22.f * label->lineCount()}));
  label->box(40, 300);
  EXPECT_EQ(label->size().h, 300);
}

TEST_F(LabelTest, ALetterLooksTheSameAfterItWasDroppedFromTheCache) {
  auto pixels = [] {
    std::vector<std::string_view> lines{"国国国国国国"};  // too long for the cache of recent lines
    Ref<const Frame> drawn = drawText(lines, {20}, 24, 120, Align::Left);
    const uint32_t* first = drawn->texture->whole().pixels;
    return std::vector(first, first + drawn->texture->w * drawn->texture->h);
  };
  auto before = pixels();
  for (char32_t character = U'一'; character < U'一' + 1500; ++character) {
    std::string letter;
    utf8::append(letter, character);
    prepareGlyphs(letter, {60});
  }
  EXPECT_EQ(pixels(), before);
}

TEST_F(LabelTest, LettersMissingInTheFontComeFromOtherInstalledFonts) {
  EXPECT_EQ(textWidth("ɑ", {20}), 20);  // an empty box until a background thread has found a font
  background::deliverResults(true);
  EXPECT_LT(textWidth("ɑ", {20}), 20);
}

TEST_F(LabelTest, EachLineIsAlignedInItsBlock) {
  std::vector<std::string_view> lines{"国国国国", "国"};
  for (Align align : {Align::Left, Align::Centre, Align::Right}) {
    for (bool rim : {false, true}) {
      Ref<const Frame> drawn = drawText(lines, {20, rim}, 24, 80, align);
      EXPECT_EQ(drawn->size, (Size{80, 48}));
      Texture::Part drawnPixels = drawn->texture->whole();
      auto ink = [&](int left, int top, int w, int h) {  // `left` and `top` count from the top left of the block
        int covered = 0;
        for (int y = top; y < top + h; ++y)
          for (int x = left; x < left + w; ++x)
            covered += drawnPixels.pixels[(y - int(drawn->offset.y)) * drawnPixels.rowLength + x - int(drawn->offset.x)] >> 24 > 128;
        return covered;
      };
      for (int column = 0; column < 4; ++column) EXPECT_GT(ink(column * 20, 0, 20, 24), 60);
      int second = static_cast<int>(align) * 30;
      EXPECT_GT(ink(second, 24, 20, 24), 60);
      EXPECT_EQ(ink(0, 26, second, 20) + ink(second + 22, 26, 58 - second, 20), 0);
    }
  }
}

// A server may send a text of any length. The part outside the window must not fill the memory.
TEST(Label, AVeryLongTextTakesLittleMemory) {
  ASSERT_TRUE(app().start(window(960, 640)));
  std::string endless;
  for (int i = 0; i < 100000; ++i) endless += "国";
  for (float width : {0.f, 200.f}) {
    auto scene = make<Scene>();
    auto label = make<Label>();
    label->box(width, 0);
    label->text(endless);
    scene->add(*label);
    app().showScene(*scene);
    size_t before = textures().bytes();
    app().runFrames(2);
    EXPECT_GT(textures().bytes(), before);
    EXPECT_LT(textures().bytes(), before + (4 << 20)) << width;
  }
  app().stop();
}

TEST(Font, AMissingFontIsLoggedWithItsPackage) {
  LogCapture log;
  AppOptions options = window(960, 640);
  options.font = "/nowhere/font.ttc";
  EXPECT_FALSE(openAppWindow(options));
  EXPECT_TRUE(log.has("/nowhere/font.ttc"));
  EXPECT_TRUE(log.has("fonts-wqy-microhei"));
}

TEST(AppWindow, SizeInPointsFollowsFromTheShapeOfTheWindow) {
  struct {
    int width, height;
    Size points;
    float scale;
  } cases[] = {
      {960, 640, {960, 640}, 1},
      {1136, 640, {1136, 640}, 1},
      {1280, 720, {1138, 640}, 1.125f},
      {480, 640, {960, 1280}, 0.5f},
  };
  for (auto& test : cases) {
    auto display = openAppWindow(window(test.width, test.height));
    ASSERT_TRUE(display);
    EXPECT_EQ(display->sizeInPoints(), test.points);
    EXPECT_FLOAT_EQ(display->pixelsPerPoint(), test.scale);
    Point middle = display->toPoints(test.width / 2.f, test.height / 2.f);
    EXPECT_NEAR(middle.x, test.points.w / 2, 1);
    EXPECT_NEAR(middle.y, test.points.h / 2, 1);
  }
}
