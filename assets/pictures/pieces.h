#pragma once
// The pictures of the user interface. Those with a Slice can be stretched.
#include "pictures/name.h"
#include "pictures/strokes.h"

namespace art {

// boards.cpp: windows, panels and other backgrounds
Picture board(Colour field, bool ornate);  // a walnut frame around a field, for windows
// A negative depth makes a hollow field, a positive one a raised card.
Picture surface(Colour field, double depth, Colour rim, int size = 40, double corner = 8);
Picture shade();         // darkens the game behind a window
Picture windowShadow();  // around a window that does not darken the game behind it
Picture paper();         // plain ivory, which layouts tint
Picture tipBoard();
Picture speechBubble();
Picture titlePlaque();
Picture selection(int w, int h, Slice middle);  // a light around the chosen thing
// Fades out at the left and right end. `fading` is the length of each fading end, as a share of the width.
Picture band(int w, int h, Colour colour, Slice middle, double inset = 0, double fading = .36);

// buttons.cpp: buttons, tabs and other controls
Picture button(Colour colour, int w, int h);
Picture tab(int w, int h, Slice middle, bool selected);      // at the upper edge of a window
Picture sideTab(int w, int h, Slice middle, bool selected);  // at the side of a window
Picture medal(const Name& sign, int size, Colour colour, double share = .62);
Picture tickBox(bool on, bool round);
Picture switchTrack(bool on);
Picture switchKnob();
Picture padRing(int size);
void drawMedalBody(cairo_t* pen, double x, double y, double r, Colour colour);

// marks.cpp: items, bars and signs that show a value or a state
Picture cell(int quality);
Picture itemInCell(const Name& item, int quality);
Picture itemPicture(const Name& item);  // without a cell
Picture barTrough();
Picture barFilling(Colour colour);
Picture lifeTrough();  // the life bar over a figure's head
Picture lifeFilling();
Picture groundRing(Colour colour);  // around the feet of the selected figure
Picture redDot();
Picture arrow(Colour colour, bool down);
Picture ribbon(Colour colour);
Picture stateLabel(Colour colour);                                    // the background of a word such as 进行中
Picture seal(const Name& name);                                       // a small round sign for a state, such as done or expired
Picture glowFrame(int size);                                          // light along the edges of a cell, which the client tints
Picture badge(const Name& sign, int w, int h, Colour colour);         // in a line of text, in front of a name
Picture digits(int cellW, int cellH, int first = 0, int count = 10);  // side by side in cells of equal size
Picture face(int number);                                             // faces.cpp: one picture of an animated chat emoji
Picture cooldown(int size, bool round);                               // lies over a skill or an item that cannot be used yet
Picture rays(int size);                                               // light behind something new
Picture foldButton();                                                 // folds up the panel below it

// prizes.cpp: wheels and gifts
Picture wheelDisc(Colour colour);  // eight sectors; the topmost point lies between two of them
Picture wheelPointer();            // turns around its middle
Picture redPacket(int size);       // 1 to 3
Picture vipBadge(int rank);        // 1 to 5
Picture showpiece(const Name& name);
Picture dayGift(int day);  // the best gift for logging in on day 1 to 7

// titles.cpp: pictures that contain words
void drawGameName(cairo_t* pen, double x, double y, double size);  // centred at (x, y)
Picture titlePage(int w, int h);
Picture advicePage(int w, int h);                             // the advice for healthy gaming that is shown when the game starts
Picture titlePlate(const std::string& title, Colour colour);  // a title that a player wears above the name

// portraits.cpp, scenery.cpp
Picture portrait(const Name& name, int scale = 1);  // a head in a round frame
Picture worldMap();
Picture creaturePortrait(std::string_view name, int scale = 1);
Picture standing(const Name& name, int w, int h);            // a whole figure instead of a portrait
Picture scenery(const Name& name, int w, int h);             // mountains in morning mist
Picture meadow(const Name& name, int w, int h, double top);  // mountains; the grass in front begins `top` pixels from the upper edge
// A landscape with this creature, or with only a shadow on the grass if `creatureName` is empty.
Picture sceneWith(const Name& name, int w, int h, std::string_view creatureName = "");
Picture withFrame(Picture picture);  // adds a thin frame, for a landscape inside a window
Picture inkHills(int w, int h);      // faint mountains, as a backdrop for areas that are often partly empty
Picture logo(int w, int h);
Picture petal(int number);                      // a petal in the wind
Picture stage(const Name& name, int w, int h);  // stage.cpp: the place where heroes stand on the login screens

}  // namespace art
