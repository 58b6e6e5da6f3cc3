// Every case is drawn twice: in memory, and by triangles as a graphics card draws them.
#include <SDL.h>
#include <gtest/gtest.h>

#include <functional>
#include <random>

#include "engine/draw/gpu_painter.h"
#include "engine/draw/soft_painter.h"

namespace {

constexpr int SIDE = 32;
// Colours are 0xAARRGGBB. EMPTY is fully transparent, while BLACK is what a window shows where
// nothing is drawn.
constexpr uint32_t R = 0xFFFF0000, G = 0xFF00FF00, B = 0xFF0000FF, W = 0xFFFFFFFF, EMPTY = 0, BLACK = 0xFF000000;

// A picture of squares, each 4x4 pixels.
Ref<Frame> squares(int columns, int rows, std::vector<uint32_t> colours) {
  // The colours go row by row from the top left. With two columns, pixel (5, 6) takes entry 6 / 4
  // * 2 + 5 / 4 = 3, the last of four.
  auto pixels = std::make_shared<Pixels>(columns * 4, rows * 4);
  for (int y = 0; y < pixels->h; ++y) {
    for (int x = 0; x < pixels->w; ++x) pixels->row(y)[x] = colours[y / 4 * columns + x / 4];
  }
  auto frame = make<Frame>();
  frame->texture = make<Texture>(pixels);
  frame->size = {columns * 4.f, rows * 4.f};
  frame->cut = {0, 0, frame->size.w, frame->size.h};
  return frame;
}

// Rows count downwards here, but positions on the canvas count upwards from the lower edge. A
// picture of 8x8 at (4, 8) in a window of 32 thus covers columns 4 to 11 and rows 16 to 23.
struct Spot {
  int x, y;  // from the top left
  uint32_t colour;
};

void expectNear(uint32_t got, const Spot& spot, const char* painter) {
  // Alpha is not compared, so an expected colour may be written without it. The tolerance of 3
  // covers the different rounding of the two painters.
  for (int shift : {0, 8, 16}) {
    EXPECT_NEAR(int(got >> shift & 255), int(spot.colour >> shift & 255), 3)
        << painter << " at " << spot.x << "," << spot.y << " bits " << shift;
  }
}

// Draws into a window of 32x32 points, with `scale` pixels per point, and compares the colours at `spots`.
void expect(const std::function<void(Canvas&)>& draw, const std::vector<Spot>& spots, float scale = 1) {
  // The drawing function runs once for each painter, so it must do the same both times and leave
  // nothing behind, such as an open clip.
  int side = static_cast<int>(SIDE * scale);
  std::vector<uint32_t> picture(side * side, 0xFF808080);  // left over from the previous frame
  SoftPainter soft;
  soft.setTarget(picture.data(), side, side, side);
  soft.setView({SIDE, SIDE}, scale, {0, 0, side, side});
  soft.beginFrame();
  draw(soft);
  soft.endFrame();
  for (const Spot& spot : spots) expectNear(picture[spot.y * side + spot.x], spot, "memory");

  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_ARGB8888);
  SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
  {
    // The inner block ends the painter before the renderer that it uses is destroyed.
    GpuPainter card(renderer);
    card.setView({SIDE, SIDE}, scale, {0, 0, side, side});
    card.beginFrame();
    draw(card);
    card.submit();
    // SDL collects drawing commands; without the flush, the pixels might be read before they are
    // painted.
    SDL_RenderFlush(renderer);
    for (const Spot& spot : spots) expectNear(static_cast<uint32_t*>(surface->pixels)[spot.y * side + spot.x], spot, "card");
  }
  SDL_DestroyRenderer(renderer);
  SDL_FreeSurface(surface);
}

// The first four numbers turn, scale or mirror, the last two move: x becomes a*x + c*y + the
// fifth, y becomes b*x + d*y + the sixth. The quarter turn below, {0, -1, 1, 0, 4, 16}, takes the
// upper left corner (0, 8) to (12, 16), the upper right.
Affine at(float x, float y) { return {1, 0, 0, 1, x, y}; }
const Affine WHOLE_WINDOW = at(0, 0);

}  // namespace

