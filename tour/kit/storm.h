#pragma once
// A storm that plays: hostile messages of every type that the client hears, touches on whatever can be reached, links, other maps,
// cut lines. New messages and screens need no line in it. It fails on a crash, a hang, a sanitizer, or a hero who cannot come back.
namespace tour {

void storm(int steps);  // aside, from where the leg stands; the same seed makes the same storm

}  // namespace tour
