#pragma once
// The calendar of the day's events.

class Game;

void installCalendar(Game& game);