TEST(Canvas, DrawsAPictureWithItsPaint) {
  auto frame = squares(2, 2, {R, G, B, EMPTY});  // its lower right square is empty
  // The expected values follow from the paint. A tint of 128 or an opacity of 128 turns 255 into
  // 0x80. Grey weighs the channels, so pure red becomes 0x4C, green 0x95 and blue 0x1C. At 4.5 the
  // left edge goes to pixel 5 and the right one, at 12.5, to 13, so the width stays 8.
  struct {
    const char* name;
    Affine place;
    Paint paint;
    std::vector<Spot> spots;
  } cases[] = {
      {"plain", at(4, 8), {}, {{4, 16, R}, {11, 16, G}, {4, 23, B}, {8, 20, BLACK}, {3, 16, BLACK}}},
      {"mirrored", {-1, 0, 0, 1, 12, 8}, {}, {{11, 16, R}, {4, 16, G}, {11, 23, B}}},
      {"upside down", {1, 0, 0, -1, 4, 16}, {}, {{4, 23, R}, {4, 16, B}}},
      {"quarter turn", {0, -1, 1, 0, 4, 16}, {}, {{10, 17, R}, {10, 22, G}, {5, 17, B}, {5, 22, BLACK}}},
      {"tinted", at(4, 8), {{128, 64, 255}}, {{4, 16, 0x800000}, {11, 16, 0x004000}, {4, 23, B}}},
      {"faint", at(4, 8), {{}, 128}, {{4, 16, 0x800000}, {4, 23, 0x000080}, {11, 23, BLACK}}},
      {"grey", at(4, 8), {{}, 255, true}, {{4, 16, 0x4C4C4C}, {11, 16, 0x959595}, {4, 23, 0x1C1C1C}, {11, 23, BLACK}}},
      {"invisible", at(4, 8), {{}, 0}, {{4, 16, BLACK}}},
      {"half a pixel off", at(4.5f, 8), {}, {{4, 16, BLACK}, {5, 16, R}, {8, 16, R}, {9, 16, G}, {12, 16, G}}},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    expect([&](Canvas& canvas) { canvas.drawPicture(*frame, test.place, {8, 8}, test.paint); }, test.spots);
  }
}

TEST(Canvas, ThePreviousFrameDoesNotShowBetweenOpaquePictures) {
  auto red = squares(2, 2, {R, R, R, R}), green = squares(2, 2, {G, G, G, G});
  expect(
      [&](Canvas& canvas) {
        // The two pictures leave a gap from column 12 to 19. It must come out black, not in the
        // grey that expect() puts into the buffer beforehand.
        canvas.drawPicture(*red, at(20, 8), {8, 8}, {});
        canvas.drawPicture(*green, at(4, 8), {8, 8}, {});
      },
      {{3, 20, BLACK}, {4, 20, G}, {12, 20, BLACK}, {19, 20, BLACK}, {27, 20, R}, {28, 20, BLACK}, {22, 15, BLACK}, {22, 24, BLACK}});
}

TEST(Canvas, TranslucentWhiteAddsUpToWhiteAndNotBeyond) {
  auto veil = squares(1, 1, {0x80808080});  // half transparent white, with premultiplied alpha
  expect(
      [&](Canvas& canvas) {
        canvas.fill(WHOLE_WINDOW, {SIDE, SIDE}, {}, 255);
        // Each veil adds 128 and keeps 127/255 of what is below, so white gives 128 + 127 = 255
        // again. One more from rounding would overflow the channel, and four rounds would pile
        // such errors up.
        for (int i = 0; i < 4; ++i) canvas.drawPicture(*veil, WHOLE_WINDOW, {SIDE, SIDE}, {});
        // The alpha of the colour and the opacity multiply: 128/255 x 128/255 is about a quarter,
        // so white drops to three quarters, 0xBF. The lower half is filled, which is rows 16 to
        // 31.
        canvas.fill(WHOLE_WINDOW, {SIDE, 16}, Colour{0, 0, 0, 128}, 128);
      },
      {{0, 0, W}, {31, 15, W}, {0, 16, 0xBFBFBF}, {31, 31, 0xBFBFBF}});
}

