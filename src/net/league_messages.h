#pragma once
// What the server says of guilds.

void hearLeagueMessages();
