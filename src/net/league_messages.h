#pragma once
// Handles the server's messages about guilds.

void registerLeagueMessages();
