#pragma once
// A monkey test of the running game: hostile messages of every handled type, random taps, links, map changes, disconnects. It finds
// new messages and screens by itself. It fails on a crash, a hang, a sanitizer report, or a hero who cannot log in again.
namespace tour {

void runMonkeyTest(int steps);  // begins with the scenario's current state, in a copy of the process; the same --seed repeats the same test

}  // namespace tour
