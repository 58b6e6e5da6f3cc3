#pragma once

// Whether a window may open by itself: not in a dungeon, not near enemies or on the map of a boss, and not over a loading screen or
// something that the tutorial points at. On auto-fight, only bosses count as enemies.
bool isQuietMoment();
