/*
 * Checks how pictures become textures and frames. textures() decodes a picture once and keeps it
 * by name, and a Ref keeps the texture alive after its release, which the byte count makes
 * visible. frames() adds named cuts from sheets, and its findOrLoad() falls back to loose files.
 * The app is started just for the large picture, which a worker reads while frames run.
 */
#include "engine/draw/textures.h"

#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/draw/texture.h"
#include "engine/services/files.h"
#include "tests/support/log_capture.h"
#include "tests/support/picture_folder.h"

TEST(Textures, ReadsAPictureOnceAndCountsItsBytes) {
  PictureFolder folder;
  folder.writePicture("a.png", 4, 2, 0x80FF8000);
  size_t before = textures().bytes();
  EXPECT_FALSE(textures().find("a.png"));
  Ref<const Frame> shown = textures().load("a.png");
  ASSERT_TRUE(shown);
  EXPECT_EQ(shown, textures().load("a.png"));
  EXPECT_EQ(shown->size, (Size{4, 2}));
  // Pixel 4 opens the second row. An alpha of 0x80 out of 0xFF roughly halves the channels: 0xFF
  // becomes 0x80, 0x80 becomes 0x40 and 0 stays 0.
  EXPECT_EQ(shown->texture->whole().pixels[4], 0x80804000u);  // colours are multiplied by alpha
  textures().release("a.png");
  EXPECT_FALSE(textures().find("a.png"));
  EXPECT_GT(textures().bytes(), before);  // `shown` still holds it
  shown = {};
  EXPECT_EQ(textures().bytes(), before);
}

TEST(Textures, PackedPixelsReturnEveryPartUnchanged) {
  Pixels picture(150, 40);  // several tiles, of which the last ones are incomplete
  uint32_t colour = 0;
  for (int i = 0; i < picture.w * picture.h; ++i) {  // uses every code of the packed format
    uint32_t noise = static_cast<uint32_t>(i) * 2654435761u >> 7;
    const uint32_t steps[] = {0, 0, 0x010100, 0xFF0001, 0x1A1F17, 0x80C020, noise, static_cast<uint32_t>(-0x010100)};
    // Of every 97 pixels, 15 opaque and 5 half-transparent ones take a step in colour, which may
    // be 0, then 70 repeat the last colour and 7 change in alpha too. As 97 does not divide the
    // width of 150, the pattern shifts from row to row.
    if (i % 97 < 20) colour = (i % 97 < 15 ? 0xFF000000 : 0x7F000000) | ((colour + steps[noise % 8]) & 0xFFFFFF);
    if (i % 97 >= 90) colour += i % 2 ? 0x1F0F1E00 : static_cast<uint32_t>(-0x20101A10);  // a glow
    picture.data[i] = i / picture.w > 21 && i / picture.w < 29 ? 0 : colour;              // with some empty rows
  }
  PackedPixels packed(picture);
  // The plain pixels take 24000 bytes, so the packed ones must need less than 12000.
  EXPECT_LT(packed.bytes(), 150u * 40 * 4 / 2);
  // The second part straddles x 64 and y 16, where the third begins, and the fourth is the last
  // pixel.
  struct {
    int x, y, w, h;
  } parts[] = {{0, 0, 150, 40}, {63, 15, 2, 2}, {64, 16, 64, 16}, {149, 39, 1, 1}, {20, 0, 100, 33}};
  for (auto [x, y, w, h] : parts) {
    std::vector<uint32_t> read(static_cast<size_t>(w) * h);
    packed.read(x, y, w, h, read.data());
    for (int row = 0; row < h; ++row) {
      std::vector<uint32_t> wanted(picture.row(y + row) + x, picture.row(y + row) + x + w), got(&read[row * w], &read[row * w] + w);
      ASSERT_EQ(got, wanted) << "part at " << x << "," << y << ", row " << row;
    }
  }
}

TEST(Textures, ReadsPhotographsAndInterlacedPicturesToo) {
  PictureFolder folder;
  folder.writeText("red.jpg", sampleFile("red.jpg"));
  folder.writeText("interlaced.png", sampleFile("interlaced.png"));
  ASSERT_TRUE(textures().load("red.jpg"));
  ASSERT_TRUE(textures().load("interlaced.png"));
  EXPECT_EQ(textures().load("red.jpg")->size, (Size{8, 8}));
  // JPEG changes colours slightly, so the mask ignores the low four bits of each colour channel.
  EXPECT_EQ(textures().load("red.jpg")->texture->whole().pixels[63] & 0xFFF0F0F0, 0xFFC03010);
  const uint32_t* pixels = textures().load("interlaced.png")->texture->whole().pixels;
  for (int i = 0; i < 9; ++i) EXPECT_EQ(pixels[i], i == 7 ? 0xFFFF8000 : 0xFF102030) << i;
}

