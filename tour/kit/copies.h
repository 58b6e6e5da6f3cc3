#pragma once
// Functions that enter a dungeon and win it in a few seconds:
//
//   tap("fightBtn");
//   waitForCopy(CopyId::EXPEDITION);
//   winUntil([] { return isVisible("copyOverView4"); });
#include "tour/tour.h"

namespace sandbox {
struct Run;
}

namespace tour {

void openCopyPage(int page);              // opens a page in the window of dungeons; `page` is a CopyPage
void enterEvent(int iconId, int copyId);  // enters the event's dungeon by its icon, which leads to the calendar
void waitForCopy(int copyId, SourceLine line = SourceLine::current());
void waitForEndOfCopy(SourceLine line = SourceLine::current());
void leaveCopy();  // by the exit button

// Lets the hero fight automatically until `over` returns true. Every enemy dies at the first blow.
void winUntil(const std::function<bool()>& over, double seconds = 60, SourceLine line = SourceLine::current());
sandbox::Run& currentRun();  // the server's data of the hero's dungeon, which a scenario may change

}  // namespace tour
