#pragma once
// All that a leg of the tour can do. A leg does what a player does, and checks what a player would check:
//
//   namespace tour {
//   LEG(shop) {                                     // begins in town, with a fresh hero of the trial server
//     open("shopBtn");
//     station("goods", "ShopPanelII");
//     auto before = purse();
//     tap(beside("技能残卷", "buyBtn"));
//     tap("NumberPanel/buyBtn");
//     told("购买成功");
//     EXPECT_EQ(purse().gold, before.gold - 10);
//   }
//   }  // namespace tour
//
// EXPECT and EXPECT_EQ wait two seconds for what they say and let the leg go on; UNTIL(condition) waits half a minute, or ends the leg.
//
// Every step waits, on the game's clock, until it can be done; one that cannot ends the leg and says what was in its way.
#include <cstdint>
#include <functional>
#include <string>

#include "core/texts.h"
#include "engine/base/geometry.h"
#include "tour/kit/expect.h"
#include "tour/kit/guest.h"
#include "tour/kit/leg.h"
#include "tour/kit/target.h"

namespace sandbox {
class Sandbox;
}

namespace tour {

// --- fingers. What a Target can be stands in kit/target.h; one that has scrolled out of its list is dragged into sight.

void tap(const Target& target);
bool tapIfThere(const Target& target);  // does not wait
void doubleTap(const Target& target);
void hold(const Target& target, double seconds);
void tapAt(Point window);                    // from the lower left corner
void steer(Point way);                       // holds the stick with the other thumb, while the leg goes on; {} lets it go
void tapOutside();                           // beside the topmost pop-up: tips and menus close
void drag(const Target& target, Point way);  // from its middle; y is upward
void drag(const Target& target, const Target& onto);
void dragAt(Point window, Point way);
void type(const Target& box, const std::string& words);  // in the place of what stands there
void open(const Target& icon);                           // closes what is open, unfolds the menu that holds the icon, and taps it
void closeAll();                                         // windows and pop-ups, by their own buttons; questions are declined
void confirm();                                          // the question box: yes
void decline();

// --- eyes

Node& see(const Target& target);                                   // waits until it is in sight and no window covers it
bool sees(const Target& target);                                   // now, without scrolling
void gone(const Target& target);                                   // waits until it is not in sight
int count(const Target& target);                                   // those scrolled away too
std::string read(const Target& target);                            // all the text in it
int64_t number(const Target& target);                              // the first one in that text
void told(const std::string& words, Line line = Line::current());  // a notice with these words has come since the last touch
void station(const std::string& name, const Target& target);       // sees it, lets motions end, checks the texts, takes a picture
void station(const std::string& name);
void glimpse(const std::string& name);  // a station without the wait, for what is soon over

// The next frames as one picture, from left to right and line by line, for whoever changes a motion. They are cropped around the place
// where the target is when it begins: film("shot", 48, figure(*selfOnMap())). Every `step`th frame is shown.
void film(const std::string& name, int frames, const Target& around, Size part = {320, 240}, int step = 2);

// --- time. Every leg begins on Monday, 8 January 2024, at 10:00 on the server's clocks.

void pass(double seconds);                               // frame by frame: walks, fights, motions
void jump(int64_t seconds);                              // at once, for the client and the sandbox: jump(2 * HOURS)
void jumpTo(int hour, int minute = 0, int weekday = 0);  // the next time that it is so late; Monday is 1, 0 is any day
void midnight();                                         // to a few seconds after the next one
constexpr int64_t MINUTES = 60, HOURS = 60 * MINUTES, DAYS = 24 * HOURS;

// --- the hero, as the client knows him

struct Purse {
  int64_t gold = 0, bindGold = 0, copper = 0;
};
Purse purse();
int64_t owned(int templateId);  // in the bag or worn
bool worn(int templateId);
int level();
int combat();
int mapId();
int64_t heroId();

// --- the world. Places are scene pixels, from the top left.

void arrive(int map = 0, Line line = Line::current());  // waits until the hero can play; 0: on any map
void travel(int map);                                   // by the world map
void walkTo(Point place);                               // by taps on the ground
void visit(int npcId);                                  // travels and walks there; ends in her dialog
void tapPlayer(int64_t userId);                         // these three walk near enough first
void tapMonster(int templateId = 0);                    // the nearest; 0: of any kind
void tapCollect(int templateId = 0);
void fightUntil(const std::function<bool()>& over, double seconds = 120, Line line = Line::current());

// --- coming and going. Other players are Guests: kit/guest.h.

void logOut();                                            // by the settings
void logIn(const std::string& name = HERO);               // from the login screen; a new name makes a new hero
void logIn(const std::string& name, const Start& start);  // otherwise than the leg began
void playAs(const std::string& name);                     // both, on the leg's server
void relogin();                                           // as the same hero: is all still there?

// --- behind the scenes: to set the stage (an empty purse, a boss that is due), never to do the player's part

sandbox::Sandbox& server();
bool spoken(int messageType);             // in either direction, since the leg began
void tolerate(const std::string& words);  // a line of the log or a complaint of the sandbox that this leg provokes on purpose;
// also what the next hero may find of this one after a log-out

}  // namespace tour
