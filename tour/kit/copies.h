#pragma once
// Playing a copy in a few seconds:
//
//   tap("fightBtn");
//   arriveInCopy(CopyId::EXPEDITION);
//   winUntil([] { return sees("copyOverView4"); });
#include "tour/tour.h"

namespace sandbox {
struct Run;
}

namespace tour {

void openCopyPage(int page);              // of the hub: a CopyPage
void enterEvent(int iconId, int copyId);  // by its icon, which leads to the calendar
void arriveInCopy(int copyId, Line line = Line::current());
void arriveOutside(Line line = Line::current());
void leaveCopy();  // by the exit button

// The hero fights by himself, and whoever is against him falls at the first blow.
void winUntil(const std::function<bool()>& over, double seconds = 60, Line line = Line::current());
sandbox::Run& run();  // the hero's, to set the stage

}  // namespace tour