TEST(Textures, APictureThatCannotBeReadIsLoggedOnce) {
  PictureFolder folder;
  folder.writeText("broken.png", "\x89PNG\r\n\x1a\nand then nothing");
  // The text contains zero bytes, so its length is given: 8 for the signature, 8 for the chunk's
  // length and type, and 13 for the header, which claims sides of 2130706432 pixels.
  folder.writeText("huge.png", std::string("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\x7f\0\0\0\x7f\0\0\0\x08\x06\0\0\0", 29));
  folder.writeText("empty.png", "");
  folder.writeText("drawing.png", R"(<svg width="20" height="20"></svg>)");
  LogCapture log;
  for (const char* name : {"missing.png", "broken.png", "huge.png", "empty.png", "drawing.png"}) {
    EXPECT_FALSE(textures().load(name));
    EXPECT_FALSE(textures().load(name));
    EXPECT_EQ(log.count(name), 1) << name;
  }
}

TEST(Frames, ComeFromSheetsOrLooseFiles) {
  PictureFolder folder;
  folder.writePicture("sheet.png", 16, 16, 0xFFFFFFFF);
  folder.writePicture("loose.png", 3, 3, 0xFFFFFFFF);
  folder.writeText("sheet.json", R"({"image": "sheet.png", "frames": {
    "btn/a.png": [1, 2, 3, 4], "hero/1.png": [4, 4, 8, 8, 30, 20, 128, 100], "outside.png": [16, 0, 4, 4], "cut.png": [1, 2], "odd.png": "x"}})");
  folder.writeText("no picture.json", R"({"frames": {}})");
  LogCapture log;
  // outside.png starts at x 16, the right edge of the sheet. Such entries are left out, but the
  // sheet still counts as added.
  EXPECT_TRUE(frames().add("sheet.json"));
  EXPECT_FALSE(frames().add("no picture.json"));
  EXPECT_FALSE(frames().add("missing.json"));

  // Four numbers give the cut, and the frame's size follows from it; eight add an offset and a
  // size of their own.
  Ref<const Frame> plain = frames().find("btn/a.png"), trimmed = frames().findOrLoad("hero/1.png");
  ASSERT_TRUE(plain);
  ASSERT_TRUE(trimmed);
  EXPECT_EQ(plain->cut, (Rect{1, 2, 3, 4}));
  EXPECT_EQ(plain->size, (Size{3, 4}));
  EXPECT_EQ(trimmed->offset, (Point{30, 20}));
  EXPECT_EQ(trimmed->size, (Size{128, 100}));
  for (const char* name : {"outside.png", "cut.png", "odd.png"}) EXPECT_FALSE(frames().find(name)) << name;

  EXPECT_FALSE(frames().find("loose.png"));
  EXPECT_TRUE(frames().findOrLoad("loose.png"));
  size_t lines = log.lines().size();
  EXPECT_FALSE(frames().find("nowhere.png"));
  EXPECT_EQ(log.lines().size(), lines);  // find() logs nothing
  EXPECT_FALSE(frames().findOrLoad("nowhere.png"));
  EXPECT_TRUE(log.has("nowhere.png"));

  frames().remove("sheet.json");
  EXPECT_FALSE(frames().find("btn/a.png"));
  EXPECT_EQ(plain->texture->w, 16);  // a frame keeps its texture alive
}

TEST(Textures, ATruncatedPictureIsRefused) {
  PictureFolder folder;
  folder.writePicture("a.png", 40, 40, 0xFF102030);
  std::string whole = *files::read("a.png");
  EXPECT_TRUE(decodePicture(whole));
  // The signature and header chunk of a PNG take 33 bytes, so 30 cuts into the header and the
  // other lengths behind it.
  for (size_t length : {30, 45, 60}) EXPECT_FALSE(decodePicture(whole.substr(0, length))) << length;
}

TEST(Textures, ALargePictureHasItsSizeAtOnceAndFadesInWhenAWorkerHasReadIt) {
  ASSERT_TRUE(app().start({.headless = true}));
  {
    // The folder and the frame go at the end of this block, before the app stops.
    PictureFolder folder;
    folder.writePicture("backdrop.png", 600, 400, 0xFF102030);
    size_t before = textures().bytes();
    Ref<const Frame> backdrop = textures().load("backdrop.png");
    EXPECT_EQ(backdrop->size, (Size{600, 400}));
    EXPECT_EQ(backdrop->texture->fadeInOpacity(), 0);
    EXPECT_EQ(textures().bytes(), before);
    app().runFrames(2);
    EXPECT_GT(textures().bytes(), before);
    EXPECT_GT(backdrop->texture->fadeInOpacity(), 0);
    EXPECT_LT(backdrop->texture->fadeInOpacity(), 255);
    app().runFrames(10);
    EXPECT_EQ(backdrop->texture->fadeInOpacity(), 255);
    EXPECT_EQ(backdrop->texture->part(599, 399, 1, 1).pixels[0], 0xFF102030u);
  }
  app().stop();
}