TEST(Canvas, TrimmedFramesKeepTheirPlace) {
  auto frame = squares(1, 1, {R});
  // The picture counts as 16x16, though its texture holds only the 4x4 pixels that are not empty.
  // The offset says where they lie, from the upper left corner, and is scaled along with the size:
  // drawn at 32x32, the piece starts at column 16 and is 8 wide.
  frame->size = {16, 16};
  frame->offset = {8, 4};
  expect([&](Canvas& canvas) { canvas.drawPicture(*frame, at(0, 16), {16, 16}, {}); },
         {{8, 4, R}, {11, 7, R}, {7, 4, BLACK}, {12, 7, BLACK}, {8, 3, BLACK}});
  expect([&](Canvas& canvas) { canvas.drawPicture(*frame, at(0, 0), {32, 32}, {}); },
         {{16, 8, R}, {23, 15, R}, {15, 8, BLACK}, {24, 15, BLACK}});
}

// The figure is 13.5 pixels wide. It must not be 13 pixels wide at one position and 14 at another.
TEST(Canvas, MovingFiguresKeepTheirSize) {
  auto frame = squares(1, 1, {R});
  frame->size = {12, 12};
  frame->offset = {4, 0};
  // The corner of the whole picture is rounded first, and the offset of 4 x 1.125 = 4.5 pixels is
  // added after that. For x = 0.5 the corner goes from 0.5625 to 1, and 5.5 rounds to 6. Rounding
  // the sum 5.0625 would give 5, and the figure would change as it moves.
  for (auto [x, left] : {std::pair{0.f, 5}, {0.5f, 6}, {1.8f, 7}, {2.5f, 8}, {3.2f, 9}})
    expect([&, x = x](Canvas& canvas) { canvas.drawPicture(*frame, at(x, 20), {12, 12}, {}); },
           {{left - 1, 2, BLACK}, {left, 2, R}, {left + 3, 2, R}, {left + 4, 2, BLACK}}, 1.125f);
}

// Tiles of 5 points are 5.625 pixels wide. A gap between them would show as black.
TEST(Canvas, TilesMeetAtEveryScale) {
  auto tile = squares(1, 1, {G});
  std::vector<Spot> row;
  // The first tile ends at 5.625, inside pixel 5, so one of the two neighbours has to fill that
  // pixel. Six tiles reach 33.75, so only the 33 pixels that are wholly covered are checked.
  for (int x = 0; x < 33; ++x) row.push_back({x, 20, G});
  expect(
      [&](Canvas& canvas) {
        for (int i = 0; i < 6; ++i) canvas.drawPicture(*tile, at(i * 5.f, 0), {5, 32}, {});
      },
      row, 1.125f);
}

TEST(Canvas, SlicesKeepTheirCorners) {
  auto frame = squares(3, 3, {R, G, R, G, B, G, R, G, R});
  // The middle is measured in the picture's own pixels. Only it stretches: at a width of 28, the
  // corners keep 4 pixels each and the middle gets 20. At a width of 4 there is no room for 4 + 4,
  // so each corner shrinks to 2. A middle that reaches too far ends at the picture's edge, which
  // leaves no right or lower corners.
  Rect middle{4, 4, 4, 4};
  struct {
    const char* name;
    Size size;
    Rect middle;
    std::vector<Spot> spots;
  } cases[] = {
      {"stretched",
       {28, 16},
       middle,
       {{3, 16, R}, {4, 16, G}, {23, 16, G}, {24, 16, R}, {0, 24, G}, {14, 24, B}, {27, 31, R}, {28, 31, BLACK}}},
      {"corners only", {8, 8}, middle, {{0, 24, R}, {7, 24, R}, {3, 31, R}, {4, 31, R}, {8, 31, BLACK}}},
      {"shrunk corners", {4, 20}, middle, {{0, 13, R}, {3, 13, R}, {0, 22, G}, {3, 31, R}}},
      {"nothing", {0, 0}, middle, {{0, 31, BLACK}}},
      {"middle beyond the picture", {24, 24}, {4, 4, 99, 99}, {{0, 8, R}, {0, 15, G}, {4, 8, G}, {23, 8, R}}},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    expect([&](Canvas& canvas) { canvas.drawSliced(*frame, WHOLE_WINDOW, test.size, test.middle, {}); }, test.spots);
  }
}

