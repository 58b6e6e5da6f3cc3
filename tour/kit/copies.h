#pragma once
// Playing a copy (dungeon instance) in a few seconds:
//
//   tap("fightBtn");
//   arriveInCopy(CopyId::EXPEDITION);
//   winUntil([] { return sees("copyOverView4"); });
#include "tour/tour.h"

namespace sandbox {
struct Run;
}

namespace tour {

void openCopyPage(int page);              // opens a page in the window of copies; `page` is a CopyPage
void enterEvent(int iconId, int copyId);  // taps the event's icon, which leads to the calendar, and enters
void arriveInCopy(int copyId, Line line = Line::current());
void arriveOutside(Line line = Line::current());
void leaveCopy();  // by the exit button

// Lets the hero fight automatically until `over` returns true. Every enemy dies at the first blow.
void winUntil(const std::function<bool()>& over, double seconds = 60, Line line = Line::current());
sandbox::Run& run();  // the sandbox's data of the hero's copy, to set up the leg

}  // namespace tour
