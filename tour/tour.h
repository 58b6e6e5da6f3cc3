#pragma once
// The steps of a scenario, which tests the game by playing it. A scenario does what a player does, and checks what a player would check:
//
//   namespace tour {
//   SCENARIO(shop) {                                     // begins in town, with a new hero of the trial server, who has everything
//     open("shopBtn");
//     screenshot("goods", "ShopPanelII");
//     auto before = purse();
//     tap(beside("技能残卷", "buyBtn"));
//     tap("NumberPanel/buyBtn");
//     waitForNotice("购买成功");
//     EXPECT_SOON_EQ(purse().gold, before.gold - 10);
//   }
//   }  // namespace tour
//
// EXPECT_SOON and EXPECT_SOON_EQ wait up to two seconds; if they fail, the scenario goes on. WAIT_UNTIL(condition) waits half a minute,
// then ends the scenario.
//
// Every step waits, on the game's clock, until it can be done. If it can't, the scenario ends and reports what was in the way.
#include <cstdint>
#include <functional>
#include <string>

#include "core/texts.h"
#include "engine/base/geometry.h"
#include "tour/kit/expect.h"
#include "tour/kit/guest.h"
#include "tour/kit/scenario.h"
#include "tour/kit/target.h"

namespace sandbox {
class Sandbox;
}

namespace tour {

// --- taps, swipes, typing. For what a Target can be, see kit/target.h. A target that has scrolled out of its list is dragged into sight.

void tap(const Target& target);
bool tapIfThere(const Target& target);  // does not wait
void doubleTap(const Target& target);
void tapAt(Point place);                        // in the window, from the lower left corner
void steer(Point offset);                       // holds the joystick with the other thumb while the scenario goes on; {} releases it
void tapOutside();                              // beside the topmost pop-up, which closes tooltips and menus
void drag(const Target& target, Point offset);  // from the target's middle; y points up
void drag(const Target& target, const Target& onto);
void dragAt(Point start, Point offset);
void type(const Target& box, const std::string& words);  // replaces the text in the box
void open(const Target& icon);                           // closes what is open, unfolds the menu that holds the icon, and taps the icon
void closeAll();                                         // closes windows and pop-ups by their own buttons, and declines questions
void confirm();                                          // answers a question with yes
int64_t confirmPrice();                                  // the same, and returns the first number in the question: what the answer costs
void decline();

// --- what is on the screen

Node& waitFor(const Target& target);   // until it is in sight and no window covers it
bool isVisible(const Target& target);  // now, without scrolling
void waitUntilGone(const Target& target);
int count(const Target& target);                                                        // including those that have scrolled out of sight
std::string readText(const Target& target);                                             // all the text in it
int64_t readNumber(const Target& target);                                               // the first number in that text
void waitForNotice(const std::string& words, SourceLine line = SourceLine::current());  // one that has appeared since the last touch
// Waits for the target and for the end of animations, checks the texts, and takes a picture.
void screenshot(const std::string& name, const Target& target);
void screenshot(const std::string& name);
void screenshotAtOnce(const std::string& name);  // a screenshot that does not wait, for what disappears soon

// Saves the next frames as one picture, from left to right and line by line, to check an animation. Each frame is cropped around the
// target's position at the beginning: film("shot", 48, figure(*selfOnMap())). Only every `step`th frame is shown.
void film(const std::string& name, int frames, const Target& around, Size part = {320, 240}, int step = 2);

// --- time. Every scenario begins on Monday, 8 January 2024, at 10:00 on the server's clocks.

void waitSeconds(double seconds);    // frame by frame, for walks, fights and animations
void advanceClock(int64_t seconds);  // of the client and the sandbox together, without playing the time: advanceClock(2 * HOURS)
void advanceClockTo(int hour, int minute = 0, int weekday = 0);  // to the next moment with this time; Monday is 1, 0 is any day
void advanceToMidnight();                                        // to a few seconds after the next midnight
constexpr int64_t MINUTES = 60, HOURS = 60 * MINUTES, DAYS = 24 * HOURS;

// --- the hero's data, as the client has it

struct Purse {
  int64_t gold = 0, bindGold = 0, copper = 0;
};
Purse purse();
int64_t ownedCount(int templateId);  // in the bag or worn
bool isWorn(int templateId);
int level();
int combat();
int mapId();
int64_t heroId();

// --- the world. Places are scene pixels, from the top left.

void waitForArrival(int map = 0, SourceLine line = SourceLine::current());  // until the hero can play; 0: on any map
void travelTo(int map);                                                     // by the world map
void walkTo(Point place);                                                   // by taps on the ground
void visitNpc(int npcId);                                                   // ends in the dialog
void tapPlayer(int64_t userId);                                             // tapPlayer, tapMonster and tapCollect first walk near enough
void tapMonster(int templateId = 0);                                        // the nearest one; 0 = of any kind
void tapCollect(int templateId = 0);
void fightUntil(const std::function<bool()>& over, double seconds = 120, SourceLine line = SourceLine::current());

// --- logging in and out. Other players are Guests: kit/guest.h.

void logOut();                                            // through the settings
void logIn(const std::string& name = HERO);               // from the login screen; a new name makes a new hero
void logIn(const std::string& name, const Start& start);  // with another server or career than the scenario's
void playAs(const std::string& name);                     // logs out, and in again under this name, on the scenario's server
void relogin();                                           // logs out, and in again as the same hero, to check what is kept

// --- behind the scenes: only to set up a situation (an empty purse, a boss that is due), never to do the player's part

sandbox::Sandbox& server();
bool hasExchanged(int messageType);  // whether the message was sent or received since the scenario began
// Allows log lines and complaints of the sandbox that contain `words`, because the scenario causes them on purpose. The tests of
// interruptions (kit/interruptions.h) fail if a text, widget or request is left over for the next hero, unless it contains `words`.
void allowComplaints(const std::string& words);

}  // namespace tour