TEST(Canvas, BarsAndSectorsShowAPart) {
  auto frame = squares(1, 1, {R});
  Spot quarters[] = {{26, 5, R}, {26, 26, R}, {5, 26, R}, {5, 5, R}};  // clockwise from the top
  // Five steps from nothing to everything, so that both ends are covered as well as each quarter.
  for (int shown = 0; shown <= 4; ++shown) {
    SCOPED_TRACE(shown);
    std::vector<Spot> sector(quarters, quarters + 4), mirrored;
    for (int i = shown; i < 4; ++i) sector[i].colour = BLACK;
    // A mirrored sector runs anticlockwise. The window is 32 wide, so pixel 26 lands on 31 - 26 =
    // 5.
    for (Spot spot : sector) mirrored.push_back({31 - spot.x, spot.y, spot.colour});
    expect([&](Canvas& canvas) { canvas.drawSector(*frame, WHOLE_WINDOW, {SIDE, SIDE}, shown / 4.f, {}); }, sector);
    expect([&](Canvas& canvas) { canvas.drawSector(*frame, {-1, 0, 0, 1, SIDE, 0}, {SIDE, SIDE}, shown / 4.f, {}); }, mirrored);
    std::vector<Spot> bar;
    // The bar fills from the left; each spot is the middle of one quarter, 8 pixels wide.
    for (int i = 0; i < 4; ++i) bar.push_back({i * 8 + 4, 9, i < shown ? R : BLACK});
    expect([&](Canvas& canvas) { canvas.drawBar(*frame, WHOLE_WINDOW, {SIDE, SIDE}, {}, shown / 4.f, {}); }, bar);
  }
}

TEST(Canvas, ClipsNest) {
  expect(
      [](Canvas& canvas) {
        canvas.clip(at(4, 4), {20, 20});
        // Only the overlap of both clips counts: columns 10 to 23 and, from below, 4 to 24, which
        // is rows 8 to 27. A rectangle that ends at 9 is therefore invisible, and one that ends at
        // 11 is not.
        canvas.clip(at(10, 0), {30, 30});
        EXPECT_TRUE(canvas.isVisible({0, 0, 11, 11}));
        EXPECT_FALSE(canvas.isVisible({0, 0, 9, 9}));
        canvas.fill(WHOLE_WINDOW, {SIDE, SIDE}, Colour::hex(0xFF0000), 255);
        // Takes back the inner clip only, so the blue line starts at column 4. After the second
        // unclip, the corner of the window can be painted again.
        canvas.unclip();
        canvas.fill(at(0, 20), {SIDE, 1}, Colour::hex(0x0000FF), 255);
        canvas.unclip();
        canvas.fill(at(0, 0), {1, 1}, Colour::hex(0x00FF00), 255);
      },
      {{10, 8, R}, {23, 27, R}, {9, 20, BLACK}, {24, 20, BLACK}, {12, 28, BLACK}, {4, 11, B}, {3, 11, BLACK}, {0, 31, G}});
}

TEST(Canvas, SlightlyRotatedPicturesStayInPlace) {
  auto frame = squares(1, 1, {R});
  float cosine = 0.9962f, sine = 0.0872f;  // 5 degrees clockwise about the lower left corner
  // Spots (20, 24) and (4, 8) tell the turned picture from an upright one, which would cover rows
  // 4 to 23 from column 4 on: the right side has sunk below that, and the top has moved to the
  // right.
  expect([&](Canvas& canvas) { canvas.drawPicture(*frame, {cosine, -sine, sine, cosine, 4, 8}, {20, 20}, {}); },
         {{5, 22, R}, {14, 14, R}, {24, 8, R}, {20, 24, R}, {3, 22, BLACK}, {4, 8, BLACK}, {25, 23, BLACK}, {8, 25, BLACK}});
}

