#pragma once
// The pieces of the user interface. Each is a picture of its own; what stretches says so in its slice.
#include "pictures/name.h"
#include "pictures/strokes.h"

namespace art {

// boards.cpp: surfaces that hold others
Picture board(Colour field, bool ornate);  // a walnut frame around a field: windows, pages, portraits of places
Picture surface(Colour field, double depth, Colour rim, int size = 40, double corner = 8);  // fields (hollow), cards (raised)
Picture shade();                                                                            // darkens what lies behind a window
Picture windowShadow();                                                                     // lifts a window off one that is not darkened
Picture paper();                                                                            // plain ivory, made to be tinted
Picture tipBoard();
Picture speechBubble();
Picture titlePlaque();
Picture selection(int w, int h, Slice middle);                                                   // a light around what is chosen
Picture band(int w, int h, Colour colour, Slice middle, double inset = 0, double fading = .36);  // to the left and right, on this share

// buttons.cpp: what a finger touches
Picture button(Colour colour, int w, int h);
Picture tab(int w, int h, Slice middle, bool selected);      // stands on the upper edge of a board
Picture sideTab(int w, int h, Slice middle, bool selected);  // stands beside a board
Picture medal(const Name& sign, int size, Colour colour, double share = .62);
Picture tickBox(bool on, bool round);
Picture switchTrack(bool on);
Picture switchKnob();
Picture padRing(int size);
void lacquer(cairo_t* pen, double x, double y, double r, Colour colour);  // the round body of all medals

// marks.cpp: what shows a value or a state
Picture cell(int quality);
Picture ware(const Name& item, int quality);  // an item as it lies in a cell
Picture good(const Name& item);               // the same without a cell
Picture barTrough();
Picture barFilling(Colour colour);
Picture lifeTrough();  // a slim bar over a head
Picture lifeFilling();
Picture groundRing(Colour colour);  // around the feet of who is selected
Picture redDot();
Picture arrow(Colour colour, bool down);
Picture ribbon(Colour colour);
Picture pill(Colour colour);                                          // under a word for a state
Picture seal(const Name& name);                                       // a small round sign for a state: new, hot, done
Picture glowFrame(int size);                                          // light along the edges of a cell, made to be tinted
Picture badge(const Name& sign, int w, int h, Colour colour);         // in a line of text, before a name
Picture digits(int cellW, int cellH, int first = 0, int count = 10);  // in equal cells
Picture face(int number);                                             // faces.cpp: a picture of one of the chat's faces
Picture cooldown(int size, bool round);                               // lies over a skill or an item that cannot be used yet
Picture rays(int size);                                               // light behind something new
Picture fold();                                                       // closes what hangs below it

// prizes.cpp: wheels and gifts
Picture wheelDisc(Colour colour);  // eight sectors; the first begins at the top
Picture wheelPointer();            // turns around its middle
Picture redPacket(int size);       // 1 to 3
Picture vipBadge(int rank);        // 1 to 5
Picture showpiece(const Name& name);
Picture dayGift(int day);  // the best that a new hero gets on one of his first seven days

// titles.cpp: the only pictures with words
void gameName(cairo_t* pen, double x, double y, double size);  // around a point
Picture titlePage(int w, int h);
Picture advicePage(int w, int h);                             // what players of all games are told first
Picture titlePlate(const std::string& title, Colour colour);  // a title that a player wears above the name

// portraits.cpp, scenery.cpp
Picture portrait(const Name& name, int scale = 1);  // a head in a round frame
Picture worldMap();
Picture creaturePortrait(std::string_view name, int scale = 1);
Picture standing(const Name& name, int w, int h);                                       // the whole figure
Picture scenery(const Name& name, int w, int h);                                        // mountains in morning mist
Picture meadow(const Name& name, int w, int h, double top);                             // grass before them, from there down
Picture sceneWith(const Name& name, int w, int h, std::string_view creatureName = "");  // with the shadow of somebody who stands there
Picture mounted(Picture picture);                                                       // with a thin rim: a scenery that lies on a board
Picture inkHills(int w, int h);  // the same, as a faint wash on a field that is seldom full
Picture logo(int w, int h);
Picture petal(int number);                      // on the wind
Picture stage(const Name& name, int w, int h);  // stage.cpp: a place in front of them

}  // namespace art
