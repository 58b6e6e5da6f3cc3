#pragma once
// Guilds: the guild list for players without one, and the window of the player's own guild.

class Game;

void installGuild(Game& game);