// The painter keeps pictures prepared in their final size. Here it has room for only one of two, and each round replaces both textures.
TEST(Canvas, PreparedPicturesAreNotMixedUp) {
  std::vector<uint32_t> picture(SIDE * SIDE, BLACK);
  SoftPainter painter;
  // A picture of 16x16 pixels with 4 bytes each takes 1,024, so one fits and two do not.
  painter.limitPreparedPictures(2000);
  painter.setTarget(picture.data(), SIDE, SIDE, SIDE);
  painter.setView({SIDE, SIDE}, 1, {0, 0, SIDE, SIDE});
  for (uint32_t colour : {R, G, B, R}) {
    // The frames of the previous round are gone by now, and new ones may get the same addresses. A
    // painter that knew its prepared pictures by address alone could show the old colour.
    auto frame = squares(1, 1, {colour}), other = squares(1, 1, {W});
    painter.beginFrame();
    // The second pass asks for each picture after the other has needed the room.
    for (int i = 0; i < 2; ++i) {
      painter.drawPicture(*other, at(16, 0), {16, 16}, {});
      painter.drawPicture(*frame, at(0, 0), {16, 16}, {});
    }
    painter.endFrame();
    EXPECT_EQ(picture[31 * SIDE], colour);
    EXPECT_EQ(picture[31 * SIDE + 31], W);
  }
}

// The painter prepares a few bands of the picture in each frame. Until a band is prepared, it is drawn directly from the texture.
TEST(Canvas, ALargePictureLooksTheSameInEveryFrame) {
  constexpr int WIDE = 1000, HIGH = 512;
  // Covers a picture that fits exactly, one that is enlarged and one that is shrunk, both ways up.
  for (auto [rows, upsideDown] : {std::pair{HIGH, false}, {HIGH, true}, {300, false}, {700, true}}) {
    Pixels slope(WIDE, rows);
    for (int y = 0; y < rows; ++y) std::fill_n(slope.row(y), WIDE, BLACK | static_cast<uint32_t>(y * 256 / rows));
    auto frame = make<Frame>();
    frame->texture = make<Texture>("", std::make_shared<PackedPixels>(slope));
    frame->size = {WIDE, static_cast<float>(rows)};
    frame->cut = {0, 0, frame->size.w, frame->size.h};
    std::vector<uint32_t> picture(WIDE * HIGH), first;
    SoftPainter painter;
    painter.setTarget(picture.data(), WIDE, WIDE, HIGH);
    painter.setView({WIDE, HIGH}, 1, {0, 0, WIDE, HIGH});
    for (int round = 0; round < 6; ++round) {
      // Any pixel that the painter leaves out stays red and fails the comparison. Repainting all
      // makes it draw the picture again, although nothing has changed since the last round.
      std::ranges::fill(picture, R);
      painter.repaintAll();
      painter.beginFrame();
      painter.drawPicture(*frame, upsideDown ? Affine{1, 0, 0, -1, 0, HIGH} : WHOLE_WINDOW, {WIDE, HIGH}, {});
      painter.endFrame();
      // The later rounds, with more and more bands prepared, must match the first one to the bit.
      if (round == 0) first = picture;
      ASSERT_TRUE(picture == first) << rows << " rows, frame " << round;
    }
    // Walks down the diagonal, so the columns vary too. The blue runs from 0 to 255 over 512 rows,
    // hence half the row number, whatever the height of the texture was.
    for (int y = 0; y < HIGH; ++y)
      expectNear(picture[y * WIDE + y], {y, y, static_cast<uint32_t>((upsideDown ? HIGH - 1 - y : y) / 2)}, "memory");
  }
}

