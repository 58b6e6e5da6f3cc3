#pragma once

// Whether a window may open by itself: not in a dungeon, not near enemies or on the map of a boss, and not over a loading screen or
// something that the tutorial points at. Players who can be attacked count as enemies, and on auto-fight, of all monsters only bosses.
bool isQuietMoment();