// In each frame, a few shapes of all kinds move, change, appear or disappear.
TEST(Canvas, PaintingOnlyWhatHasChangedLooksLikePaintingAll) {
  constexpr int WIDE = 500, HIGH = 300;
  // The seed is fixed and the things are built in braces, which are evaluated from left to right,
  // so every run rolls the same shapes and a failing frame can be repeated.
  std::mt19937 dice(1);
  auto roll = [&](int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); };
  auto share = [&] { return roll(1000) / 1000.f; };
  struct Thing {
    Ref<Frame> frame;
    int kind;
    float part;
    Affine place;
    Size size;
    Paint paint;
    Size clip;
  };
  auto thing = [&] {
    uint32_t colours[] = {R, G, B, W, EMPTY, 0x80800000, 0x40004000};
    std::vector<uint32_t> chosen(9);
    for (uint32_t& colour : chosen) colour = colours[roll(7)];
    // Two in three things stand upright; the others are turned by up to 6 radians, nearly a full
    // circle.
    float angle = roll(3) ? 0 : share() * 6, size = 0.5f + share();
    Affine place{size * std::cos(angle), size * std::sin(angle), -size * std::sin(angle),
                 size * std::cos(angle), share() * 440,          share() * 260};
    auto tint = [&] { return static_cast<uint8_t>(roll(2) ? 255 : roll(256)); };
    return Thing{squares(3, 3, chosen),
                 roll(5),
                 share(),
                 place,
                 {10 + share() * 50, 10 + share() * 50},
                 {{tint(), tint(), tint()}, roll(2) ? 255 : roll(256), roll(4) == 0},
                 {share() * 500, share() * 300}};
  };
  // Returns the number of pixels in the areas that endFrame reports as repainted.
  auto draw = [](SoftPainter& painter, const std::vector<Thing>& things) {
    painter.beginFrame();
    for (auto& [frame, kind, part, place, size, paint, clip] : things) {
      painter.clip(WHOLE_WINDOW, clip);
      if (kind == 0) painter.fill(place, size, paint.tint, paint.opacity);
      else if (kind == 1) painter.drawSector(*frame, place, size, part, paint);
      else if (kind == 2) painter.drawBar(*frame, place, size, {4, 4, 4, 4}, part, paint);
      else painter.drawPicture(*frame, place, size, paint);
      painter.unclip();
    }
    int painted = 0;
    for (const PixelRect& area : painter.endFrame()) painted += (area.right - area.left) * (area.bottom - area.top);
    return painted;
  };

  // The buffers start in different colours, so a pixel that one painter never touches shows up as
  // a difference.
  std::vector<uint32_t> partly(WIDE * HIGH, R), whole(WIDE * HIGH, G);
  SoftPainter one, other;
  for (auto [painter, picture] : {std::pair{&one, &partly}, {&other, &whole}}) {
    painter->setTarget(picture->data(), WIDE, WIDE, HIGH);
    painter->setView({WIDE / 1.125f, HIGH / 1.125f}, 1.125f, {0, 0, WIDE, HIGH});
  }
  std::vector<Thing> things;
  for (int i = 0; i < 40; ++i) things.push_back(thing());
  int64_t painted = 0;
  for (int frame = 0; frame < 200; ++frame) {
    // Both may be the same thing, which does no harm. Swapping two changes only which one lies on
    // top, a change that must be repainted as well.
    Thing &changed = things[roll(40)], &moved = things[roll(40)];
    if (roll(2)) changed = thing();
    if (roll(2)) moved.place.x += 1;
    if (roll(2)) moved.paint.opacity = roll(256);
    if (roll(4) == 0) std::swap(changed, moved);
    painted += draw(one, things);
    // Makes the second painter the yardstick: it starts from nothing in each frame, while the
    // first keeps what it painted before.
    other.repaintAll();
    draw(other, things);
    ASSERT_TRUE(partly == whole) << "frame " << frame;
  }
  // Without this limit, a painter that simply repaints everything would pass.
  EXPECT_LT(painted, 200 * WIDE * HIGH / 2);
}
